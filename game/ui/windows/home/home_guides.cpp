/*
 * Tells the story system which elements of the home screen and the phone's frame it can point at
 * and what a click on each does, and handles two story events that open and close the phone.
 * Handlers that rearrange the windows push Story again afterwards, so that the tale goes on above
 * them.
 */
#include "game/progression/quests/quest_guide.h"
#include "game/progression/story/story_event.h"
#include "game/ui/components/click_commands.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/home/main_quest_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "texts/UI.h"

// What stories point at on the home screen and on the phone's frame, and how they open the phone.

namespace {

void CollectQuestReward() {
  // Story is pushed again before the item is collected, because PopAll has just cleared the
  // windows above the home screen.
  UINavigation::PopAll();
  UINavigation::Push(WindowName::Story);
  MainQuestContext::Shared()->CollectMainQuestItem();
}

void ExplainFame() {
  auto fame = GuideSpot::Find(GuideType::FameMedal)->FindElement();
  // Without the element, or without a tooltip below it, the click does nothing.
  if (auto tooltip = fame ? fame->GetBelow<TooltipClickCommand>() : nullptr) tooltip->Invoke();
}

void GoBackOnPhone() {
  // A story on top is popped first, so that the second Pop reaches the phone's own window below
  // it. Without a story, one Pop is enough.
  if (UINavigation::IsCurrent(WindowName::Story)) UINavigation::Pop();
  UINavigation::Pop();
}

void OpenPhone() {
  UINavigation::OpenPhone(true);
  UINavigation::Push(WindowName::Story);
}

void ClosePhone() {
  UINavigation::ClosePhone();
  UINavigation::PopAll();
  UINavigation::Push(WindowName::Story);
}

}  // namespace

ANNOUNCE(GuideSpot{
    .Type = GuideType::MainQuestReward, .Path = "Home/MainQuest/QuestComplete", .Click = CollectQuestReward});
ANNOUNCE(GuideSpot{.Type = GuideType::FameMedal, .Path = "Home/Fame", .Click = ExplainFame});
ANNOUNCE(GuideSpot{.Type = GuideType::Phone,
                   .Path = "Home/PhoneButton",
                   .Click = [] { UINavigation::OpenPhone(); },
                   .ShowsStoryAgain = true});
ANNOUNCE(GuideSpot{
    .Type = GuideType::PhoneBack, .Path = "Phone/MainButton", .Click = GoBackOnPhone, .ShowsStoryAgain = true});

ANNOUNCE(StoryEvent{"SmartPhoneOpen", OpenPhone});
ANNOUNCE(StoryEvent{"SmartPhoneClose", ClosePhone});

// Fame has many sources, so there is no single place to point at.
ANNOUNCE(MissionWay{.Type = OnboardingMission::GetMedal,
                    .WhyNot = ScriptLocalization::UI_PhotoApp_BranchInfo::MedalInfoDesc});
