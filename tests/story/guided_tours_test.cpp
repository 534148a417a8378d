/*
 * Walks through the game by tapping guides, in tours that are written as tables. A tour has a
 * set-up that brings the game to its starting point and a row for each tap. Follow runs the
 * set-up, turns the rows into the lines of one story, plays it and taps the guide in line after
 * line, comparing the window below the story and, where a row asks for it, a number read from the
 * game. The tours of a table share one game, so what an earlier tour builds, draws or leaves open
 * is still there for the next.
 */
#include <gtest/gtest.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/boxes/cheese_box.h"
#include "game/cafe/boxes/tip_box.h"
#include "game/cafe/looks/wardrobe.h"
#include "game/cafe/looks/worker_skin_fitting_room.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/cafe/photographer.h"
#include "game/cafe/showcase/showcase.h"
#include "game/cafe/world/tilemap_controller.h"
#include "game/data/tables/bean_id.h"
#include "game/data/tables/manager_id.h"
#include "game/logic/bean_card_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/skin_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/looks/skin_window_context.h"
#include "game/ui/windows/managers/manager_choose_window_context.h"
#include "game/ui/windows/managers/manager_info_window_context.h"
#include "game/ui/windows/photos/photo_app_window_context.h"
#include "game/ui/windows/photos/photo_window_context.h"
#include "game/ui/windows/roastery/bean_card_info_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "game/ui/windows/story/guide_spot.h"
#include "game/ui/windows/story/tutorial_guide_window_context.h"
#include "tests/errors_fail.h"
#include "tests/floor/later_cafe.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"
#include "tests/story/own_story.h"
#include "tests/wealth.h"

// The shipped stories use only a few of the guide spots. Here, stories written for the test visit all of them: each
// spot is found on the screen, and a tap on it does the same as a tap on the element below.

