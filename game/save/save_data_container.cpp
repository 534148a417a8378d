#include "game/save/save_data_container.h"

#include "game/save/models/all_save_data_models.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_controller.h"

Ref<::CafeDataModel> SaveDataContainer::CafeDataModel() const {
  return SaveDataController::Instance()->GetModel<::CafeDataModel>();
}
Ref<::ResourceDataModel> SaveDataContainer::ResourceDataModel() const {
  return SaveDataController::Instance()->GetModel<::ResourceDataModel>();
}
Ref<::TowerDataModel> SaveDataContainer::TowerDataModel() const {
  return SaveDataController::Instance()->GetModel<::TowerDataModel>();
}
Ref<::ShowcaseDataModel> SaveDataContainer::ShowcaseDataModel() const {
  return SaveDataController::Instance()->GetModel<::ShowcaseDataModel>();
}
Ref<::MasteryDataModel> SaveDataContainer::MasteryDataModel() const {
  return SaveDataController::Instance()->GetModel<::MasteryDataModel>();
}
Ref<::RecipeDataModel> SaveDataContainer::RecipeDataModel() const {
  return SaveDataController::Instance()->GetModel<::RecipeDataModel>();
}
Ref<::ManagerDataModel> SaveDataContainer::ManagerDataModel() const {
  return SaveDataController::Instance()->GetModel<::ManagerDataModel>();
}
Ref<::BeanCardDataModel> SaveDataContainer::BeanCardDataModel() const {
  return SaveDataController::Instance()->GetModel<::BeanCardDataModel>();
}
Ref<::QuestDataModel> SaveDataContainer::QuestDataModel() const {
  return SaveDataController::Instance()->GetModel<::QuestDataModel>();
}
Ref<::StoryDataModel> SaveDataContainer::StoryDataModel() const {
  return SaveDataController::Instance()->GetModel<::StoryDataModel>();
}
Ref<::TimeDataModel> SaveDataContainer::TimeDataModel() const {
  return SaveDataController::Instance()->GetModel<::TimeDataModel>();
}
Ref<::UserDataModel> SaveDataContainer::UserDataModel() const {
  return SaveDataController::Instance()->GetModel<::UserDataModel>();
}
Ref<::ShopDataModel> SaveDataContainer::ShopDataModel() const {
  return SaveDataController::Instance()->GetModel<::ShopDataModel>();
}
Ref<::PostDataModel> SaveDataContainer::PostDataModel() const {
  return SaveDataController::Instance()->GetModel<::PostDataModel>();
}
Ref<::AttendanceDataModel> SaveDataContainer::AttendanceDataModel() const {
  return SaveDataController::Instance()->GetModel<::AttendanceDataModel>();
}
Ref<::MentoringDataModel> SaveDataContainer::MentoringDataModel() const {
  return SaveDataController::Instance()->GetModel<::MentoringDataModel>();
}
Ref<::PassDataModel> SaveDataContainer::PassDataModel() const {
  return SaveDataController::Instance()->GetModel<::PassDataModel>();
}
Ref<::SeasonalEventDataModel> SaveDataContainer::SeasonalEventDataModel() const {
  return SaveDataController::Instance()->GetModel<::SeasonalEventDataModel>();
}
Ref<::AchievementDataModel> SaveDataContainer::AchievementDataModel() const {
  return SaveDataController::Instance()->GetModel<::AchievementDataModel>();
}

PhotoAppFeedDataModel& SaveDataContainer::PhotoAppFeedDataModel() {
  if (!_photoAppFeed) {
    _photoAppFeed = std::make_shared<::PhotoAppFeedDataModel>();
    _photoAppFeed->LocalLoad();
  }
  return *_photoAppFeed;
}
