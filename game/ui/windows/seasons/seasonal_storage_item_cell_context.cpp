/*
 * Shows the items of a throw in the window of received items and lets presents fly to the shelf of
 * the dice game.
 */
#include "game/ui/windows/seasons/seasonal_storage_item_cell_context.h"

#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "texts/SeasonEvent.h"

FIELDS(SeasonalStorageItemCellContext)

void SeasonalStorageItemCellContext::PlayCollectEffect() {
  auto table = UIWindow::Get(WindowName::DiceGameEvent);
  // Without the dice game's window or its shelf there is no target, and the effect is skipped.
  if (auto shelf = table ? table->Object().Find("Controls/Stored") : nullptr)
    CollectEffect::ExecuteSingleEffect(Sprite.Get(), Position.Get(), shelf->Position());
}

void SeasonalStorageItemCellContext::ShowThrow(const std::vector<::Item>& items) {
  auto window = ContextOf<ReceiveItemWindowContext>();
  window->SetReceiveItems(ScriptLocalization::SeasonEvent::Thrown(), items);
  for (int i = 0; i < std::ssize(items); i++) {
    // Ingredients keep the cell the window has at that index. Only presents are replaced.
    if (items[i].ItemType == ItemType::SeasonalProduct) continue;
    window->Items.Set(i, Make<SeasonalStorageItemCellContext>(items[i]));
    window->Items[i]->InvokeFeedback();
  }
  UINavigation::Push(WindowName::ReceiveItem, {.HidesBefore = true});
}
