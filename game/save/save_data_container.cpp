/*
 * Hands out the live save tables under their own types. A call goes to SaveDataController, picks
 * the model by its SaveDataName and casts it, so nothing is kept here that could go stale when the
 * controller swaps its models. The photo feed is the exception: the container makes it, owns it
 * and keeps it.
 */
#include "game/save/save_data_container.h"

#include "game/save/models/all_save_data_models.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_controller.h"

namespace {
// The cast is unchecked, so T must be the class that MakeSaveDataModel builds for this name. A
// wrong pair would still compile.
template <class T>
T* Live(SaveDataName name) {
  // GetModel gives null while no tables are in use, and the cast keeps it null.
  return static_cast<T*>(SaveDataController::Instance()->GetModel(name));
}
}  // namespace

// The leading :: is needed in these accessors: inside the class, the plain name means the method
// and not the type.
Ref<::CafeDataModel> SaveDataContainer::CafeDataModel() const { return Live<::CafeDataModel>(SaveDataName::CafeData); }
Ref<::ResourceDataModel> SaveDataContainer::ResourceDataModel() const {
  return Live<::ResourceDataModel>(SaveDataName::ResourceData);
}
Ref<::TowerDataModel> SaveDataContainer::TowerDataModel() const {
  return Live<::TowerDataModel>(SaveDataName::TowerData);
}
Ref<::ShowcaseDataModel> SaveDataContainer::ShowcaseDataModel() const {
  return Live<::ShowcaseDataModel>(SaveDataName::ShowcaseData);
}
Ref<::MasteryDataModel> SaveDataContainer::MasteryDataModel() const {
  return Live<::MasteryDataModel>(SaveDataName::MasteryData);
}
Ref<::RecipeDataModel> SaveDataContainer::RecipeDataModel() const {
  return Live<::RecipeDataModel>(SaveDataName::RecipeData);
}
Ref<::ManagerDataModel> SaveDataContainer::ManagerDataModel() const {
  return Live<::ManagerDataModel>(SaveDataName::ManagerData);
}
Ref<::BeanCardDataModel> SaveDataContainer::BeanCardDataModel() const {
  return Live<::BeanCardDataModel>(SaveDataName::BeanCardData);
}
Ref<::QuestDataModel> SaveDataContainer::QuestDataModel() const {
  return Live<::QuestDataModel>(SaveDataName::QuestData);
}
Ref<::StoryDataModel> SaveDataContainer::StoryDataModel() const {
  return Live<::StoryDataModel>(SaveDataName::StoryData);
}
Ref<::TimeDataModel> SaveDataContainer::TimeDataModel() const { return Live<::TimeDataModel>(SaveDataName::TimeData); }
Ref<::UserDataModel> SaveDataContainer::UserDataModel() const { return Live<::UserDataModel>(SaveDataName::UserData); }
Ref<::ShopDataModel> SaveDataContainer::ShopDataModel() const { return Live<::ShopDataModel>(SaveDataName::ShopData); }
Ref<::PostDataModel> SaveDataContainer::PostDataModel() const { return Live<::PostDataModel>(SaveDataName::PostData); }
Ref<::AttendanceDataModel> SaveDataContainer::AttendanceDataModel() const {
  return Live<::AttendanceDataModel>(SaveDataName::AttendanceData);
}
Ref<::MentoringDataModel> SaveDataContainer::MentoringDataModel() const {
  return Live<::MentoringDataModel>(SaveDataName::MentoringData);
}
Ref<::PassDataModel> SaveDataContainer::PassDataModel() const { return Live<::PassDataModel>(SaveDataName::PassData); }
Ref<::SeasonalEventDataModel> SaveDataContainer::SeasonalEventDataModel() const {
  return Live<::SeasonalEventDataModel>(SaveDataName::SeasonalEventData);
}
Ref<::AchievementDataModel> SaveDataContainer::AchievementDataModel() const {
  return Live<::AchievementDataModel>(SaveDataName::AchievementData);
}

// Returns a plain reference, since there is always an object after the check. Nothing resets it,
// so the reference holds as long as the container does.
PhotoAppFeedDataModel& SaveDataContainer::PhotoAppFeedDataModel() {
  if (!_photoAppFeed) {
    _photoAppFeed = std::make_shared<::PhotoAppFeedDataModel>();
    _photoAppFeed->LocalLoad();
  }
  return *_photoAppFeed;
}

// Before the tables are loaded this throws instead of returning null, because Cafes() is null
// then.
CafeModel* Saved::CurrentCafe() { return Cafes()->GetCurrentCafeModel(); }