namespace {

using enum GuideType;

// Short rows in the tables fill these fields by position, as in {Brewing, "", IsQuestDone}, so the
// order of the first four is part of how the tables are read. A new field belongs at the end, with
// a default.
struct Step {
  GuideType Spot;
  std::string Window;                       // below the story after the tap; empty: only the floor
  // Read before and after the tap, and only a difference counts, not its direction or size. That
  // is why flags, counts, indexes and enum values can all be used here as int.
  std::function<int()> Changes = {};        // what else the tap changes
  std::vector<std::string> Meanwhile = {};  // what the player presses while the story waits
  std::string Event = {};                   // of the line
  CameraAnchorType Camera = CameraAnchorType::None;
  double Delay = 0;  // until the previous tap has taken effect
};

struct Tour {
  Action SetUp;  // from the home screen
  std::vector<Step> Steps;
  // Zero lets Play take a number of its own for the story.
  int Story = 0;  // the shipped story that it replaces, if any
};

// ---- what taps change

int Towers() { return Saved::Towers()->TowerModelDict.Count(); }
int Cafes() { return Saved::Cafes()->CafeModelDict.Count(); }
// Counts the workers of the current cafe, so the result also depends on which cafe the game is in.
int Mice() { return Saved::Towers()->CalculateWorkerCount(Saved::CurrentCafe()->Index); }
int Cards() { return Saved::BeanCards()->GetBeanCardAmount(BeanId::SecondRoast); }
int Roasts() { return Saved::BeanCards()->Batch.RoastStage; }
int Bagged() { return std::ranges::count(GameLogic::BeanCard().GetPackagingBeans(), BeanId::SecondRoast); }
int Sale() { return static_cast<int>(GameLogic::BeanCard().GetBeanPackagingStatus()); }
int IsAway() { return SceneControl::IsCafeSceneUnloaded(); }
int Quest() { return QuestManager::Instance()->MainQuest()->QuestIndex; }
int IsQuestDone() { return QuestManager::Instance()->IsMainQuestCompleted(); }
int Espresso() { return Saved::Recipes()->GetRecipeLevel(RecipeId::Espresso); }
// The leading colons reach the class: using enum has brought an enumerator of the same name into
// this namespace, and it would be found first.
int IsTipBoxFull() { return ::TipBox::Get()->IsFull; }
int IsCheeseBoxFull() { return ::CheeseBox::Get()->IsFull; }
int HasCrumb() { return Saved::Managers()->ManagerModelDict.Has(ManagerId::Crumb); }
int IsCrumbPlaced() { return Saved::Managers()->IsManagerPlaced(ManagerId::Crumb); }
// Looks at the first entry of the list alone, so it speaks for Crumb only as long as no other
// manager is listed ahead.
int IsCrumbChosen() { return ContextOf<ManagerChooseWindowContext>()->Managers[0]->IsSelected.Get(); }
int IsSkillCast() { return SkillManager::Instance()->HasSkill(SkillCasterType::ManagerActive); }
int IsActTab() { return ContextOf<ManagerInfoWindowContext>()->IsActiveSkillTabActive.Get(); }
int IsSkillTab() { return ContextOf<ManagerInfoWindowContext>()->IsPassiveSkillTabActive.Get(); }
int HasPhotoTarget() { return Photographer::Instance()->SelectedPhotoTarget() != nullptr; }
int HasPhoto() { return ContextOf<PhotoWindowContext>()->PhotoMode.Get() == PhotoMode::Share; }
int ProfilePage() { return static_cast<int>(ContextOf<PhotoAppWindowContext>()->ProfileType.Get()); }

// Sums over the saved towers instead of asking for one, so a row need not say which tower its
// button upgrades.
int Levels() {
  int levels = 0;
  for (auto& tower : Saved::Towers()->TowerModelDict) levels += tower.Level;
  return levels;
}

// Gives the index of the first selected cell, or the number of cells if none is selected. With
// five cells, a tap that selects the third when nothing was chosen changes the result from 5 to 2,
// so a first choice counts as a change too.
template <class Cell>
int Selected(const Collection<Cell>& cells) {
  return std::ranges::find_if(cells, [](auto& cell) { return cell->IsSelected.Get(); }) - cells.begin();
}
int SkinTab() { return Selected(ContextOf<SkinWindowContext>()->SkinTypeCells); }
int ChosenSkin() { return Selected(ContextOf<SkinWindowContext>()->SkinCells); }

// The path is copied into the function, because the tables keep the function long after the
// argument is gone. The same check serves a tap that opens a panel and one that closes it, since
// Follow looks for a difference.
std::function<int()> IsShown(const std::string& path) {
  return [=] { return PlayScript::Find(path) != nullptr; };
}

// ---- where tours begin

void Stay() {}
void OpenPhone() { UINavigation::OpenPhone(); }
// The tower is looked up when the tour starts. The tables are built before any test runs, when
// there is no tower to find yet.
Action Focus(int towerIndex) {
  return [=] { Tower::GetAnyTower(towerIndex)->Focus(true); };
}

// Puts the level back to zero so that the tap on PhoneRecipeGet has something to change, which
// Espresso then sees. The recipe must already have an entry in the save, as the result of Find is
// used at once.
void ForgetEspresso() { Saved::Recipes()->RecipeModelDict.Find(RecipeId::Espresso)->Level = 0; }

void OpenCafeList() {
  PhoneApp::OpenWithPhone(AppType::PhotoApp);
  ContextOf<PhotoAppWindowContext>()->OnClickCafe();
}

void OpenProfile() {
  PhoneApp::OpenWithPhone(AppType::PhotoApp);
  ContextOf<PhotoAppWindowContext>()->OnClickUser();
}

// The context gets its card before the window is pushed, so the window opens on the side without
// the image.
void OpenCardsBack() {
  ContextOf<BeanCardInfoWindowContext>()->SetBeanCard(BeanId::SecondRoast, {.IsImageSide = false});
  UINavigation::Push(WindowName::BeanCardInfo);
}

void DressBarAfterRenovation() {
  Saved::CurrentCafe()->AddPrestigeCount();
  Wardrobe::Instance()->SetSkinEditMode(true);
  DripTower::Get()->Focus(true);
}

void GoToThirdCafeOnMap() {
  MeetManagersFor(2);
  Item::AddItem(Item(ItemType::Cash, 5000));
  Listener& owner = *StoryManager::Instance();
  PlayScript::Press("Home/WorldButton/Button");
  owner.After(Seconds(2), [] { Scenes::FindFirst<TilemapController>()->SelectCafeTile(2); });
}

// ---- the tours

const std::vector<Tour> Beginning = {
    {Stay,
     {{.Spot = Drip, .Changes = Towers, .Event = "DripBuild", .Camera = CameraAnchorType::DripCoffee},
      {.Spot = MainQuestReward, .Changes = Quest, .Delay = 3},
      {Brewing, "", IsQuestDone},
      {DripSell, ""},
      {.Spot = VisitorCat, .Camera = CameraAnchorType::Cat},
      {.Spot = Phone, .Window = "Main", .Event = "ShotMachineCoinSupport", .Camera = CameraAnchorType::Cafe},
      {PhoneFacility, "Construct"},
      {PhoneShotMachine, "UnderConstruction"},
      {.Spot = ShotMachineInstall, .Changes = Towers, .Delay = 1.5}}},
};

// Rows of a tour build on each other: the window that one tap leaves open is where the next spot
// is looked for. The tap on the tip box opens TipBox, for example, and TipBoxAdButton inside it
// then fills the box and leads back to the bare floor.
const std::vector<Tour> Floor = {
    {Stay, {{UpgradeButton, "Home", Levels}, {CashierObject, "Home"}, {FameMedal, "Tooltip"}}},
    {Stay,
     {{.Spot = GuideType::TipBox, .Window = "TipBox", .Event = "ActivateTipBox", .Camera = CameraAnchorType::Cafe},
      {TipBoxAdButton, "", IsTipBoxFull}}},
    {Stay,
     {{.Spot = GuideType::CheeseBox, .Window = "CheeseBox", .Event = "ActivateCheeseBox"},
      {CheeseBoxAdButton, "Home", IsCheeseBoxFull}}},
    {Focus(TowerId::ShotMachine), {{FocusUpgradeButton, "FocusMode", Levels}, {FocusModeExit, ""}}},
    {Focus(TowerId::ShotMachine), {{MakeOrderButton, "MakeOrder"}, {MakeOrderLayout, "MakeOrder"}}},
    {Focus(TowerId::Dutch), {{DutchInfo, "OfflineReward"}}},
    {[] { UINavigation::Push(WindowName::HandDrip); }, {{DripCoffeeBean, "HandDrip"}}},
    {[] { ::Showcase::Get(MainShowcaseOf(1))->Focus(true); },
     {{GuideType::Showcase, "Showcase"},
      {ShowcaseMenuList, "Showcase"},
      {ShowcaseLevelUp, "Showcase"},
      {ShowcaseSynergy, "Showcase"}}},
    {[] { ShopWindowContext::Open(); }, {{PhoneShop, "Shop"}, {ShopStorage, "ShopStorage"}}},
    {Stay, {{HomeShop, "Shop"}, {DailyGift, "Shop"}}},
};

// One tour can visit several apps by going back: Mastery, then Main by way of PhoneBack, then
// CatBook. In the photo tour the order matters as well, since the tap on the shot machine chooses
// the target before the picture is taken.
const std::vector<Tour> Apps = {
    {ForgetEspresso,
     {{Phone, "Main"},
      {PhoneRecipe, "Recipe"},
      {PhoneRecipeMenu, "Recipe"},
      {PhoneDonut, "Recipe"},
      {PhoneRecipeGet, "LevelUp", Espresso}}},
    {[] { PhoneApp::OpenWithPhone(AppType::Recipe); },
     {{PhoneRecipeInfo, "RecipeInfo"},
      {PhoneRecipeUpgradeBonus, "RecipeInfo"},
      {PhoneRecipeUpgrade, "RecipeUpgrade"},
      {PhoneRecipeUpgradeCondition, "RecipeUpgrade"},
      {PhoneRecipeUpgradeButton, "RecipeUpgrade"}}},
    {OpenPhone,
     {{PhoneMastery, "Mastery"},
      {PhoneBack, "Main"},
      {PhoneCatBook, "CatBook"},
      {PhoneCatBookFirstCat, "CatBookProfile"},
      {PhoneCatBookFeed, "CatBookProfile"},
      {PhoneCatBookStory, "CatBookProfile"}}},
    {OpenPhone, {{PhoneStaffing, "Worker"}, {PhoneStaffingHire, "WorkerInvite", Mice}}},
    {OpenPhone,
     {{PhonePhotoApp, "PhotoApp"},
      {PhonePhotoAppNewFeed, "Photo"},
      {.Spot = GuideType::ShotMachine, .Window = "Photo", .Changes = HasPhotoTarget},
      {CameraTakeAPhoto, "Photo", HasPhoto},
      {CameraPhotoApp, "PhotoAppNewFeed"},
      {PhonePhotoAppNewFeedMood, "PhotoAppNewFeed"}}},
    {OpenProfile, {{PhonePhotoAppUserLevel, "PhotoApp"}}},
    {OpenCafeList, {{PhonePhotoAppCafe1, "PhotoApp", ProfilePage}, {PhonePhotoAppCafeInfo, "PhotoApp"}}},
};

// The second tour depends on the first, which draws Crumb and places it; only then is there a
// mouse of this manager to focus. After GachaStart the story pauses behind two screens of the
// draw, and the presses listed in that row take the player through them.
const std::vector<Tour> Managers = {
    {Stay,
     {{Gacha, "ShopGacha"},
      {GachaStart, "Home", HasCrumb, {"RandomPickResult/Confirm", "GachaBase/Anywhere"}},
      {Phone, "Main"},
      {PhoneManager, "ManagerList"},
      {PhoneManagerPatisserie, "ManagerInfo"},
      {PhoneManagerLevelUpInfo, "ManagerInfo"},
      {PhoneManagerSkillInfo, "ManagerInfo"},
      {PhoneManagerUniqueAct, "ManagerInfo", IsActTab},
      {PhoneManagerSkill, "ManagerInfo", IsSkillTab},
      {PhoneBack, "ManagerList"},
      {PhoneManagerPlace, "ManagerPlacementList"},
      {PhoneManagerCafe1, "ManagerPlacement"},
      {PhoneManagerSlot, "ManagerChoose"},
      {ManagerChooseList, "ManagerChoose"},
      {ManagerChoosePatisserie, "ManagerChoose", IsCrumbChosen},
      {ManagerChooseConfirm, "ManagerPlacement", IsCrumbPlaced}},
     StoryId::Manager},  // whose draw is always the same
    {[] { ManagerMouse::GetManagerMouse(ManagerId::Crumb)->Focus(true); },
     {{.Spot = ManagerSkill, .Window = "ManagerFocus", .Changes = IsSkillCast, .Delay = 20}}},
};

// The first tour ends with a SecondRoast card, and the second puts a card of the same kind into
// the packaging. The second and third tours start where the one before stopped, away from the
// cafe; BeforeDrip then leads back to the floor, which changes IsAway. The centre button of the
// packaging is visited twice: the first tap changes the state of the sale, the second brings cash.
const std::vector<Tour> Roastery = {
    {Stay,
     {{HomeRoastery, "RoastHome"},
      {RoastingSelectBean, "BeanSelect"},
      {RoastingStart, "Roasting", Roasts, {"RoastingResult/Anywhere"}},
      {RoastingProbability, "Roasting"},
      {RoastingOrStop, "Roasting"},
      {RoastingMore, "Roasting", Roasts, {"RoastingResult/Anywhere"}},
      {RoastingGet, "BeanCardInfo", Cards}}},
    {Stay,
     {{BeanPackaging, "RoastHome"},
      {.Spot = OpenBeanPackaging, .Window = "BeanPackaging", .Delay = 2},
      {AssetLayout, "BeanPackaging"},
      {BeanPackagingFlavor, "BeanPackaging"},
      {BeanCardSelectArea, "BeanPackaging", IsShown("BeanPackaging/CardListPanel")},
      {BeanCardRecommend, "BeanPackaging"},
      {BeanCardSelect, "BeanPackaging", Bagged},
      {BeanCardSelectConfirm, "BeanPackaging", IsShown("BeanPackaging/CardListPanel")},
      {BeanPackagingCenterButton, "BeanPackaging", Sale},
      {.Spot = BeanPackagingCenterButton, .Window = "ReceiveItem", .Changes = Cash, .Event = "BeanPackagingSkip"},
      {ReceiveConfirm, "BeanPackaging"}}},
    {Stay, {{BeforeDrip, "", IsAway}}},
    {Stay, {{HomeRoastery, "RoastHome"}, {WorldMap, "World"}, {WorldMapCafe1, "", IsAway}}},
    {[] { Saved::BeanCards()->AddBeanCard(BeanId::SecondRoast, 1); },
     {{Phone, "Main"}, {PhoneBeanCard, "BeanCard"}, {PhoneBeanCardSelect, "BeanCardInfo"}}},
    {OpenCardsBack, {{PhoneBeanCardOverall, "BeanCardInfo"}, {PhoneBeanCardSkill, "BeanCardInfo"}}},
};

// Rows with SkinTab or ChosenSkin require the selection to move, so a spot that points at the tab
// or skin already chosen fails. In the fitting room, WorkerSkinSelect and
// SelectNonSelectedWorkerSkin both have to pick a cell other than the selected one.
const std::vector<Tour> LooksAndWorld = {
    {Stay,
     {{WorldMap, "WorldMap"},
      {.Spot = Prestige, .Window = "PrestigeGuide", .Meanwhile = {"PrestigeGuide/Next/Button"}, .Delay = 2}}},
    {GoToThirdCafeOnMap, {{.Spot = PurchaseCafe, .Window = "WorldMap", .Changes = Cafes, .Delay = 2}}},
    {DressBarAfterRenovation,
     {{SkinPanel, "Skin"},
      {SkinTypeButtons, "Skin"},
      {InteriorWallpaperTypeButton, "Skin", SkinTab},
      {InteriorWallpaperSelect, "Skin", ChosenSkin},
      {SkinSelectedSpace, "Skin"}}},
    {[] { Scenes::FindFirst<::WorkerSkinFittingRoom>()->OnClickObject(); },
     {{GuideType::WorkerSkinFittingRoom, "Skin"},
      {FittingRoomWorker, "Skin"},
      {WorkerSkinSelect, "Skin", ChosenSkin},
      {WorkerSkinMenuTowerSelect, "Skin", SkinTab},
      {SelectNonSelectedWorkerSkin, "Skin", ChosenSkin}}},
};

// ---- following them

class GuidedToursTest : public testing::Test {
 protected:
  // The coins are added before the first tour, so that taps that hire or upgrade do not depend on
  // what the cafe has earned by then.
  void BeginLate() {
    Game.Begin({.Fame = 7800});
    Saved::CurrentCafe()->AddCoin(BigNumber(1, 4));
    Saved::CurrentCafe()->AddMouseCoin(BigNumber(1, 4), false);
  }

