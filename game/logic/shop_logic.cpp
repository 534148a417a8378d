// The shop's catalogue: what is for sale, promotions, the barista and the daily gems.
#include "game/logic/shop_logic.h"

#include "game/app/services/iap_controller.h"
#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/time_manager.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/backend_manager.h"
#include "texts/Shop.h"
#include "texts/UI.h"

namespace {

using TimerKey = TimeDataModel::TimerKey;

// This limits two separate counts, the calendar days since the month left the storage and the days
// already paid, and the daily gems stop as soon as either one reaches it.
constexpr int DaysOfDailyGems = DateTimeUtil::Constant::PaidMonth.count();

const DataTable::Shop* Product(int shopIndex) { return DataContainer::Instance()->ShopDict.Find(shopIndex); }
const CountDownTimeModel* BaristaTimer() { return Saved::Times()->CountDownTimeModelDict.Find(TimerKey::Barista); }

// Counts changes of the local date, not spans of 24 hours. It gives 0 on the same day, so callers
// add 1 to number the first day as day 1.
int LocalDaysSince(DateTime date) { return DateTimeUtil::LocalDaysBetween(date, ServerClock::DateTimeUtcNow()); }

}  // namespace

ShopLogic::ShopLogic() {
  ReadCalendar();
  // The charts can be fetched again while the shop exists, so the dates read above are replaced
  // each time.
  Listen(BackendManager::Instance()->OnChartsFetched, &ShopLogic::ReadCalendar);
  // A daily reset that passed while the game was closed raises no event here, so the day's gems
  // are checked once at the start as well.
  UpdateProductStatus();
  Listen(TimeManager::Instance()->OnDailyReset, &ShopLogic::OnDailyReset);
  // The store may have delivered a purchase after the last session ended.
  After(NextFrame(), [this] { CheckPromotionDeleteConditionMet(); });
}

void ShopLogic::ReadCalendar() {
  try {
    auto chart = BackendManager::GetChartName(ChartName::ShopSellByDate);
    // If this throws, the assignment does not happen and the earlier dates stay. When there are
    // none yet, the dictionary is empty and products count as having no sale dates.
    ShopSellByDateDict = DataContainer::Instance()->GetChart<DataTable::ShopSellByDate>(chart);
  } catch (const std::exception& error) {  // the shop opens anyway
    Log::Warning("[ShopLogic] {}", error.what());
  }
}

// ---- what the player has bought

int ShopLogic::GetPurchaseCount(int shopIndex) {
  auto product = Product(shopIndex);
  // For a product that resets by season, Group is the season index. The answer is a bool, so the
  // count is 0 or 1 and follows the season's record instead of the shop's purchases.
  if (product && product->ResetType == DataTable::ShopResetType::Season)
    return GameLogic::SeasonalEvent().IsSeasonalEventPaidPassPurchased(product->Group);
  return Saved::Shop()->GetPurchaseCount(shopIndex);
}

bool ShopLogic::IsPurchasedAndReceived(int shopIndex) { return Saved::Shop()->IsPurchasedAndReceived(shopIndex); }

bool ShopLogic::GetIsSoldOut(int shopIndex) {
  auto product = Product(shopIndex);
  // A BuyLimit of 0 means no limit. With a limit of 1, the first counted purchase already sells
  // the product out. An index without a row is never sold out.
  return product && product->BuyLimit != 0 && GetPurchaseCount(shopIndex) >= product->BuyLimit;
}

bool ShopLogic::IsWaitingInStorage(int shopIndex) {
  using enum DataTable::ShopResetType;
  // Sold out but not received means that it is paid and still packed. This test also ensures that
  // the row exists, because the next line reads it without a null check.
  if (!GetIsSoldOut(shopIndex) || IsPurchasedAndReceived(shopIndex)) return false;
  auto reset = Product(shopIndex)->ResetType;
  // Under other reset types the limit is not a one-time one, so a sold-out product is not shown as
  // waiting.
  return reset == None || reset == Season;
}

// ---- what is for sale

bool ShopLogic::IsOpen() { return GameLogic::Content().IsContentUnlocked(ContentType::Shop); }

bool ShopLogic::IsKnown() {
  return IsOpen() &&
         (Saved::Stories()->HasWatchedMainStory(StoryId::Shop) || Saved::Shop()->PurchaseModelDict.Count() > 0);
}

bool ShopLogic::IsFreeToday(int shopIndex) {
  bool isPresent = shopIndex == ProductId::FreeGem || shopIndex == ProductId::DailyGift;
  return isPresent && IsOffered(shopIndex) && !IsPurchased(shopIndex);
}

