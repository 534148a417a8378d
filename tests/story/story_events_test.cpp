/*
 * Checks the events that lines of a story can start and what they do to the save, the cafe and the
 * open windows. One test only compares the names in the tables with the announced events. Most
 * others call Play, which writes a one-line story, starts it and leaves it waiting at that line,
 * so that the effect can be looked at while the story is still on. The last two set up a late game
 * of their own.
 */
#include <gmock/gmock.h>

#include "game/app/scenes/scene_control.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/data/tables/cat.h"
#include "game/progression/story/story_event.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/floor/worker_window_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/roastery/bean_packaging_window_context.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "tests/fame_for.h"
#include "tests/floor/cafe_test.h"
#include "tests/late_game.h"
#include "tests/rule_test.h"
#include "tests/story/own_story.h"

namespace {

// OwnStory takes this index by default, so tests can refer to the story of Play without holding
// the object.
constexpr int Story = OwnStory::FirstFree;

// Plays a story of one line, which waits for a tap.
void Play(TestGame& game, const std::string& event) {
  // The OwnStory may vanish at once, because the line lives in the table and the reference points
  // there. Creating it again erases the line of the last call, so the story has one line each
  // time.
  auto& line = OwnStory().AddLine();
  line.CameraType = CameraAnchorType::None;
  line.Event = event;
  StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, Story, false);
  game.RunSeconds(0.3);
}

struct StoryEventRules : RuleTest {};
using StoryEventsTest = CafeTest;

// Each name is kept with a line that uses it, so that a failure says where to look. Checkpoint
// events are searched with their prefix: "X" in the table becomes "Checkpoint/X".
TEST_F(StoryEventRules, StoriesNameKnownEvents) {
  auto data = DataContainer::Instance();
  std::map<std::string, int> names;  // with the last line that uses each
  for (auto& [key, line] : data->CatStoryDict) names[line.Event] = key;
  for (auto& [key, line] : data->MainStoryDict) {
    names[line.Event] = key;
    if (!line.CheckpointEvent.empty()) names["Checkpoint/" + line.CheckpointEvent] = key;
  }
  // Lines without an event have all gathered under the empty name.
  names.erase("");
  // With empty tables the loop below would pass without checking anything.
  EXPECT_GT(names.size(), 3);
  for (auto& [name, line] : names) EXPECT_TRUE(StoryEvent::Find(name)) << name << " in line " << line;
  // Find has to return the very object that was announced. If two share a name, it can return only
  // one of them, and the address of the other differs.
  for (auto& event : Announced<StoryEvent>())
    EXPECT_EQ(StoryEvent::Find(event.Name), &event) << event.Name << " is announced twice";
}

TEST_F(StoryEventsTest, WorkersFromAStoryAreFreeAndGiveNoFame) {
  auto& water = Build<IngredientTower>(TowerId::Water);
  auto cafe = Saved::CurrentCafe();
  // With money in hand, an unchanged amount shows that nothing was charged, rather than that there
  // was nothing to take.
  cafe->AddMouseCoin(BigNumber(1, 3), false);
  auto cheese = cafe->MouseCoin;
  int fame = cafe->Fame;
  Play(_game, "AddWaterWorker");
  // The saved count and the workers on the floor are separate, so both have to arrive at 7.
  EXPECT_EQ(water.Model()->WorkerCount, 7);
  EXPECT_EQ(water.WorkingWorkers.size(), 7);
  EXPECT_TRUE(cafe->MouseCoin == cheese);
  EXPECT_EQ(cafe->Fame, fame);
}

TEST_F(StoryEventsTest, FinishingACupDoesNotCloseTheWindowOfAStory) {
  // The cup is begun before the window opens, so that it is finished while the window is on top.
  Bar()->Cook();
  Play(_game, "LogoOpen");
  RunUntil([&] { return !Bar()->IsCooking; });
  _game.RunSeconds(1);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Logo)) << SimulatedPlayer::TopWindow();
}

