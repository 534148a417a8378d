#include "game/save/models/all_save_data_models.h"

std::shared_ptr<SaveDataModel> MakeSaveDataModel(SaveDataName name) {
  switch (name) {
    case SaveDataName::CafeData:
      return Make<CafeDataModel>();
    case SaveDataName::ResourceData:
      return Make<ResourceDataModel>();
    case SaveDataName::TowerData:
      return Make<TowerDataModel>();
    case SaveDataName::ShowcaseData:
      return Make<ShowcaseDataModel>();
    case SaveDataName::MasteryData:
      return Make<MasteryDataModel>();
    case SaveDataName::RecipeData:
      return Make<RecipeDataModel>();
    case SaveDataName::ManagerData:
      return Make<ManagerDataModel>();
    case SaveDataName::BeanCardData:
      return Make<BeanCardDataModel>();
    case SaveDataName::QuestData:
      return Make<QuestDataModel>();
    case SaveDataName::StoryData:
      return Make<StoryDataModel>();
    case SaveDataName::TimeData:
      return Make<TimeDataModel>();
    case SaveDataName::UserData:
      return Make<UserDataModel>();
    case SaveDataName::ShopData:
      return Make<ShopDataModel>();
    case SaveDataName::PostData:
      return Make<PostDataModel>();
    case SaveDataName::AttendanceData:
      return Make<AttendanceDataModel>();
    case SaveDataName::MentoringData:
      return Make<MentoringDataModel>();
    case SaveDataName::PassData:
      return Make<PassDataModel>();
    case SaveDataName::SeasonalEventData:
      return Make<SeasonalEventDataModel>();
    case SaveDataName::AchievementData:
      return Make<AchievementDataModel>();
  }
  throw std::invalid_argument("unknown save table");
}
