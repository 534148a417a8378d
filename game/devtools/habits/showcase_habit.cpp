/*
 * Opens the current cafe's main showcase from its box on the floor, then handles the window in two
 * stages. It levels up as long as the gems allow, and only after that presses the recommendation,
 * so the filling uses the final size. _isFilled links the two methods: PlayAtHome clears it for
 * each visit, and the window handler sets it.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/showcase/showcase.h"
#include "game/data/data_container.h"
#include "game/devtools/habit.h"
#include "game/logic/game_logic.h"
#include "game/logic/showcase_logic.h"

namespace {

// Looks after the showcase now and then: enlarges it when there are plenty of gems, and fills it.
class ShowcaseHabit : public Habit {
 public:
  ShowcaseHabit() : Habit(Eagerness::WhenIdle) {
    Handle(WindowName::Showcase, [this] {
      if (CanSpareGems()) return Finger::Press("Showcase/LevelUp");
      // The exchange returns the old value, so the first call presses and later ones in the same
      // visit return false.
      return !std::exchange(_isFilled, true) && Finger::Press("Showcase/Recommend");
    });
  }

  bool PlayAtHome() override {
    auto showcase = Showcase::Get(MainShowcase());
    return showcase && _visit.Try([=, this] {
      _isFilled = false;
      return Finger::Press(fmt::format("Boxes/{}/Touch", MainShowcase()));
    });
  }

 private:
  static int MainShowcase() { return MainShowcaseOf(SceneControl::CurrentCafeIndex()); }

  static bool CanSpareGems() {
    // A level that costs 50 gems is bought only with 200 in hand.
    constexpr int thrift = 4;  // times the price
    auto& logic = GameLogic::Showcase();
    auto& level = DataContainer::Instance()->ShowcaseLevelDict.at(logic.GetShowcaseLevel(MainShowcase()));
    return !logic.IsMaxLevel(MainShowcase()) && Item::HasEnough(Item(ItemType::Gem, level.LevelUpGemCost * thrift));
  }

  NowAndThenInEachCafe _visit{std::chrono::minutes(30)};
  bool _isFilled = false;  // in this visit
};
HABIT(ShowcaseHabit)

}  // namespace
