/*
 * Plays the dressing of the cafe from end to end: mice, machines and interior are dressed through
 * the fitting room and the skin window, then looked up in the scene. The helpers form layers, from
 * pressing a cell to trying a skin on, wearing it and closing the window, and the checks read what
 * the scene's objects wear rather than the save. Begin has to come before the other steps in the
 * scene, and a skin has to be owned before Wear can put it on. The last tests turn to reward
 * chests, their payment and their places.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/looks/skin_controller.h"
#include "game/cafe/looks/wardrobe.h"
#include "game/cafe/looks/worker_skin_fitting_room.h"
#include "game/cafe/managers/chest_reward.h"
#include "game/cafe/mice/worker_mouse.h"
#include "game/cafe/terrain_manager.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/devtools/habit.h"
#include "game/logic/boxes/paid_cheese_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/pass_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/components/by_flag.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/looks/skin_window_context.h"
#include "game/ui/windows/world/world_map_prestige_context.h"
#include "tests/boxes/box_steps.h"
#include "tests/fame_for.h"
#include "tests/floor/bubble_over.h"
#include "tests/floor/free_seat.h"
#include "tests/late_game.h"
#include "tests/looks/worn_here.h"
#include "tests/seasons/season_steps.h"
#include "tests/simulated_player.h"
#include "texts/Skin.h"

namespace {

constexpr int Bows = 10002, Crowns = 10003, BobbleHats = 10004, Blossoms = 20001, OakBoards = 22000, Golden = 100000;
constexpr int PiggyBank = 300000;
// Indexes of menu towers, as the crews and the tabs name them. They are not seats; where a seat is
// needed, it is read from the tower's model.
constexpr int Coffee = TowerId::ShotMachine, Donuts = 20100;

class SkinsTest : public testing::Test {
 protected:
  static auto Window() { return ContextOf<SkinWindowContext>(); }
  static auto Cafe() { return Saved::CurrentCafe(); }
  // Goes through the item system, so a gift has the effects of a real reward, such as the mint bar
  // that plain bars put on by themselves.
  static void Give(int skin) { Item::AddItem({ItemType::Skin, 1, skin}); }

  // Tells what the scene shows, which includes a skin that is only being tried on. It throws when
  // there is no wearer, because 0 is a valid answer: the look as it came.
  static int Shown(SkinType type) {
    for (auto preview : Scenes::FindAll<SkinPreview>(true))
      if (preview->Type() == type) return preview->GetEquippedSkinIndex();
    throw std::runtime_error("nothing wears " + EnumName(type));
  }
  // Collects the skins of all mice that work for one menu tower. A set with a single entry proves
  // that the whole crew is dressed alike, and an empty one, with no mice there, fails such a
  // comparison as well.
  static std::set<int> WornByCrewOf(int menuTower) {
    std::set<int> skins;
    for (auto worker : Scenes::FindAll<WorkerMouse>())
      if (worker->Tower()->TargetMenuTowerIndex() == menuTower)
        skins.insert(worker->Object().GetBelow<SkinController>(true)->GetEquippedId());
    return skins;
  }

  // The figures on the chairs are objects apart from the working mice, so they need a search of
  // their own.
  static std::set<int> WornAtRest() {
    std::set<int> skins;
    for (auto chair : Tower::GetAll<RestTower>())
      for (auto figure : chair->Object().Find("Figures")->GetAll<SkinController>())
        skins.insert(figure->GetEquippedId());
    return skins;
  }

  static auto CallOfFittingRoom() { return BubbleOver(*Scenes::FindFirst<WorkerSkinFittingRoom>()); }
  // Only the x of the place counts; height and distance stay the same for every target.
  static void LookAt(vec3 place) { CameraManager::Instance()->Move(vec3(place.x, 40, -119), 0); }
  // Touches the room in the scene itself instead of pressing a button by its path. The screen
  // point is worked out after the camera has moved, and the finger is lifted in a later step than
  // it was put down.
  void TapFittingRoom() {
    auto place = Scenes::FindFirst<WorkerSkinFittingRoom>()->Object().Position() + vec3(0, 6, 0);
    LookAt(place);
    Game.RunSeconds(0.6);
    vec2 point = CameraManager::Instance()->ScreenPointOf(place);
    for (auto phase : {TouchPhase::Began, TouchPhase::Ended}) {
      Input::Feed({.Phase = phase, .Position = point});
      Game.RunSeconds(0.1);
    }
    Game.RunSeconds(0.5);
  }
  void PressCell(const Context& cell) {
    for (int touch = 0; touch < 2; touch++) {  // the first one may only scroll
      Finger::PressIn(cell, "Button");
      Game.RunSeconds(0.6);
    }
  }
  // Only tries the skin on; it stays on the wearer after the window closes only if Equip follows,
  // as in Wear.
  void Choose(int skin) {
    for (auto cell : Window()->SkinCells)
      if (cell->SkinIndex.Get() == skin) return PressCell(*cell);
    FAIL() << "no cell for " << skin;
  }
  // Takes a condition because several tabs can share the worker type after a renovation and differ
  // only in their tower.
  void OpenTab(const std::function<bool(const SkinTarget&)>& fits) {
    for (auto tab : Window()->SkinTypeCells)
      if (fits(tab->Target)) return PressCell(*tab);
    FAIL() << "no such tab";
  }
  void OpenTab(SkinType type) {
    OpenTab([=](auto& target) { return target.Type == type; });
  }
  void Wear(int skin) {
    Choose(skin);
    Game.Press("Skin/Equip");
  }
  void Close() {
    Game.Press("Skin/Close");
    Game.ReachHome();
  }
  void Restart() {
    Program::OnPaused.Raise(true);  // as when the phone suspends the game
    Game.RunSeconds(0.2);
    Game.Restart();
  }
  void Renovate() {
    WorldMapPrestigeContext::Renovate(1);
    // Gives the scene change time to begin; without it, the wait for its end could be over at
    // once.
    Game.RunSeconds(1);
    Game.RunUntil([] { return !SceneControl::IsSceneMoving(); });
    Game.ReachHome();
  }

  LateGame Game;
};

TEST_F(SkinsTest, AStoryBringsTheFittingRoomWhichDressesAllMice) {
  // Ten short of the goal: 4990 + 10 = 5000 brings the story further down.
  Game.Begin({.Fame = 4990, .UnseenStories = {StoryId::Skin, StoryId::FittingRoom}});
  TapFittingRoom();
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Home)) << "it is not built yet";
  EXPECT_FALSE(PlayScript::CanPress("FittingRoom")) << "the camera would fly to a bare wall";
  Cafe()->AddFame(10);
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::Story); });
  Game.ReachHome();

  // The room calls only when there is something new to wear, so it is quiet until the bows arrive.
  EXPECT_FALSE(CallOfFittingRoom());
  Give(Bows);
  Game.RunSeconds(0.1);
  ASSERT_TRUE(CallOfFittingRoom());
  CameraManager::Instance()->Move(CameraAnchorType::Cafe, 1);
  // Clicked while the camera is still on its way, which takes a second. The bubble has to survive
  // this, as nothing was opened.
  CallOfFittingRoom()->OnClick();
  Game.RunSeconds(1.5);
  EXPECT_TRUE(CallOfFittingRoom()) << "nothing opens while the camera moves";
  TapFittingRoom();
  ASSERT_TRUE(UINavigation::IsCurrent(WindowName::Story));
  // The story comes first on this visit; the habit taps through it until the skin window is open.
  SimulatedPlayer(Game, {"PopupHabit"}).PlayUntil([] { return UINavigation::IsCurrent(WindowName::Skin); });
  Game.Expect("Skin/Title", "All mice");
  // Before a renovation all mice share one skin, so there are no crews to choose between.
  EXPECT_FALSE(Game.IsShown("Skin/Tabs"));
  Wear(Bows);
  Game.Shot("fitting_room");
  // The crowns are not owned: the mouse tries them on, but there is no button to keep them.
  Choose(Crowns);
  EXPECT_EQ(Shown(SkinType::Worker), Crowns);
  EXPECT_FALSE(Game.IsShown("Skin/Equip"));
  Game.PressBack();
  Game.ReachHome();
  EXPECT_EQ(Shown(SkinType::Worker), Bows) << "what was only tried on comes off";
  EXPECT_FALSE(CallOfFittingRoom());
  EXPECT_EQ(WornByCrewOf(Coffee), std::set{Bows});

  Restart();
  // Gives the mice time to come in before the crew is examined.
  Game.RunSeconds(10);
  EXPECT_EQ(WornByCrewOf(Coffee), std::set{Bows});
}

TEST_F(SkinsTest, AfterARenovationEachCrewAndTheInteriorKeepTheirOwnLooks) {
  Game.Begin({.Fame = 6990, .Towers = 9, .UnseenStories = {StoryId::Remodeling, StoryId::FittingRoom}});
  EXPECT_FALSE(Game.IsShown("Home/InteriorButton"));
  // 6990 + 10 = 7000 is where the interior opens, which also brings its story.
  Cafe()->AddFame(10);
  Game.RunUntil([] { return UINavigation::IsCurrent(WindowName::Story); });
  Game.ReachHome();
  Game.Press("Home/InteriorButton/Button");
  OpenTab(SkinType::Floor);
  EXPECT_EQ(Window()->TitleText.Get(), Tower::GetTowerName(TowerId::Drip, 0)) << "the floor waits for the renovation";
  Game.Shot("locked_tabs");
  Close();
  EXPECT_FALSE(Game.IsShown("Home/InteriorButton/Badge")) << "the first boards and paper can only be laid afterwards";
  // A skin for a machine that already stands can be worn now, so this one does raise the badge.
  Give(Golden);
  Game.RunSeconds(0.1);
  EXPECT_TRUE(Game.IsShown("Home/InteriorButton/Badge"));
  Game.Press("Home/InteriorButton/Button");
  Game.RunSeconds(0.5);
  EXPECT_EQ(Window()->TitleText.Get(), Tower::GetTowerName(TowerId::ShotMachine, 0)) << "it opens at what is new";
  Close();

  Renovate();
  // The first renovation grants the mint bar, and the bar, still plain, puts it on by itself.
  EXPECT_EQ(Shown(SkinType::DripCoffee), SkinId::MintBar);
  EXPECT_TRUE(GameLogic::Shop().IsInPromotion(ProductId::Mascot2));
  TapFittingRoom();
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Skin)) << "the first hint says that all mice dress alike";
  OpenTab([](auto& target) { return target.TowerIndex() == Donuts; });
  Wear(SkinId::HardHats);
  Game.Shot("crews");
  Close();
  Give(Bows);
  // Dresses the mice in general; the donut crew has its own choice by now and must keep its hard
  // hats, as the checks below expect.
  GameLogic::Skin().SetWorkerSkin(Bows);

  Game.Press("Home/InteriorButton/Button");
  OpenTab(SkinType::Espresso);
  Wear(Golden);
  Give(PiggyBank);
  OpenTab(SkinType::TipBox);
  Wear(PiggyBank);
  auto& drawer = *UIWindow::Get(WindowName::Skin)->Object().GetBelow<ByFlag>();
  // The first press folds the drawer away and the second brings it back, so both resting places
  // are checked.
  for (bool isCollapsed : {true, false}) {
    Game.Press("Skin/Collapse");
    Game.RunSeconds(0.5);
    EXPECT_EQ(drawer.Object().LocalPosition, isCollapsed ? drawer.ActivatedPosition : drawer.DeactivatedPosition);
  }
  OpenTab(SkinType::Floor);
  EXPECT_FALSE(Game.IsShown("Skin/Equip")) << "nothing is chosen yet";
  Game.Shot("nothing_chosen");
  Wear(OakBoards);
  OpenTab(SkinType::Wallpaper);
  // Only tried on and never equipped, so the checks below expect the plain paper, 20000, again.
  Choose(Blossoms);
  OpenTab(SkinType::DripCoffee);
  // Takes off the mint bar. The later renovation must not put it on again.
  Wear(0);
  Close();
  // Closing the window has to end the editing and the camera's turning as well.
  EXPECT_FALSE(Wardrobe::Instance()->IsSkinEditMode());
  EXPECT_FALSE(CameraManager::Instance()->IsCameraOrbiting());

  // The same looks are demanded after every event that rebuilds or moves something, so each block
  // in between has to leave them as they were.
  auto expectLooks = [&](const char* when) {
    SCOPED_TRACE(when);
    Game.RunSeconds(10);  // until the mice have come in
    EXPECT_EQ(WornByCrewOf(Donuts), std::set{SkinId::HardHats});
    EXPECT_EQ(WornByCrewOf(Coffee), std::set{Bows});
    EXPECT_EQ(Shown(SkinType::Espresso), Golden);
    EXPECT_EQ(Shown(SkinType::TipBox), PiggyBank);
    EXPECT_EQ(Shown(SkinType::Floor), OakBoards);
    EXPECT_EQ(Shown(SkinType::Wallpaper), 20000);
    EXPECT_EQ(Shown(SkinType::DripCoffee), 0);
  };
  expectLooks("at once");
  // Waits until a mouse of the donut crew sits down, since the next step needs one at rest.
  Game.RunUntil([] { return WornAtRest().contains(SkinId::HardHats); });
  Game.Shot("dressed_cafe");
  int donuts = Tower::GetAnyTower(Donuts)->Model()->Seat;
  GameLogic::Skin().SetTowerWorkerSkin(donuts, Bows);
  Game.RunSeconds(0.1);
  EXPECT_FALSE(WornAtRest().contains(SkinId::HardHats)) << "mice change at rest, too";
  // Puts the hard hats back, because the shared checks count on them.
  GameLogic::Skin().SetTowerWorkerSkin(donuts, SkinId::HardHats);
  Tower::GetAnyTower(Coffee)->MoveTower(1002);
  expectLooks("after a move");
  Tower::GetAnyTower(TowerId::Water)->MoveTower(FreeSeatFor(TowerId::Water).SeatIndex);
  expectLooks("after the crew's tank has moved");
  Restart();
  expectLooks("after a restart");
  Renovate();
  expectLooks("after another renovation");
  // Cafe 0 shows the machine as it came, since the golden skin was put on in cafe 1 only. Cafe 1
  // comes last, so that the final checks run there.
  for (int cafe : {0, 1}) {
    SceneControl::ChangeToCafeScene(cafe);
    Game.RunUntil([] { return !SceneControl::IsSceneMoving(); });
    Game.ReachHome();
    EXPECT_EQ(Shown(SkinType::Espresso), cafe == 1 ? Golden : 0);
  }
  expectLooks("after a journey");
}

TEST_F(SkinsTest, SkinsAreSoldOnceAndOnlyIfForSale) {
  SeasonSteps::WaitFor(SeasonSteps::Blossom, Game);  // the other season's hats cost gems
  Game.Begin({.Fame = FameFor(ContentType::Interior)});
  Item::AddItem({ItemType::Gem, 1000});
  auto hasGems = [](int gems) { return Item::HasEnough({ItemType::Gem, static_cast<double>(gems)}); };
  TapFittingRoom();
  for (int skin : {0, Bows, SkinId::HardHats}) {
    Choose(skin);
    // Called directly, because the window offers no such button for these skins. Neither may the
    // skin arrive nor the gems go.
    Window()->PurchaseSkinWithGem();
  }
  EXPECT_FALSE(GameLogic::Skin().HasSkin(Bows) || GameLogic::Skin().HasSkin(SkinId::HardHats));
  // The loop ended with the hard hats, so this hint is about them.
  Game.Expect("Skin/How", "Renovate Cafe 2");
  Choose(Bows);
  Game.Expect("Skin/How", "In the shop: Pass for Cafe 2");
  Choose(Crowns);
  Game.Expect("Skin/How", "In the shop once you have: Hard hats");

  Choose(BobbleHats);
  Game.Shot("for_gems");
  Game.Press("Skin/Purchase");
  // A second purchase right after the first. It must be refused, since the skin is owned by now.
  Window()->PurchaseSkinWithGem();
  int left = 1000 - Tables()->SkinDict.at(BobbleHats).GemPrice;
  // The balance must be at least 1000 less one price but below 1000, so the skin was paid for, and
  // paid for once.
  EXPECT_TRUE(hasGems(left));
  EXPECT_FALSE(hasGems(1000));
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::ReceiveItem));
  EXPECT_EQ(Window()->SelectedObjectButtonStatus.Get(), SkinButtonStatus::Equip);
  Game.PressBack();
  Game.RunSeconds(0.5);

  Choose(10001);
  Game.Press("Skin/GoToShop");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::ShopDetail));
}

TEST_F(SkinsTest, TheArrowsPassLockedTabsAndAMissingSkinLeadsToWhereItIsWon) {
  constexpr int hatsOfThisSeason = 10005;
  SeasonSteps::WaitFor(SeasonSteps::Blossom, Game);
  Game.Begin({.Fame = FameFor(ContentType::Interior)});
  Game.Press("Home/InteriorButton/Button");
  Game.RunSeconds(1);
  // From the first tab the arrow goes round to the far end and stops at the tip box, passing over
  // tabs that are still locked. Next leads back the same way.
  Game.Press("Skin/Previous");
  Game.RunSeconds(1);
  Game.Expect("Skin/Title", ScriptLocalization::Skin_Type::TipBox());
  Game.Press("Skin/Next");
  Game.RunSeconds(1);
  Game.Expect("Skin/Title", Tower::GetTowerName(TowerId::Drip, 0));
  Close();

  // The wallpaper can be dressed only after a renovation, so this has to come before its tab is
  // opened.
  Renovate();
  Game.Press("Home/InteriorButton/Button");
  OpenTab(SkinType::Wallpaper);
  Choose(Blossoms);
  Game.Reach("Skin/GoGetIt");
  // The wallpaper is won in the lottery, so the button has to end there and not at a purchase.
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "ShopGacha");
  Game.ReachHome();

  TapFittingRoom();
  Choose(hatsOfThisSeason);
  Game.Press("Skin/GoGetIt");
  SimulatedPlayer(Game, {"PopupHabit"})
      .PlayUntil([] { return UINavigation::ContainsWindow(WindowName::DiceGameEvent); }, 1);
}

TEST_F(SkinsTest, ThePresentOfAPassIsSoldOnceItIsTooLateToEarnIt) {
  Game.Begin({.Fame = FameFor(ContentType::Interior)});
  // While the pass is running, the piggy bank can still be earned and the window points to the
  // pass.
  GameLogic::Pass().AddCafePass(1);
  Game.Press("Home/InteriorButton/Button");
  OpenTab(SkinType::TipBox);
  Choose(PiggyBank);
  Game.Expect("Skin/How", "In the pass for Cafe 2");
  // Without its start date the pass no longer counts as running, so the shop takes over.
  Saved::Passes()->CafePassModelDict.Find(1)->PassStartDate = {};
  // Chooses something else in between, so that the window works out the way to the piggy bank
  // afresh.
  Choose(0);
  Choose(PiggyBank);
  Game.Press("Skin/GoToShop");
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::ShopDetail));
}

TEST_F(SkinsTest, OfSkinsPutOnInQuickSuccessionOnlyTheLastStays) {
  Game.Begin({.Fame = FameFor(ContentType::Interior)});
  auto& mannequin = *Scenes::FindFirst<WorkerSkinFittingRoom>()->Object().GetBelow<SkinController>();
  auto shapeOf = [&](const char* part) { return mannequin.Object().Find(part)->Get<Solid>()->Shape.Name(); };
  // The crowns get time to arrive; the next two skins are put on without a step in between, so the
  // second request overtakes the first.
  mannequin.Equip(Crowns);
  Game.RunSeconds(0.2);
  mannequin.Equip(SkinId::HardHats);
  mannequin.Equip(Bows);
  EXPECT_EQ(shapeOf("Body/Head/Hat"), "Crown") << "until the next hat is there";
  EXPECT_EQ(shapeOf("Body/Chest"), "");
  Game.RunSeconds(0.2);
  EXPECT_EQ(shapeOf("Body/Head/Hat"), "Bow");
  // Something left over from the hard hats, which were never meant to stay, would show here.
  EXPECT_EQ(shapeOf("Body/Chest"), "");
  EXPECT_EQ(mannequin.Object().Find("Body/Tail")->LocalScale, vec3(1));

  auto& table = *Scenes::FindObject("CoffeeTableSpot");
  // The same race with furniture, where a late arrival would leave two tables in one place.
  for (int skin : {24000, 24001}) table.Get<SkinController>()->Equip(skin);
  Game.RunSeconds(0.2);
  ASSERT_EQ(table.Find("Place")->ChildCount(), 1);
  EXPECT_EQ(table.Find("Place")->Child(0)->Name, "skin_sunflower_table");
}

TEST_F(SkinsTest, TheOriginalInteriorCanBePutBack) {
  Game.Begin({.Fame = FameFor(ContentType::Interior)});
  Renovate();
  Game.Press("Home/InteriorButton/Button");
  for (auto [type, skin] : {std::pair(SkinType::Tile, 21000),
                            {SkinType::Floor, OakBoards},
                            {SkinType::Window, 23000},
                            {SkinType::CoffeeTable, 24000},
                            {SkinType::SubTable, 25000}}) {
    Give(skin);
    OpenTab(type);
    // The new piece first, then 0 for the original, so the picture after the loop shows the first
    // look again.
    for (int worn : {skin, 0}) {
      Wear(worn);
      EXPECT_EQ(Shown(type), worn);
    }
    Game.Shot("first_" + EnumName(type));
  }
}

TEST_F(SkinsTest, EverySkinHasALookOfItsOwn) {
  Game.Begin({.Fame = FameFor(ContentType::Interior)});
  // The truck has to stand in the cafe, or its skins would have no wearer and Shown would throw.
  ReceiveCheeseTruck();
  // Counts as a renovation without the journey, which unlocks the tabs for the whole round.
  Cafe()->AddPrestigeCount();
  Game.ReachHome();
  std::vector<std::string> errors;
  Listener log;
  // Listens during the whole round, so a skin whose parts cannot be found is noticed even if its
  // index is right.
  log.Listen(Log::OnWritten, [&](LogLevel level, const std::string& text) {
    if (level == LogLevel::Error) errors.push_back(text);
  });
  TapFittingRoom();
  auto type = SkinType::Worker;
  for (auto& [index, skin] : DataContainer::Instance()->SkinDict) {
    if (!IsWornIn(1, skin)) continue;
    // The fitting room shows the mice only. At the first skin of another type the round moves on
    // to the interior window.
    if (type == SkinType::Worker && skin.Type != type) {
      Close();
      Game.Press("Home/InteriorButton/Button");
    }
    // exchange hands back the previous type while it stores the new one, so a tab is opened only
    // when the type changes.
    if (std::exchange(type, skin.Type) != skin.Type) OpenTab(skin.Type);
    Choose(index);
    // Most skins need not be owned for this, since trying one on already shows it.
    EXPECT_EQ(Shown(skin.Type), index);
    Game.Shot(fmt::format("skin_{}", index));
  }
  // Compared with an empty list, so that a failure prints the messages themselves.
  EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(SkinsTest, TheSimulatedPlayerDressesWhatItCan) {
  Game.Begin({.Fame = FameFor(ContentType::Interior)});
  Cafe()->AddPrestigeCount();
  Give(Golden);
  Give(Blossoms);
  SimulatedPlayer(Game, {"DressingHabit"}).PlayUntil([] {
    // Being home again matters: in the window the wallpaper would already show while it is only
    // tried on.
    return UINavigation::IsCurrent(WindowName::Home) && Shown(SkinType::Wallpaper) == Blossoms;
  });
  EXPECT_EQ(Shown(SkinType::Espresso), Golden);
}

TEST_F(SkinsTest, TheTruckPutsOnTheSkinOfItsFifthLevel) {
  Game.Begin({.Fame = 600});
  ReceiveCheeseTruck();
  while (GameLogic::PaidCheeseTower().Level() < 5) GameLogic::PaidCheeseTower().LevelUpPaidCheeseTower();
  EXPECT_EQ(Shown(SkinType::CheeseTruck), SkinId::CheeseTruckLevel5);
  Restart();
  EXPECT_EQ(Shown(SkinType::CheeseTruck), SkinId::CheeseTruckLevel5);
}

TEST_F(SkinsTest, ChestsSurviveARestartAndPayOnce) {
  constexpr int someCash = 1001;
  Game.Begin();
  Cafe()->AddChestReward(someCash);
  Cafe()->AddManagerSkillReward(someCash);
  Restart();
  // One chest of each kind, both rebuilt from the save.
  ASSERT_EQ(Scenes::FindAll<ChestReward>().size(), 2);
  auto cash = [] { return Saved::Resources()->Cash; };
  auto before = cash();
  LookAt(Scenes::FindFirst<ChestReward>()->Object().Position());
  Game.Shot("chest");
  auto inside = Scenes::FindFirst<ChestReward>()->Reward.Amount;
  Game.Press("InGame/Bubbles/Bubble/Button");
  EXPECT_EQ(cash(), before + inside);
  Restart();
  // The opened chest must not come back, while the other one is still waiting.
  ASSERT_EQ(Scenes::FindAll<ChestReward>().size(), 1);

  auto chest = Scenes::FindFirst<ChestReward>();
  // 5 times 1.5 is 7.5, of which 7 is paid: the fraction is dropped.
  chest->SetReward({ItemType::Cash, 5}, someCash, 1.5);
  chest->OnClickObject();
  EXPECT_EQ(cash(), before + inside + 7);
}

TEST_F(SkinsTest, ChestsStandApartFromEachOtherAndFromWaitingManagers) {
  constexpr int someCash = 1001, count = 7;
  Game.Begin();
  for (int i = 0; i < count; i++) Cafe()->AddManagerSkillReward(someCash);
  Cafe()->AddChestReward(someCash);
  Restart();
  // Put exactly where the first manager would wait, so this chest has to move aside.
  ObjectFactory::CreateChestRewardObject(TerrainManager::Instance()->GetActiveSkillWayPoint(0).Position, someCash);

  // Starts with the managers' places and grows by each chest, so every chest is compared with them
  // and with all chests before it.
  auto taken = TerrainManager::Instance()->GetActiveSkillWayPoints();
  auto chests = Scenes::FindAll<ChestReward>();
  EXPECT_EQ(std::ranges::count(chests, true, &ChestReward::IsFromManager), count);
  // Seven from managers, one from the save and one made just now: 7 + 2 = 9.
  ASSERT_EQ(chests.size(), count + 2);
  for (auto chest : chests) {
    auto place = chest->Object().Position();
    for (auto other : taken) EXPECT_GT(glm::distance(place, other), 4);
    taken.push_back(place);
  }
  LookAt({0, 0, 0});
  Game.Shot("chests");
}

}  // namespace
