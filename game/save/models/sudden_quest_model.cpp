/*
 * Fills and advances one quest that counts servings up to a target. The constructor and Reset both
 * go through Begin, but only Reset reports a change. AddReadyMenuCount closes the quest once the
 * target is reached; the deadline plays no part in that here.
 */
#include "game/save/models/sudden_quest_model.h"

#include "game/foundation/server_clock.h"
#include "game/progression/quests/quest_manager.h"

SuddenQuestModel::SuddenQuestModel(int targetMenuIndex, int targetMenuCount, int questDurationMinute,
                                   int rewardSkillIndex) {
  Begin(targetMenuIndex, targetMenuCount, questDurationMinute, rewardSkillIndex);
}

void SuddenQuestModel::Store(SaveFields& save) {
  save("end_dt", QuestEndDate, "t_mn_idx", TargetMenuIndex, "t_mn_cnt", TargetMenuCount, "r_mn_cnt", ReadyMenuCount);
  save("loc_idx", LocalTermIndex, "r_sk_idx", RewardSkillIndex, "is_cmpl", IsCompleted);
}

void SuddenQuestModel::AddReadyMenuCount(int count) {
  // The cap makes the equality test below hold for an overshoot too: 8 of 10 ready plus 5 gives
  // 10, not 13.
  ReadyMenuCount = std::min(ReadyMenuCount + count, TargetMenuCount);
  if (ReadyMenuCount == TargetMenuCount) {
    // Set before the call, so that the quest manager receives a quest that is already marked as
    // completed.
    IsCompleted = true;
    QuestManager::Instance()->OnCompleteSuddenQuest(*this);
  }
  Changed();
}

void SuddenQuestModel::Reset(int targetMenuIndex, int targetMenuCount, int questDurationMinute, int rewardSkillIndex) {
  Begin(targetMenuIndex, targetMenuCount, questDurationMinute, rewardSkillIndex);
  Changed();
}

void SuddenQuestModel::Begin(int targetMenuIndex, int targetMenuCount, int questDurationMinute, int rewardSkillIndex) {
  QuestEndDate = ServerClock::DateTimeUtcNow() + std::chrono::minutes(questDurationMinute);
  TargetMenuIndex = targetMenuIndex;
  TargetMenuCount = targetMenuCount;
  ReadyMenuCount = 0;
  LocalTermIndex = Random::Int(0, Localization::TermsUnder("MainQuest/SuddenQuest/TermIndex").size());
  RewardSkillIndex = rewardSkillIndex;
  IsCompleted = false;
}