  void Follow(const std::vector<Tour>& tours) {
    for (auto& tour : tours) {
      tour.SetUp();
      // Gives the windows and camera movements of the set-up time before the first guide looks for
      // its spot.
      Game.RunSeconds(1.5, Frame);
      int line = Play(tour);
      // A fatal assertion leaves just the function it is in. The wrapper passes it on and ends the
      // whole table, because later rows would start from the wrong window. The line number
      // advances with the rows, as Play adds one line per step in the same order.
      for (auto& step : tour.Steps) ASSERT_NO_FATAL_FAILURE(Follow(step, line++));
      // The last line has no guide to tap, so the story is ended here instead of being played out.
      Stories().KillStory(false, false);
      Game.RunSeconds(1.5, Frame);
      // With the cafe scene unloaded the game stays where it is, and the next tour starts from
      // there, as in the roastery.
      if (!SceneControl::IsCafeSceneUnloaded()) Game.ReachHome();
    }
  }

  LateGame Game;

 private:
  static constexpr double Frame = 0.1;

  static StoryManager& Stories() { return *StoryManager::Instance(); }

  // Plays a line for each step, and a last one without a guide. Returns the first line.
  int Play(const Tour& tour) {
    // Lines are numbered upwards from the number of their story, so steps of 100 keep the lines of
    // different tours apart; the longest tour needs 17. The first story of a test gets FirstFree +
    // 100.
    OwnStory story(tour.Story ? tour.Story : _story += 100);
    auto addLine = [&](const Step& step) -> auto& {
      auto& line = story.AddLine();
      line.SpeakerType = DataTable::StorySpeakerType::System;
      line.CameraType = step.Camera;
      line.Event = step.Event;
      line.Delay = step.Delay;
      return line;
    };
    for (auto& step : tour.Steps) addLine(step).ClickGuide = EnumName(step.Spot);
    // Gives the story a line to go on to after the last tap, so the story window does not close at
    // the same moment as the tap takes effect.
    addLine({});
    Stories().PlayStory(StoryType::MainStory, 0, story.Index, false);
    return story.Index;
  }

