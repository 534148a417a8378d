/*
 * Declares one place through which game code reaches the player's tables, without including the
 * controller or the models. SaveDataContainer offers an accessor for each table, and the functions
 * in Saved forward to them through the singleton. The tables themselves belong to the controller;
 * only the photo feed is stored here. A call made through Saved therefore ends at whatever model
 * the controller has in use at that moment.
 */
#pragma once

#include "game/foundation/singleton.h"

// Forward declarations are enough for the signatures below, and keep a change in one model from
// rebuilding every user of this header. Code that calls a member of a table has to include that
// model's header itself.
class CafeModel;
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

// Gives the rest of the game access to the save tables. Ask for a table at each use, because tables can be replaced.
// They are null before they are loaded, and `->` on null throws.
class SaveDataContainer : public Singleton<SaveDataContainer> {
 public:
  // The methods are named like the types they return, which hides the types inside this class.
  // Hence the :: before each type; a new table needs it too.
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

  ::PhotoAppFeedDataModel& PhotoAppFeedDataModel();  // not a save table, but a file of its own, read at the first use

 private:
  // Null until the first request. A shared_ptr can be destroyed where the type is incomplete,
  // because make_shared has stored how to delete it; a unique_ptr would need the full class here.
  std::shared_ptr<::PhotoAppFeedDataModel> _photoAppFeed;
};

// Short forms, such as Saved::Times()->SaveTimerNow(key).
namespace Saved {
// These names differ from the types, so no :: is needed. Each call looks the table up again, so
// use the result at once and do not store it.
inline Ref<CafeDataModel> Cafes() { return SaveDataContainer::Instance()->CafeDataModel(); }
inline Ref<ResourceDataModel> Resources() { return SaveDataContainer::Instance()->ResourceDataModel(); }
inline Ref<TowerDataModel> Towers() { return SaveDataContainer::Instance()->TowerDataModel(); }
inline Ref<ShowcaseDataModel> Showcases() { return SaveDataContainer::Instance()->ShowcaseDataModel(); }
inline Ref<MasteryDataModel> Masteries() { return SaveDataContainer::Instance()->MasteryDataModel(); }
inline Ref<RecipeDataModel> Recipes() { return SaveDataContainer::Instance()->RecipeDataModel(); }
inline Ref<ManagerDataModel> Managers() { return SaveDataContainer::Instance()->ManagerDataModel(); }
inline Ref<BeanCardDataModel> BeanCards() { return SaveDataContainer::Instance()->BeanCardDataModel(); }
inline Ref<QuestDataModel> Quests() { return SaveDataContainer::Instance()->QuestDataModel(); }
inline Ref<StoryDataModel> Stories() { return SaveDataContainer::Instance()->StoryDataModel(); }
inline Ref<TimeDataModel> Times() { return SaveDataContainer::Instance()->TimeDataModel(); }
inline Ref<UserDataModel> User() { return SaveDataContainer::Instance()->UserDataModel(); }
inline Ref<ShopDataModel> Shop() { return SaveDataContainer::Instance()->ShopDataModel(); }
inline Ref<PostDataModel> Posts() { return SaveDataContainer::Instance()->PostDataModel(); }
inline Ref<AttendanceDataModel> Attendance() { return SaveDataContainer::Instance()->AttendanceDataModel(); }
inline Ref<MentoringDataModel> Mentoring() { return SaveDataContainer::Instance()->MentoringDataModel(); }
inline Ref<PassDataModel> Passes() { return SaveDataContainer::Instance()->PassDataModel(); }
inline Ref<SeasonalEventDataModel> Seasons() { return SaveDataContainer::Instance()->SeasonalEventDataModel(); }
inline Ref<AchievementDataModel> Achievements() { return SaveDataContainer::Instance()->AchievementDataModel(); }
inline PhotoAppFeedDataModel& PhotoFeed() { return SaveDataContainer::Instance()->PhotoAppFeedDataModel(); }
// Not inline like the others: it calls a member of CafeDataModel, which is incomplete here.
CafeModel* CurrentCafe();
}  // namespace Saved
