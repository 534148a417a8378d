/*
 * Tells the shared window tests how to bring up the windows about beans, in one table from the
 * roastery and in the other without a start of its own. Both tables fill the save through
 * GiveCards. The opening functions put a bean, a batch or a sale into the save or the window's
 * context first, and only then push the window or let the roastery go on, so that there is
 * something to show.
 */
#include "game/logic/game_logic.h"
#include "game/ui/windows/roastery/bean_card_info_window_context.h"
#include "game/ui/windows/roastery/bean_packaging_window_context.h"
#include "game/ui/windows/roastery/roast_home_window_context.h"
#include "game/ui/windows/roastery/roasting_window_context.h"
#include "game/save/models/time_data_model.h"
#include "tests/roastery/roastery_game.h"
#include "tests/ui/window_ways.h"

namespace {

constexpr int LongestName = 13000;

const UnboundMembers Unbound({
    {"BeanCardContext", "Title SkillDescription IsSkillActivated BeanCardCells", "only a set of cards has them"},
});

// Beginner gets 2 of each card numbered 1, 4, 7 and so on, Huge gets 999 of every card, and the
// other sizes get 2 of every card. Little returns before the packaging beans are set, so
// OpenFinishedSale can meet an empty selection and fills it itself.
void GiveCards(TestGame&, SaveSize size) {
  if (size == SaveSize::Little) return;
  for (auto& [index, bean] : DataContainer::Instance()->CoffeeBeanDict) {
    if (size == SaveSize::Beginner && bean.Number % 3 != 1) continue;
    Saved::BeanCards()->AddBeanCard(index, size == SaveSize::Huge ? 999 : 2);
    Saved::BeanCards()->BeanCountDict[index] = 1;
  }
  GameLogic::BeanCard().SetPackagingBeans(GameLogic::BeanCard().GetRecommendedPackagingBeans());
}

// Also stops whatever is in progress there.
void GoToRoastery(TestGame& game) {
  while (SceneControl::IsSceneMoving()) game.RunSeconds(0.2, 0.1);  // a button may have changed the scene
  if (!SceneControl::IsCafeSceneUnloaded()) SceneControl::ChangeToRoasteryScene();
  // Runs at least once, because a scene change that was just requested may not have begun when the
  // condition is first read.
  do game.RunSeconds(0.2, 0.1);
  while (SceneControl::IsSceneMoving() || !RoasteryManager::HasInstance() || PlayScript::Find("Card/Paper"));
  // The routines stop before the reset, so that none of them goes on with state from before it.
  RoasteryManager::Instance()->StopRoutines();
  RoasteryManager::Reset();
  UINavigation::PopAll();
  UINavigation::OpenHome();
  game.RunSeconds(1.6, 0.4);
}

Way WithBatch(int rarity, int roasts) {
  return [=](TestGame& game) {
    RoastBatch batch;
    batch.Rarity = rarity;
    batch.BeanSelectCount = 1;
    batch.RoastStage = roasts;
    batch.BeanIndex = LongestName;
    Saved::BeanCards()->SetBatch(batch);
    RoasteryManager::Instance()->SelectBean();
    game.RunSeconds(2.2, 0.2);
  };
}

void OpenResult(TestGame& game) {
  ContextOf<RoastingResultWindowContext>()->SetBeanCardImage(LongestName);
  UINavigation::Push(WindowName::RoastingResult);
  game.RunSeconds(1, 0.2);
}

void OpenStat(TestGame&) {
  ContextOf<BeanStatWindowContext>()->Show(LongestName);
  UINavigation::Push(WindowName::BeanStat);
}

void OpenPackaging(TestGame&) {
  ContextOf<RoastHomeWindowContext>()->SetRoasteryStatusAsPackagingInstantly();
  ContextOf<RoastHomeWindowContext>()->CoffeeBeanPackagingContext.Get()->OpenPackagingWindow();
}

void OpenFinishedSale(TestGame& game) {
  auto& cards = GameLogic::BeanCard();
  if (cards.GetPackagingBeans().empty()) cards.SetPackagingBeans(cards.GetRecommendedPackagingBeans());
  cards.StartBeanPackagingSale();
  // Skipping the whole sale time finishes the sale without waiting. This has to come after the
  // sale starts and before the window opens.
  if (auto sale = Saved::Times()->CountDownTimeModelDict.Find(TimeDataModel::TimerKey::BeanPackagingTime))
    sale->SkipTime(std::chrono::seconds(RoasteryGame::SaleTime()).count());
  OpenPackaging(game);
}

const WindowWays InRoastery({
    .Feature = "roastery",
    .Fame = RoasteryGame::Fame,
    .Prepare = GiveCards,
    .GoToStart = GoToRoastery,
    .Windows =
        {
            {WindowName::RoastHome, Ways::Stay},
            {WindowName::BeanProbability},
            {WindowName::BeanSelect, WithBatch(2, 0)},
            {WindowName::Roasting, WithBatch(4, 1)},
            {WindowName::RoastingResult, OpenResult},
            {WindowName::BeanStat, OpenStat},
            {WindowName::BeanPackaging, OpenPackaging},
            {WindowName::BeanPackaging, OpenFinishedSale},
        },
});

const WindowWays InCafe({
    .Feature = "beans",
    .Fame = RoasteryGame::Fame,
    .Prepare = GiveCards,
    .Windows =
        {
            {WindowName::BeanCard, Ways::InPhone(WindowName::BeanCard)},
            {WindowName::BeanCardInfo, [](TestGame&) { BeanCardInfoWindowContext::Open(LongestName); }},
            {WindowName::HandDrip},
            {WindowName::Brewing},
        },
});

}  // namespace
