/*
 * Carries purchases from payment to confirmation. New ones come through Buy and unfinished ones
 * through GrantPending; both end in Grant, which gives the product unless the shop save already
 * has its transaction, and then confirms it once the server has that save. GrantPending runs when
 * the store has opened, and again when the payments of given-up accounts have been taken over. The
 * events of IAPManager fill the product list, report the order and hide the connection cover.
 */
#include "game/app/services/iap_controller.h"

#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/iap_manager.h"
#include "game/app/start/initializer.h"
#include "game/data/data_container.h"
#include "game/foundation/coroutine_helper.h"
#include "game/foundation/pending.h"
#include "game/logic/game_logic.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/seasonal_event_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/ui/connection_cover.h"
#include "game/ui/context_control.h"
#include "game/ui/progress_messages.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "texts/Backend.h"
#include "texts/UI.h"

void IAPController::OnAwake() {
  Listen(IAPManager::Instance()->OnIAPProductsFetchedEvent, &IAPController::OnProductsFetched);
  Listen(IAPManager::Instance()->OnStartIAPProcessEvent, &IAPController::OnStartProcess);
  Listen(IAPManager::Instance()->OnEndIAPProcessEvent, [] { ConnectionCover::Hide(); });
}

void IAPController::OnProductsFetched(const std::vector<engine::StoreProduct>& products) {
  // Emptied first, so that a product the store no longer offers does not linger.
  Products.clear();
  for (auto& product : products) Products[product.Id] = product;
}

Answer<bool> IAPController::InitializePurchasing() {
  // Runs as a routine of its own, so that a slow server does not hold up the opening of the store.
  StartRoutine("Payments", CoroutineHelper::AskUntilItComes([this] { return Begin(TakeOverPayments()); }));
  return Begin(OpenStore());
}

Task<bool> IAPController::OpenStore() {
  if (!co_await IAPManager::Instance()->InitializePurchasing()) co_return false;
  // Needs Products, which the fetch event raised during the opening has filled.
  GrantPending();
  co_return true;
}

void IAPController::GrantPending() {
  for (auto& purchase : IAPManager::Instance()->GetPendingPurchases()) {
    // A transaction that is already in this save skips the check of the payer, because it only
    // needs its confirmation.
    bool isHere = Saved::Shop()->HasTransaction(purchase.TransactionId);
    if (!isHere && IAPManager::Instance()->IsOfAnotherPlayer(purchase)) continue;  // it waits until that player is back
    if (Products.Find(purchase.ProductId))
      Grant(purchase, {});
    else  // it waits at the store for a version of the game that sells it again
      CrashLog::LogCrashReport("[IAPController] No longer sold: " + purchase.ProductId, CrashLogLevel::Warning);
  }
}

namespace {
template <class Table>
std::unique_ptr<Table> ReadGivenUp(const Json& row) {
  // The exception leaves through the guard around this account's rows, so a damaged row is not
  // mistaken for an empty one.
  if (row.contains(DamagedRowMark)) throw std::runtime_error("what was paid before is damaged");
  auto table = std::make_unique<Table>();
  table->Construct(row);
  return table;
}
}  // namespace

// The server keeps the rows of given-up accounts, so nothing is lost if the game ends halfway.
Task<bool> IAPController::TakeOverPayments() {
  auto shops = co_await GameServer::GivenUpRows(EnumName(SaveDataName::ShopData));
  auto seasons = co_await GameServer::GivenUpRows(EnumName(SaveDataName::SeasonalEventData));
  // Both tables are needed, since passes are taken over together with the shop they belong to.
  // Nothing has been changed yet, so the whole step can be repeated.
  if (!shops.IsSuccess || !seasons.IsSuccess) co_return false;
  co_await Until(GameLogic::IsInitialized);  // so that products unpacked there are unpacked here before any save
  for (auto& row : shops.Data.at("rows")) {
    auto& owner = row.at("owner_inDate");
    // From here on, IsOfAnotherPlayer accepts purchases that were paid from this account.
    IAPManager::Instance()->GivenUpAccounts.insert(owner);
    Log::Guard("IAPController", [&] {
      auto shop = ReadGivenUp<ShopDataModel>(row);
      Saved::Shop()->TakeGiftsFrom(*shop);
      for (auto& season : seasons.Data.at("rows"))
        if (season.at("owner_inDate") == owner)
          Saved::Seasons()->TakePassesFrom(*ReadGivenUp<SeasonalEventDataModel>(season), *shop);
    });
  }
  // If the store is not open yet, OpenStore grants them later, and the given-up accounts are known
  // by then.
  if (IAPManager::Instance()->IsFetched) GrantPending();  // including the latest purchases of those accounts
  co_return true;
}

