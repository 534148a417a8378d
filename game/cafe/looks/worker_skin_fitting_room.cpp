/*
 * Runs the mannequin at which the workers' skins are chosen. WorkerSkinFittingRoom shows its room
 * once skins are unlocked, puts a bubble above it when there is news, and takes the focus when
 * tapped. FittingRoomSkinPreview reads and stores the chosen skin, either for the crew of one menu
 * tower or for all workers.
 */
#include "game/cafe/looks/worker_skin_fitting_room.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/looks/skin_controller.h"
#include "game/cafe/towers/tower.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/red_dot_rule.h"
#include "game/ui/windows/looks/skin_red_dots.h"

FIELDS(WorkerSkinFittingRoom)
FIELDS(FittingRoomSkinPreview)

void WorkerSkinFittingRoom::Started() {
  // Comes before the first RefreshBubble, which shows nothing while the room is hidden.
  SetActiveRendererObject(GameLogic::Content().IsContentUnlocked(ContentType::Skin));
  Listen(GameLogic::Content().OnContentUnlocked, [this](ContentType content) {
    if (content == ContentType::Skin) SetActiveRendererObject(true);
  });
  RedDotCause::Follow(*this, {*ResourceDataModel::OnSkinAdded, GameLogic::Skin().OnNewsChanged},
                      [this] { RefreshBubble(); });
  RefreshBubble();
}

void WorkerSkinFittingRoom::Disabled() {
  FocusableObject::Disabled();
  OnRemoveInteractableBubble.Raise();
}

// Switches only the child, so this object stays active itself and can hear of the unlocking.
void WorkerSkinFittingRoom::SetActiveRendererObject(bool isActive) { Room().SetActive(isActive); }

// The bubble shows that each crew can now be dressed separately, or that there is a new skin for mice.
void WorkerSkinFittingRoom::RefreshBubble() {
  // The old bubble goes first, so that bubbles do not pile up and none is left once the news has
  // been seen.
  OnRemoveInteractableBubble.Raise();
  bool hasNews = GameLogic::Skin().HasPrestigeNews(SkinPlace::FittingRoom) ||
                 IsRedDotLit<SkinTypeRedDotSO>(static_cast<int>(SkinType::Worker));
  if (Room().IsActiveSelf() && hasNews) ShowBubble(ObjectFactory::GetGameSprite("UI_Bang"));
}

void WorkerSkinFittingRoom::OnClickObject() {
  if (!Room().IsActiveSelf() || !CanTapFloor()) return;
  // The bubble is removed only after a tap that got past the checks; an ignored tap leaves it to
  // OnClickBubble to refresh it.
  Focus(true);
  OnRemoveInteractableBubble.Raise();
}

// A tapped bubble always disappears. If the tap had no effect, a new one appears.
void WorkerSkinFittingRoom::OnClickBubble() {
  OnClickObject();
  After(NextFrame(), [this] { RefreshBubble(); });
}

FocusableObject::OrbitView WorkerSkinFittingRoom::View() const { return {.ZoomBounds{30, 45}, .Target = &Room()}; }

// ---- its skins

int FittingRoomSkinPreview::GetStoredSkinIndex(int skinTypeIndex) const {
  // Type 0 stands for all workers and has no tower. If the crew at seat 3 has its own skin 5, the
  // result is 5. If it has none, or there is no tower at that seat, the result is the skin shared
  // by all workers.
  auto tower = skinTypeIndex == 0 ? nullptr : Tower::GetTower(skinTypeIndex);
  bool hasOwn = tower && tower->Model()->WorkerSkinIndex != SkinController::NoSkin;
  return hasOwn ? tower->Model()->WorkerSkinIndex : GameLogic::Skin().GetWorkerSkin();
}

void FittingRoomSkinPreview::StoreSkin(int skinIndex, int skinTypeIndex) {
  // A seat without a tower stores nothing. Unlike the previews of towers and spots, this one does
  // not call EquipSkin itself.
  if (skinTypeIndex == 0)
    GameLogic::Skin().SetWorkerSkin(skinIndex);
  else if (Tower::GetTower(skinTypeIndex))
    GameLogic::Skin().SetTowerWorkerSkin(skinTypeIndex, skinIndex);
}

void FittingRoomSkinPreview::OpenSkinWindow() {
  SkinPreview::OpenSkinWindow();
  // A renovation lets each crew dress differently, so the first hint no longer holds.
  int hint = GameLogic::Cafe().GetPrestigeCount() > 0 ? StoryId::TowerSkin : StoryId::FittingRoom;
  StoryManager::Instance()->PlayHint(hint);
}
