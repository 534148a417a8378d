/*
 * Checks when features open: by fame, with one announcement each, or by the progress of a main
 * story that is watched or still playing.
 */
#include "game/logic/content_logic.h"

#include "tests/rule_test.h"

namespace {

struct ContentLogicTest : RuleTest {};

TEST_F(ContentLogicTest, UnlocksByFameAndAnnouncesItOnce) {
  std::vector<ContentType> opened;
  Listener listener;
  listener.Listen(GameLogic::Content().OnContentUnlocked, [&](ContentType type) { opened.push_back(type); });
  auto cafe = Saved::CurrentCafe();
  // The sums added are 99, 100, 150 and 200. The check runs after each step, and a feature that is
  // already open must not be announced again.
  for (int fame : {99, 1, 50, 50}) {
    cafe->AddFame(fame);
    GameLogic::Content().CheckContentUnlock();
  }
  EXPECT_EQ(opened, (std::vector{ContentType::Upgrade, ContentType::Recipe, ContentType::Staffing}));
}

// Managers come with story 1300 of the second cafe.
TEST_F(ContentLogicTest, UnlocksAfterAStoryOrInItsSecondHalf) {
  auto stories = Saved::Stories();
  auto isOpen = [] { return GameLogic::Content().IsContentUnlocked(ContentType::Manager); };
  stories->WatchedMainStoryIndexDict[0] = {1300};
  EXPECT_FALSE(isOpen()) << "the second cafe has no stories yet";
  stories->WatchedMainStoryIndexDict[1] = {700};
  EXPECT_TRUE(isOpen());
  stories->WatchedMainStoryIndexDict[0].clear();
  // With nothing watched under key 0, the story that is playing decides. 1301 continues story 1300
  // and opens the feature, while 1300 is its beginning and 1401 belongs to another story.
  for (auto [watching, isPast] : {std::pair(1300, false), {1301, true}, {1401, false}}) {
    stories->SetWatchingMainStoryIndex(watching);
    EXPECT_EQ(isOpen(), isPast) << watching;
  }
}

}  // namespace
