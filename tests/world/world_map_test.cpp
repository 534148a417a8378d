/*
 * Plays the world map as a player would, by touches and button paths, and then compares the screen
 * with the save. A test begins its game with the fame or towers it needs, shapes the save
 * directly, opens the map and acts there. The main subjects are buying a cafe, renovating one
 * (which resets its levels and coins for tokens), and the camera. Several tests press twice or
 * restart in the middle, to show that a price is paid and a reward given exactly once. Cafe
 * indexes count from 0, while the texts count from 1: index 2 is "Cafe 3".
 */
#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "engine/device/mixed_sound.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/cafe/world/tilemap_controller.h"
#include "game/logic/buff_logic.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/floor/grown_floor.h"
#include "game/logic/game_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"
#include "game/ui/windows/world/world_map_prestige_context.h"
#include "game/ui/windows/world/world_map_window_context.h"
#include "tests/balance.h"
#include "tests/floor/later_cafe.h"
#include "tests/on_screen.h"
#include "tests/simulated_player.h"
#include "texts/UI.h"

namespace {

constexpr int GoldFame = 7800;     // enough for the medal that opens the next cafe, and for a renovation
constexpr int LemonPress = 10010;  // the first tower of the bakery's grown floor, for 100b

// Game.Begin comes first in a test, since the helpers read the running game and its save. They
// look their object up at each call and dereference it unchecked: Cafe needs a cafe that is in the
// save, Map and Eye need the map to be open.
class WorldMapTest : public testing::Test {
 protected:
  static CafeModel& Cafe(int index) { return *Saved::Cafes()->CafeModelDict.Find(index); }
  static WorldMapWindowContext& Window() { return *ContextOf<WorldMapWindowContext>(); }
  static TilemapController& Map() { return *Scenes::FindFirst<TilemapController>(); }
  static Camera& Eye() { return *Map().CameraController->Object().Get<Camera>(); }
  // Where the cafe is on the screen right now; the point is stale as soon as the camera moves.
  static vec2 PlaceOf(int cafe) {
    return vec2(Eye().WorldToScreen(Map().TryGetCafeTileObject(cafe)->Object().Position()));
  }

  void OpenMap() {
    Game.Press("Home/WorldButton/Button");
    Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::WorldMap); });
    Game.RunSeconds(1);
  }
  void Select(int cafe) {
    // An open panel is folded first, so that the touch is meant for the map alone.
    if (Window().IsContentsActive.Get()) Game.Press("WorldMap/Panel/Fold");
    PlayScript::Touch(PlaceOf(cafe));
    Game.RunSeconds(1);
    // A failed ASSERT leaves only this helper; the test itself goes on.
    ASSERT_EQ(Window().CafeIndex.Get(), cafe);
  }
  // Touches in one call arrive with no time between them, and half a second passes after the last.
  // Gestures that need frames in between are split into several calls.
  void Feed(std::initializer_list<Touch> touches) {
    for (auto& touch : touches) Input::Feed(touch);
    Game.RunSeconds(0.5);
  }
  // An impatient player: the second press follows at once if the button still takes it. Whatever
  // the button does must then have happened once.
  void PressTwice(const std::string& path) {
    PlayScript::Press(path);
    if (PlayScript::CanPress(path)) PlayScript::Press(path);
    Game.RunSeconds(0.1);
  }
  // As after a first renovation and days of play, with 1400 tower levels in total.
  static void GrowAgain(int cafe) {
    // Only a count of 0 is raised, so calling this again restores the levels but leaves the count
    // at 1 or above.
    if (Cafe(cafe).PrestigeCount == 0) Cafe(cafe).AddPrestigeCount();
    // Seven towers at level 200 make the 1400.
    for (auto& tower : Saved::Towers()->TowerModelDict)
      if (tower.CafeIndex == cafe) tower.Level = 200;
  }
  // The tokens for the towers, an ad and gems together.
  static int TokensForAll(int cafe) {
    // To be asked before the renovation, which resets the levels that these amounts come from.
    auto& rules = GameLogic::Cafe();
    return rules.CalculateExpectedPrestigeToken(cafe) + rules.CalculateExpectedPrestigeTokenWithAd(cafe) +
           rules.CalculateExpectedPrestigeTokenWithGem(cafe);
  }
  void OpenRenovation(int cafe) {
    OpenMap();
    Select(cafe);
    Game.Press("WorldMap/Panel/Prestige");
  }
  void RenovateThirdCafeButDeclineItsDownload() {
    // Written straight into the save, without the map's purchase and its price. The fame is then
    // exactly what the third star requires.
    Saved::Cafes()->PurchaseCafe(2);
    Cafe(2).Fame = DataContainer::Instance()->FameDict.at(2).RequireFame_Star3;
    OpenRenovation(2);
    Game.Reach("PrestigeGuide/Skip");
    Game.Reach("PrestigeGuide/Start");
    Game.Reach("Confirm/Buttons/Cancel");
  }
  // Flying rewards are children of the overlay, so an overlay without children means that none are
  // on their way.
  static bool DoRewardsFly() { return UIWindow::Get(WindowName::Overlay)->Object().ChildCount() > 0; }

  LateGame Game;
};

