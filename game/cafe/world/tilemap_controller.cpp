/*
 * Connects the tiles of the world map with the cafes that stand on them. It collects the cafe
 * objects once, then looks them up by cafe index whenever the camera reports a tile or a cafe is
 * opened. A selection fills the map's panel, plays the cafe's feedback and sends the camera there.
 * An index without a cafe object changes nothing.
 */
#include "game/cafe/world/tilemap_controller.h"

#include "game/app/scenes/scene_control.h"
#include "game/foundation/haptic_util.h"
#include "game/logic/floor/grown_floor.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/world/cafe_opening.h"
#include "game/ui/windows/world/world_map_window_context.h"

FIELDS(TilemapController, CameraController, InteractableTilemap, FocusCamPosOffsetY, OnCafeTileSelected)

void TilemapController::Created() {
  for (auto cafe : InteractableTilemap->Object().GetAll<CafeTileObject>()) {
    _cafeTileObjects.emplace_back(cafe);
    cafe->PlaceCafeTileOnTilemap();
    cafe->SetLocked(!WorldMapWindowContext::IsCafePurchased(cafe->CafeIdx));
    cafe->News->SetActive(GrownFloor::IsWorthAVisit(cafe->CafeIdx) || CafeOpening(cafe->CafeIdx).IsCalling());
  }
  // The camera raises OnInitialized in its Started, so the subscription has to exist before that.
  // The list of cafes is filled by now, which both handlers need.
  Listen(CameraController->OnInitialized, &TilemapController::OnWorldMapCameraInitialized);
  Listen(CameraController->OnTileSelected, &TilemapController::OnTileSelected);
}

CafeTileObject* TilemapController::TryGetCafeTileObject(int cafeIndex) const {
  auto cafe = std::ranges::find(_cafeTileObjects, cafeIndex, [](auto& object) { return object->CafeIdx; });
  return cafe == _cafeTileObjects.end() ? nullptr : cafe->Get();
}

void TilemapController::OnWorldMapCameraInitialized() {
  auto cafe = TryGetCafeTileObject(SceneControl::CurrentCafeIndex());
  if (!cafe) return;
  // Jumps there without a glide or an offset. If the current cafe isn't on this map, the camera
  // stays at its initial position.
  CameraController->SetCameraPosition(cafe->Object().Position());
  ShowInPanel(*cafe);
}

void TilemapController::OnTileSelected(const TilePlace& tile) {
  HapticUtil::PlayTap();
  // The value of a tile is the index of its cafe. The tile can be dereferenced because
  // TileSelector reports only cells that hold one.
  SelectCafeTile(tile.Map->At(tile.Cell)->Value);
}

void TilemapController::SelectCafeTile(int cafeIndex) {
  auto cafe = TryGetCafeTileObject(cafeIndex);
  if (!cafe) return;
  ShowInPanel(*cafe);
  cafe->PlaySelectFeedback();
  // The camera is already heading for the middle of the tile after a tap, and this replaces that
  // target. With an offset of -0.75, a cafe at y = 2 puts the camera at 1.25, so the cafe appears
  // above the middle.
  CameraController->Focus(cafe->Object().Position(), FocusCamPosOffsetY);
}

void TilemapController::OnCafeOpened(int cafeIndex) {
  constexpr double celebration = 2.5;
  auto cafe = TryGetCafeTileObject(cafeIndex);
  if (!cafe) return;
  cafe->SetLocked(false);
  cafe->News->SetActive(false);
  cafe->PlayOpenFeedback();
  // Waits for the opening feedback before the panel and the camera move. The cafe is looked up
  // again by its index then, so no pointer is kept over the delay.
  After(Seconds(celebration), [=, this] {
    if (UINavigation::IsCurrent(WindowName::WorldMap)) SelectCafeTile(cafeIndex);  // not below a renovation's guide
  });
}

void TilemapController::ShowInPanel(const CafeTileObject& cafe) {
  auto window = ContextOf<WorldMapWindowContext>();
  // The cafe is set before the contents become active, so whatever reacts to the activation finds
  // the new one.
  window->SetCafeIndex(cafe.CafeIdx, this);
  window->IsContentsActive.Set(true);
  // Going through the cell gives its middle even if the cafe object stands off centre.
  OnCafeTileSelected.Raise(InteractableTilemap->CenterOf(InteractableTilemap->CellAt(cafe.Object().Position())));
}
