#include "game/cafe/towers/rest_tower.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/looks/skin_controller.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/tower_construct_manager.h"
#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"
#include "game/ui/collect_effect.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"

FIELDS(MouseCoin)

void RestTower::InitializeTower() {
  ShowGuests();
  if (GameLogic::Content().IsContentUnlocked(ContentType::Cheese))
    CafeSceneManager::Instance()->ActiveObject(ContentType::Cheese);
  PlayAnimation("Rest", TimelineEnd::Loop);
  Listen(Program::OnPaused, [this](bool isPaused) {
    CountSeconds();
    _isGamePaused = isPaused;
  });
  Listen(GameLogic::Cafe().OnPrestigeChanged, [this](int cafe, int) {
    if (cafe == Model()->CafeIndex) _countedUntil = Clock::RealTime();  // the renovated cafe begins without cheese
  });
  _bonus = BonusOfManagers();
  Listen(SkillManager::Instance()->OnSkillAdded, [this] { CountSeconds(); });
  Listen(SkillManager::Instance()->OnSkillRemoved, [this] { CountSeconds(); });
  if (Model()->UncollectedSeconds > 0) OfferIncome();
}

void RestTower::Destroyed() {
  bool isSaveThere = SaveDataController::HasInstance() && SaveDataContainer::HasInstance() &&
                     SkillManager::HasInstance();  // false while the game shuts down
  if (isSaveThere) CountSeconds();
  Tower::Destroyed();
}

void RestTower::MoveTower(int newSeat) {
  CountSeconds();
  Tower::MoveTower(newSeat);
}

RestTower* RestTower::GetEmptyRestTower() {
  std::vector<RestTower*> empty;
  for (auto tower : GetAll<RestTower>())
    if (tower->ReservedGuestCount() == 0) empty.push_back(tower);
  return empty.empty() ? nullptr : AnyOf(empty);
}

std::vector<RestTower*> RestTower::GetTowersWithCheese() {
  std::vector<RestTower*> towers;
  for (auto& bubble : ContextOf<InGameWindowContext>()->InteractableBubbles)
    if (auto target = bubble->FollowTarget.Get(); auto tower = target ? target->Get<RestTower>() : nullptr)
      towers.push_back(tower);
  return towers;
}

// ---- guests

namespace {
void ShowAs(SceneObject& figure, SceneObject& mouse) {
  if (auto fur = mouse.Find("Model/Body/Fur")) ObjectFactory::ColorFur(figure, fur->Get<Solid>()->Color);
  if (auto clothes = mouse.GetBelow<WorkerSkinController>(true))
    figure.GetBelow<WorkerSkinController>(true)->Wear(clothes->GetEquippedId());
}
}  // namespace

void RestTower::ShowGuests() {
  if (auto host = Object().Find("RestManager")) host->Get<Animator>()->Set("Manager", _guests.empty() ? 0 : 1);
  auto figures = Object().Find("Figures");
  for (int i = 0; figures && i < figures->ChildCount(); i++) {
    auto& figure = *figures->Child(i);
    bool isTaken = i < GuestCount(), isComing = isTaken && !figure.IsActiveSelf();
    figure.SetActive(isTaken);
    if (isTaken && _guests[i]) ShowAs(figure, *_guests[i]);
    if (isComing) figure.Get<Animator>()->Play(fmt::format("Lazy_{}", i % 2));  // one eats, the next one dozes
  }
}
bool RestTower::GuestVisit(SceneObject& mouse) {
  auto figures = Object().Find("Figures");
  if (!figures || GuestCount() >= figures->ChildCount()) return false;
  _guests.push_back(mouse);
  ShowGuests();
  return true;
}
void RestTower::GuestExit(SceneObject& mouse) {
  _reservedGuests--;
  if (std::erase_if(_guests, [&](auto& guest) { return guest.Get() == &mouse; }) == 0) return;
  ShowGuests();
  if (_guests.empty()) OfferIncome();
}

// ---- income

// The factor by which the skills of managers raise the income at the moment. It applies to the seconds in which a skill
// is active, no matter when the cheese is collected. So those are saved as more seconds.
double RestTower::BonusOfManagers() const {
  constexpr auto kind = SkillType::AddRestTowerIncome;
  auto skills = SkillManager::Instance();
  double all = skills->GetOverallSkillValue(kind, TowerIndex()), passing = 0;
  for (auto& [index, row] : DataContainer::Instance()->ManagerActiveSkillDict) {
    auto skill = skills->GetSkill(SkillCasterType::ManagerActive, index);
    bool helps = row.Type == kind && (row.TypeParam == 0 || row.TypeParam == TowerIndex());
    if (skill && helps) passing += skill->GetSkillValue() / 100;
  }
  return all / (all - passing);
}

void RestTower::CountSeconds() {
  int seconds = static_cast<int>(Clock::RealTime() - _countedUntil);
  _countedUntil += seconds;
  auto model = Model();
  int worth = static_cast<int>(std::lround(seconds * std::exchange(_bonus, BonusOfManagers())));
  if (model && !_isGamePaused) model->SetUncollectedSeconds(model->UncollectedSeconds + worth);
}

void RestTower::OfferIncome() {
  CountSeconds();
  if (std::exchange(_isCollectable, true)) return;
  ShowBubble(ObjectFactory::GetItemTypeSprite(ItemType::MouseCoin));
}
void RestTower::OnClickBubble() {
  if (TowerConstructManager::Instance()->Status == ConstructStatus::None) CheckFocusInterrupted();
}
bool RestTower::CheckFocusInterrupted() {
  if (!std::exchange(_isCollectable, false)) return false;
  OnRemoveInteractableBubble.Raise();
  CountSeconds();
  auto reward = Income() * (Model()->UncollectedSeconds / BonusOfManagers());
  Model()->SetUncollectedSeconds(0);
  Saved::CurrentCafe()->AddMouseCoin(reward, true);
  Item item(ItemType::MouseCoin, reward);
  auto place = CameraManager::Instance()->ScreenPointOf(Object().Position());
  CollectEffect::ExecuteEffectWithText(item, place);
  StoryManager::Instance()->PlayHint(StoryId::Cheese);
  return true;
}
