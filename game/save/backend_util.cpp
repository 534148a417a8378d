/*
 * Lends out JSON rows and lists from two pools, and holds the list of save tables from which fresh
 * instances are made. A row and its lists are borrowed separately but can go back together: when
 * the row is reclaimed, its arrays are passed on to the pool of lists. The table list pairs a name
 * with a function that makes the table, so code can create tables without knowing their classes.
 */
#include "game/save/backend_util.h"

#include "game/foundation/pools.h"
#include "game/save/models/all_save_data_models.h"

namespace BackendUtil {

// ---- pools

namespace {

constexpr int ParamPoolCapacity = 30;
constexpr int ParamListPoolCapacity = 60;

struct ParamPool : ObjectPool<Json> {
  ParamPool() : ObjectPool(ParamPoolCapacity) {}
  void OnGet(Json&) override {}
  // The arrays must be moved out before clear(), which would destroy them. Only arrays directly in
  // the row are found; one inside a nested object is cleared with that object.
  void OnReclaim(Json& param) override {
    for (auto& value : param)
      if (value.is_array()) ReclaimParamList(std::move(value));
    param.clear();
  }
  void OnRelease(Json& param) override { param.clear(); }
};

struct ParamListPool : ContainerPool<Json> {
  ParamListPool() : ContainerPool(ParamListPoolCapacity) {}
};

Static<ParamPool> s_paramPool;
Static<ParamListPool> s_paramListPool;

}  // namespace

// The value is moved out of its pooled holder, so the caller owns it outright. An entry that is
// not an object, such as a default-made Json, which is null, is replaced by an empty object.
Json GetParam() {
  auto param = s_paramPool->Get();
  return param->is_object() ? std::move(*param) : Json::object();
}
// GetParam gave up the old holder, so the row gets a new one here.
void ReclaimParam(Json param) { s_paramPool->Reclaim(std::make_shared<Json>(std::move(param))); }
void ReleaseParamPool() { s_paramPool->ReleaseAll(); }

Json GetParamList() {
  auto list = s_paramListPool->Get();
  return list->is_array() ? std::move(*list) : Json::array();
}
void ReclaimParamList(Json list) { s_paramListPool->Reclaim(std::make_shared<Json>(std::move(list))); }
void ReleaseParamListPool() { s_paramListPool->ReleaseAll(); }

// ---- tables

namespace {
template <class Table>
std::shared_ptr<SaveDataModel> MakeInstance() {
  return Make<Table>();
}
}  // namespace

// The array is static, so the span stays valid after the return. A table missing here is neither
// made by GetAllDerivedInstances nor found by MakeSaveDataModel.
std::span<const TableType> FindAllDerivedTypes() {
  static constexpr TableType types[] = {
      {SaveDataName::AchievementData, MakeInstance<AchievementDataModel>},
      {SaveDataName::AttendanceData, MakeInstance<AttendanceDataModel>},
      {SaveDataName::BeanCardData, MakeInstance<BeanCardDataModel>},
      {SaveDataName::CafeData, MakeInstance<CafeDataModel>},
      {SaveDataName::ManagerData, MakeInstance<ManagerDataModel>},
      {SaveDataName::MasteryData, MakeInstance<MasteryDataModel>},
      {SaveDataName::MentoringData, MakeInstance<MentoringDataModel>},
      {SaveDataName::PassData, MakeInstance<PassDataModel>},
      {SaveDataName::PostData, MakeInstance<PostDataModel>},
      {SaveDataName::QuestData, MakeInstance<QuestDataModel>},
      {SaveDataName::RecipeData, MakeInstance<RecipeDataModel>},
      {SaveDataName::ResourceData, MakeInstance<ResourceDataModel>},
      {SaveDataName::SeasonalEventData, MakeInstance<SeasonalEventDataModel>},
      {SaveDataName::ShopData, MakeInstance<ShopDataModel>},
      {SaveDataName::ShowcaseData, MakeInstance<ShowcaseDataModel>},
      {SaveDataName::StoryData, MakeInstance<StoryDataModel>},
      {SaveDataName::TimeData, MakeInstance<TimeDataModel>},
      {SaveDataName::TowerData, MakeInstance<TowerDataModel>},
      {SaveDataName::UserData, MakeInstance<UserDataModel>},
  };
  return types;
}

std::vector<std::shared_ptr<SaveDataModel>> GetAllDerivedInstances() {
  std::vector<std::shared_ptr<SaveDataModel>> tables;
  for (auto& type : FindAllDerivedTypes()) tables.push_back(type.MakeInstance());
  return tables;
}

}  // namespace BackendUtil
