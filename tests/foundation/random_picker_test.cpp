/*
 * Checks weighted picks and shuffling against scripted random draws, so that the expected results
 * follow from plain arithmetic. A test must set its script before the call that draws.
 */
#include "game/foundation/random_picker.h"

#include "game/foundation/collection_extensions.h"

#include <gtest/gtest.h>

namespace {

TEST(RandomPicker, PicksByWeight) {
  RandomPicker picker({{1, 30}, {2, 50}, {3, 20}});
  // The weights sum to 100, so the limits lie at 0.3 and 0.8, and a draw exactly on a limit
  // belongs to the next entry.
  std::pair<double, int> cases[] = {{0, 1}, {0.299, 1}, {0.3, 2}, {0.799, 2}, {0.8, 3}, {0.999, 3}};
  for (auto [draw, id] : cases) {
    Random::Script({draw});
    EXPECT_EQ(picker.Pick()->Id, id) << draw;
    Random::Script({draw});
    EXPECT_EQ(EqualChanceRandomPicker({{1, 30}, {2, 50}, {3, 20}}).Pick()->Id, id) << draw;
  }
}

TEST(RandomPicker, PicksNoneWithoutAWeight) {
  EXPECT_FALSE(RandomPicker({}).Pick());
  EXPECT_FALSE(RandomPicker({{1, 0}}).Pick());
  RandomPicker withRepeatedId({{1, 10}, {2, 10}, {1, 10}});
  // Three weights of 10 make 30, and 0.5 of that is 15, inside the second entry.
  Random::Script({0.5, 0.7});
  EXPECT_EQ(withRepeatedId.Pick()->Id, 2);
  EXPECT_FALSE(withRepeatedId.Pick());
}

TEST(Shuffle, MovesEachItemToADrawnPlace) {
  Random::Script({0, 0, 0, 0});
  EXPECT_EQ(Shuffle(std::vector{0, 1, 2, 3}), (std::vector{0, 1, 2, 3}));
  Random::Script({0.99, 0.99, 0.99, 0.99});
  // This is what swapping each place in turn with the last one gives: 3120, 3021, 3012.
  EXPECT_EQ(Shuffle(std::vector{0, 1, 2, 3}), (std::vector{3, 0, 1, 2}));
  Random::Script({});
  EXPECT_TRUE(Shuffle(std::vector<int>()).empty());
}

}  // namespace
