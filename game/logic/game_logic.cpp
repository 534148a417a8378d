/*
 * Creates the feature services, owns them and hands out references to them. Initialize builds the
 * shared ones in a fixed order and then runs the actions that WhenReady has queued, while the
 * accessors look a service up by its type. Services that belong to one cafe are held apart and
 * made when first asked for. All of this lives in one static Services object, so a reference must
 * not be kept beyond its life.
 */
#include "game/logic/game_logic.h"

#include "game/logic/achievement_logic.h"
#include "game/logic/attendance_logic.h"
#include "game/logic/bean_card_logic.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/boxes/paid_cheese_tower_logic.h"
#include "game/logic/boxes/speed_boost_logic.h"
#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/floor/in_game_event_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/photo_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/logic/reward_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/showcase_logic.h"
#include "game/logic/skin_logic.h"
#include "game/progression/mentoring/mentoring_logic.h"
#include "game/progression/photos/photo_app_logic.h"

namespace {

// The services, in the order in which they are created: no constructor may use a later one. The soft restart destroys
// them.
struct Services {
  std::vector<std::shared_ptr<FeatureLogic>> All;
  std::map<int, std::shared_ptr<DutchTowerLogic>> DutchTowers;
  std::map<int, std::shared_ptr<SpeedBoostLogic>> SpeedBoosts;
  // Plain pointers to services that `All` keeps alive.
  std::unordered_map<std::type_index, FeatureLogic*> ByType;
  std::vector<Action> Waiting;  // run when all services exist

  // The comma fold runs from left to right, so the order of the template arguments is the order of
  // creation. A constructor can already look up the services added before it.
  template <class... T>
  void MakeAll() {
    (Add(std::make_shared<T>()), ...);
  }
  template <class T>
  void Add(std::shared_ptr<T> service) {
    // The pointer must be taken before the move below, which leaves `service` empty.
    ByType[typeid(T)] = service.get();
    All.push_back(std::move(service));
  }
};
Static<Services> s_services;

template <class T>
T& Get() {
  auto service = s_services->ByType.find(typeid(T));
  if (service == s_services->ByType.end()) throw std::logic_error("the feature services do not exist yet");
  // The cast holds because Add files each service under its exact type.
  return static_cast<T&>(*service->second);
}

template <class T>
T& GetOfCafe(std::map<int, std::shared_ptr<T>>& services, int cafeIndex) {
  // For a new cafe this inserts an empty pointer, which the next line fills. If the constructor
  // throws, the entry stays empty and the next call tries again.
  auto& service = services[cafeIndex];
  if (!service) service = std::make_shared<T>(cafeIndex);
  return *service;
}

}  // namespace

void GameLogic::Initialize() {
  // A service left out of this list still compiles, but its accessor throws.
  s_services->MakeAll<PhotoLogic, AttendanceLogic, ShopLogic, MentoringLogic, PassLogic, BuffLogic, PhotoAppLogic,
                      ContentLogic, CafeLogic, RecipeLogic, InGameEventLogic, RewardLogic, SeasonalEventLogic,
                      SkinLogic, PaidCheeseTowerLogic, AchievementLogic, ShowcaseLogic, BeanCardLogic>();
  // The list is taken out before the actions run, so each runs once, and the loop does not walk a
  // list that could still grow.
  for (auto& action : std::exchange(s_services->Waiting, {})) Log::Guard("GameLogic", action);
}

void GameLogic::WhenReady(Action action) {
  if (IsInitialized())
    action();
  else
    s_services->Waiting.push_back(std::move(action));
}

bool GameLogic::IsInitialized() { return !s_services->All.empty(); }

AchievementLogic& GameLogic::Achievement() { return Get<AchievementLogic>(); }
AttendanceLogic& GameLogic::Attendance() { return Get<AttendanceLogic>(); }
BeanCardLogic& GameLogic::BeanCard() { return Get<BeanCardLogic>(); }
BuffLogic& GameLogic::Buff() { return Get<BuffLogic>(); }
CafeLogic& GameLogic::Cafe() { return Get<CafeLogic>(); }
ContentLogic& GameLogic::Content() { return Get<ContentLogic>(); }
InGameEventLogic& GameLogic::InGameEvent() { return Get<InGameEventLogic>(); }
MentoringLogic& GameLogic::Mentoring() { return Get<MentoringLogic>(); }
PaidCheeseTowerLogic& GameLogic::PaidCheeseTower() { return Get<PaidCheeseTowerLogic>(); }
PassLogic& GameLogic::Pass() { return Get<PassLogic>(); }
PhotoAppLogic& GameLogic::PhotoApp() { return Get<PhotoAppLogic>(); }
PhotoLogic& GameLogic::Photo() { return Get<PhotoLogic>(); }
RecipeLogic& GameLogic::Recipe() { return Get<RecipeLogic>(); }
RewardLogic& GameLogic::Reward() { return Get<RewardLogic>(); }
SeasonalEventLogic& GameLogic::SeasonalEvent() { return Get<SeasonalEventLogic>(); }
ShopLogic& GameLogic::Shop() { return Get<ShopLogic>(); }
ShowcaseLogic& GameLogic::Showcase() { return Get<ShowcaseLogic>(); }
SkinLogic& GameLogic::Skin() { return Get<SkinLogic>(); }

// The maps are separate from ByType, so the check in Get does not apply to these two.
DutchTowerLogic& GameLogic::GetDutchTowerLogic(int cafeIndex) { return GetOfCafe(s_services->DutchTowers, cafeIndex); }
SpeedBoostLogic& GameLogic::GetSpeedBoostLogic(int cafeIndex) { return GetOfCafe(s_services->SpeedBoosts, cafeIndex); }