TEST_F(WorldMapTest, TheThirdCafeIsBoughtOnceDownloadedAndEarns) {
  Game.Begin({.Fame = GoldFame});
  Saved::Resources()->Cash = 1500;
  OpenMap();
  EXPECT_EQ(Window().CafeIndex.Get(), 1);
  Game.Shot("map_here");
  Select(2);
  // Fame and cash are there, but the managers are missing, so there must be no way to buy.
  EXPECT_FALSE(Game.IsShown("WorldMap/Panel/Buy"));
  Game.Expect("WorldMap/Panel/State", "Cafe 3 needs more managers");
  Game.Shot("map_locked");

  MeetManagersFor(2);
  Select(2);
  Game.Shot("map_for_sale");
  // Taken before the purchase: two presses and one direct call follow, and the price may be
  // missing only once.
  int cash = Saved::Resources()->Cash;
  // With the music silent, a sample above 0 can only come from another sound.
  SoundManager::Instance()->SetVolume(SoundChannel::BGM, 0);
  PressTwice("WorldMap/Panel/Buy");
  EXPECT_GT(std::ranges::max(Mixer::Mix(SoundClipData::Rate)), 0) << "there is a fanfare";
  // Only a tenth of a second has passed since the presses, so both must still be fading.
  EXPECT_TRUE(Game.IsShown("WorldMap/Panel") && Game.IsShown("Cafe_2/Closed")) << "they go softly";
  Game.Shot("map_opening");
  EXPECT_FALSE(Game.IsShown("WorldMap/Panel") || Game.IsShown("Cafe_2/Closed"));
  // Asks again past the hidden button; the cafe is already owned, so this must cost nothing.
  Window().PurchaseCafe();
  EXPECT_EQ(Saved::Resources()->Cash, cash - Tables()->CafeDict.at(2).UnlockPrice);
  Game.RunSeconds(3.5);
  Game.Shot("map_bought");
  Game.Expect("WorldMap/Panel/GoldMedal", fmt::format("0/{}", Tables()->FameDict.at(2).RequireFame_Star3));
  EXPECT_FALSE(Game.IsShown("WorldMap/Panel/GoldMedal/Done"));

  PressTwice("WorldMap/Panel/Move");
  Game.Reach("Confirm/Buttons/Confirm");  // downloads its bundle
  Game.RunUntil([this] { return Game.IsShown("Story/Intro"); });
  EXPECT_TRUE(Game.IsShown("CafeLoad")) << "no bare floor is seen in between";
  EXPECT_FALSE(Game.IsShown("Story/SkipButton")) << "it would skip the cafe's first story";
  Game.ReachHome();
  EXPECT_EQ(SceneControl::CurrentCafeIndex(), 2);
  EXPECT_FALSE(Scenes::FindFirst<TilemapController>());
  // Three habits are enough to earn here: the player builds and follows the quests until the yield
  // passes 30 coins a second.
  SimulatedPlayer(Game, {"BuildingHabit", "FloorHabit", "MainQuestHabit"}).PlayUntil([] {
    return GameLogic::Cafe().YieldPerSecond(ItemType::Coin) > BigNumber(30, 0);
  });

  // The save has to remember which cafe the player was in.
  Game.Restart();
  EXPECT_EQ(SceneControl::CurrentCafeIndex(), 2);
  Game.AddTowers({.Towers = 17});
  Game.RunSeconds(20, 0.1);
  Game.ReachHome();
  Game.Shot("cafe_2");
  // The cast gives null if the tower is missing or of another kind.
  EXPECT_TRUE(dynamic_cast<MenuTower*>(Tower::GetAnyTower(20400)));
}

