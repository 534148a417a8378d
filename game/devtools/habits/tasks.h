#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"

// What the game currently asks of the player. Habits go out of their way for it.
namespace Tasks {

inline bool QuestAsksFor(MainQuestType type) {
  auto quests = QuestManager::Instance();
  return quests->MainQuest() && quests->MainQuest()->QuestType == type && !quests->IsMainQuestCompleted();
}

// False also if the quest asks for the next cafe, or for a tower of an older one.
inline bool HasWorkHere() {
  auto quests = QuestManager::Instance();
  auto quest = quests->MainQuest();
  bool isElsewhere = QuestAsksFor(MainQuestType::OpenCafe) || (QuestAsksFor(MainQuestType::BuildTower) &&
                                                               quest->Condition_0 != SceneControl::CurrentCafeIndex());
  return (quest && !isElsewhere) || !quests->SpecialOrderQuests.empty();
}

// An unfinished mission of a day that is unlocked, or null.
inline const DataTable::OnboardingQuest* OpenMission(OnboardingMission type) {
  if (!GameLogic::Content().IsContentUnlocked(ContentType::OnboardingQuest)) return nullptr;
  auto quests = QuestManager::Instance();
  for (int day = 1; day <= QuestManager::OnboardingDays && !quests->IsChapterLocked(day); day++)
    for (auto mission : quests->GetAllChapterMission(day))
      if (mission->QuestType == type && !quests->IsOnboardingQuestMissionCleared(mission->QuestIndex)) return mission;
  return nullptr;
}

inline bool MissionAsksFor(OnboardingMission type) { return OpenMission(type); }

}  // namespace Tasks
