/*
 * Runs the seats on which towers stand, from showing a free one to putting a tower on it. The save
 * decides what stands on a seat; the Tower reference only mirrors it and is renewed by
 * RefreshTowerObject, so a change goes into the save first. A seat reads its numbers from object
 * names when created and joins the floor's window when started. While the player builds or moves,
 * SetConstructCircleStatus shows the circles, and a tap on one of them ends in BuildTower or
 * MoveTower.
 */
#include "game/cafe/towers/tower_space.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/tower_construct_manager.h"
#include "game/cafe/towers/drip_tower.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/towers/misc_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/tables/product_id.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"

FIELDS(TowerSpace, SeatType, IsIngredientEntranceRightSide)

namespace {

// Only the first tower of one kind in one cafe brings the offer, hence sub index 0.
bool BringsTipBoxOffer(const DataTable::BuildOrder& build) {
  return build.CafeId() == ProductId::TipBox0Cafe && build.TowerIndex == ProductId::TipBox0Tower &&
         build.TowerSubIndex == 0;
}

::Tower& AddTower(SceneObject& object, int towerIndex) {
  // Asked before the type, because this tower has a class of its own whatever type its row names.
  if (towerIndex == TowerId::Dutch) return object.Add<DutchTower>();
  switch (DataContainer::Instance()->GetTowerData(towerIndex)->Type) {
    case TowerType::Ingredient:
      return object.Add<IngredientTower>();
    case TowerType::Menu:
      return object.Add<MenuTower>();
    case TowerType::Rest:
      return object.Add<RestTower>();
    case TowerType::Drip:
      return object.Add<DripTower>();
    default:
      return object.Add<MiscTower>();
  }
}

// A seat is open once the floor has grown to its stage. At saved stage 1 the seats of stages 0 and
// 1 count, those of stage 2 do not.
int CountOpenSeats(const std::function<bool(const TowerSpace*)>& fits) {
  int stage = Saved::CurrentCafe()->TerrainStage;
  return static_cast<int>(std::ranges::count_if(Scenes::FindAll<TowerSpace>(true),
                                                [&](auto seat) { return seat->TerrainStage <= stage && fits(seat); }));
}
}  // namespace

// Both names must begin with a number, or std::stoi throws. This happens before Started(), which
// registers the seat and looks it up in the save by SeatIndex.
void TowerSpace::Created() {
  SeatIndex = std::stoi(Object().Name);
  TerrainStage = std::stoi(Object().Parent()->Name);
}

void TowerSpace::Started() {
  auto floor = ContextOf<InGameWindowContext>();
  if (!floor) return;  // the scene was opened without the game
  floor->AddTowerContext(*this);
  if (auto circle = Circle()) circle->LocalScale = vec3(GetSpaceRadius());
  RefreshTowerObject();
}

void TowerSpace::Destroyed() {
  // The container may be gone already when the scene is torn down, so it is asked for before the
  // window is.
  if (!WindowContextContainer::HasInstance()) return;
  if (auto floor = ContextOf<InGameWindowContext>()) floor->RemoveTowerContext(SeatIndex);
}

bool TowerSpace::IsBuilt() const { return Saved::Towers()->GetTowerModel(SeatIndex); }

// Used as the scale of the circle on all axes, so it follows the kind of seat and not the tower on
// it.
float TowerSpace::GetSpaceRadius() const {
  switch (SeatType) {
    case TowerType::Ingredient:
      return 4.5f;
    case TowerType::Menu:
      return 6;
    case TowerType::Rest:
      return 7.25f;
    default:
      return 3;
  }
}

// Removes the old tower and builds it anew from the save, so the save must be up to date before
// the call. The circle is hidden either way, and an empty seat stays without one until
// SetConstructCircleStatus shows it.
void TowerSpace::RefreshTowerObject() {
  if (Tower) Tower->Object().Destroy();
  Tower = nullptr;
  ShowCircle(false);
  if (!IsBuilt()) return;
  int towerIndex = Saved::Towers()->GetTowerModel(SeatIndex)->TowerIndex;
  Tower = AddTower(ObjectFactory::CreateTowerObject(towerIndex, Object()), towerIndex);
}

// ---- the circles of free seats

TowerSpace* TowerSpace::GetTowerSeat(int seatIndex) {
  for (auto seat : Scenes::FindAll<TowerSpace>())
    if (seat->SeatIndex == seatIndex) return seat;
  return nullptr;
}

int TowerSpace::GetRemainTowerSeatCount(TowerType type) {
  // Goes by the standing tower, not by the save, so it is right only after the seats have been
  // refreshed.
  return CountOpenSeats([=](auto seat) { return seat->SeatType == type && !seat->Tower; });
}

int TowerSpace::GetOpenTowerSeatCount(TowerType type) {
  return CountOpenSeats([=](auto seat) { return seat->SeatType == type; });
}

// The circle is the second child of "Touch". Null if the seat has no such object, which callers
// have to check.
SceneObject* TowerSpace::Circle() const {
  auto touch = Object().Find("Touch");
  return touch ? touch->Child(1) : nullptr;
}

// Without its circle a seat takes no touches, so that they reach the towers behind it.
void TowerSpace::ShowCircle(bool isShown) {
  if (!Circle()) return;
  Circle()->SetActive(isShown);
  Circle()->Parent()->SetActive(isShown);
}