TEST_F(StoryEventsTest, AFeatureIsOpenDuringTheLineThatUnlocksIt) {
  // Ties the feature to the story that Play writes. It has to be closed before that story and open
  // while its only line still waits for a tap.
  auto& unlock = DataContainer::Instance()->ContentUnlockDict.at(ContentType::MakeOrder);
  unlock.UnlockCafeId = 0;
  unlock.UnlockMainStoryIndex = Story;
  Build<MenuTower>(TowerId::ShotMachine).OnClickObject();
  auto focus = ContextOf<FocusModeWindowContext>();
  EXPECT_FALSE(focus->IsMakeOrderActive.Get());
  Play(_game, "");
  EXPECT_TRUE(focus->IsMakeOrderActive.Get());
}

TEST(StoryEvents, AFreeMouseFromAStoryIsKeptAfterARestart) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::Shop)});
  auto crews = Tower::GetAll<IngredientTower>();
  crews.at(0)->Model()->SetWorkerCount(Saved::Masteries()->GetMasteryValue(MasteryId::Crew));
  crews.at(1)->MoveTower(FreeSeatFor(TowerId::Water).SeatIndex);
  // Begun without a story, so none is left open at the restart. The price seen afterwards has to
  // come from what was saved.
  StoryEvent::Find("StaffingCostFree")->Begin();
  game.RunSeconds(0.1);
  game.Restart();
  auto cheese = Saved::CurrentCafe()->MouseCoin;
  PhoneApp::OpenWithPhone(AppType::Staffing);
  game.RunSeconds(1);
  auto& cells = ContextOf<WorkerWindowContext>()->WorkerCells;
  game.Expect("Worker/Price", " Free");
  game.Press("Worker/Hire/Button");
  // The gift covers a single hire: the money stays the same, and the next cost is a real one
  // again.
  EXPECT_TRUE(Saved::CurrentCafe()->MouseCoin == cheese);
  EXPECT_THAT(cells[1]->Cost.Get(), testing::Not(testing::HasSubstr("Free")));
}

TEST(StoryEvents, ScrollTheirLists) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::Roasting)});
  for (auto& [index, bean] : DataContainer::Instance()->CoffeeBeanDict) Saved::BeanCards()->AddBeanCard(index, 1);
  auto openProfile = [] {
    PhoneApp::OpenWithPhone(AppType::CatBook);
    ContextOf<CatBookWindowContext>()->OpenCatBookProfile(CatId::Drizzle);
  };
  // Packaging lies behind a change of scene, so the card list can only be opened once the move has
  // ended.
  auto openPackaging = [&] {
    RoastHomeWindowContext::MoveToPackaging();
    game.RunUntil([] { return UINavigation::IsCurrent(WindowName::RoastHome) && !SceneControl::IsSceneMoving(); });
    game.Reach("RoastHome/IdleButton");
    ContextOf<BeanPackagingWindowContext>()->OpenCardList();
  };
  // Pairs each event with a way to open a window that it scrolls. BeanCardScrollDown stands here
  // twice because two windows answer to it.
  const std::pair<const char*, Action> events[] = {
      {"CatBookFeedScrollDown", openProfile},
      {"BeanCardScrollDown", [] { PhoneApp::OpenWithPhone(AppType::BeanCard); }},
      {"ShopScrollDown", [] { ShopWindowContext::Open(); }},
      {"ManagerListScrollDown", [] { PhoneApp::OpenWithPhone(AppType::Manager); }},
      {"BeanCardScrollDown", openPackaging},
  };
  for (auto& [event, open] : events) {
    game.ReachHome();
    open();
    game.RunSeconds(0.3);
    auto lists = UINavigation::Current()->Object().GetAll<Scroll>();
    for (auto list : lists) list->Object().Get<Panel>()->Size.y -= 700;  // so that no list fits
    game.RunSeconds(1);
    // A list at its top has the position 1, and scrolling down lowers it.
    auto isScrolled = [](auto list) { return list->Position.Get().y < 1; };
    // A list that was scrolled from the start would make the check after the event worthless.
    EXPECT_TRUE(std::ranges::none_of(lists, isScrolled)) << event;
    Play(game, event);
    game.RunSeconds(1);
    EXPECT_TRUE(std::ranges::any_of(lists, isScrolled)) << event;
    // The line is still waiting for its tap, and would otherwise be open when the next window is
    // tried.
    StoryManager::Instance()->KillStory(false, false);
  }
}

}  // namespace
