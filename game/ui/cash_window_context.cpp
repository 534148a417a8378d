/*
 * Turns the saved cash into text, once per refresh and again for each change of type Cash; other
 * types are ignored.
 */
#include "game/ui/cash_window_context.h"

#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"

FIELDS(CashWindowContext, Cash)

void CashWindowContext::RefreshAsset() { Cash.Set(std::to_string(Saved::Resources()->Cash)); }

void CashWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Cash) RefreshAsset();
}
