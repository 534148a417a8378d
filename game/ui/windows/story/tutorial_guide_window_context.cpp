#include "game/ui/windows/story/tutorial_guide_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/towers/tower_space.h"
#include "game/progression/story_manager.h"
#include "game/ui/ui_navigation.h"

FIELDS(TutorialGuideWindowContext, IsClickGuideVisible, ClickGuidePosition, ClickGuideButton)

namespace {
// What a guide stands over, and what a tap there does.
struct GuideTarget {
  std::function<SceneObject*()> Find;
  std::function<void()> Click;
};

TowerSpace* BarSeat() { return TowerSpace::GetTowerSeat(SceneControl::CurrentCafeIndex() * 1000 + 300); }

const std::map<std::string, GuideTarget> kGuides = {{"Drip",
                                                     {[] { return &BarSeat()->Object(); },
                                                      [] {
                                                        if (auto tower = BarSeat()->Tower)
                                                          tower->OnClickObject();
                                                        else
                                                          BarSeat()->OnClickObject();
                                                      }}}};
}  // namespace

void TutorialGuideWindowContext::SetTutorialGuide(const DataTable::MainStory& line) {
  IsClickGuideButtonClicked = false;
  _guide = line.ClickGuide;
  auto target = kGuides.find(_guide);
  IsClickGuideVisible.Set(target != kGuides.end());
  StopRoutines();
  if (target == kGuides.end()) {
    if (!_guide.empty()) IsClickGuideButtonClicked = true;  // nobody can be made to tap what is not there
    return;
  }
  UINavigation::Push(WindowName::TutorialGuide, {.KeepsBeforeInteractable = true});
  EverySecond([=, this] {
    if (auto object = target->second.Find())
      ClickGuidePosition.Set(CameraManager::Instance()->ScreenPointOf(object->Position() + vec3(0, 3, 0)));
  });
}

void TutorialGuideWindowContext::ClickGuideButton() {
  if (!StoryManager::Instance()->IsClickGuideClickable) return;
  UINavigation::Pop();
  StopRoutines();
  IsClickGuideVisible.Set(false);
  kGuides.at(_guide).Click();
  UINavigation::Push(WindowName::Story);  // what the tap opened may have closed it
  IsClickGuideButtonClicked = true;
}
