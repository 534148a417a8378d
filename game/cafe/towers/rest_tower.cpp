/*
 * Seats resting workers as figures and turns time of play into cheese. A worker reserves, visits
 * and exits, and when the last seated guest has left, a bubble offers the cheese. What is earned
 * is kept as seconds in the saved model and becomes an amount only when it is collected.
 * CountSeconds must therefore run before anything that changes the rate, pauses the game, moves
 * the tower or destroys it.
 */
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
#include "game/logic/skin_logic.h"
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
  if (auto figures = Object().Find("Figures"))
    for (auto& figure : figures->Children()) {
      figure->SetActive(false);
      // Place keeps a copy of where the figure belongs, because each leap moves the figure itself.
      _seats.push_back({.Figure = *figure, .Place = *figure});
    }
  if (GameLogic::Content().IsContentUnlocked(ContentType::Cheese))
    CafeSceneManager::Instance()->ActiveObject(ContentType::Cheese);
  PlayAnimation("Rest", TimelineEnd::Loop);
  Listen(Program::OnPaused, [this](bool isPaused) {
    // Counts under the old flag first. A pause thus saves the seconds before it, and the return
    // skips those in between.
    CountSeconds();
    _isGamePaused = isPaused;
  });
  Listen(GameLogic::Cafe().OnPrestigeChanged, [this](int cafe, int) {
    if (cafe == Model()->CafeIndex) _countedUntil = Clock::RealTime();  // the renovated cafe begins without cheese
  });
  _bonus = BonusOfManagers();
  Listen(SkillManager::Instance()->OnSkillAdded, [this] { CountSeconds(); });
  Listen(SkillManager::Instance()->OnSkillRemoved, [this] { CountSeconds(); });
  Listen(GameLogic::Skin().OnSkinChanged, &RestTower::DressGuests);
  Listen(GameLogic::Skin().OnTowerWorkerSkinChanged, &RestTower::DressGuests);
  // Cheese that was left uncollected in the save is offered again at once, without waiting for a
  // guest.
  if (Model()->UncollectedSeconds > 0) OfferIncome();
}

void RestTower::Destroyed() {
  bool isSaveThere = SaveDataController::HasInstance() && SaveDataContainer::HasInstance() &&
                     SkillManager::HasInstance();  // false while the game shuts down
  if (isSaveThere) CountSeconds();
  Tower::Destroyed();
}

void RestTower::MoveTower(int newSeat) {
  // Must come before the move, because Model() finds the saved tower by its seat.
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

float SizeOf(SceneObject& object) { return glm::length(vec3(object.Matrix()[1])); }

// The figure appears where the other one is, and leaps from there to its own place.
void LeapFrom(SceneObject& other, SceneObject& figure, const Transform& own) {
  constexpr double seconds = 0.25;
  constexpr float height = 2;
  figure.SetPosition(other.Position());
  figure.SetRotation(other.Rotation());
  // Makes both look equally big although their parents may be scaled differently. If the other is
  // 0.5 high in scale and the figure 1, the local scale is halved.
  figure.LocalScale *= SizeOf(other) / SizeOf(figure);
  // The figure is captured by reference, so the tween has to end as soon as the object is gone.
  Tween::Start(
      seconds,
      [=, &figure, from = Transform(figure)](float share) {
        figure.LocalPosition = glm::mix(from.LocalPosition, own.LocalPosition, share);
        // A parabola that is 0 at both ends and reaches the full height of 2 at half of the way: 2
        // * 4 * 0.5 * 0.5.
        figure.LocalPosition.y += height * 4 * share * (1 - share);
        figure.LocalRotation = glm::slerp(from.LocalRotation, own.LocalRotation, share);
        figure.LocalScale = glm::mix(from.LocalScale, own.LocalScale, share);
      },
      [living = Ref(figure)] { return bool(living); })
      .Curve(Ease::Linear);
}
}  // namespace

int RestTower::GuestCount() const {
  return static_cast<int>(std::ranges::count_if(_seats, [](auto& seat) { return bool(seat.Guest); }));
}

void RestTower::ShowHost() {
  if (auto host = Object().Find("RestManager")) host->Get<Animator>()->Set("Manager", GuestCount() == 0 ? 0 : 1);
}

