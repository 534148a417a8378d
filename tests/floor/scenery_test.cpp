/*
 * Checks the parts of a cafe that move on their own: weather, drinks, eyes, signs and text clips.
 * The tests advance time in small steps and sample values that the picture depends on, such as
 * lamp power, a wobble value or the name of an eye's shape. The clip test needs no passing time,
 * as it sets the weight and mixes the track itself.
 */
#include <gtest/gtest.h>

#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/scenery/color_controller.h"
#include "game/cafe/scenery/liquid.h"
#include "game/cafe/scenery/timeline_tracks.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/data/tables/recipe.h"
#include "tests/late_game.h"

namespace {

TEST(SceneryTest, TheWeatherChangesSlowly) {
  LateGame game;
  game.Begin();
  auto cafe = Scenes::FindFirst<ColorController>()->Object().InScene();
  // Other scenes may have lights of their own, so the first one in the cafe's scene is read; 0
  // stands for no light and fails the comparisons below.
  auto lampPower = [&] {
    for (auto one : Light::All())
      if (one->Object().InScene() == cafe) return one->LampPower;
    return 0.f;
  };
  auto& rain = *Scenes::FindFirst<ColorController>()->Rain.Get();
  EXPECT_FALSE(rain.IsActive());
  for (int second = 0; second < 240 && !ColorController::IsRaining(); second++) game.RunSeconds(1, 0.5);
  ASSERT_TRUE(ColorController::IsRaining());
  game.RunSeconds(3.5, 0.5);
  // Near the middle of the change the lamp should be halfway between 0.45 and 0.9, at 0.675; five
  // seconds later it must have arrived.
  EXPECT_NEAR(lampPower(), (0.45 + 0.9) / 2, 0.05);
  game.RunSeconds(5, 0.5);
  EXPECT_FLOAT_EQ(lampPower(), 0.9f);
  EXPECT_TRUE(rain.IsActive());
  game.ReachHome();
  game.Shot("weather_shower");
  // The names must stand in the order in which the settings follow the shower, because the name
  // decides whether frost is expected. The fourth step leads back to the start.
  for (std::string weather : {"weather_clear", "weather_evening", "weather_frost", "weather_morning"}) {
    Scenes::FindFirst<ColorController>()->NextEnvironmentSetting();
    game.RunSeconds(9, 0.5);
    EXPECT_FALSE(rain.IsActive());
    EXPECT_EQ(Scenes::FindFirst<Atmosphere>()->Frost > 0, weather == "weather_frost");
    game.Shot(weather);
  }
  EXPECT_FLOAT_EQ(lampPower(), 0.45f) << "back to the first weather";
}

TEST(SceneryTest, ADrinkSwingsWhenItIsMovedAndComesToRest) {
  LateGame game;
  game.Begin({.Towers = 1});
  auto& glass = ObjectFactory::CreateMenuModel(RecipeId::Americano, SceneObject::Create("Table"));
  auto& drink = *glass.GetBelow<Liquid>()->Object().Get<Solid>();
  // Returns the largest swing to either side within the given time, sampled every 0.05 seconds
  // because a single look could catch the drink passing through its level position.
  auto steepestIn = [&](double seconds) {
    float steepest = 0;
    for (double time = 0; time < seconds; time += 0.05) {
      game.RunSeconds(0.05, 0.05);
      steepest = std::max(steepest, std::abs(drink.Value("_WobbleX")));
    }
    return steepest;
  };
  EXPECT_LT(steepestIn(0.5), 0.001);
  // The table moves and not the glass, so the drink has to respond to motion it inherits from its
  // parent.
  glass.Parent()->MoveTo({5, 0, 0}, 0.5);
  EXPECT_GT(steepestIn(1), 0.05);
  // The result is dropped: this call just lets the drink settle.
  steepestIn(6);
  EXPECT_LT(steepestIn(0.5), 0.001);
}

TEST(SceneryTest, AWorkingCafeIsAnimatedAndLeavesItsMiceRoom) {
  LateGame game;
  game.Begin({.Towers = 9, .MicePerTower = 5});
  auto& machine = Tower::GetAnyTower(TowerId::ShotMachine)->Object();
  auto mice = Scenes::FindAll<WorkerMouse>();
  machine.Get<MenuTower>()->MakeOrderQueue = {RecipeId::Americano};
  std::set<std::string> seen;
  int inside = 0, looks = 0;
  game.RunSeconds(10, 0.1);  // all come through one door
  for (int frame = 0; frame < 800; frame++) {
    game.RunSeconds(0.05, 0.05);
    for (auto mouse : mice)
      seen.insert(mouse->Object().Find("Model/Body/Head/Eyes/EyeLeft")->Get<Solid>()->Shape.Name());
    seen.insert(machine.Find("Sign/Menu")->Get<Label>()->Text);
    if (auto ingredient = machine.Find("Ingredient"); ingredient->IsActive() && ingredient->Get<Image>()->Sprite)
      seen.insert("ingredient");
    // Eyes and signs change quickly and are sampled in each frame; distances are taken in every
    // tenth, which is twice a second.
    if (frame % 10 != 0) continue;
    std::vector<vec3> places;
    for (auto worker : mice)
      if (worker->Object().Get<Walker>()->IsEnabled()) places.push_back(worker->Object().Position());
    for (auto& place : places) {
      looks++;
      // The count includes the place itself at distance 0, so more than 1 means that another mouse
      // is within 1.5. Of 400 looks fewer than 20 may find one.
      inside += std::ranges::count_if(places, [&](vec3 other) { return glm::distance(place, other) < 1.5f; }) > 1;
    }
    if (frame % 200 == 0) game.Shot(fmt::format("crowd_{}", frame));
  }
  for (auto thing : {"Open", "Shut", "DING!", "ingredient"}) EXPECT_TRUE(seen.contains(thing)) << thing;
  EXPECT_LT(inside, looks / 20) << "of " << looks;
}

TEST(SceneryTest, ATextClipRestoresOnlyALabelThatItWasGiven) {
  TestGame game;
  game.Boot();
  auto& sign = *Scenes::FindFirst<Label>();
  for (bool isGiven : {false, true}) {
    sign.Text = "Espresso";
    auto clip = std::make_shared<UITextPlayableAsset>();
    clip->NewText = "DING!";
    if (isGiven) clip->SetUIText(&sign);
    UITextPlayableTrack track;
    track.Clips = {clip};
    // Weight 1 puts the clip's text on the label and weight 0 ends the clip. The old text returns
    // then if the clip was given the label; otherwise the new text stays.
    for (float weight : {1, 0}) {
      clip->Weight = weight;
      track.Mix(&sign.Object());
    }
    EXPECT_EQ(sign.Text, isGiven ? "Espresso" : "DING!");
  }
}

}  // namespace
