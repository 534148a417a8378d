/*
 * Tells the window tests how to reach each window of the managers' feature and which managers the
 * save holds at each size. CallManagersIn prepares the save, and the openers rely on manager 12010
 * being seated at desk 0. The openers build on one another: OpenChoice goes through OpenDesks,
 * which goes through OpenCafes.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/mice/manager_mouse.h"
#include "game/data/data_container.h"
#include "game/progression/managers/manager_pick.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/managers/gacha_reveal_window_contexts.h"
#include "game/ui/windows/managers/manager_info_window_context.h"
#include "game/ui/windows/managers/manager_placement_window_context.h"
#include "game/ui/windows/managers/random_pick_result_window_context.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

const ManagerPick Duchess{Item(ItemType::Manager, 1, 13000), {}};

void OpenManagerReveal(TestGame& game) {
  UINavigation::Push(WindowName::ManagerGachaReveal);
  // The window is pushed before its context gets the manager; the 2.5 seconds then let the reveal
  // play.
  ContextOf<ManagerGachaRevealWindowContext>()->SetManager(Duchess);
  game.RunSeconds(2.5);
}

void OpenInteriorReveal(TestGame& game) {
  UINavigation::Push(WindowName::InteriorGachaReveal);
  ContextOf<InteriorGachaRevealWindowContext>()->SetInfo(24001, Item(ItemType::InteriorToken, 1, 24001));
  game.RunSeconds(1.5);
}

void OpenResult(TestGame&) {
  // Here the result is set before the window opens. The parentheses matter: they make ten copies
  // of the pick.
  ContextOf<RandomPickResultWindowContext>()->SetManagerGachaResult(std::vector(10, Duchess));
  UINavigation::Push(WindowName::RandomPickResult);
}

// Little has one manager with one card; larger saves give 12010 four cards and add 11001 without a
// desk. Huge owns everyone and fills desks 0 to 3.
void CallManagersIn(TestGame& game, SaveSize size) {
  auto managers = Saved::Managers();
  int cafe = SceneControl::CurrentCafeIndex();
  managers->AddManager(12010, size == SaveSize::Little ? 1 : 4);
  managers->PlaceManager(cafe, 0, 12010);
  if (size == SaveSize::Little) return;
  managers->AddManager(11001, 1);
  if (size != SaveSize::Huge) return;
  for (auto& [index, manager] : DataContainer::Instance()->ManagerDict) managers->AddManager(index, 20);
  // The 20 cards are added first, so there are cards to promote with.
  for (int promotion = 0; promotion < 3; promotion++) managers->ManagerModelDict.Find(12010)->LevelUp();
  for (int desk = 1; int index : {13000, 13001, 12000}) managers->PlaceManager(cafe, desk++, index);
}

void OpenApp(TestGame&) { PhoneApp::OpenWithPhone(AppType::Manager); }

void OpenTeams(TestGame& game) {
  OpenApp(game);
  ContextOf<ManagerWindowContext>()->OnClickCollection();
}

void OpenInfo(TestGame& game) {
  OpenApp(game);
  // Needs 12010 in the list, which holds for every save size.
  ContextOf<ManagerListWindowContext>()->CellOf(12010)->OnClickInManagerList();
}

void OpenCafes(TestGame&) { ManagerWindowContext::OpenManagerPlacement(); }

void OpenDesks(TestGame& game) {
  OpenCafes(game);
  ContextOf<ManagerPlacementListWindowContext>()->Cells[0]->OnClickInPlacementList();
}

void OpenChoice(TestGame& game) {
  OpenDesks(game);
  ContextOf<ManagerPlacementWindowContext>()->Managers[0]->OnClickInPlacement();
}

// at(0) throws when no manager is in the cafe, so the save must be prepared first.
void FocusManager(TestGame&) { ManagerMouse::GetAllManagerMice().at(0)->Focus(true); }

// Built when the program loads, before a test runs. Windows listed without a function have no
// opener of their own here.
const WindowWays AllWays({
    .Feature = "managers",
    .Fame = FameFor(ContentType::Manager),
    .Prepare = CallManagersIn,
    .Windows =
        {
            {WindowName::Manager, Ways::InPhone(WindowName::Manager)},
            {WindowName::ManagerList, OpenApp},
            {WindowName::ManagerCollection, OpenTeams},
            {WindowName::ManagerInfo, OpenInfo},
            {WindowName::ManagerSkillProbability},
            {WindowName::ManagerPlacementList, OpenCafes},
            {WindowName::ManagerPlacement, OpenDesks},
            {WindowName::ManagerChoose, OpenChoice},
            {WindowName::ManagerFocus, FocusManager},
            {WindowName::ShopGacha},
            {WindowName::GachaProbability},
            {WindowName::GachaBase},
            {WindowName::ManagerGachaReveal, OpenManagerReveal},
            {WindowName::InteriorGachaReveal, OpenInteriorReveal},
            {WindowName::RandomPickResult, OpenResult},
        },
});

}  // namespace
