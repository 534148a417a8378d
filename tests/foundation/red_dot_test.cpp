/*
 * Checks when a red dot reports a status and which one it reports. The source answers from a
 * static flag or from the dot's parameter, and a listener collects the reports in Shown. The tests
 * enable the dot, step the scene or refresh through the controller, then compare the whole
 * sequence.
 */
#include "game/foundation/red_dot.h"

#include "tests/foundation/foundation_test.h"

struct RewardRedDotSO : RedDotSO<bool> {
  static inline bool IsWaiting;
  // A parameter overrides the flag: 7 gives true and another number false, whatever IsWaiting
  // says.
  bool GetStatus(std::optional<int> parameter) override { return parameter ? *parameter == 7 : IsWaiting; }
};
FIELDS(RewardRedDotSO)

namespace {

struct RedDotTest : FoundationTest {
  // The flag is static and outlives a test, so each test has to start from a known value.
  RedDotTest() { RewardRedDotSO::IsWaiting = true; }
  std::vector<bool> Shown;

  RedDot& AddDot() {
    auto& dot = AddObject<RedDot>();
    // Stays disabled until the source and the listener are set, so that the first report is not
    // missed. The test enables it.
    dot.SetEnabled(false);
    dot.Source = "RewardRedDotSO";
    Log.Listen(dot.OnApplyStatus, [this](bool status) { Shown.push_back(status); });
    return dot;
  }
  void Refresh(bool isWaiting) {
    RewardRedDotSO::IsWaiting = isWaiting;
    RedDotController::Instance()->InvokeRefreshStatus<RewardRedDotSO>();
  }
};
using Statuses = std::vector<bool>;

TEST_F(RedDotTest, ShowsTheStatusOfItsSource) {
  auto& dot = AddDot();
  dot.SetEnabled(true);
  EXPECT_EQ(Shown, Statuses{});
  Step();
  Refresh(false);
  // With the parameter 7 the next refresh reports true although the flag is false. After that the
  // dot is disabled, and the last refresh adds nothing.
  dot.Parameter = 7;
  Refresh(false);
  dot.SetEnabled(false);
  Refresh(true);
  EXPECT_EQ(Shown, (Statuses{true, false, true}));
}

TEST_F(RedDotTest, SeenDotStaysAwayUntilTheNextOccasion) {
  auto& dot = AddDot();
  dot.IsIgnoreWatchedStatus = false;
  dot.SetEnabled(true);
  Step();
  dot.SetEnabled(false);
  dot.SetEnabled(true);
  Step();
  // So far the dot has reported true and, after being enabled again, false. The flag has to drop
  // and rise again before it reports true.
  Refresh(false);
  Refresh(true);
  EXPECT_EQ(Shown, (Statuses{true, false, false, true}));
}

TEST_F(RedDotTest, ControllerAnswersForEachSource) {
  auto controller = RedDotController::Instance();
  EXPECT_TRUE(controller->GetStatus<RewardRedDotSO>());
  EXPECT_FALSE(controller->GetStatus<RewardRedDotSO>(6));
  EXPECT_EQ(controller->Find("RewardRedDotSO"), controller->Object().Get<RewardRedDotSO>());
  EXPECT_FALSE(controller->Find("RedDot"));
  EXPECT_EQ(Lines.back(), "[RedDotController] RedDotSO of type 'RedDot' not found.");
}

}  // namespace
