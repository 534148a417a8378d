/*
 * Seeks out windows that have not been on screen yet. A table gives, for each such window, the
 * touch to make in every window on the way. SetOut chooses a goal and makes the touch at home; the
 * handlers then call GoOn, which looks up the touch for the window at hand under that goal. Watch
 * notes what is on the window stack and drops the goal once it has been seen or has taken too
 * long.
 */
#include "game/devtools/habit.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/recipes/recipe_upgrade_window_context.h"
#include "game/ui/windows/recipes/recipe_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"

namespace {

using Move = std::function<bool()>;

// A window that no other habit opens, and what to touch in each window on the way there.
struct Sight {
  WindowName Window;
  std::map<WindowName, Move> Way;
};

// The first of these that can be pressed.
Move Press(std::initializer_list<const char*> buttons) {
  // Copies the pointers into the closure, because the initializer list is gone by the time the
  // move runs. The paths themselves are not copied, so they should be string literals. any_of
  // stops at the first press that succeeds.
  return [paths = std::vector(buttons)] { return std::ranges::any_of(paths, Finger::Press); };
}

// If the offer cannot be pressed, this turns to the currency tab, so that a later call can try
// again there. A tab that is already selected is not pressed again, and the result is false.
bool FindCashOffer() {
  if (Finger::Press("Shop/CashOffer")) return true;
  for (auto& tab : ContextOf<ShopWindowContext>()->MainCategories)
    if (tab->ShopCategory == ShopCategory::Currency && !tab->IsSelected.Get()) return Finger::PressIn(*tab, "Button");
  return false;
}

bool OpenUnripeRecipe() {
  for (auto& page : ContextOf<RecipeWindowContext>()->RecipeCells) {
    auto recipe = Saved::Recipes()->RecipeModelDict.Find(page->RecipeIndex.Get());
    // Skips recipes that could be levelled up now, because the next steps of this way look for a
    // condition that is still unmet.
    if (recipe && recipe->Level > 0 && !recipe->IsLevelUpAvailable()) return Finger::PressIn(*page, "Space");
  }
  return false;
}

bool FollowUnmetCondition() {
  for (auto& condition : ContextOf<RecipeUpgradeWindowContext>()->Cells)
    if (!condition->IsReachedCondition.Get()) return Finger::PressIn(*condition, "Go");
  return false;
}

// Once mentoring is unlocked, opens a window that it has never seen, every few minutes.
class CuriousHabit : public Habit {
 public:
  CuriousHabit() : Habit(Eagerness::WhenIdle) {
    // Members are initialized before this body runs, so _sights is already filled. Some windows
    // lie on several ways; their handlers do the same thing, as the touch depends on the current
    // goal and not on the sight that registered it.
    for (auto& sight : _sights)
      for (auto window : sight.Way | std::views::keys) Handle(window, [this, window] { return GoOn(window); });
  }

  void Watch() override {
    for (auto& window : UINavigation::WindowStack())
      if (window) _seen.insert(window->WindowName);
    // A goal that was seen ends at once, without counting. Otherwise the count drops with each
    // call: from 12, the thirteenth call finds 0 and gives the goal up.
    if (_goal && (_seen.contains(_goal->Window) || _touchesLeft-- <= 0)) _goal = nullptr;
  }

  bool PlayAtHome() override {
    return GameLogic::Content().IsContentUnlocked(ContentType::Mentoring) && _strolls.Try([this] { return SetOut(); });
  }

 private:
  static constexpr int LongestWay = 12;  // touches

  // The sights take turns, so that one that cannot be reached yet does not block the others.
  bool SetOut() {
    _touchesLeft = LongestWay;
    for (size_t tried = 0; tried < _sights.size(); tried++) {
      // _turn also moves on after a success, so the next stroll starts with the following sight.
      // With 13 sights, turn 12 takes the last one and turn 13 the first again. _goal has to be
      // set before GoOn, which reads it.
      _goal = &_sights[_turn++ % _sights.size()];
      if (!_seen.contains(_goal->Window) && GoOn(WindowName::Home)) return true;
    }
    _goal = nullptr;
    return false;
  }

  // Without a goal this does nothing, so windows opened for other reasons are left alone. The
  // check with contains comes first because at throws for a window that is not on the way.
  bool GoOn(WindowName window) const { return _goal && _goal->Way.contains(window) && _goal->Way.at(window)(); }

  Move App(AppType app) {
    return [=, this] { return OpenApp(app); };
  }

  std::vector<Sight> AllSights() {
    using enum WindowName;
    auto roastery = Press({"Home/RoasteryButton/Button"});
    return {
        {AudioSettings, {{Home, App(AppType::Setting)}, {Setting, Press({"Setting/Sound"})}}},
        {Tooltip, {{Home, Press({"Home/Counters/Counter/Button"})}}},
        {GachaProbability, {{Home, Press({"Home/ShopGachaButton/Button"})}, {ShopGacha, Press({"ShopGacha/Chances"})}}},
        {HallOfFamePromotion,
         {{Home, Press({"Home/HallOfFame/Button"})}, {PhotoApp, Press({"PhotoApp/HowTo", "PhotoApp/HallOfFameTab"})}}},
        {LanguageSettings, {{Home, App(AppType::Setting)}, {Setting, Press({"Setting/Language"})}}},
        {ManagerCollection, {{Home, App(AppType::Manager)}, {ManagerList, Press({"Manager/Buttons/Collection"})}}},
        {TempShop, {{Home, Press({"Home/ShopButton/Button"})}, {Shop, FindCashOffer}}},
        {TowerUpgradeShortcut,
         {{Home, App(AppType::Recipe)},
          {Recipe, OpenUnripeRecipe},
          {RecipeInfo, Press({"RecipeInfo/Contents/Button"})},
          {RecipeUpgrade, FollowUnmetCondition}}},
        {QualitySettings, {{Home, App(AppType::Setting)}, {Setting, Press({"Setting/Quality"})}}},
        {ManagerSkillProbability,
         {{Home, App(AppType::Manager)},
          {ManagerList, Press({"ManagerList/Manager/Button"})},
          {ManagerInfo, Press({"ManagerInfo/Chances", "ManagerInfo/TabButtons/Skill"})}}},
        {BeanCard, {{Home, App(AppType::BeanCard)}}},
        {BeanProbability,
         {{Home, roastery}, {RoastHome, Press({"RoastHome/ChancesButton", "RoastHome/RoastingButton"})}}},
        {World, {{Home, roastery}, {RoastHome, Press({"RoastHome/WorldButton"})}}},
    };
  }

  // _goal points into this vector. It is const, so its elements stay where they are.
  const std::vector<Sight> _sights = AllSights();
  std::set<WindowName> _seen;
  const Sight* _goal = nullptr;
  int _touchesLeft = 0;
  size_t _turn = 0;
  NowAndThen _strolls{std::chrono::minutes(4)};
};
HABIT(CuriousHabit)

}  // namespace
