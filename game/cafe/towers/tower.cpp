/*
 * Holds what the kinds of towers share: the tie between object, seat and saved model, the purchase
 * of levels, taps, moves and look-ups. An object remembers only its seat index and asks the save
 * for its model each time, so it sees the current level. Created reads the seat and enters the
 * tower in the list, Started then lets the subclass set itself up, and Destroyed takes the tower
 * out of the window.
 */
#include "game/cafe/towers/tower.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/looks/skin_preview.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/scenery/material_values.h"
#include "game/cafe/towers/misc_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/floor/level_offer.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/system/system_message_window_context.h"

const Static<std::vector<Ref<Tower>>> Tower::s_towers;

TowerSpace& Tower::Seat() const { return *Object().Parent()->Get<TowerSpace>(); }
TowerModel* Tower::Model() const { return Saved::Towers()->GetTowerModel(_seatIndex); }

void Tower::Created() {
  // Comes first, because Model() looks up by this index. The object must already hang below its
  // seat.
  _seatIndex = Seat().SeatIndex;
  TowerData = DataContainer::Instance()->GetTowerData(Model()->TowerIndex);
  auto& towers = *s_towers;
  // Destroyed towers leave empty references, which the search below would dereference.
  std::erase_if(towers, [](auto& tower) { return !tower; });
  // Keeps the list sorted by seat. A tower for a seat that is still listed goes behind the older
  // entry.
  towers.insert(std::ranges::upper_bound(towers, _seatIndex, {}, [](auto& tower) { return tower->_seatIndex; }), this);
  if (TowerData->SkinType != SkinType::None) Object().Add<TowerSkinPreview>();
}

void Tower::Started() {
  InitializeTower();
  StartRoutine("Manager", ManagerRoutine());
  ContextOf<InGameWindowContext>()->SetTowerContext(_seatIndex, this);
  SetLevelText(Model()->Level);
}

void Tower::Destroyed() {
  FocusableObject::Destroyed();
  // When the game shuts down, the container or the window may be gone before the tower.
  if (!WindowContextContainer::HasInstance()) return;
  if (auto floor = ContextOf<InGameWindowContext>()) floor->SetTowerContext(_seatIndex, nullptr);
}

void Tower::SetLevelText(int level) {
  auto plate = Object().Find("TowerLevelPlate");
  if (auto text = plate ? plate->GetBelow<Label>() : nullptr) text->Text = fmt::format("Lv.\n{}", level);
}

void Tower::SetPart(const std::string& path, const std::string& materialValue, float amount) {
  auto part = Object().Find(path);
  auto solid = part ? part->Get<Solid>() : nullptr;
  if (solid) OwnMaterialOf(*solid).Values[materialValue] = vec4(amount);
}

void Tower::SetProgress(float progress) {
  Progress = progress;
  OnProgressChanged.Raise();
}

double Tower::PlayAnimation(const std::string& name, TimelineEnd end, double seconds) {
  auto timeline = ObjectFactory::GetPlayableAsset(TowerIndex(), name);
  if (!timeline || !HasAnimation()) return 0;
  auto& player = *Object().Get<TimelinePlayer>();
  // Fits the animation into the wanted time: one of 3 seconds that should take 1.5 runs at speed
  // 2. Without a wanted time it runs at its own speed.
  player.Speed = seconds > 0 ? static_cast<float>(timeline.Seconds() / seconds) : 1;
  player.Play(timeline, end);
  return timeline.Seconds() / player.Speed;
}

double Tower::GetAnimationTime(const std::string& name) const {
  auto timeline = ObjectFactory::GetPlayableAsset(TowerIndex(), name);
  return timeline ? timeline.Seconds() : 0;
}

void Tower::OnBuildTower() {
  Object().LocalScale = {1.2f, 0.5f, 1.2f};
  // The tower may be gone before it has grown to its full size, hence the reference.
  Object().ScaleTo(vec3(1), 0.15).OnEnd([tower = Ref(this)] {
    if (tower) tower->Object().Punch({-0.05f, 0.12f, -0.05f}, 0.5, 4);
  });
}

// ---- costs and income

BigNumber Tower::Cost() const { return LevelOffer::PriceOf(*Model(), 1, 0); }

BigNumber Tower::IncomeAt(int level) const { return Sales::YieldOf(*Model(), level); }

BigNumber Tower::CalculateTotalCostForNextLevels(int levels) const {
  // Includes the discount tickets, unlike Cost(), which gives the plain price of one level.
  return LevelOffer::PriceOf(*Model(), levels, Saved::Resources()->CoinDiscountTicket);
}

void Tower::BuyLevel() {
  // Price and number of levels are settled once, so that what is checked, paid and added belongs
  // together.
  LevelOffer offer(*Model());
  if (!ContextControl::CheckEnough(Item(ItemType::Coin, offer.Price))) return;
  Saved::CurrentCafe()->SubtractCoin(offer.Price);
  auto resources = Saved::Resources();
  if (resources->CoinDiscountTicket > 0) resources->AddCoinDiscountTicket(-offer.Levels);
  LevelUp(offer.Levels);
}

// Takes no payment, which is left to BuyLevel. The model keeps its old level until LevelUpTower,
// so the plate adds the amount itself and the message gets the level from before.
void Tower::LevelUp(int amount) {
  auto& model = *Model();
  ObjectFactory::CreateEffect("LevelUp", &Object(), Object().Position(), Seat().GetSpaceRadius());
  SetLevelText(model.Level + amount);
  SoundManager::Instance()->Play(SoundChannel::SFX, "UpgradeButton");
  int target = model.TargetTowerIndex;
  ContextOf<SystemMessageWindowContext>()->ToastLevelUpMessage(GetTowerName(model.TowerIndex, target), model.Level,
                                                               amount);
  Saved::Towers()->LevelUpTower(model.Seat, amount);
  int fame = GameLogic::Cafe().GainFame(&DataTable::FameAcquire::UpgradeTower, amount);
  Seat().ShowFame(std::min(fame, 1), true);  // at most one, and silent, because levels are bought often
}