Answer<bool> IAPController::Purchase(std::string sku, Action onProductGive) {
  // A second call gets false at once and leaves the running purchase alone. The answer kept in
  // _purchase is what shows that one is running.
  if (IsPending(_purchase)) return Given(false);
  Log::Info("[IAPController] Purchase Start : {}", sku);
  _purchase = Begin(Buy(std::move(sku), std::move(onProductGive)));
  return *_purchase;
}

void IAPController::OnStartProcess(const engine::StoreProduct& product) { Report("init_order", product.Id, {}); }

Task<bool> IAPController::Buy(std::string sku, Action onProductGive) {
  ConnectionCover::Show();  // the server is asked before the store, and may be slow
  auto purchase = co_await IAPManager::Instance()->Purchase(sku);
  // No start event was raised in this case, and so no end event that would hide the cover.
  if (!purchase) {  // it never reached the store
    ConnectionCover::Hide();
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::Backend::Internet_Connection);
    co_return false;
  }
  if (auto reason = IAPManager::FailReasonOf(*purchase); reason != IAPFailReason::NONE) {
    Report("payment_fail", sku,
           {{"payment_num", 1},
            {"fail_reason", EnumName(reason)},
            {"order_id", IAPManager::GetProductOrderId(*purchase)}});
    Log::Info("[IAPController] OnCompleteProcessPurchase : {}", EnumName(reason));
    if (reason == IAPFailReason::DEVICE_FULL) ProgressMessages::Instance()->TellOfFullDevice();
    co_return false;
  }
  // Does not wait for the confirmation: the player has the product now, while the save may still
  // be on its way to the server.
  Grant(*purchase, onProductGive);
  co_return true;
}

void IAPController::Grant(const StorePurchase& purchase, const Action& onProductGive) {
  // If the game ended after saving but before confirming, the transaction is found here. The
  // product is then not given again, but the confirmation below still runs.
  if (!Saved::Shop()->HasTransaction(purchase.TransactionId)) {
    ProductGive(purchase, onProductGive);
    Report("payment", purchase.ProductId, {{"payment_num", 1}, {"order_id", IAPManager::GetProductOrderId(purchase)}});
  }
  StartRoutine("Confirm " + purchase.TransactionId, ConfirmOnceSaved(purchase));  // only once per purchase
}

// Until it is confirmed, the store reports the purchase again at each start.
Task<> IAPController::ConfirmOnceSaved(StorePurchase purchase) {
  // The purchase is held by value, since the caller's object may be gone before the server has the
  // save.
  if (co_await SaveLoadFacade::UntilServerHas(Saved::Shop().Get())) IAPManager::Instance()->Confirm(purchase);
}

void IAPController::ProductGive(const StorePurchase& purchase, const Action& onProductGive) {
  int shopIndex = DataContainer::Instance()->GetShopIndex(purchase.ProductId);
  // Entered before the caller's action runs, so the payment is recorded even if that action fails.
  Saved::Shop()->AddPaidProduct(purchase.TransactionId, shopIndex);
  Saved::Mentoring()->AddMyPurchaseCount(1);
  CloudServicesManager::LogDesignEvent("Purchase:" + purchase.ProductId);
  // Guarded, so that an error in the action stops neither the window below nor the confirmation in
  // Grant.
  if (onProductGive) Log::Guard("IAPController", onProductGive);
  // Pending purchases can be granted while the game is still starting. They are in the save by now
  // and merely go without the window.
  if (!Initializer::HasInstance() || !Initializer::Instance()->IsInitialized) return;
  ContextOf<ReceiveItemWindowContext>()->SetReceiveProduct(ScriptLocalization::UI_ReceiveItem_Title::Purchase(),
                                                           shopIndex, true);
  UINavigation::Push(WindowName::ReceiveItem);
}

void IAPController::Report(const std::string& event, const std::string& sku, Json data) const {
  data["shop_id"] = DataContainer::Instance()->GetShopIndex(sku);
  data["payment_id"] = sku;
  // A SKU missing from Products is still reported, just without title, price and currency.
  if (auto product = Products.Find(sku)) {
    data["payment_name"] = product->Title;
    data["pay_amount"] = product->Price;
    data["currency_type"] = product->Currency;
  }
  EventAnalyticsManager::TrackEvent(event, data);
}
