/*
 * Decides when the home screen shows the onboarding quest button, and when red dots mark a reward
 * to claim. The button state is recomputed when the saved quests change, and a click pushes the
 * quest window. The dots work on two levels: one rule judges a single day, and the other asks that
 * rule about each day in turn. Both share their refresh causes through a common base.
 */
#include "game/ui/windows/quests/onboarding_quest_button_context.h"

#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/red_dot_rule.h"
#include "game/ui/ui_navigation.h"

FIELDS(OnboardingQuestButtonContext, IsOnboardingQuestActive, ClickOnboardingQuestButton)

ANNOUNCE(HomePart{.Layout = "onboarding_quest_button",
                  .Place = HomePlace::RightTop,
                  .Order = 50,
                  .Content = ContentType::OnboardingQuest});

void OnboardingQuestButtonContext::Initialize() {
  HomePartContext::Initialize();
  Listen(Saved::Quests()->OnOnboardingQuestChanged, &OnboardingQuestButtonContext::Refresh);
}

void OnboardingQuestButtonContext::ClickOnboardingQuestButton() { UINavigation::Push(WindowName::OnboardingQuest); }

void OnboardingQuestButtonContext::Refresh() {
  // An empty quest dictionary hides the button too, so unlocked content without quest records
  // shows nothing.
  IsOnboardingQuestActive.Set(IsUnlocked.Get() && Saved::Quests()->OnboardingQuestQuestDict.Count() > 0 &&
                              !QuestManager::Instance()->IsFinishedOnboardingQuest());
}

struct OnboardingRedDotRule : RedDotRule {
  // A day opens at a certain time, which raises no event, so the dots also refresh when the window changes.
  RedDotCauses DependsOn() override { return {SaveDataName::QuestData, UINavigation::OnCurrentWindowChanged}; }
};

// A reward of this day can be claimed.
struct OnboardingQuestChapterRedDotSO : OnboardingRedDotRule {
  bool GetStatus(std::optional<int> day) override {
    auto quests = QuestManager::Instance();
    // Without a day there is nothing to judge. Once the final reward of a day is granted, its dot
    // stays dark and its missions are no longer asked about.
    if (!day || quests->IsChapterLocked(*day) || quests->IsOnboardingQuestFinalRewardGranted(*day)) return false;
    return quests->IsOnboardingQuestMissionGrantableAny(*day) || quests->IsOnboardingQuestFinalRewardGrantable(*day);
  }
};
FIELDS(OnboardingQuestChapterRedDotSO)

// A reward of any day can be claimed.
struct OnboardingQuestRedDotSO : OnboardingRedDotRule {
  bool GetStatus(std::optional<int>) override {
    if (!GameLogic::Content().IsContentUnlocked(ContentType::OnboardingQuest)) return false;
    // Days count from 1 up to and including OnboardingDays, and the first lit day settles the
    // answer.
    for (int day = 1; day <= QuestManager::OnboardingDays; day++)
      if (IsRedDotLit<OnboardingQuestChapterRedDotSO>(day)) return true;
    return false;
  }
};
FIELDS(OnboardingQuestRedDotSO)
