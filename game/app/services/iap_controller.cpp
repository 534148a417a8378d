#include "game/app/services/iap_controller.h"

#include "game/app/services/attribution_manager.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/start/initializer.h"
#include "game/data/data_container.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/server/backend_manager.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/receive_item_window_context.h"

Answer<bool> IAPController::InitializePurchasing() { return Begin(OpenStore()); }

Task<bool> IAPController::OpenStore() {
  std::vector<std::string> skus;
  auto add = [&](const std::string& sku) {
    if (!sku.empty() && std::ranges::find(skus, sku) == skus.end()) skus.push_back(sku);
  };
  for (auto& [index, row] : DataContainer::Instance()->ShopDict) add(row.GetSKU());
  for (auto& [index, row] : DataContainer::Instance()->ShopPromotionDict) add(row.GetSKU());
  try {
    for (auto& product : co_await Store::Open(skus)) Products[product.Id] = product;
  } catch (const std::exception& error) {
    Log::Error("[IAPController] {}", error.what());
    co_return false;
  }
  for (auto& purchase : Store::Unconfirmed()) co_await Grant(purchase);
  co_return true;
}

Answer<bool> IAPController::Purchase(std::string sku) { return Begin(Buy(std::move(sku))); }

Task<bool> IAPController::Buy(std::string sku) {
  if (!Products.Find(sku) || !Device::IsOnline() || !co_await BackendManager::Instance()->CheckServer()) {
    Log::Warning("[IAPController] {} cannot be bought now", sku);
    co_return false;
  }
  if (auto connection = UIWindow::Get(WindowName::Connection)) connection->ShowImmediate();
  Report("init_order", sku, {});
  auto purchase = co_await Store::Buy(sku);
  if (auto connection = UIWindow::Get(WindowName::Connection)) connection->HideImmediate(false);
  if (!purchase.Error.empty()) {
    Report("payment_fail", sku, {{"fail_reason", purchase.Error}});
    co_return false;
  }
  co_await Grant(purchase);
  co_return true;
}

Task<> IAPController::Grant(StorePurchase purchase) {
  auto shop = SaveDataContainer::Instance()->ShopDataModel();
  if (!shop->HasTransaction(purchase.TransactionId)) {
    shop->AddTransaction(purchase.TransactionId);
    ProductGive(purchase.ProductId);
    co_await SaveLoadFacade::Backup(false, false);
    co_await Preferences::Save();  // on the disk before the store forgets it
    Report("payment", purchase.ProductId, {{"payment_num", 1}, {"order_id", purchase.TransactionId}});
    AttributionManager::TrackEvent(AttributionEvent::FIRST_PURCHASE);
    if (auto product = Products.Find(purchase.ProductId))
      AttributionManager::TrackEvent(AttributionEvent::PURCHASE,
                                     {{"revenue", product->Price}, {"currency", product->Currency}});
  }
  Store::Confirm(purchase.TransactionId);
}

void IAPController::ProductGive(const std::string& sku) {
  int shopIndex = DataContainer::Instance()->GetShopIndex(sku);
  auto save = SaveDataContainer::Instance();
  save->ShopDataModel()->AddPurchaseCount(shopIndex);
  save->ShopDataModel()->AddStorageProduct(shopIndex);
  save->MentoringDataModel()->AddMyPurchaseCount(1);
  CloudServicesManager::LogDesignEvent("Purchase:" + sku);
  if (!Initializer::Instance()->IsInitialized) return;
  ContextOf<ReceiveItemWindowContext>()->SetReceiveProduct(ScriptLocalization::UI_ReceiveItem_Title::Purchase(),
                                                           shopIndex, true);
  UINavigation::Push(WindowName::ReceiveItem);
}

void IAPController::Report(const std::string& event, const std::string& sku, Json data) const {
  data["payment_id"] = sku;
  if (auto product = Products.Find(sku)) {
    data["payment_name"] = product->Title;
    data["pay_amount"] = product->Price;
    data["currency_type"] = product->Currency;
  }
  EventAnalyticsManager::TrackEvent(event, data);
}