TEST_F(WorldMapTest, AtNightTheMapShowsTheLampsFromSeenStories) {
  constexpr int Bakery = 2400, Hill = 2500;
  // Twelve hours shift local time from day to night. The zone is set before the game begins, so
  // that it starts with it.
  Game.Zone = std::chrono::hours(12);
  Game.Begin({.Fame = GoldFame, .UnseenStories = {Hill}});
  OpenMap();
  auto isLit = [](const std::string& lamp) {
    // A lamp that is not found counts as dark and is not dereferenced.
    auto light = PlayScript::Find("Night/" + lamp + "/Light");
    return light && light->IsActive();
  };
  Game.Shot("map_at_night");
  EXPECT_TRUE(isLit("RainStreet"));
  EXPECT_TRUE(isLit("Bakery")) << Bakery << " was seen";
  EXPECT_FALSE(isLit("Hill"));
}

TEST_F(WorldMapTest, FingersDragAndPinchWithinItsBoundsAndTheBackKeyLeavesIt) {
  Game.Begin();
  OpenMap();
  auto& rig = *Map().CameraController;
  using enum TouchPhase;

  // The finger goes 480 to the left, so the camera goes right and stops at the outer bound, which
  // it may touch only while held.
  Feed({{0, Began, {500, 700}}, {0, Moved, {20, 700}, {-480, 0}}});
  EXPECT_NEAR(Eye().Object().Position().x, rig.PanBoundsX.y, 0.1);
  Feed({{0, Ended, {20, 700}}});
  Game.RunSeconds(1);
  // At rest the camera keeps the padding away from the bound.
  EXPECT_NEAR(Eye().Object().Position().x, rig.PanBoundsX.y - rig.PanBoundsPadding, 0.02) << "it springs back";
  EXPECT_TRUE(Window().IsContentsActive.Get()) << "a drag is no tap";

  // The fingers start 40 apart and end 280 apart, in twelve steps with half a second after each.
  // Spreading them makes Size smaller, which is zooming in.
  Feed({{0, Began, {250, 700}}, {1, Began, {290, 700}}});
  for (float x = 310; x <= 530; x += 20) Feed({{1, Moved, {x, 700}}});
  EXPECT_LT(Eye().Size, rig.ZoomBounds.x + 0.2);
  // The lower bound itself may be reached but not passed while the fingers are down.
  EXPECT_GE(Eye().Size, rig.ZoomBounds.x);
  Feed({{1, Ended, {530, 700}}});
  // The first finger lifts 200 away from where it was last reported; the zoom must still settle at
  // the bound plus its padding.
  Feed({{0, Ended, {250, 900}}});
  EXPECT_NEAR(Eye().Size, rig.ZoomBounds.x + rig.ZoomBoundsPadding, 0.05);

  Feed({{0, Began, {500, 700}}, {0, Moved, {20, 700}, {-480, 0}}});
  Feed({{1, Began, {100, 700}}});
  // Both ends come in one call, so no frame sees a single finger left. The camera must spring back
  // all the same.
  Feed({{0, Ended, {20, 700}}, {1, Ended, {100, 700}}});
  Game.RunSeconds(1);
  EXPECT_NEAR(Eye().Object().Position().x, rig.PanBoundsX.y - rig.PanBoundsPadding, 0.02) << "both lifted at once";

  float near = Eye().Size;
  // A negative turn of the wheel zooms out, so Size grows.
  Input::FeedWheel(-5);
  Game.RunSeconds(0.5);
  EXPECT_GT(Eye().Size, near + 0.5f);

  // Selecting by code starts a glide to the cafe, as checked below.
  Map().SelectCafeTile(0);
  Game.RunSeconds(2, 0.2);  // frames so long that the glide ends within one
  EXPECT_FALSE(rig.IsGliding());
  Game.Shot("map_first_cafe");
  PlayScript::Touch({500, 480});
  Game.RunSeconds(0.2);
  EXPECT_FALSE(Window().IsContentsActive.Get());

  Game.PressBack();
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::Home); });
  EXPECT_FALSE(Scenes::FindFirst<TilemapController>());
}