  void Follow(const Step& step, int line) {
    SCOPED_TRACE(EnumName(step.Spot));
    // Both conditions are needed: the line may already be showing while its guide does not take
    // taps yet, for example during its delay. If the wait fails, RunUntil throws, and the
    // assertion ends the step.
    ASSERT_NO_THROW(Game.RunUntil([=] { return Stories().StoryIndex() == line && Stories().IsClickGuideClickable; }));
    Game.Shot("spot_" + EnumName(step.Spot));
    auto guide = ContextOf<TutorialGuideWindowContext>();
    vec2 place = guide->ClickGuidePosition.Get();
    // Compares two truths, so it checks both directions: PhoneShop must have the button that
    // covers everything, and the other spots must not.
    EXPECT_EQ(guide->ClickGuideButtonScale.Get() == GuideSpot::Everywhere, step.Spot == PhoneShop);
    // Clamping leaves a point unchanged only if it is on the screen. An x of -5, for instance,
    // becomes 0 and no longer equals the original.
    ASSERT_EQ(place, glm::clamp(place, vec2(0), Screen::Size())) << "it is off the screen";

    // Has to be read before the press, which may change the number at once.
    int before = step.Changes ? step.Changes() : 0;
    PlayScript::Press("TutorialGuide/Guide/Button");
    bool hasCome = false;
    auto isOver = [&] {
      // Once the expected window has been seen, this stays true. Checked only at the end, the
      // window could already be covered by one that the next line has opened.
      hasCome |= WindowBelowStory() == step.Window;  // the next line may open other windows
      // Runs again with every check, so a screen that appears late is still pressed when it comes.
      // Asking for a paused story first keeps these presses from touching a screen before the tap
      // has led there.
      for (auto& path : step.Meanwhile)
        if (Stories().IsStoryPaused() && PlayScript::CanPress(path)) PlayScript::Press(path);
      return hasCome && (Stories().StoryIndex() > line || !Stories().IsPlayingStory());
    };
    ASSERT_NO_THROW(Game.RunUntil(isOver)) << "below the story is " << WindowBelowStory();
    // Some effects come later than the window, so the number gets a short wait of its own instead
    // of a single look.
    if (step.Changes) EXPECT_NO_THROW(Game.RunUntil([&] { return step.Changes() != before; }, 3));
  }

