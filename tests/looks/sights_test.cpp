/*
 * Takes pictures of the cafes with their skins, managers, furniture sets and weathers, and checks
 * along the way that each look is really in place. The fixture starts a well-equipped game, and
 * TravelTo brings any other cafe to the same state before its pictures are taken. Most tests put
 * something on through the scene, let the game run until it has settled, take the picture and then
 * go back home so that the next subject starts from the same view.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/focusable_object.h"
#include "game/cafe/looks/skin_preview.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/scenery/color_controller.h"
#include "game/data/data_container.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/late_game.h"
#include "tests/looks/worn_here.h"

namespace {

// The cafes in all their looks. To see them: PICTURES=<folder> ./check 'Sights*'
class SightsTest : public testing::Test {
 protected:
  static constexpr int AllMedals = 10000, AllTowers = 99;

  void SetUp() override { game.Begin({.Fame = AllMedals, .Towers = AllTowers, .MicePerTower = 3}); }

  void TravelTo(int cafe) {
    // Nothing is bought or built again when the player is there already.
    if (cafe == SceneControl::CurrentCafeIndex()) return;
    auto cafes = Saved::Cafes();
    // Only a cafe further on has to be bought; on the way back to cafe 0 this is skipped.
    if (cafe > SceneControl::CurrentCafeIndex()) cafes->PurchaseCafe(cafe);
    SceneControl::ChangeToCafeScene(cafe);
    game.RunSeconds(1);
    if (game.IsShown("Confirm/Buttons/Confirm")) game.Press("Confirm/Buttons/Confirm");  // downloads its bundle
    game.ReachHome();
    // Towers and fame go to the cafe just entered, so they can only be added after the arrival.
    // The reload then builds the scene from the fuller save.
    LateGame::AddTowers({.Towers = AllTowers, .MicePerTower = 3});
    cafes->GetCurrentCafeModel()->AddFame(AllMedals);
    SceneControl::ReloadCurrentCafeScene();
    game.ReachHome();
    ASSERT_EQ(SceneControl::CurrentCafeIndex(), cafe);
  }

  // Returns null when nothing in the current scene wears this type, which the first test turns
  // into a failure that names the type and the cafe.
  static SkinPreview* WearerOf(SkinType type) {
    for (auto preview : Scenes::FindAll<SkinPreview>(true))
      if (preview->Type() == type) return preview;
    return nullptr;
  }

  LateGame game;
};

TEST_F(SightsTest, EverySkinHasItsPlaceInTheLaterCafes) {
  for (int cafe : {1, 2, 3, 4}) {
    TravelTo(cafe);
    // Grouped by type, so that the camera goes to each wearer once and stays for all its skins.
    std::map<SkinType, std::vector<int>> skins;
    for (auto& [index, skin] : DataContainer::Instance()->SkinDict)
      if (IsWornIn(cafe, skin)) skins[skin.Type].push_back(index);
    for (auto& [type, looks] : skins) {
      auto wearer = WearerOf(type);
      ASSERT_TRUE(wearer) << EnumName(type) << " in cafe " << cafe;
      wearer->Focusable()->Focus(true);
      game.RunSeconds(1.5, 0.1);
      for (int look : looks) {
        wearer->EquipSkin(look);
        game.RunSeconds(0.2, 0.1);
        game.Shot(fmt::format("skin_{}_{}", cafe, look));
        EXPECT_EQ(wearer->GetEquippedSkinIndex(), look);
      }
      // Leaves the focus before the next wearer is looked for.
      game.ReachHome();
    }
  }
}

TEST_F(SightsTest, EveryManagerHasAShowOfItsOwn) {
  for (auto& [index, manager] : DataContainer::Instance()->ManagerDict) {
    Saved::Managers()->AddManager(index, 1);
    Saved::Managers()->PlaceManager(SceneControl::CurrentCafeIndex(), 0, index);
    auto mouse = ManagerMouse::GetManagerMouse(index);
    // A manager just placed may still be busy; the focus waits until it stands idle.
    game.RunUntil([=] { return mouse->State == MouseState::Idle; });
    mouse->Focus(true);
    game.RunSeconds(1, 0.1);
    mouse->ShowSpeechBubble();
    game.RunSeconds(0.7, 0.1);
    game.Shot(fmt::format("manager_{}_speaks", index));
    // The speech has to be over before the skill is started.
    game.RunUntil([=] { return mouse->State == MouseState::Idle; });
    game.Press("ManagerFocus/Use");
    // The pictures fall about 0.9, 1.8 and 2.7 seconds after the press, to catch different moments
    // of the show.
    for (int picture : {1, 2, 3}) {
      game.RunSeconds(0.9, 0.1);
      game.Shot(fmt::format("manager_{}_shows_{}", index, picture));
    }
    // The manager goes only after its show, and leaving frees place 0 for the next one.
    game.RunUntil([=] { return mouse->State != MouseState::SpellSkill; });
    Saved::Managers()->UnplaceManager(index);
    game.ReachHome();
  }
}

// As the player sees it from the home screen.
TEST_F(SightsTest, EverySetFurnishesTheCafe) {
  TravelTo(1);
  for (auto& [index, set] : DataContainer::Instance()->InteriorCollectionSkillDict) {
    std::map<SkinType, int> worn;  // some sets have several pieces for one place
    // A later piece of the same type overwrites an earlier one, so just the last is worn, and only
    // that one is expected below.
    for (int piece : set.ElementIndexes) worn[DataContainer::Instance()->SkinDict.at(piece).Type] = piece;
    for (auto [type, piece] : worn) WearerOf(type)->EquipSkin(piece);
    game.RunSeconds(0.3, 0.1);
    game.Shot(fmt::format("set_{}", index));
    // Checked after the whole set is on, so a piece that pushes off another would be noticed.
    for (auto [type, piece] : worn) EXPECT_EQ(WearerOf(type)->GetEquippedSkinIndex(), piece);
  }
}

TEST_F(SightsTest, EachWeatherHasALightOfItsOwn) {
  for (int cafe : {1, 2, 3, 4, 0}) {
    TravelTo(cafe);
    auto weather = Scenes::FindFirst<ColorController>();
    std::vector<Rgba> skies;
    for (int i = 0; i < std::ssize(weather->ColorDataLists); i++) {
      ColorController::Hold(i);
      // One second more than the transition takes, so that the sky is no longer a blend with the
      // weather before.
      game.RunSeconds(weather->TransitionDuration + 1, 0.1);
      game.ReachHome();
      game.Shot(fmt::format("weather_{}_{}", cafe, i));
      auto sky = Scenes::FindFirst<Light>()->Top;
      // Skies are compared within one cafe only; the list starts empty for each.
      EXPECT_EQ(std::ranges::count(skies, sky), 0) << "weather " << i << " of cafe " << cafe;
      skies.push_back(sky);
    }
    // Hold is set on the class and not on this scene's object, so it is let go before the journey
    // to the next cafe.
    ColorController::Release();
  }
}

}  // namespace
