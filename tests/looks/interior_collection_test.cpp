/*
 * Plays one player's way through the furniture sets, first with a set partly filled and then with
 * two completed. The first half looks at the app on the phone, its locks and the hint on a missing
 * piece. The second half obtains the rest while the phone is open and follows the announcements,
 * which wait for the home screen and then take turns. Each step builds on the skins given before
 * it, so the order of the blocks matters.
 */
#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "game/ui/windows/looks/interior_collection_window_context.h"
#include "game/ui/windows/system/collection_message_window_context.h"
#include "tests/fame_for.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/simulated_player.h"

namespace {

TEST(InteriorCollectionTest, CompletedSetsShowInTheAppAndAreAnnouncedAtHomeOneAfterTheOther) {
  LateGame game;
  game.Begin({.Fame = FameFor(ContentType::Interior), .UnseenStories = {StoryId::Remodeling}});
  auto obtain = [](std::vector<int> skins) {
    for (int skin : skins) Item::AddItem({ItemType::Skin, 1, skin});
  };
  auto openApp = [&] {
    SimulatedPlayer(game, {"InteriorCollectionHabit"}).PlayUntil([] {
      return UINavigation::IsCurrent(WindowName::Interior);
    });
    game.RunSeconds(0.5);
  };
  auto message = ContextOf<CollectionMessageWindowContext>();

  // Two pieces of a set of three, so that the last one below is still locked.
  obtain({20001, 21001});
  openApp();
  game.Expect("Interior/Set/Title", "Spring Parlour");
  EXPECT_FALSE(game.IsShown("Interior/Set/Active"));
  game.Press("Interior/Set/Header");
  auto members = &OnScreen("Interior/Set/Members");
  ASSERT_TRUE(members && members->ChildCount() == 3);
  EXPECT_FALSE(members->Child(1)->Find("Lock")->IsActive());
  EXPECT_TRUE(members->Child(2)->Find("Lock")->IsActive());
  // The third cell of the first set is the locked piece; pressing it brings up where to get it.
  EXPECT_TRUE(Finger::PressIn(*ContextOf<InteriorCollectionWindowContext>()->Cells[0]->Cells[2], "Button"));
  game.RunSeconds(0.5);
  game.Expect("Tooltip/Lines", "In the furniture lottery");
  PlayScript::Touch(*Fingers::MiddleOf(OnScreen("Phone/MainButton")));
  game.RunSeconds(0.5);
  EXPECT_TRUE(UINavigation::IsCurrent(WindowName::Main)) << "one tap closes both";

  // 22001 completes the first set, and together these pieces also complete a second one, so two
  // messages are due.
  obtain({22001, 23000, 24000, 25000});
  game.RunSeconds(2);
  EXPECT_EQ(message->MessageAlpha.Get(), 0) << "not over the phone";
  UINavigation::ClosePhone();
  game.RunSeconds(1.5);
  game.Expect("CollectionMessage/Title", "Complete: Spring Parlour");
  EXPECT_EQ(message->MessageAlpha.Get(), 1);
  // Four seconds later the second message has taken the place of the first, and after four more
  // none is left.
  game.RunSeconds(4);
  game.Expect("CollectionMessage/Title", "Complete: Window Seat");
  game.RunSeconds(4);
  EXPECT_EQ(message->MessageAlpha.Get(), 0);
  game.ComeBack();
  game.RunSeconds(2);
  // The context is asked for again, since message was found before the game came back.
  EXPECT_EQ(ContextOf<CollectionMessageWindowContext>()->MessageAlpha.Get(), 0) << "each is celebrated once";

  openApp();
  game.Expect("Interior/Set/Title", "How It Began");  // only the tiles are missing
  EXPECT_FALSE(game.IsShown("Interior/Set/Members")) << "the set is collapsed at first";
  auto& sets = ContextOf<InteriorCollectionWindowContext>()->Cells;
  // The unfinished set stands first, a completed one at the very end.
  auto& last = *sets[sets.Count() - 1];
  EXPECT_EQ(last.Title.Get(), "Window Seat");
  EXPECT_TRUE(last.IsSkillActivated.Get());
}

}  // namespace