// ---- taps

void Tower::OnClickObject() {
  if (IsFocused) {
    OnClickInFocusMode();
    return;
  }
  // The order matters, because CheckFocusInterrupted can act: a rest tower pays out its cheese
  // there. It must not do so while the floor cannot be tapped, and when it does, the tap is used
  // up.
  if (!CanTapFloor() || CheckFocusInterrupted() || UINavigation::ContainsWindow(WindowName::FocusMode)) return;
  Focus(true);
}

void Tower::ShowInFocusMode() { ContextOf<FocusModeWindowContext>()->SetTower(*this); }

void Tower::OnFocused() {
  auto& model = *Model();
  auto story = StoryManager::Instance();
  story->UnlockStoriesOfTower(model.TowerIndex, model.TowerSubIndex);
  story->PlayUnwatchedConditionStory(StoryConditionType::FocusTower, model.TowerIndex, model.TowerSubIndex, false);
}

// ---- another seat

void Tower::MoveTower(int newSeat) {
  auto target = TowerSpace::GetTowerSeat(newSeat);
  // A missing or occupied seat leaves everything as it is.
  if (!target || target->IsBuilt()) return;
  // Refreshing the seats may destroy this tower. The steps after the save therefore use only the
  // two seats, and the delayed confirmation belongs to the target.
  auto& old = Seat();
  Saved::Towers()->SetTowerSeat(_seatIndex, newSeat);
  old.RefreshTowerObject();
  target->RefreshTowerObject();
  target->After(NextFrame(), [] { ContextOf<UnderConstructionWindowContext>()->Confirm(); });
}

// ---- look-ups

Tower* Tower::GetTower(const std::function<bool(Tower&)>& isFitting) {
  for (auto tower : GetAll<Tower>())
    if (isFitting(*tower)) return tower;
  return nullptr;
}
Tower* Tower::GetAnyTower(int towerIndex) {
  return GetTower([=](Tower& tower) { return tower.TowerIndex() == towerIndex; });
}
Tower* Tower::GetTower(int seatIndex) {
  auto seat = TowerSpace::GetTowerSeat(seatIndex);
  // Null for an unknown seat as well as for one without a tower.
  return seat ? seat->Tower.Get() : nullptr;
}
Tower* Tower::GetTower(int towerIndex, int towerSubIndex) {
  return GetTower(
      [=](Tower& tower) { return tower.TowerIndex() == towerIndex && tower.Model()->TowerSubIndex == towerSubIndex; });
}
std::vector<Tower*> Tower::GetAllTower(std::initializer_list<TowerType> types) {
  auto towers = GetAll<Tower>();
  std::erase_if(towers, [=](auto tower) { return std::ranges::count(types, tower->Type()) == 0; });
  return towers;
}
std::vector<Tower*> Tower::GetAllTower(int towerIndex) {
  auto towers = GetAll<Tower>();
  std::erase_if(towers, [=](auto tower) { return tower->TowerIndex() != towerIndex; });
  return towers;
}
int Tower::GetCount(int towerIndex) {
  // Counts saved towers instead of objects, so the number does not depend on what stands in the
  // scene at the moment.
  auto towers = Saved::Towers();
  int cafe = SceneControl::CurrentCafeIndex();
  return static_cast<int>(std::ranges::count_if(
      towers->TowerModelDict, [=](auto& tower) { return tower.CafeIndex == cafe && tower.TowerIndex == towerIndex; }));
}
// Compares prices without discounts. Among equally cheap towers the last one wins, and without any
// tower of these types the result is null.
Tower* Tower::GetMinimumCostTower() {
  Tower* cheapest = nullptr;
  for (auto tower : GetAllTower({TowerType::Ingredient, TowerType::Menu, TowerType::Rest}))
    if (!cheapest || tower->Cost() <= cheapest->Cost()) cheapest = tower;
  return cheapest;
}

std::string Tower::GetTowerName(int towerIndex, int targetTowerIndex) {
  auto name = TowerNameOf(towerIndex);
  if (targetTowerIndex == 0 || targetTowerIndex == towerIndex) return name;
  auto category = DataTable::RecipeCategory(targetTowerIndex);
  // Any number can be cast to the enum, so one that is not a category is stopped before it gets
  // into the name of a sprite.
  if (std::ranges::count(EnumValues<DataTable::RecipeCategory>(), category) == 0)
    throw std::out_of_range("targetTowerIndex");
  return fmt::format("<sprite=\"RecipeCategoryIcon_{}\" index=0> {}", EnumName(category), name);
}

std::string Tower::GetNameToBuild(const DataTable::BuildOrder& order) {
  auto name = GetTowerName(order.TowerIndex, order.TargetTowerIndex);
  // Counts the orders for the same tower and target in this cafe up to and including this one. The
  // third is called 3× and the name, the first only by its name.
  auto count = std::ranges::count_if(DataContainer::Instance()->BuildOrderDict, [&](auto& entry) {
    auto& other = entry.second;
    return other.CafeId() == order.CafeId() && other.TowerIndex == order.TowerIndex &&
           other.TargetTowerIndex == order.TargetTowerIndex && other.BuildIndex <= order.BuildIndex;
  });
  return count > 1 ? fmt::format("{}× {}", count, name) : name;
}