TEST_F(WorldMapTest, ATapBesideATooltipReachesTheButtonThere) {
  Game.Begin({.Fame = GoldFame});
  OpenMap();
  auto tapTwice = [this](const char* path) {
    // Measured once, before a tooltip can cover the button, so both taps land on the same spot.
    auto middle = *Fingers::MiddleOf(OnScreen(path));
    // The second tap comes 0.1 seconds after the first, perhaps before its effect is complete; the
    // longer pause lets things settle.
    for (double pause : {0.1, 1.0}) {
      PlayScript::Touch(middle);
      Game.RunSeconds(pause);
    }
  };
  tapTwice("WorldMap/Panel/Stories");
  // The tooltip of the stories is open now. The tap beside it must reach the medal, whose own text
  // then appears.
  tapTwice("WorldMap/Panel/GoldMedal");
  Game.Expect("Tooltip/Lines", WithValue(ScriptLocalization::UI_WorldMap_SpeechBubble::Fame(),
                                         Tables()->FameDict.at(1).RequireFame_Star3));
  tapTwice("WorldMap/Panel/GoldMedal");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::WorldMap)) << "it is explained only once";
  tapTwice("WorldMap/Panel/Stories");
  tapTwice("Tooltip/Lines");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::WorldMap)) << "a tap on the tooltip does not reach the button below";
  tapTwice("WorldMap/Panel/Stories");
  auto move = *Fingers::MiddleOf(OnScreen("WorldMap/Panel/Move"));
  // The finger comes down 80 left of the button and slides onto its middle. It lifts in a call of
  // its own, so the button sees it resting there.
  Feed({{0, TouchPhase::Began, move - vec2(80, 0)}, {0, TouchPhase::Moved, move, {80, 0}}});
  Feed({{0, TouchPhase::Ended, move}});
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::WorldMap)) << "a swipe that ends there is no tap";
  tapTwice("WorldMap/Panel/Stories");
  // The counterpart to the swipe: from the same state, a real tap on the same spot does leave the
  // map.
  tapTwice("WorldMap/Panel/Move");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home));
}

