#include "game/devtools/simulated_beginner.h"

#include "engine/canvas/fingers.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/tower_construct_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/construct_window_context.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "game/ui/windows/world/world_window_context.h"

namespace {

BigNumber Coins() { return SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel()->Coin; }

// False when it is not there, lies beside the screen or behind something else.
bool Press(const std::string& path) {
  if (!PlayScript::Find(path)) return false;
  try {
    PlayScript::Press(path);
    return true;
  } catch (const std::exception&) {
    return false;
  }
}
void TouchAnywhere() { PlayScript::Touch(Screen::Size() / 2.f); }
void PutPhoneAway() {
  if (!Press("Phone/MainButton")) TouchAnywhere();
}

// A button in the cell of a list. When it is scrolled out of sight, its command does the same.
template <class Cell>
void PressIn(Cell& cell, const std::string& button, void (Cell::*command)()) {
  for (auto holder : Scenes::FindAll<ContextHolder>())
    if (holder->Get().get() == &cell)
      if (auto element = holder->Object().Find(button); element && Canvas::Tap(*element)) return;
  (cell.*command)();
}

// The cheapest that can be built, once there are coins enough, or none.
ConstructCellContext* NextTower() {
  auto window = ContextOf<ConstructWindowContext>();
  ConstructCellContext* next = nullptr;
  for (auto cells : {&window->IngredientCell, &window->MenuCell, &window->MiscCell})
    for (auto& cell : *cells)
      if (cell->CanBuild.Get() && (!next || cell->Price() < next->Price())) next = cell.get();
  return next;
}

// Where the player has not been yet, when it can be paid or is.
std::shared_ptr<WorldCafeContext> NextCafe() {
  for (auto& cafe : ContextOf<WorldWindowContext>()->WorldCafes)
    if (cafe->CafeId > SceneControl::CurrentCafeIndex() &&
        (cafe->IsMovable.Get() || (cafe->IsPurchasable.Get() && Item::HasEnough(cafe->Price()))))
      return cafe;
  return nullptr;
}

}  // namespace

void SimulatedBeginner::AfterFrame(double seconds) {
  _waited += seconds;
  if (_waited < Pause) return;
  _waited -= Pause;
  NoteIncome();
  TouchSomething();
}

void SimulatedBeginner::TouchSomething() {
  static const std::map<WindowName, const char*> answers = {{WindowName::LevelUp, "LevelUp/Confirm"},
                                                            {WindowName::ReceiveItem, "ReceiveItem/Confirm"},
                                                            {WindowName::TutorialGuide, "TutorialGuide/Guide/Button"},
                                                            {WindowName::Confirm, "Confirm/Confirm"},
                                                            {WindowName::Notice, "Notice/Close"},
                                                            {WindowName::FocusMode, "FocusMode/Cancel"},
                                                            {WindowName::WorkerInvite, "FocusMode/Cancel"}};
  auto top = UINavigation::Current();
  if (!top) return TouchAnywhere();
  if (auto answer = answers.find(top->WindowName); answer != answers.end()) {
    Press(answer->second);
    return;
  }
  switch (top->WindowName) {
    case WindowName::Home:
      return PlayAtHome();
    case WindowName::Worker:
      return HireMouse();
    case WindowName::Construct:
      return BuildTower();
    case WindowName::UnderConstruction:
      return ChooseSeat();
    case WindowName::World:
      return ChooseCafe();
    case WindowName::Main:
      return PutPhoneAway();
    case WindowName::OfflineReward:
      if (!Press("FocusMode/Cancel")) Press("OfflineReward/Plain/Get");
      return;
    default:
      TouchAnywhere();  // a story or the title goes on
  }
}

void SimulatedBeginner::PlayAtHome() {
  if (Press("Home/QuestComplete") || Press("InGame/Brew") || TakeBubble()) return;
  if (Press("Home/Staffing/Badge") || (NextCafe() && Press("Home/WorldButton/Button"))) return;
  if (!Press("Home/Facility/Badge")) LevelUp();
}

bool SimulatedBeginner::TakeBubble() {
  auto& bubbles = ContextOf<InGameWindowContext>()->InteractableBubbles;
  if (bubbles.Count() == 0) return false;
  PressIn(*bubbles[0], "Button", &InteractableBubbleContext::OnClick);
  return true;
}

void SimulatedBeginner::HireMouse() {
  for (auto& crew : ContextOf<WorkerWindowContext>()->WorkerCells)
    if (crew->IsHirable()) return PressIn(*crew, "ButtonSpace/Hire/Button", &WorkerCellContext::AddWorker);
  PutPhoneAway();
}

// ---- new towers

bool SimulatedBeginner::IsSavingForTower() const {
  constexpr double patience = 2;  // minutes
  auto tower = NextTower();
  return tower && tower->Price() - Coins() < _earnedInMinute * patience;
}
void SimulatedBeginner::LevelUp() {
  constexpr int quickTaps = 2;
  for (int i = 0; i < quickTaps && !IsSavingForTower() && PlayScript::Find("Home/UpgradeButton/Button/Back"); i++)
    Press("Home/UpgradeButton");
}
void SimulatedBeginner::BuildTower() {
  if (auto tower = NextTower(); tower && tower->IsBuildable())
    PressIn(*tower, "ButtonSpace/Build/Button", &ConstructCellContext::SelectConstructTower);
  else
    PutPhoneAway();
}
void SimulatedBeginner::ChooseSeat() {
  auto kind = DataContainer::Instance()->GetTowerData(TowerConstructManager::Instance()->CurrentBuildOrder->TowerIndex);
  for (auto seat : Scenes::FindAll<TowerSpace>())
    if (seat->SeatType == kind->Type && !seat->Tower) {
      if (!Press(Fingers::PathOf(seat->Object()))) seat->OnClickObject();
      return;
    }
}

// ---- another cafe

void SimulatedBeginner::ChooseCafe() {
  auto cafe = NextCafe();
  if (!cafe)
    Press("World/Close");
  else if (cafe->IsMovable.Get())
    PressIn(*cafe, "MoveButton/Button", &WorldCafeContext::MoveToCafe);
  else
    PressIn(*cafe, "BuyButton/Button", &WorldCafeContext::PurchaseCafe);
}

void SimulatedBeginner::NoteIncome() {
  if (!CafeSceneManager::HasInstance()) return;  // still loading
  auto coins = Coins();
  _earnedInMinute = _earnedInMinute * (1 - Pause / 60) + (coins - _coins);  // a difference is never below 0
  _coins = coins;
}