// When the player looks at a guest, the whole place is bright, because the guest sits between its parts.
void RestTower::LateFrame() {
  Names layer;
  for (auto& seat : _seats)
    if (seat.Guest) layer.Add(seat.Guest->Layer);
  for (auto& part : Object().Children()) part->Layer = layer;
}

// In the next frame, because the mice themselves may change after this tower hears of it.
void RestTower::DressGuests() {
  After(NextFrame(), [this] {
    for (auto& seat : _seats)
      if (seat.Guest) ShowAs(*seat.Figure, *seat.Guest);
  });
}

bool RestTower::GuestVisit(SceneObject& mouse) {
  auto seat = std::ranges::find_if(_seats, [](auto& seat) { return !seat.Guest; });
  if (seat == _seats.end()) return false;
  seat->Guest = mouse;
  auto& figure = *seat->Figure;
  figure.SetActive(true);
  ShowAs(figure, mouse);
  LeapFrom(mouse, figure, seat->Place);
  figure.Get<Animator>()->Play(fmt::format("Lazy_{}", figure.Index() % 2));  // one eats, the next one dozes
  ShowHost();
  return true;
}

void RestTower::GuestExit(SceneObject& mouse) {
  // Takes back one GuestReserve, even for a guest without a seat. Each reservation needs exactly
  // one exit, or GetEmptyRestTower would judge the tower wrongly.
  _reservedGuests--;
  auto seat = std::ranges::find_if(_seats, [&](auto& seat) { return seat.Guest.Get() == &mouse; });
  if (seat == _seats.end()) return;
  // The way back: the model starts at the figure and ends with no offset from its own mouse.
  if (auto body = mouse.Find("Model")) LeapFrom(*seat->Figure, *body, {});
  seat->Guest = nullptr;
  seat->Figure->SetActive(false);
  ShowHost();
  if (GuestCount() == 0) OfferIncome();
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
    // A TypeParam of 0 helps rest towers of every index, any other value only those with that
    // index.
    bool helps = row.Type == kind && (row.TypeParam == 0 || row.TypeParam == TowerIndex());
    if (skill && helps) passing += skill->GetSkillValue() / 100;
  }
  // Overall value divided by what it would be without the active skills of managers. If it is 2
  // and they add 0.5 of that, the factor is 2 / 1.5, about 1.33. Without them it is 1.
  return all / (all - passing);
}

void RestTower::CountSeconds() {
  int seconds = static_cast<int>(Clock::RealTime() - _countedUntil);
  // Moves on by whole seconds only. Of 12.7 seconds 12 are counted, and 0.7 stay for the next
  // call.
  _countedUntil += seconds;
  auto model = Model();
  // The past seconds are valued with the old bonus, while the current one is stored for those to
  // come. 12 seconds at 1.33 are saved as 16.
  int worth = static_cast<int>(std::lround(seconds * std::exchange(_bonus, BonusOfManagers())));
  if (model && !_isGamePaused) model->SetUncollectedSeconds(model->UncollectedSeconds + worth);
}

void RestTower::OfferIncome() {
  CountSeconds();
  // Later offers only count the seconds, so there is never a second bubble for the same cheese.
  if (std::exchange(_isCollectable, true)) return;
  ShowBubble(ObjectFactory::GetItemTypeSprite(ItemType::MouseCoin));
}
void RestTower::OnClickBubble() {
  if (TowerConstructManager::Instance()->Status == ConstructStatus::None) CheckFocusInterrupted();
}
bool RestTower::CheckFocusInterrupted() {
  // Clearing the flag here keeps the cheese from being paid twice. False lets a tap on the tower
  // go on to focus it.
  if (!std::exchange(_isCollectable, false)) return false;
  OnRemoveInteractableBubble.Raise();
  CountSeconds();
  // Income() already contains the bonus of the moment, so it is divided out. 100 seconds earned at
  // 1.33 are saved as 133, and if the bonus still holds, 133 / 1.33 gives back 100 at the raised
  // income.
  auto reward = Income() * (Model()->UncollectedSeconds / BonusOfManagers());
  Model()->SetUncollectedSeconds(0);
  Saved::CurrentCafe()->AddMouseCoin(reward, true);
  Item item(ItemType::MouseCoin, reward);
  auto place = CameraManager::Instance()->ScreenPointOf(Object().Position());
  CollectEffect::ExecuteEffectWithText(item, place);
  StoryManager::Instance()->PlayHint(StoryId::Cheese);
  return true;
}