TEST_F(WorldMapTest, TheFirstRenovationIsExplainedAndPaidOnceEvenIfTheGameIsKilled) {
  Game.Begin({.Fame = GoldFame});
  // Levels and coins well above those of a fresh cafe, so that the reset can be seen afterwards.
  Saved::Towers()->GetTowerModel(1300)->Level = 50;
  Cafe(1).AddCoin(BigNumber(1, 3));
  OpenRenovation(1);
  Game.Shot("renovation_guide");
  while (Game.IsShown("PrestigeGuide/Next")) Game.Reach("PrestigeGuide/Next/Button");
  EXPECT_FALSE(Game.IsShown("PrestigeGuide/Skip")) << "there is nothing left to skip";
  Game.Reach("PrestigeGuide/Close");
  // Closing the guide did not renovate, so the button opens it again from its first page. This
  // time it is skipped partway.
  Game.Press("WorldMap/Panel/Prestige");
  Game.Reach("PrestigeGuide/Next/Button");
  Game.Shot("renovation_hammers");
  Game.Reach("PrestigeGuide/Skip");
  Game.Shot("renovation_ready");
  PressTwice("PrestigeGuide/Start");
  // Only 0.1 seconds after the press: the renovation must already be in the save, complete and
  // counted once.
  Game.Restart();

  EXPECT_EQ(Cafe(1).PrestigeCount, 1);
  // The exact amount: a second payment or a lost one would both show.
  EXPECT_EQ(Saved::Resources()->PrestigeToken, Tables()->Config.FirstPrestigeTokenAmount);
  EXPECT_EQ(GameLogic::Cafe().CalculateTowerLevelOverall(1), 7);
  // Not compared with 0, since the cafe may have earned a little since it restarted.
  EXPECT_LT(Cafe(1).Coin, BigNumber(1, 2));
  // Fame is the one thing here that a renovation leaves alone.
  EXPECT_EQ(Cafe(1).Fame, GoldFame);

  OpenRenovation(1);
  Game.Shot("renovation_too_early");
  // Just renovated, with its towers back at 7 levels in total, the cafe has nothing to confirm
  // yet.
  EXPECT_FALSE(Game.IsShown("WorldMap/PrestigePopup/Confirm"));
}

TEST_F(WorldMapTest, DecliningTheDownloadAfterAFirstRenovationLeadsBackToTheMap) {
  Game.Begin({.Fame = GoldFame});
  RenovateThirdCafeButDeclineItsDownload();
  // The renovation counts although the way into the cafe was declined.
  EXPECT_EQ(Cafe(2).PrestigeCount, 1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::WorldMap));
}

TEST_F(WorldMapTest, RewardsThatWaitStillFlyAfterAnotherRenovation) {
  Game.Begin({.Fame = GoldFame});
  GrowAgain(1);
  OpenRenovation(1);
  Game.Press("WorldMap/PrestigePopup/Confirm");
  // The home window alone is not enough: the next renovation must not begin while the scene is
  // still changing.
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::Home) && !SceneControl::IsSceneMoving(); });
  RenovateThirdCafeButDeclineItsDownload();
  // Still on the map, so the rewards of both renovations have to wait until the player is home.
  EXPECT_FALSE(DoRewardsFly());
  Game.PressBack();
  Game.RunUntil(DoRewardsFly, 10);
}

TEST_F(WorldMapTest, RenovatingAnotherCafeTakesTheGemsAfterTheAd) {
  Game.Begin({.Fame = GoldFame});
  GrowAgain(1);
  Saved::Resources()->AddUnchargedGem(400);
  // From here on cafe 1 is the other cafe, not the one on the screen.
  SceneControl::ChangeToCafeScene(0);
  Game.ReachHome();
  // The levels of cafe 0 are kept to show that renovating cafe 1 does not touch them.
  int gems = Saved::Resources()->Gem(), levelsHere = GameLogic::Cafe().CalculateTowerLevelOverall(0);
  int promised = TokensForAll(1);
  OpenRenovation(1);
  Game.Press("WorldMap/PrestigePopup/Both");
  Game.Shot("renovation_boosts");

  Game.Press("WorldMap/PrestigePopup/Confirm");
  Game.Reach("Card/Leave without reward");  // the player leaves the ad early
  Game.RunSeconds(2);
  // An ad left early must cost nothing: the gems are whole, and the count is still the 1 that
  // GrowAgain set.
  EXPECT_EQ(Saved::Resources()->Gem(), gems);
  EXPECT_EQ(Cafe(1).PrestigeCount, 1);

  // The second attempt goes through, and the double press must not take the gems twice.
  PressTwice("WorldMap/PrestigePopup/Confirm");
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::Home); });
  Game.RunSeconds(5);
  Game.Shot("renovated");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home)) << "the player sees the cafe first";
  // Long frames get through these two minutes faster; five seconds after arrival no offer may show
  // yet.
  Game.RunSeconds(120, 0.2);
  Game.Reach("Home/PhoneButton");
  Game.Reach("Phone/MainButton");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Promotion)) << "then the offers";
  Game.ReachHome();
  EXPECT_EQ(SceneControl::CurrentCafeIndex(), 1);
  EXPECT_EQ(Cafe(1).PrestigeCount, 2);
  EXPECT_EQ(Saved::Resources()->Gem(), gems - Tables()->CafeDict.at(1).RequirePrestigeGem);
  // The tokens for the towers, the ad and the gems, exactly as counted before the levels were
  // reset.
  EXPECT_EQ(Saved::Resources()->PrestigeToken, promised);
  EXPECT_EQ(GameLogic::Cafe().CalculateTowerLevelOverall(0), levelsHere);
}

