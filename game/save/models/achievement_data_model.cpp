/*
 * Counts the player's progress on tracks of achievements. Ordinary changes to a value are capped
 * by the condition of the track's last step, and the setters mark the record as changed so that it
 * is saved.
 */
#include "game/save/models/achievement_data_model.h"

#include "game/data/data_container.h"
#include "game/foundation/server_clock.h"
#include "game/logic/achievement_logic.h"

AchievementModel::AchievementModel(int index) : Track(TrackOfAchievement(index)), AchievementIndex(index) {}

void AchievementModel::Store(SaveFields& save) {
  save("am_idx", AchievementIndex, "am_val", AchievementValue, "tp_grnt_dt", ToMinute{TrophyGrantedDate});
  // Track is not stored, so it is derived again from the index just read.
  if (save.IsReading()) Track = TrackOfAchievement(AchievementIndex);
}

// Track stays as it is, so the new index must belong to the same track.
void AchievementModel::SetAchievementIndex(int nextIndex) {
  AchievementIndex = nextIndex;
  Changed();
}

int AchievementModel::Limit() const {
  return DataContainer::Instance()
      ->AchievementDict.at(AchievementLogic::GetLastAchievementTypeIndex(AchievementIndex))
      .Condition;
}

void AchievementModel::AddAchievementValue(int value) {
  int next = std::min(AchievementValue + value, Limit());
  // At the limit nothing is marked as changed.
  if (AchievementValue != next) ForceSetAchievementValue(next);
}

void AchievementModel::SetAchievementValue(int value) { ForceSetAchievementValue(std::min(value, Limit())); }

void AchievementModel::ForceSetAchievementValue(int value) {
  AchievementValue = value;
  Changed();
}

void AchievementModel::SetTrophyGrantedDate() {
  TrophyGrantedDate = ServerClock::DateTimeUtcNow();
  Changed();
}

void AchievementDataModel::Store(SaveFields& save) { save("am_mdls", AchievementModelDict); }

void AchievementDataModel::AddAchievementModel(int achievementType) {
  if (AchievementModelDict.Has(achievementType)) return;
  // The track's number also serves as its first AchievementIndex.
  AchievementModelDict.Add(std::make_shared<AchievementModel>(achievementType));
  Changed();
}
