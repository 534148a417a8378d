/*
 * Shows the missions of one chosen day, with a header, a final reward and a button for each of
 * three days. Choosing another day replaces the cells, while a claim refreshes everything in
 * place. Every second a lighter pass updates progress, the header and the final reward, and turns
 * into a full refresh when the day's lock changes. The window creates the cells and disposes of
 * them itself.
 */
#include "game/ui/windows/quests/onboarding_quest_window_context.h"

#include "game/progression/quests/quest_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/quests/onboarding_quest_button_context.h"
#include "texts/MainQuest.h"

FIELDS(OnboardingQuestWindowContext, DayType, FirstDayButtonHeight, SecondDayButtonHeight, ThirdDayButtonHeight,
       SubTitleText, PromotionText, TotalQuestMissionProgressText, IsLocked, RemainTime, Missions, OnListOpened,
       IsFinalRewardGrantable, OnboardingQuestFinalReward, PressFirstDayButton, PressSecondDayButton,
       PressThirdDayButton, PressCancelButton)

void OnboardingQuestWindowContext::Initialize() {
  OnboardingQuestFinalReward.Set(Make<OnboardingQuestFinalRewardContext>());
  Listen(OnboardingQuestFinalReward.Get()->OnGranted, &OnboardingQuestWindowContext::Refresh);
}

void OnboardingQuestWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(Missions);
}

void OnboardingQuestWindowContext::OnShowing() {
  // Cells survive between showings and are rebuilt only when another day is chosen.
  if (Missions.Count() == 0) RecreateCells();
  ShowFromTop();
  EverySecond([this] { FollowProgress(); });
}

void OnboardingQuestWindowContext::FollowProgress() {
  // IsLocked holds what RefreshHeader last displayed, so a difference means the lock has changed
  // since. The full refresh sets it again, which ends the difference.
  if (IsLocked.Get() != QuestManager::Instance()->IsChapterLocked(Day())) {  // the day has come
    Refresh();
    return;
  }
  for (auto& mission : Missions) mission->FollowProgress();
  RefreshHeader();
  RefreshFinalReward();
}

void OnboardingQuestWindowContext::SelectDay(OnboardingDay day) {
  if (day == DayType.Get()) return;
  DayType.Set(day);
  RecreateCells();
  ShowFromTop();
}

void OnboardingQuestWindowContext::RecreateCells() {
  DisposeAll(Missions);
  for (auto mission : QuestManager::Instance()->GetAllChapterMission(Day())) {
    auto cell = Make<OnboardingQuestCellContext>(*mission);
    // One claim can affect the header and the final reward as well, so the whole window refreshes
    // and not just the cell.
    Listen(cell->OnMissionRewardGranted, &OnboardingQuestWindowContext::Refresh);
    Missions.Add(cell);
  }
}

void OnboardingQuestWindowContext::ShowFromTop() {
  Refresh();
  // The sort key is the fixed Order of the table row, so refreshes while the window is open need
  // no new sorting.
  Reorder(Missions, [](auto& mission) { return mission.MissionOrder(); });
  OnListOpened.Raise();
}

void OnboardingQuestWindowContext::Refresh() {
  RefreshHeader();
  for (auto& mission : Missions) mission->Refresh();
  RefreshFinalReward();
}

void OnboardingQuestWindowContext::RefreshFinalReward() {
  IsFinalRewardGrantable.Set(QuestManager::Instance()->IsOnboardingQuestFinalRewardGrantable(Day()));
  OnboardingQuestFinalReward.Get()->Refresh(Day());
}

void OnboardingQuestWindowContext::RefreshHeader() {
  auto quests = QuestManager::Instance();
  TextMap day = {{LocalizeParams::Value, std::to_string(Day())}};
  SubTitleText.Set(Localization::Fill(ScriptLocalization::MainQuest_OnboardingQuest_Title::Sub(), day));
  PromotionText.Set(Localization::Fill(ScriptLocalization::MainQuest_OnboardingQuest::Promotion(), day));
  TotalQuestMissionProgressText.Set(quests->GetOnboardingQuestDayMissionProgress(Day()));
  FirstDayButtonHeight.Set(GetButtonHeight(OnboardingDay::FirstDay));
  SecondDayButtonHeight.Set(GetButtonHeight(OnboardingDay::SecondDay));
  ThirdDayButtonHeight.Set(GetButtonHeight(OnboardingDay::ThirdDay));
  IsLocked.Set(quests->IsChapterLocked(Day()));
  // Written only for a locked day. When the day is open, the previous value stays in place.
  if (IsLocked.Get()) RemainTime.Set(quests->GetEndDate(Day()));
}

float OnboardingQuestWindowContext::GetButtonHeight(OnboardingDay day) const {
  constexpr float selected = 140, other = 112;
  return day == DayType.Get() ? selected : other;
}

void OnboardingQuestWindowContext::PressCancelButton() { UINavigation::PopWhile(WindowName::OnboardingQuest); }