TEST_F(WorldMapTest, AnotherCafeIsRenovatedOnceEvenIfTheGameIsKilledOnTheWayThere) {
  Game.Begin({.Fame = GoldFame});
  GrowAgain(1);
  Saved::Resources()->AddUnchargedGem(400);
  SceneControl::ChangeToCafeScene(0);
  Game.ReachHome();
  Cafe(1).AddCoin(BigNumber(1, 3));
  int gems = Saved::Resources()->Gem(), promised = TokensForAll(1);
  OpenRenovation(1);
  Game.Press("WorldMap/PrestigePopup/Both");
  PressTwice("WorldMap/PrestigePopup/Confirm");
  // Stops at the first moment the count has risen, while the player is still on the way, and kills
  // the game there.
  Game.RunUntil([] { return Cafe(1).PrestigeCount == 2; });
  Game.Restart();

  EXPECT_EQ(Cafe(1).PrestigeCount, 2);
  // Gems, tokens and reset must belong together: after the restart none may be missing or applied
  // again.
  EXPECT_EQ(Saved::Resources()->Gem(), gems - Tables()->CafeDict.at(1).RequirePrestigeGem);
  EXPECT_EQ(Saved::Resources()->PrestigeToken, promised);
  EXPECT_EQ(GameLogic::Cafe().CalculateTowerLevelOverall(1), 7);
  EXPECT_LT(Cafe(1).Coin, BigNumber(1, 2));
  EXPECT_EQ(Cafe(1).Fame, GoldFame);
}

TEST_F(WorldMapTest, ARenovationPromisesOnlyWhatItGives) {
  Game.Begin({.Fame = GoldFame});
  GrowAgain(1);
  OpenRenovation(1);
  auto& config = Tables()->Config;
  // Below the limit the text promises a gain.
  Game.Expect("PrestigePopup/Benefit", fmt::format("All machines earn {}% more", config.IncomeBuffPerPrestige));
  Game.Shot("renovation_with_ads");
  Game.Press("PrestigePopup/Cancel");

  while (GameLogic::Cafe().GetPrestigeIncomePercent(1) < config.MaxIncomeBuffPerPrestige) Cafe(1).AddPrestigeCount();
  GrowAgain(1);
  // With ads removed, the price of the ad boost reads "Free".
  GameLogic::Buff().ActivateBuff(BuffType::RemoveAd, 3600);
  // The save was changed behind the window, so it has to read its state again.
  Window().Refresh();
  Game.Press("WorldMap/Panel/Prestige");
  Game.Shot("renovation_eleventh");
  // At the limit another renovation adds nothing to the income, so the text says "already" instead
  // of promising more.
  Game.Expect("PrestigePopup/Benefit",
              fmt::format("All machines already earn {}% more", config.MaxIncomeBuffPerPrestige));
  Game.Expect("PrestigePopup/Ad/Price", "Free");
}

