/*
 * Turns the guide names of a main story line into places and sizes on the screen. SetTutorialGuide
 * looks up the spots, opens what they need, finds their elements and starts Follow, which updates
 * the places each frame until Hide stops it. A tap reaches ClickGuideButton, which closes the
 * guide, raises the clicked flag and then runs the spot's own action. The flag stays up until the
 * next SetTutorialGuide clears it.
 */
#include "game/ui/windows/story/tutorial_guide_window_context.h"

#include "game/cafe/camera_manager.h"
#include "game/foundation/crash_log.h"
#include "game/progression/story/story_manager.h"
#include "game/ui/scroll_into_sight.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/story/guide_spot.h"

FIELDS(TutorialGuideWindowContext, IsClickGuideVisible, IsHighlightGuideVisible, ClickGuidePosition,
       HighlightGuidePosition, ClickGuideButtonScale, HighlightGuideMaskScale, ClickGuideButton)

namespace {
struct Place {
  vec3 Middle;  // on the screen
  vec2 Size;    // on the canvas
};

// If the spot cannot be found, it covers the whole screen, so that a tap anywhere will do.
Place PlaceOf(const GuideSpot& spot, const SceneObject* element) {
  constexpr vec2 margin{10};
  vec3 middle(Screen::Size() / 2.f, 0);
  // The margin is added to the whole size, not to each side: an element of 100 by 40 gives 110 by
  // 50, which is 5 more on every side of its middle.
  if (auto panel = element ? element->Get<Panel>() : nullptr) {
    auto area = panel->Area();
    return {element->ToWorld({area.X + area.Width / 2, area.Y + area.Height / 2, 0}), panel->Extent() + margin};
  }
  if (!spot.Path.empty()) return {middle, GuideSpot::Everywhere};
  if (!spot.OnFloor) return {middle, spot.Size};
  auto place = spot.OnFloor();
  return place ? Place{CameraManager::Instance()->ScreenPointOf(*place), spot.Size}
               : Place{middle, GuideSpot::Everywhere};
}

void Report(const std::string& name, const char* fault) {
  CrashLog::LogCrashReportException(std::runtime_error(fmt::format("{}: {}", name, fault)));
}

const GuideSpot* SpotNamed(const std::string& name) {
  auto type = ParseEnum<GuideType>(name);
  // An empty name is normal and means that the line has no such guide. Just a name outside the
  // enum is reported.
  if (!type && !name.empty()) Report(name, "no story can point at this");
  if (!type) return nullptr;
  CrashLog::LogCrashReport("GuideType: " + name, CrashLogLevel::Info);
  return GuideSpot::Find(*type);
}
}  // namespace

// A spot without a path needs no element. One whose window is not there gives no guide and no
// report. If the window is there but the element is missing or inactive, a spot to tap is kept
// without its element, so that the story cannot get stuck, while a highlight is dropped.
TutorialGuideWindowContext::Target TutorialGuideWindowContext::Find(const GuideSpot* spot, bool isToBeTapped) {
  if (!spot || spot->Path.empty()) return {spot};
  if (!UIWindow::Get(*spot->Window())) return {};
  auto element = spot->FindElement();
  if (element && element->IsActive()) return {spot, element};
  Report(EnumName(spot->Type), "what the guide points at is not there");
  return isToBeTapped ? Target{spot} : Target{};
}

void TutorialGuideWindowContext::SetTutorialGuide(const DataTable::MainStory& line) {
  IsClickGuideButtonClicked = false;
  auto toTap = SpotNamed(line.ClickGuide);
  auto toSee = SpotNamed(line.HighlightGuide);
  bool isOpen = UINavigation::IsCurrent(WindowName::TutorialGuide);
  // Must run before Find, which looks inside windows that are already there. One spot at most is
  // prepared, the one to tap if there is one, so a highlight in another window has to be open by
  // other means.
  if (auto first = toTap ? toTap : toSee; first && !isOpen) first->Prepare();
  auto click = Find(toTap, true);
  auto highlight = Find(toSee, false);
  if (!click.Spot && !highlight.Spot) {
    if (isOpen) UINavigation::Pop();
    Hide();
    return;
  }
  _clickGuide = click.Spot;
  _highlightGuide = highlight.Spot;
  IsClickGuideVisible.Set(click.Spot);
  IsHighlightGuideVisible.Set(highlight.Spot);
  UINavigation::Push(WindowName::TutorialGuide, {.KeepsBeforeInteractable = true});
  StartRoutine("Follow", Follow(click, highlight));
}

bool TutorialGuideWindowContext::PointsAt(WindowName window) const {
  // A spot without a window never matches, because an empty optional is not equal to any value.
  return (_clickGuide && _clickGuide->Window() == window) || (_highlightGuide && _highlightGuide->Window() == window);
}

// Runs every frame, because the camera may move, and windows may still be opening.
Task<> TutorialGuideWindowContext::Follow(Target click, Target highlight) {
  for (;; co_await NextFrame()) {
    if (click.Element) ScrollIntoSight(*click.Element);  // the player cannot scroll now
    if (click.Spot) {
      // The element is fetched anew each frame. Should it come back null, PlaceOf widens the guide
      // to the whole screen.
      auto place = PlaceOf(*click.Spot, click.Element.Get());
      ClickGuidePosition.Set(place.Middle);
      ClickGuideButtonScale.Set(place.Size);
    }
    if (highlight.Spot) {
      auto place = PlaceOf(*highlight.Spot, highlight.Element.Get());
      HighlightGuidePosition.Set(place.Middle);
      HighlightGuideMaskScale.Set(place.Size);
    }
  }
}

// OnHiding calls this, and so do the places that have just called Pop, so it has to bear running
// twice in a row.
void TutorialGuideWindowContext::Hide() {
  StopRoutine("Follow");
  _clickGuide = _highlightGuide = nullptr;
  IsClickGuideVisible.Set(false);
  IsHighlightGuideVisible.Set(false);
}

void TutorialGuideWindowContext::ClickGuideButton() {
  if (!StoryManager::Instance()->IsClickGuideClickable || !_clickGuide) return;
  // Kept in a local because Hide clears _clickGuide. The guide closes before Click runs, so that
  // Pop does not meet a window that Click has just opened.
  auto spot = _clickGuide;
  UINavigation::Pop();
  Hide();
  TriggerClickButton();
  if (spot->Click) spot->Click();
  if (spot->ShowsStoryAgain) UINavigation::Push(WindowName::Story);
}