bool ShopLogic::HasPresent() {
  return IsOpen() && (HasStorageProduct() || IsFreeToday(ProductId::FreeGem) || IsFreeToday(ProductId::DailyGift));
}

bool ShopLogic::GetIsSale(int shopIndex) {
  auto product = Product(shopIndex);
  return product && product->GetIsSale();
}

bool ShopLogic::GetIsSaleConditionMet(int shopIndex) {
  auto product = Product(shopIndex);
  return product && product->IsSaleConditionMet();
}

bool ShopLogic::ShopProductHasSellByDate(int shopIndex) { return ShopSellByDateDict.contains(shopIndex); }

bool ShopLogic::IsSellingNowByDate(int shopIndex) {
  auto dates = ShopSellByDateDict.Find(shopIndex);
  // Only products with a row in the chart are bound to dates.
  if (!dates) return true;
  auto now = ServerClock::DateTimePstNow();
  // Both ends belong to the sale. The dates are compared with Pacific time, so the player's time
  // zone has no effect.
  return dates->SaleStartDateTime <= now && now <= dates->SaleEndDateTime;
}

TimeSpan ShopLogic::GetRemainSellByDate(int shopIndex) {
  auto dates = ShopSellByDateDict.Find(shopIndex);
  if (!dates) return TimeSpan::max();
  // Only the end date counts, and a finished sale gives zero. For a sale that starts in 2 days and
  // ends in 5, this returns 5 days.
  return std::max(TimeSpan::zero(), dates->SaleEndDateTime - ServerClock::DateTimePstNow());
}

const DataTable::ShopPromotion* ShopLogic::GetDiscount(int shopIndex) {
  auto product = Product(shopIndex);
  auto promotion = DataContainer::Instance()->ShopPromotionDict.Find(shopIndex);
  if (!product || !product->HasSKU() || !promotion || !promotion->HasSKU()) return nullptr;
  // The condition covers both tests: the promotion's row applies if it is a lasting discount or if
  // the player's promotion is still running.
  return promotion->AlwaysDiscount || IsInPromotion(shopIndex) ? promotion : nullptr;
}

std::string ShopLogic::GetStoreProduct(int shopIndex) {
  // The discounted offer is a separate product at the store, so the id must change along with the
  // price shown.
  if (auto discount = GetDiscount(shopIndex)) return discount->GetSKU();
  auto product = Product(shopIndex);
  return product ? product->GetSKU() : "";
}

std::string ShopLogic::GetLocalizedPrice(int shopIndex) {
  auto product = Product(shopIndex);
  if (!product) return "";
  // This comes before any price, since a product that is already paid for must lead to the storage
  // and not to another purchase.
  if (IsWaitingInStorage(shopIndex)) return ScriptLocalization::Shop_Title::Storage();
  if (product->HasSKU()) return GetStorePrice(GetStoreProduct(shopIndex));
  return product->PriceItem ? product->PriceItem->ToWithIconString() : ScriptLocalization::UI::Free();
}

std::string ShopLogic::GetUsualPrice(int shopIndex) {
  auto product = Product(shopIndex);
  return product ? GetStorePrice(product->GetSKU()) : "";
}

std::string ShopLogic::GetStorePrice(const std::string& storeProduct) {
  auto product = IAPController::Instance()->Products.Find(storeProduct);
  return product ? product->PriceText : "";
}

// ---- the barista

bool ShopLogic::HasPermanentBarista() { return IsPurchasedAndReceived(ProductId::Barista3); }

// A permanent barista takes precedence, so a timer that is still running no longer counts. The
// timer can be missing, hence the null check before it is read.
bool ShopLogic::HasPeriodBarista() { return !HasPermanentBarista() && BaristaTimer() && !BaristaTimer()->IsTimeUp(); }

int ShopLogic::GetPeriodBaristaRemainSecond() { return BaristaTimer() ? BaristaTimer()->GetRemainSeconds() : 0; }

DateTime ShopLogic::GetPeriodBaristaExpireTime() { return HasPeriodBarista() ? BaristaTimer()->EndTime : DateTime(); }

// ---- promotions

void ShopLogic::AddPromotion(int shopIndex) {
  Saved::Shop()->AddPromotion(shopIndex);
  // A promotion whose end condition is already met is removed at once, before it can be listed.
  CheckPromotionDeleteConditionMet();
}

bool ShopLogic::IsInPromotion(int shopIndex) {
  auto promotion = Saved::Shop()->PromotionModelDict.Find(shopIndex);
  return promotion && !promotion->IsTimeUp();
}

std::vector<int> ShopLogic::GetShopPromotionIndices() {
  std::vector<int> indices;
  for (auto& promotion : Saved::Shop()->PromotionModelDict)
    if (!promotion.IsTimeUp() && DataContainer::Instance()->ShopPromotionDict.Find(promotion.ShopIndex))
      indices.push_back(promotion.ShopIndex);
  return indices;
}