TEST_F(WorldMapTest, AfterTheLastQuestTheBarSuggestsARenovation) {
  Game.Begin({.Fame = GoldFame});
  for (auto& [cafe, quests] : DataContainer::Instance()->MainQuestDict) {
    // Quests of cafes that are not yet bought stay as they are.
    if (!Saved::Cafes()->CafeModelDict.Has(cafe)) continue;
    for (auto& [order, quest] : quests) Saved::Quests()->SetMainQuestIndex(quest.QuestIndex, cafe);  // up to the last
    Saved::Quests()->SetMainQuestCollected(true, cafe);
  }
  // Renovates without the map, which takes the count of cafe 1 from 0 to 1.
  WorldMapPrestigeContext::Renovate(1);
  Game.RunSeconds(2);
  Game.ReachHome();
  Game.Expect("Home/Renovation", "Renovate Cafe 2");
  Game.Shot("renovation_calls");
  // The renovation has just reset the levels; they must grow before the cafe can be renovated
  // again.
  GrowAgain(1);
  Game.Press("Home/Renovation/Button");
  // The shortcut has to open the map with the panel already unfolded, so the test selects no cafe
  // itself.
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::WorldMap) && Window().IsContentsActive.Get(); });
  Game.RunSeconds(1);
  Game.Press("WorldMap/Panel/Prestige");
  Game.Press("WorldMap/PrestigePopup/Confirm");
  Game.RunUntil([] { return Cafe(1).PrestigeCount == 2; });
}

TEST_F(WorldMapTest, AMenuCookedDuringARenovationDoesNotSellAtTheOldPrice) {
  Game.Begin({.Fame = GoldFame});
  GrowAgain(1);
  Game.RunSeconds(15);  // what cooks now has the price of these levels
  auto machine = Tower::GetAll<MenuTower>().front();
  // At 95 percent the dish would be ready within the second played below, and its sale at the old
  // price would show as coins.
  Game.RunUntil([=] { return machine->IsCooking && machine->Progress > 0.95; });
  WorldMapPrestigeContext::Renovate(1);
  Game.RunSeconds(1);
  // Exactly nothing: neither old coins nor a late sale may remain.
  EXPECT_EQ(Cafe(1).Coin, BigNumber());
}

TEST_F(WorldMapTest, ABadgeShowsThatAnOlderCafeCanAffordATowerOnItsGrownFloor) {
  Game.Begin({.Fame = GoldFame, .Towers = 99});
  SceneControl::ChangeToCafeScene(0);
  Game.ReachHome();
  // Tells whether the home button has its badge, and checks on the way that the sign over cafe 1
  // on the map agrees. It ends at home, so it can be called again and again.
  auto isCalling = [&] {
    Saved::CurrentCafe()->AddFame(1);  // refreshes the badges
    Game.RunSeconds(0.2);
    bool hasBadge = Game.IsShown("Home/WorldButton/Badge");
    OpenMap();
    EXPECT_EQ(Map().TryGetCafeTileObject(1)->News->IsActive(), hasBadge);
    Game.Shot(fmt::format("map_calls_{}", hasBadge));
    Game.PressBack();
    Game.ReachHome();
    return hasBadge;
  };
  EXPECT_FALSE(isCalling());
  Cafe(1).SetTerrainStage(1);
  // The floor has grown but the coins are gone, so nothing can be afforded.
  Cafe(1).ResetCoin();
  EXPECT_FALSE(isCalling());
  // Exactly the cost: having just enough must already count.
  Cafe(1).AddCoin(GrownFloor::NextTower(1)->BuildCost());
  EXPECT_TRUE(isCalling());

  constexpr int fromLemonPress = 1017, beforeLast = 1021, sponge = 20200;
  // Marks five builds, 1017 to 1021, as done, so the next tower is the last one.
  for (int build = fromLemonPress; build <= beforeLast; build++) Saved::Towers()->BuildIndexes.push_back(build);
  // The coins suffice for the last tower as well, which leaves the recipe as the only obstacle.
  Cafe(1).AddCoin(GrownFloor::NextTower(1)->BuildCost());
  EXPECT_FALSE(isCalling()) << "the last one needs an upgraded recipe";
  Saved::Recipes()->RecipeModelDict.Find(sponge)->LevelUpToMaxLevel();
  EXPECT_TRUE(isCalling());

  OpenMap();
  Select(1);
  Game.Press("WorldMap/Panel/Move");
  Game.RunUntil([] { return SceneControl::CurrentCafeIndex() == 1; });
  Game.ReachHome();
  // The tower can still be afforded, but the badge calls only for a cafe the player is not in.
  EXPECT_FALSE(isCalling()) << "the player is there";
}

