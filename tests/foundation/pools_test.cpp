/*
 * Checks that pools hand reclaimed objects out again in the order they came, keep no more than
 * their capacity and make new ones when empty.
 */
#include "game/foundation/pools.h"

#include <gtest/gtest.h>

namespace {

using List = std::vector<int>;
std::shared_ptr<List> MakeList() { return std::make_shared<List>(List{1, 2}); }

TEST(Pools, KeepUpToTheirCapacity) {
  ListPool<int> pool(2);
  auto first = MakeList(), second = MakeList(), third = MakeList();
  // The repeated list is kept once. The third exceeds the capacity of 2: it is emptied but not
  // kept.
  for (auto& list : {first, first, second, third, first}) pool.Reclaim(list);
  EXPECT_TRUE(first->empty() && second->empty() && third->empty());
  EXPECT_EQ(pool.Get(), first);
  EXPECT_EQ(pool.Get(), second);
  auto fresh = pool.Get();
  EXPECT_TRUE(fresh->empty() && fresh != third);
  EXPECT_THROW(pool.Reclaim(nullptr), std::invalid_argument);
}

TEST(Pools, CallAHookForEachStepOfAnObject) {
  struct CountingPool : ObjectPool<int> {
    using ObjectPool::ObjectPool;
    std::string Steps;
    void OnGet(int&) override { Steps += "get "; }
    void OnReclaim(int&) override { Steps += "reclaim "; }
    void OnRelease(int&) override { Steps += "release "; }
  } pool(1);
  auto number = pool.Get();
  pool.Reclaim(number);
  pool.Reclaim(std::make_shared<int>());
  pool.ReleaseAll();
  // The second number finds the only place taken and is released at once, without a reclaim;
  // ReleaseAll then releases the first.
  EXPECT_EQ(pool.Steps, "get reclaim release release ");
  EXPECT_NE(pool.Get(), number);
}

}  // namespace