std::vector<int> ShopLogic::GetShopFilteredPromotionIndices() {
  auto indices = GetShopPromotionIndices();
  // Hidden promotions stay in the save and their time goes on, so they can appear again if the
  // sale condition is met later.
  std::erase_if(indices, [this](int index) { return IsShopPromotionHideConditionMet(index); });
  return indices;
}

std::vector<int> ShopLogic::GetFilteredAndUnwatchedPromotionIndices() {
  auto indices = GetShopFilteredPromotionIndices();
  std::erase_if(indices, [](int index) {
    auto& parameters = Saved::Shop()->PromotionModelDict.Find(index)->IntParams;
    // The second parameter marks a promotion as watched when it is not 0. A list too short to hold
    // it counts as unwatched.
    return parameters.size() > 1 && parameters[1] != 0;
  });
  return indices;
}

int ShopLogic::GetShopPromotionRemainTime() {
  int longest = 0;
  // With promotions of 600 and 3600 seconds left, the result is 3600. Hidden ones are left out,
  // and an empty list gives 0.
  for (int index : GetShopFilteredPromotionIndices()) longest = std::max(longest, GetShopPromotionRemainTime(index));
  return longest;
}

int ShopLogic::GetShopPromotionRemainTime(int shopIndex) {
  auto promotion = Saved::Shop()->PromotionModelDict.Find(shopIndex);
  return promotion ? promotion->GetRemainSeconds() : 0;
}

void ShopLogic::CheckPromotionDeleteConditionMet() {
  // The loop runs over a separate list of indices, so ending a promotion does not disturb the
  // iteration. Promotions whose time is up are not in that list.
  for (int index : GetShopPromotionIndices()) {
    auto row = DataContainer::Instance()->ShopPromotionDict.Find(index);
    if (!row || !Product(index) || row->IsDeleteConditionMet()) Saved::Shop()->EndPromotion(index);
  }
}

void ShopLogic::OnContentUnlocked(ContentType content) {
  if (content == ContentType::TipBox) AddPromotion(ProductId::Growth3);
}

// ---- the daily gems

// Sends one post, no matter how many days have passed. The month begins when the product leaves the storage.
void ShopLogic::UpdateProductStatus() {
  if (!IsPurchasedAndReceived(ProductId::DailyGem)) return;
  // Allows one post per local day, however often this is called: at the start, at the daily reset
  // or by other code.
  if (LocalDaysSince(Saved::Times()->GetTimer(TimerKey::DailyGemLastGrantedTime)) < 1) return;
  auto& month = *Saved::Shop()->PurchaseModelDict.Find(ProductId::DailyGem);
  // A month received on the 1st is at day 4 on the 4th: 3 days have passed, plus 1.
  int day = LocalDaysSince(month.StorageGrantDate) + 1;
  if (month.IsStorageReceived() && day > DaysOfDailyGems) return;  // it may end on a 31st day, without gems
  if (month.DaysPaid >= DaysOfDailyGems) return;                   // a clock that leaps begins more days than there are
  month.DaysPaid++;
  month.Changed();
  GrantDailyGem(day);
  // Closes the day for the check above. Without it, the next call on the same day would pay again.
  Saved::Times()->SaveTimerNow(TimerKey::DailyGemLastGrantedTime);
}

// For a month that begins while another one is running: the player paid for them on different accounts or devices.
void ShopLogic::GrantRestOfDailyGems(const PurchaseModel& month) {
  // The larger count is used, so neither skipped days nor paid ones are given again. If the month
  // had 30 days, with 9 days passed and 8 paid, max(10, 8) would leave 20. Adding 1 excludes
  // today.
  int left = DaysOfDailyGems - std::max(LocalDaysSince(month.StorageGrantDate) + 1, month.DaysPaid);
  // A month still in the storage has not begun, so nothing is paid out for it here. Otherwise the
  // remaining days go out together in one post that carries the last day's number.
  if (month.IsStorageReceived() && left > 0) GrantDailyGem(DaysOfDailyGems, left);
}

void ShopLogic::GrantDailyGem(int dayNum, int days) {
  auto title = ScriptTerms::UI_DailyGem::Title;
  // The amount is the daily count times the days, so a single post can cover many days, while
  // dayNum only tells which day it stands for.
  Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost(
      PostDataModel::DailyGemPostId, title, title, ServerClock::DateTimeUtcNow() + PostDataModel::PresentsWait,
      {{EnumName(ItemType::Gem), 0, DataContainer::Instance()->Config.DailyGemCountForProduct * days}}, dayNum));
}
