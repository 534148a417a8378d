/*
 * Adds a button on the home screen that opens the skin window, and registers the places in that
 * window which a story can point at. The button hands over the first thing with a new skin. The
 * spots for tabs and skins share one helper, which takes a test for the right cell and a way to
 * press it, so a story's click runs the same code as the player's.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/looks/wardrobe.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/looks/skin_red_dots.h"
#include "game/ui/windows/looks/skin_window_context.h"
#include "game/ui/windows/story/guide_spot.h"

// The home screen's button to the skin window, and what stories point at in that window.

// The first cafe cannot be redecorated.
class InteriorButtonContext : public HomePartContext {
 public:
  Property<bool> IsInteriorButtonActive;

  void OpenInteriorWindow() {
    // The target is null when nothing is new, and the window is then opened without a particular
    // wish. Presses while another window is on top are ignored.
    if (UINavigation::IsCurrent(WindowName::Home)) Wardrobe::Instance()->OpenInteriorWindow(FirstWithNewSkin());
  }

 protected:
  void Refresh() override { IsInteriorButtonActive.Set(IsUnlocked.Get() && SceneControl::CurrentCafeIndex() != 0); }
};
FIELDS(InteriorButtonContext, IsInteriorButtonActive, OpenInteriorWindow)

namespace {

// The list is given as a pointer to a member, so the same code serves tabs and skins. The test and
// the press must be plain functions or lambdas without captures.
template <class Cell>
GuideSpot SpotOfCell(GuideType type, const char* list, Collection<Cell> SkinWindowContext::* cells, bool (*fits)(Cell&),
                     void (*press)(Cell&)) {
  auto pressFirst = [=] {
    // Windows above the skin window are closed first, so that the press happens where the player
    // can see it.
    UINavigation::PopUntil(WindowName::Skin);
    auto& all = (*ContextOf<SkinWindowContext>()).*cells;
    // Searched at the moment of the click, because the window rebuilds its cells while it is used.
    // If none fits, nothing is pressed.
    if (auto cell = std::ranges::find_if(all, [=](auto& one) { return fits(*one); }); cell != all.end()) press(**cell);
  };
  return {.Type = type, .Path = list, .Cell = CellOf<Cell>(fits), .Click = pressFirst, .ShowsStoryAgain = true};
}

GuideSpot SpotOfTab(GuideType type, bool (*fits)(SkinTypeCellContext&)) {
  // False marks it as an ordinary press, not as the selection made while the window opens, so the
  // red dots of the list being left are cleared.
  return SpotOfCell<SkinTypeCellContext>(type, "Skin/Tabs", &SkinWindowContext::SkinTypeCells, fits,
                                         [](SkinTypeCellContext& tab) { tab.PressSelect(false); });
}

// Takes the first skin in the list that is not worn. Owned skins are sorted before locked ones, so
// a locked one comes up only if no owned one is left. The original look can be chosen too.
GuideSpot SpotOfUnwornSkin(GuideType type) {
  return SpotOfCell<SkinWindowCellContext>(
      type, "Skin/Skins", &SkinWindowContext::SkinCells,
      [](SkinWindowCellContext& cell) { return !cell.IsEquipped.Get(); },
      [](SkinWindowCellContext& cell) { cell.SelectSkin(); });
}

bool IsWallpaper(SkinTypeCellContext& tab) { return tab.Target.Type == SkinType::Wallpaper; }
// Both states matter: a press on a selected tab does nothing, and one on a locked tab only shows a
// message.
bool IsAnotherOpenOne(SkinTypeCellContext& tab) { return !tab.IsLocked.Get() && !tab.IsSelected.Get(); }

}  // namespace

ANNOUNCE(HomePart{
    .Layout = "interior_button", .Place = HomePlace::Left, .Order = 70, .Content = ContentType::Interior});
// This spot and the four after it set no cell and no click, unlike the ones made by the helpers.
ANNOUNCE(GuideSpot{.Type = GuideType::SkinTypeButtons, .Path = "Skin"});
ANNOUNCE(GuideSpot{.Type = GuideType::SkinSelectedSpace, .Path = "Skin"});
ANNOUNCE(GuideSpot{.Type = GuideType::SkinPanel, .Path = "Skin"});
ANNOUNCE(GuideSpot{.Type = GuideType::FittingRoomWorker});
ANNOUNCE(GuideSpot{.Type = GuideType::WorkerSkinFittingRoom});
ANNOUNCE(SpotOfTab(GuideType::InteriorWallpaperTypeButton, IsWallpaper));
ANNOUNCE(SpotOfTab(GuideType::WorkerSkinMenuTowerSelect, IsAnotherOpenOne));
ANNOUNCE(SpotOfUnwornSkin(GuideType::InteriorWallpaperSelect));
ANNOUNCE(SpotOfUnwornSkin(GuideType::WorkerSkinSelect));
ANNOUNCE(SpotOfUnwornSkin(GuideType::SelectNonSelectedWorkerSkin));
