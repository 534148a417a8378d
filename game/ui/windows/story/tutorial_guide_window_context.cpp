#include "game/ui/windows/story/tutorial_guide_window_context.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/progression/story_manager.h"
#include "game/ui/ui_navigation.h"

FIELDS(TutorialGuideWindowContext, IsClickGuideVisible, IsHighlightGuideVisible, ClickGuidePosition,
       HighlightGuidePosition, ClickGuideButtonScale, HighlightGuideMaskScale, ClickGuideButton)

namespace {
struct Place {
  vec3 Middle;  // on the screen
  vec2 Size;    // on the canvas
};

Place PlaceOf(const GuideSpot& spot, const SceneObject* object) {
  constexpr vec2 onFloor{500}, margin{10};
  if (!object) return {vec3(Screen::Size() / 2.f, 0), onFloor};
  auto panel = object->Get<Panel>();
  if (spot.OnFloor || !panel)
    return {CameraManager::Instance()->ScreenPointOf(object->Position() + vec3(0, 3, 0)), onFloor};
  auto area = panel->Area();
  return {object->ToWorld({area.X + area.Width / 2, area.Y + area.Height / 2, 0}), panel->Extent() + margin};
}

void OpenHome() {
  if (UINavigation::ContainsWindow(WindowName::Home)) return;
  UINavigation::PopAll();
  UINavigation::Push(WindowName::InGame);
  UINavigation::Push(WindowName::Home, {.KeepsBeforeInteractable = true});
  UINavigation::Push(WindowName::Story);
}
}  // namespace

TutorialGuideWindowContext::Target TutorialGuideWindowContext::Find(const std::string& name, bool isToBeTapped) {
  if (name.empty()) return {};
  auto spot = GuideSpot::Find(name);
  if (spot && (spot->Click || !isToBeTapped)) {
    if (spot->Path.empty() && !spot->OnFloor) return {spot};
    if (spot->Window() == WindowName::Home) OpenHome();
    auto window = spot->OnFloor ? nullptr : UIWindow::Get(*spot->Window());
    auto object = spot->OnFloor ? spot->OnFloor() : window ? spot->FindBelow(window->Object()) : nullptr;
    if (object && object->IsActive()) return {spot, object};
  }
  CloudServicesManager::LogCrashReportException(std::runtime_error("the guide's spot is not there: " + name));
  return {};
}

void TutorialGuideWindowContext::SetTutorialGuide(const DataTable::MainStory& line) {
  StopRoutines();
  IsClickGuideButtonClicked = false;
  auto click = Find(line.ClickGuide, true), highlight = Find(line.HighlightGuide, false);
  _clickGuide = click.Spot;
  _highlightGuide = highlight.Spot;
  IsClickGuideVisible.Set(click.Spot);
  IsHighlightGuideVisible.Set(highlight.Spot);
  if (click.Spot || highlight.Spot) {
    UINavigation::Push(WindowName::TutorialGuide, {.KeepsBeforeInteractable = true});
    StartRoutine("Follow", Follow(click, highlight));
  } else if (auto top = UINavigation::Current(); top && top->WindowName == WindowName::TutorialGuide) {
    UINavigation::Pop();
  }
}

bool TutorialGuideWindowContext::PointsAt(WindowName window) const {
  return (_clickGuide && _clickGuide->Window() == window) || (_highlightGuide && _highlightGuide->Window() == window);
}

// The camera may move, and windows may still be on their way.
Task<> TutorialGuideWindowContext::Follow(Target click, Target highlight) {
  for (;; co_await NextFrame()) {
    if (click.Spot) {
      auto place = PlaceOf(*click.Spot, click.Object.Get());
      ClickGuidePosition.Set(place.Middle);
      ClickGuideButtonScale.Set(place.Size);
    }
    if (highlight.Spot) {
      auto place = PlaceOf(*highlight.Spot, highlight.Object.Get());
      HighlightGuidePosition.Set(place.Middle);
      HighlightGuideMaskScale.Set(place.Size);
    }
  }
}

void TutorialGuideWindowContext::ClickGuideButton() {
  if (!StoryManager::Instance()->IsClickGuideClickable || !_clickGuide) return;
  auto spot = std::exchange(_clickGuide, nullptr);
  _highlightGuide = nullptr;
  StopRoutines();
  IsClickGuideVisible.Set(false);
  IsHighlightGuideVisible.Set(false);
  UINavigation::Pop();
  IsClickGuideButtonClicked = true;
  spot->Click();
  if (spot->ShowsStoryAgain) UINavigation::Push(WindowName::Story);
}
