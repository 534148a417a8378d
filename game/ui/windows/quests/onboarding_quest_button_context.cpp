#include "game/ui/windows/quests/onboarding_quest_button_context.h"

#include "game/foundation/red_dot_controller.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"

FIELDS(OnboardingQuestButtonContext, IsOnboardingQuestActive, ClickOnboardingQuestButton)
FIELDS(OnboardingQuestChapterRedDotSO)
FIELDS(OnboardingQuestRedDotSO)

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
  IsOnboardingQuestActive.Set(IsUnlocked.Get() && Saved::Quests()->OnboardingQuestQuestDict.Count() > 0 &&
                              !QuestManager::Instance()->IsFinishedOnboardingQuest());
  RefreshOnboardingRedDots();
}

bool OnboardingQuestChapterRedDotSO::GetStatus(std::optional<int> day) {
  auto quests = QuestManager::Instance();
  if (!day || quests->IsChapterLocked(*day) || quests->IsOnboardingQuestFinalRewardGranted(*day)) return false;
  return quests->IsOnboardingQuestMissionGrantableAny(*day) || quests->IsOnboardingQuestFinalRewardGrantable(*day);
}

bool OnboardingQuestRedDotSO::GetStatus(std::optional<int>) {
  if (!GameLogic::Content().IsContentUnlocked(ContentType::OnboardingQuest)) return false;
  for (int day = 1; day <= QuestManager::OnboardingDays; day++)
    if (RedDotController::Instance()->GetStatus<OnboardingQuestChapterRedDotSO>(day)) return true;
  return false;
}

void RefreshOnboardingRedDots() {
  RedDotController::Instance()->InvokeRefreshStatus<OnboardingQuestChapterRedDotSO, OnboardingQuestRedDotSO>();
}