  // Goes down the stack from the top and passes over the two windows that belong to the story
  // itself. With Home, Shop, Story and TutorialGuide on the stack, the answer is Shop; with just
  // the last two it is empty, which the tables use for the bare floor.
  static std::string WindowBelowStory() {
    for (auto& window : std::views::reverse(UINavigation::WindowStack()))
      if (window->WindowName != WindowName::Story && window->WindowName != WindowName::TutorialGuide)
        return EnumName(window->WindowName);
    return "";
  }

  ErrorsFail _errors;
  int _story = OwnStory::FirstFree;
};

// Needs no running game: it takes the spots in the tables away from the full list of guide types,
// and what is left fails by name. A new guide type therefore needs a row in one of the tours, and
// a new table has to be added to the list here.
TEST(GuidedTours, VisitEverySpot) {
  auto all = EnumValues<GuideType>();
  std::set<GuideType> left(all.begin(), all.end());
  // Pointers, because a list of the vectors themselves would copy every tour.
  for (auto tours : {&Beginning, &Floor, &Apps, &Managers, &Roastery, &LooksAndWorld})
    for (auto& tour : *tours)
      for (auto& step : tour.Steps) left.erase(step.Spot);
  for (auto spot : left) ADD_FAILURE() << EnumName(spot);
}

TEST_F(GuidedToursTest, ThroughTheBeginning) {
  // Boots without BeginLate, since these tours start with building the first drip tower. The
  // opening story is stopped as soon as it plays, to make room for the one written by Play.
  Game.Boot();
  SimulatedPlayer(Game).PlayUntil(
      [] { return StoryManager::HasInstance() && StoryManager::Instance()->PlayingStory(); });
  StoryManager::Instance()->KillStory(false, false);
  Follow(Beginning);
}

TEST_F(GuidedToursTest, OverTheFloor) {
  BeginLate();
  Follow(Floor);
}

TEST_F(GuidedToursTest, ThroughTheApps) {
  BeginLate();
  Follow(Apps);
}

TEST_F(GuidedToursTest, FromADrawToADesk) {
  BeginLate();
  Follow(Managers);
}

TEST_F(GuidedToursTest, ThroughTheRoastery) {
  BeginLate();
  Follow(Roastery);
}

TEST_F(GuidedToursTest, ThroughLooksAndOverTheMap) {
  BeginLate();
  Follow(LooksAndWorld);
}

}  // namespace
