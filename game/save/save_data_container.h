#pragma once

#include "game/foundation/singleton.h"

class CafeDataModel;
class ResourceDataModel;
class TowerDataModel;
class ShowcaseDataModel;
class MasteryDataModel;
class RecipeDataModel;
class ManagerDataModel;
class BeanCardDataModel;
class QuestDataModel;
class StoryDataModel;
class TimeDataModel;
class UserDataModel;
class ShopDataModel;
class PostDataModel;
class AttendanceDataModel;
class MentoringDataModel;
class PassDataModel;
class SeasonalEventDataModel;
class AchievementDataModel;
class PhotoAppFeedDataModel;

// The save tables for the rest of the game: ask for the table at each use, for tables are replaced. None before they
// are loaded; `->` on none throws.
class SaveDataContainer : public Singleton<SaveDataContainer> {
 public:
  Ref<::CafeDataModel> CafeDataModel() const;
  Ref<::ResourceDataModel> ResourceDataModel() const;
  Ref<::TowerDataModel> TowerDataModel() const;
  Ref<::ShowcaseDataModel> ShowcaseDataModel() const;
  Ref<::MasteryDataModel> MasteryDataModel() const;
  Ref<::RecipeDataModel> RecipeDataModel() const;
  Ref<::ManagerDataModel> ManagerDataModel() const;
  Ref<::BeanCardDataModel> BeanCardDataModel() const;
  Ref<::QuestDataModel> QuestDataModel() const;
  Ref<::StoryDataModel> StoryDataModel() const;
  Ref<::TimeDataModel> TimeDataModel() const;
  Ref<::UserDataModel> UserDataModel() const;
  Ref<::ShopDataModel> ShopDataModel() const;
  Ref<::PostDataModel> PostDataModel() const;
  Ref<::AttendanceDataModel> AttendanceDataModel() const;
  Ref<::MentoringDataModel> MentoringDataModel() const;
  Ref<::PassDataModel> PassDataModel() const;
  Ref<::SeasonalEventDataModel> SeasonalEventDataModel() const;
  Ref<::AchievementDataModel> AchievementDataModel() const;

  ::PhotoAppFeedDataModel& PhotoAppFeedDataModel();  // no save table: a file of its own, read at the first use

 private:
  std::shared_ptr<::PhotoAppFeedDataModel> _photoAppFeed;
};
