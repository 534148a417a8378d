/*
 * Fills the first cafe with its towers, mice and managers and measures how much faster than real
 * time its frames run. The towers are built before anybody is hired, because the mice are given to
 * ingredient towers that already stand. The crowd is counted after two more minutes of play, and
 * timing begins only if the count is right.
 */
#include "bench/full_third_cafe.h"
#include "bench/yardstick.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/save/models/manager_data_model.h"
#include "tests/simulated_player.h"

namespace {

void BuildAllTowers() {
  auto data = DataContainer::Instance();
  for (auto& [index, order] : data->BuildOrderDict) {
    // Some seats may be taken after the first minutes of play, so an order whose tower already
    // stands is passed over.
    if (order.CafeId() != 0 || Tower::GetTower(order.TowerIndex, order.TowerSubIndex)) continue;
    Saved::CurrentCafe()->AddCoin(BigNumber(order.BuildCostAmount, order.BuildCostId));
    auto kind = data->GetTowerData(order.TowerIndex)->Type;
    // Looked up anew for each order, since the last one took a seat. A free seat of the tower's
    // type has to be left.
    auto seats = Scenes::FindAll<TowerSpace>();
    (*std::ranges::find_if(seats, [=](auto seat) {
      return seat->SeatType == kind && !seat->Tower;
    }))->BuildTower(order);
    Program::Step(0.1);
  }
}
void HireEverybody() {
  for (auto tower : Tower::GetAll<IngredientTower>())
    while (tower->WorkingWorkers.size() < FullCrew) tower->GiveWorker();
  auto managers = Saved::Managers();
  int seat = 0;
  for (auto& [index, manager] : DataContainer::Instance()->ManagerDict) {
    // Managers beyond the last seat are not even added.
    if (seat == ManagerDataModel::MaxManagerCount) break;
    managers->AddManager(index, 1);
    managers->PlaceManager(0, seat++, index);
  }
}

// Every seat of the first cafe is built, all mice and managers are there, and cats come and go.
void FullFirstCafe(benchmark::State& state) {
  TestGame game;
  game.Boot();
  SimulatedPlayer player(game);
  player.Play(3);
  BuildAllTowers();
  HireEverybody();
  player.PlayToHome(2);
  auto crowd = fmt::format("{} towers, {} mice and {} managers", Tower::GetAll<Tower>().size(),
                           Scenes::FindAll<WorkerMouse>().size(), Scenes::FindAll<ManagerMouse>().size());
  // More is as wrong as fewer: the bound holds for exactly this crowd.
  if (crowd != "9 towers, 40 mice and 5 managers") {
    Figure::Fail(state, crowd);
    return;
  }
  constexpr int frames = 60 * 60;
  Yardstick machine(Yardstick::Thinking);
  double seconds = 0;
  for (auto _ : state) seconds += machine.SecondsOf(frames, [] { Program::Step(FrameSeconds); });
  // Ten iterations of 3600 frames are 600 seconds of play, so the bound of 200 allows 3 seconds of
  // work.
  double played = frames * static_cast<double>(state.iterations()) * FrameSeconds;
  Figure::AtLeast(state, "times faster than real time", played / machine.OnUsualDay(seconds), 200);
}
BENCHMARK(FullFirstCafe)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
