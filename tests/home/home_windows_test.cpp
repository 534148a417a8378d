/*
 * Holds two tables for the home feature. One tells how to bring up each of its windows, and the
 * other explains why some context members have no binding of their own.
 */
#include "game/ui/windows/home/level_up_window_context.h"
#include "tests/ui/window_ways.h"

namespace {

void OpenPhone(TestGame&) { UINavigation::OpenPhone(); }

void ReachLevel(TestGame&) {
  // The levels and presents are set before the push, so the window opens with its data in place.
  ContextOf<LevelUpWindowContext>()->SetUserLevelData(1, 2, HugePresents());
  UINavigation::Push(WindowName::LevelUp);
}

const WindowWays AllWays({
    .Feature = "home",
    .Windows =
        {
            {WindowName::Home, Ways::Stay},
            {WindowName::Phone, OpenPhone},
            {WindowName::Main, OpenPhone},
            {WindowName::LevelUp, ReachLevel},
            {WindowName::CafeRoadmap},
        },
});

const UnboundMembers Unbound({
    {"MainWindowContext", "Level Exp", "the user's widget on the same page shows both"},
    {"BuffContext", "IsActive", "HasBenefit includes it"},
    {"BuffContext", "TitleText DescriptionText", "the lines of its tooltip tell the same"},
    {"BuffCellContext", "IsActive", "HasBenefit includes it"},
    {"PhoneWindowContext", "PressEscapeButton", "the main button and the back key call it"},
});

}  // namespace
