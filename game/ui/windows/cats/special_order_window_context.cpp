/*
 * Lists the quest manager's special orders, with one cell for each, and offers a way to the cat
 * book. Refresh rebuilds the whole list.
 */
#include "game/ui/windows/cats/special_order_window_context.h"

#include "game/progression/quests/quest_manager.h"
#include "game/ui/windows/home/phone_app.h"
#include "texts/UI.h"

FIELDS(SpecialOrderWindowContext, Quests, ButtonText, CoinReward, MoveToCatBook)

void SpecialOrderWindowContext::Refresh() {
  DisposeAll(Quests);
  for (auto& [index, order] : QuestManager::Instance()->SpecialOrderQuests)
    Quests.Add(Make<SpecialOrderQuestCellContext>(index));
  ButtonText.Set("<sprite=\"CatBook\" index=0> " + ScriptLocalization::UI::Move());
}

void SpecialOrderWindowContext::MoveToCatBook() { PhoneApp::OpenWithPhone(AppType::CatBook); }

void SpecialOrderWindowContext::Dispose() {
  FocusPopupContext::Dispose();
  // The cells listen to save changes on their own, so they must be disposed together with the
  // window.
  DisposeAll(Quests);
}
