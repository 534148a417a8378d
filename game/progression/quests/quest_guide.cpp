/*
 * Shared steps for leading a player to something: rings on window elements, arrows over objects on
 * the floor, messages about what is still locked, and travel between cafes. An arrow gets a
 * component that follows its target each frame and removes the guide when the target is gone.
 * Delayed steps run on the quest manager's timer, and travel counts as finished only when the
 * camera has come to rest.
 */
#include "game/progression/quests/quest_guide.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_window.h"
#include "game/ui/windows/story/guide_spot.h"
#include "texts/UI.h"

namespace {

// Keeps a guide over its target, which may walk, and hides it while the target is hidden, such as a resting mouse.
class FloorPointer : public Component {
 public:
  Ref<SceneObject> Target;

  void LateFrame() override {
    if (!Target) {
      Object().Destroy();
      return;
    }
    Object().SetPosition(Target->Position());
    // Only the children are switched. The guide's own object is left alone, so this component can
    // show them again later.
    for (auto& part : Object().Children()) part->SetActive(Target->GetBelow<Solid>());
  }
};

}  // namespace

namespace QuestGuide {

void PointAt(const std::string& path, double seconds) {
  if (auto element = GuideSpot{.Path = path}.FindElement()) ContextControl::PointAt(*element, seconds);
}

void PointAtFloor(SceneObject& object, double seconds) {
  constexpr float gap = 3;  // metres between the arrow and what it points at
  auto guide = ContextControl::CreateHighlightGuide(object.Position(), GuideCanvas::InGame, seconds);
  if (!guide) return;
  guide->Add<FloorPointer>().Target = &object;
  auto arrow = guide->Find("Arrow");
  auto box = object.Get<TouchBox>();
  // The top of the touch box plus the gap: a centre at 1 and a height of 2 put the arrow at 1 + 1
  // + 3 = 5.
  if (arrow && box) arrow->LocalPosition.y = box->Center.y + box->Size.y / 2 + gap;
}

void Soon(Action point) { QuestManager::Instance()->After(Seconds(1), std::move(point)); }

void PointSoonAt(const std::string& path, double seconds) {
  // The path is captured by value, because the caller's string may be gone when the second is
  // over.
  Soon([=] { PointAt(path, seconds); });
}

std::string WhyLocked(ContentType content) {
  if (GameLogic::Content().IsContentUnlocked(content)) return "";
  auto& unlock = DataContainer::Instance()->ContentUnlockDict.at(content);
  return OpensAt(unlock.UnlockCafeId, unlock.RoadMapFame);
}

std::string OpensAt(int cafeIndex, int fame) {
  return WithCafe(WithValue(ScriptLocalization::UI::RequireLevel_WorldMap(), fame), cafeIndex);
}

void TellMissingTower(int towerIndex) {
  auto name = TowerNameOf(towerIndex);
  ContextControl::ToastSystemMessage(WithValue(ScriptLocalization::UI::Require_Exp(), name));
}

Task<bool> Reach(int cafeIndex) {
  if (cafeIndex != SceneControl::CurrentCafeIndex()) {
    bool hasArrived = co_await SceneControl::ChangeToCafeScene(cafeIndex);
    if (!hasArrived) co_return false;
  }
  if (!IsCameraAtRest()) co_await Until(IsCameraAtRest);
  co_return true;
}

// A focus mode that is still hiding counts as movement, even if the camera itself stands still at
// that moment.
bool IsCameraAtRest() {
  auto focusMode = UIWindow::Get(WindowName::FocusMode);
  bool isEnding = focusMode && focusMode->State() == VisibleState::Hiding;  // then the camera flies back
  return !isEnding && !CameraManager::Instance()->IsCameraMoving();
}

}  // namespace QuestGuide