bool TowerSpace::HasCircle() const { return Circle() && Circle()->IsActive(); }

void TowerSpace::SetConstructCircleStatus(bool isConstruct, TowerType type) {
  constexpr int firstWaterSeat = 100;
  // For the very first water tower only seat 100 is offered, and a guide highlights it. This holds
  // in cafe 0 as long as the save has no water tower; afterwards all free ingredient seats are
  // shown.
  bool isFirstWater = isConstruct && type == TowerType::Ingredient && SceneControl::CurrentCafeIndex() == 0 &&
                      ::Tower::GetCount(TowerId::Water) == 0;
  for (auto seat : Scenes::FindAll<TowerSpace>()) {
    // TowerType::All matches each seat, taken ones included. When hiding, the result does not
    // matter, as isConstruct is false.
    bool isFree = type == TowerType::All || (type == seat->SeatType && !seat->Tower);
    if (isFirstWater) isFree = seat->SeatIndex == firstWaterSeat;
    seat->ShowCircle(isConstruct && isFree);
    if (isFirstWater && isFree) ContextControl::CreateHighlightGuide(seat->Object().Position(), GuideCanvas::InGame);
  }
}

// ---- building

void TowerSpace::OnClickObject() {
  // A visible circle is what permits building here, and a seat that has a tower ignores the tap
  // even if its circle shows.
  if (Tower || !HasCircle()) return;
  auto construction = TowerConstructManager::Instance();
  if (construction->Status == ConstructStatus::Construct)
    BuildTower(*construction->CurrentBuildOrder);
  else if (construction->Status == ConstructStatus::Move)
    if (auto tower = ::Tower::GetTower(construction->MovedSeat); tower && tower->Seat().SeatType == SeatType)
      tower->MoveTower(SeatIndex);
}

void TowerSpace::BuildTower(const DataTable::BuildOrder& build) {
  auto data = DataContainer::Instance();
  auto row = data->GetTowerData(build.TowerIndex);
  // Checked before paying, so a tap on the wrong kind of seat costs nothing.
  if (row->Type != SeatType) return;
  Item cost(ItemType::Coin, build.BuildCost());
  if (!ContextControl::TryPay(cost, ItemChangeReason::Tower)) return;

  // The save comes first, since RefreshTowerObject below creates the tower from it. In the other
  // order Tower would still be null when OnBuildTower() is called.
  Saved::Towers()->AddTower(SeatIndex, build);
  ShowFame(GameLogic::Cafe().GainFame(&DataTable::FameAcquire::BuildTower));
  TowerConstructManager::Instance()->End();
  // Closes what was opened above the floor and puts the home window back on top of it.
  UINavigation::PopUntil(WindowName::InGame);
  UINavigation::Push(WindowName::Home, {.KeepsBeforeInteractable = true});
  RefreshTowerObject();
  Tower->OnBuildTower();
  Tell(Deed::BuildTower);
  SoundManager::Instance()->Play(SoundChannel::SFX, "SetUp");
  StartRoutine("Look", LookAtNewTower());
  ReportBuilding(build);
  if (BringsTipBoxOffer(build)) GameLogic::Shop().AddPromotion(ProductId::TipBox0);
}

void TowerSpace::ShowFame(int fame, bool isSilent) const {
  // No effect flies when nothing was gained. Otherwise it starts from where the seat appears on
  // the screen.
  if (fame == 0) return;
  auto place = CameraManager::Instance()->ScreenPointOf(Object().Position());
  CollectEffect::ExecuteEffect(Item(ItemType::Fame, fame), place, false, isSilent);
}

void TowerSpace::ReportBuilding(const DataTable::BuildOrder& build) const {
  auto name = Localization::TextIn(fmt::format("Tower/{}", build.TowerIndex), Localization::Languages()[0]);
  EventAnalyticsManager::TrackEvent("tower_build", {{"tower_id", build.TowerIndex},
                                                    {"tower_type", SeatType},
                                                    {"tower_name", name},
                                                    {"tower_placement_id", SeatIndex}});
  EventAnalyticsManager::SetPlayerProperty("cafe", build.CafeId());
  EventAnalyticsManager::SetPlayerProperty("tower", build.TowerIndex);
  EventAnalyticsManager::SetPlayerProperty("tower_subIndex", build.TowerSubIndex);
}

Task<> TowerSpace::LookAtNewTower() {
  // Waits a frame, after which the tower may have been removed again, hence the check.
  co_await NextFrame();
  if (!Tower) co_return;
  bool isDrip = Tower->TowerIndex() == TowerId::Drip;
  // In the first cafe the bar and the shot machine leave the camera alone altogether. In later
  // cafes the bar gets the view of the whole cafe and the shot machine is focused like other
  // towers.
  if (SceneControl::CurrentCafeIndex() == 0 && (isDrip || Tower->TowerIndex() == TowerId::ShotMachine)) co_return;
  if (isDrip)
    CameraManager::Instance()->Move(CameraAnchorType::Cafe, 0.5f);
  else
    Tower->Focus(true);
  CameraManager::Instance()->KeepInSight(Object().Position());
}