TEST_F(WorldMapTest, MissingManagersLeadToTheManagerDraw) {
  Game.Begin({.Fame = GoldFame});
  auto draws = ContextOf<ShopGachaWindowContext>();
  // Another category is chosen first, so the final check can pass only if the guide switches it.
  ShopGachaWindowContext::Open(GachaCategory::InteriorGacha);
  Game.ReachHome();
  OpenMap();
  Select(2);
  Game.Press("WorldMap/Panel/ManagerCondition/Guide");
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::ShopGacha); });
  EXPECT_EQ(draws->SelectedCategory.Get(), GachaCategory::ManagerGacha);
}

TEST_F(WorldMapTest, AFullToolboxShowsAWarningAndOffersNoBoost) {
  Game.Begin({.Fame = GoldFame});
  GrowAgain(1);
  // Leaves room for 50 tokens, fewer than this renovation would give.
  Saved::Resources()->AddPrestigeToken(Tables()->Config.PrestigeTokenMaxCount - 50);
  OpenRenovation(1);
  // The room is filled without a boost, so none is sold.
  EXPECT_FALSE(Game.IsShown("WorldMap/PrestigePopup/Gems"));
  Game.Expect("WorldMap/PrestigePopup/Tokens/Amount", "+50");
  Game.Reach("WorldMap/PrestigePopup/Confirm");
  // Cancelling the warning must leave the cafe as it was.
  Game.Reach("Confirm/Buttons/Cancel");
  EXPECT_EQ(Cafe(1).PrestigeCount, 1);

  Game.Reach("WorldMap/PrestigePopup/Confirm");
  Game.Reach("Confirm/Buttons/Confirm");
  Game.ReachHome();
  EXPECT_EQ(Cafe(1).PrestigeCount, 2);
  // Filled up to the limit and not beyond.
  EXPECT_EQ(Saved::Resources()->PrestigeToken, Tables()->Config.PrestigeTokenMaxCount);
  Game.RunUntil(DoRewardsFly, 5);
}

TEST_F(WorldMapTest, TheSimulatedPlayerRenovatesAndMovesOn) {
  constexpr int OpenThirdCafeQuest = 1027;
  Game.Begin({.Fame = GoldFame, .Towers = 99});
  MeetManagersFor(2);
  // Exactly the price, so the player needs no other income for the purchase.
  Saved::Resources()->Cash = Tables()->CafeDict.at(2).UnlockPrice;
  QuestManager::Instance()->StartMainQuest(OpenThirdCafeQuest);
  SimulatedPlayer(Game, {"WorldHabit", "MainQuestHabit"}).PlayUntil([] {
    return SceneControl::CurrentCafeIndex() == 2;
  });
  // Once and no more: the player renovates cafe 1 before settling in the third cafe.
  EXPECT_EQ(Cafe(1).PrestigeCount, 1);
}

TEST_F(WorldMapTest, TheSimulatedPlayerBuildsOnTheGrownFloorOfAnOlderCafeAndComesBack) {
  Game.Begin({.Towers = 99});
  Cafe(1).SetTerrainStage(1);
  // The player is in cafe 2 while the coins wait in cafe 1, which gives a reason to travel.
  EnterCafe(Game, 2);
  Cafe(1).AddCoin(BigNumber(150, 3));
  SimulatedPlayer player(Game, {"TravelHabit", "BuildingHabit"});
  player.PlayUntil([] { return SceneControl::CurrentCafeIndex() == 1; });
  // The same player goes on, so the way back must follow from its own habits.
  player.PlayUntil([] { return SceneControl::CurrentCafeIndex() == 2; });
  EXPECT_TRUE(Saved::Towers()->HasTower(LemonPress));
}

}  // namespace
