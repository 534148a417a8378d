#include "bench/measure.h"
#include "game/app/assets/asset_label.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_util.h"
#include "game/app/start/initializer.h"
#include "tests/allocated_bytes.h"
#include "tests/late_game.h"

namespace {

constexpr double Frame = 1.0 / 30;

// Taps its way through whatever appears. Returns the number of frames that it took.
int PlayUntil(TestGame& game, const std::function<bool()>& isThere) {
  constexpr int patience = 6000, framesBetweenTaps = 15;
  for (int frame = 0; frame < patience; frame++) {
    if (isThere()) return frame;
    if (frame % framesBetweenTaps == 0) PlayScript::Touch({270, 500});
    game.RunSeconds(Frame);
  }
  throw std::runtime_error("the game does not get there");
}

void OpenGame(TestGame& game) {
  game.Boot();
  PlayUntil(game, [] { return Initializer::HasInstance() && Initializer::Instance()->IsInitialized; });
}

void TwentySceneChanges(benchmark::State& state) {
  constexpr int early = 2, late = 20;
  LateGame game;
  game.Begin();  // with all stories seen: an untold one would call the player back to its cafe
  std::map<int, double> bytes;
  for (auto _ : state)
    for (int change = 1; change <= late; change++) {
      auto arrival = SceneControl::ChangeToCafeScene((change + 1) % 2);
      PlayUntil(game, [&] { return arrival.IsDone(); });
      if (!arrival.Get()) throw std::runtime_error("the change was refused");
      game.RunSeconds(1);
      bytes[change] = static_cast<double>(AllocatedBytes());
    }
  Figure::AtMost(state, "memory after twenty by that after two", bytes[late] / bytes[early], 1.1);
}
BENCHMARK(TwentySceneChanges)->Iterations(1)->Unit(benchmark::kMillisecond);

// The asset store works while the logo is still. Whatever it leaves for later counts against the rest of the start.
void StartWithNothingToFetch(benchmark::State& state) {
  TestGame game;
  OpenGame(game);
  for (auto _ : state) {
    Program::Reset();
    PlayUntil(game, [&] { return game.IsShown("Splash/Loading"); });
    double store = SecondsOf(1, [] {
      for (auto key : {AssetLabel::Persistent, "Scene/Cafe0"}) AssetStore::GetDownloadSize({key}).Wait();
      AssetStore::LoadAssets(AssetStore::Locate({AssetLabel::Persistent}, MergeMode::None)).Wait();
    });
    double rest = SecondsOf(1, [&] { PlayUntil(game, [] { return SceneUtil::IsSceneLoaded("Cafe0"); }); });
    Figure::AtMost(state, "share of the store after the logo", store / rest, 0.05);
  }
}
BENCHMARK(StartWithNothingToFetch)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
