#include "game/logic/achievement_logic.h"

#include "game/data/data_container.h"
#include "game/save/models/achievement_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"

namespace {
const Item* TrophyOf(int achievementIndex) {
  auto step = DataContainer::Instance()->AchievementDict.Find(achievementIndex);
  if (!step) return nullptr;
  auto trophy = std::ranges::find(step->AchievementRewards, ItemType::Trophy, &Item::ItemType);
  return trophy == step->AchievementRewards.end() ? nullptr : &*trophy;
}

Ref<AchievementModel> SavedTrack(int achievementIndex) {
  return SaveDataContainer::Instance()->AchievementDataModel()->AchievementModelDict.Find(
      TrackOfAchievement(achievementIndex));
}

std::string MissionText(int achievementIndex, const std::string& color) {
  auto& step = DataContainer::Instance()->AchievementDict.at(achievementIndex);
  return Localization::Fill(Localization::Text("Achievement/AchievementType/" + EnumName(step.AchievementType)),
                            {{"VALUE", std::to_string(step.Condition)}, {"COLOR", color}});
}
}  // namespace

bool AchievementLogic::HasTrophyReward(int achievementIndex) const { return TrophyOf(achievementIndex); }
int AchievementLogic::GetTrophyIndex(int achievementIndex) const {
  auto trophy = TrophyOf(achievementIndex);
  return trophy ? trophy->Id : TrackOfAchievement(achievementIndex);
}
int AchievementLogic::GetSavedTrophyIndex(int achievementIndex) const {
  int track = TrackOfAchievement(achievementIndex);
  auto trophy = SaveDataContainer::Instance()->ResourceDataModel()->TrophyDict.Find(track);
  return trophy ? *trophy : track;
}

std::string AchievementLogic::GetTrophyGradeText(int trophyIndex) {
  static const std::map<int, std::string> grades = {{1, "Silver"}, {2, "Gold"}, {3, "Platinum"}, {4, "Ruby"}};
  auto grade = grades.find(GradeOfTrophy(trophyIndex));
  return grade == grades.end() ? "Bronze" : grade->second;
}
std::string AchievementLogic::GetTrophyTypeText(int achievementIndex) const {
  return Localization::Text(fmt::format("Achievement/Title/{}", achievementIndex / 100 * 100));
}
std::string AchievementLogic::GetTrophyGrantedDate(int achievementIndex) const {
  auto track = SavedTrack(achievementIndex);
  auto date = track ? track->TrophyGrantedDate : DateTime();
  return ScriptLocalization::UI_Miniroom::GrantedDate() + " : " + date.Text("yyyy/MM/dd");
}

std::string AchievementLogic::GetMissionTextWithDefaultColor(int trophyIndex) const {
  auto track = SavedTrack(trophyIndex);
  return MissionText(track ? track->AchievementIndex : TrackOfAchievement(trophyIndex), "#000000");
}
std::string AchievementLogic::GetGrantedMissionTextInLevelUp(int achievementIndex) const {
  return MissionText(achievementIndex, "#19aa66");
}
