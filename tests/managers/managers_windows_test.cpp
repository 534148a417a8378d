#include "game/progression/manager_pick.h"
#include "game/ui/windows/managers/gacha_reveal_window_contexts.h"
#include "game/ui/windows/managers/random_pick_result_window_context.h"
#include "tests/ui/window_ways.h"

namespace {

const ManagerPick Duchess{Item(ItemType::Manager, 1, 13000), {}};

void OpenManagerReveal(TestGame& game) {
  UINavigation::Push(WindowName::ManagerGachaReveal);
  ContextOf<ManagerGachaRevealWindowContext>()->SetManager(Duchess);
  game.RunSeconds(2.5);
}

void OpenInteriorReveal(TestGame& game) {
  UINavigation::Push(WindowName::InteriorGachaReveal);
  ContextOf<InteriorGachaRevealWindowContext>()->SetInfo(24001, Item(ItemType::InteriorToken, 1, 24001));
  game.RunSeconds(1.5);
}

void OpenResult(TestGame&) {
  ContextOf<RandomPickResultWindowContext>()->SetManagerGachaResult(std::vector(10, Duchess));
  UINavigation::Push(WindowName::RandomPickResult);
}

const WindowWays AllWays({
    .Feature = "managers",
    .Fame = 1300,
    .Windows =
        {
            {WindowName::GachaBase},
            {WindowName::ManagerGachaReveal, OpenManagerReveal},
            {WindowName::InteriorGachaReveal, OpenInteriorReveal},
            {WindowName::RandomPickResult, OpenResult},
        },
});

}  // namespace

const UnboundMembers Unbound({
    {"ManagerCellContext", "LevelNumberOnly SkillTypeIcon", "comes with the managers' app"},
    {"ManagerSkillCellContext", "Text Icon", "comes with the managers' app"},
    {"ManagerActiveSkillCellContext", "CoolTime Duration", "comes with the managers' app"},
    {"ManagerPassiveSkillCellContext", "IsLocked OnClickToolTipTrigger SkillChangeTrigger PressButton",
     "comes with the managers' app"},
    {"ProbabilityCellContext", "Name Value Icon RarityColor IsPlatinum", "comes with the managers' app"},
});
