/*
 * Runs the large view of a single product, from opening it to handling the result of a purchase.
 * Open leads to the storeroom or fills the view through SetProductData, which also starts a clock
 * that updates the price, the countdowns and the buy button. The button's state is derived anew
 * from the product and the shop logic each time, and a tap derives it once more before Buy starts.
 * Products that were viewed are remembered in _watchedProducts and are the first choice for
 * recommendations. _product is null until the first SetProductData and then points into the
 * product table.
 */
#include "game/ui/windows/shop/shop_detail_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/shop/shop_package_timeline.h"
#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/utilities.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/shop/passes_elsewhere.h"
#include "game/ui/windows/shop/purchase.h"
#include "game/ui/windows/shop/shop_storage_window_context.h"
#include "game/ui/windows/shop/shop_window_context.h"
#include "texts/Shop.h"

FIELDS(ShopDetailWindowContext, Product, OnProductShown, HasPackageTimeline, HasPrice, PurchaseButtonText,
       PurchaseButtonColor, IsRefundInfoActive, RecommendProducts, RecommendScrollSnapResetTrigger, OnClickBuy,
       OnClickRefundInfo, PressEscapeButton)

namespace {

// The most that SeenBefore returns, but only the number to fill up to in DrawRecommendations,
// which can return more.
constexpr size_t RecommendCount = 3;

// A purchase may end the offer. The product then counts as sold out, not as off sale.
BuyButtonState StateOf(const DataTable::Shop& product) {
  // A sold-out product waits for its reset only if it is still on sale then: a weekly offer that
  // has ended counts as purchased, although its limit would come back.
  bool isOnSale = product.GetIsSale(), comesBack = ShopCellContext::TimeUntilRefill(product).has_value();
  if (GameLogic::Shop().GetIsSoldOut(product.Index))
    return isOnSale && comesBack ? BuyButtonState::WaitForReset : BuyButtonState::Purchased;
  if (!isOnSale) return BuyButtonState::IsNotSale;
  // A limit of 0 means that it can be bought any number of times.
  return product.BuyLimit == 0 ? BuyButtonState::Buy : BuyButtonState::BuyLimited;
}

bool CanBuy(BuyButtonState state) { return state == BuyButtonState::Buy || state == BuyButtonState::BuyLimited; }

// Gems only if there is nothing else.
ShopSubCategory DrawSubCategory(const std::vector<const DataTable::Shop*>& products) {
  // Each sub-category is listed once, so having many products does not raise its chance of being
  // drawn.
  std::vector<ShopSubCategory> kinds;
  for (auto product : products)
    if (product->SubCategory != ShopSubCategory::Gem && !std::ranges::count(kinds, product->SubCategory))
      kinds.push_back(product->SubCategory);
  return kinds.empty() ? ShopSubCategory::Gem : AnyOf(kinds);
}

}  // namespace

void ShopDetailWindowContext::Open(int shopIndex) {
  if (GameLogic::Shop().IsWaitingInStorage(shopIndex)) {
    ShopStorageWindowContext::Open();
    return;
  }
  auto& product = DataContainer::Instance()->ShopDict.at(shopIndex);
  // Asked before the shop is opened, since that can change the current window. If the details are
  // already showing, only the product is exchanged and no second window is pushed.
  bool isOpen = UINavigation::IsCurrent(WindowName::ShopDetail);
  if (!isOpen) ShopWindowContext::Open();
  // The product is set before the push, so the window has its contents when it appears.
  ContextOf<ShopDetailWindowContext>()->SetProductData(product);
  if (!isOpen) UINavigation::Push(WindowName::ShopDetail, {.KeepsBeforeInteractable = true});
}

void ShopDetailWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(RecommendProducts);
  DisposePart(Product);
}

void ShopDetailWindowContext::SetProductData(const DataTable::Shop& product) {
  _product = &product;
  // The cell is made once and later given new data, so Product keeps pointing to the same object.
  if (Product.Get())
    Product.Get()->SetProductData(product);
  else
    Product.Set(Make<ShopCellContext>(product));
  HasPackageTimeline.Set(ObjectFactory::CreateShopPackageTimelinePrefab(product.Index, WindowName::ShopDetail));
  auto picture = ObjectFactory::GetShopPackageSprite(product.Index);
  // The picture is left empty if there is an animated scene. This comes after the cell has its
  // data, so it overrides any picture the cell chose itself.
  Product.Get()->ProductSprite.Set(HasPackageTimeline.Get() ? Picture() : picture);
  RefreshRecommends();
  OnProductShown.Raise();

  // Without this, each change of product would leave another clock running.
  StopRoutine(_clock);
  _clock = EverySecond([this] {
    Product.Get()->RefreshPrice();
    Product.Get()->RefreshTimes();
    RefreshBuyButtonState();
  });
  // Removing the product before inserting it keeps the list free of duplicates: viewing A, B and A
  // again leaves A, B.
  std::erase(_watchedProducts, &product);
  _watchedProducts.insert(_watchedProducts.begin(), &product);
}

void ShopDetailWindowContext::OnDequeueing() {
  StopRoutine(_clock);
  IsRefundInfoActive.Set(false);
}

// Going back first closes the refund note if it is open. Otherwise it leads to the shop page of
// the product's category, even if the details were opened from elsewhere.
void ShopDetailWindowContext::PressEscapeButton() {
  if (IsRefundInfoActive.Get())
    IsRefundInfoActive.Set(false);
  else if (_product)
    ShopWindowContext::Open(_product->Category);
  else
    UINavigation::Pop();
}

// ---- buying

void ShopDetailWindowContext::RefreshBuyButtonState() {
  namespace Texts = ScriptLocalization::Shop_Button;
  _state = StateOf(*_product);
  PurchaseButtonColor.Set(Utilities::ColorFromHex(CanBuy(_state) ? "#1aa866" : "#d9d9d9"));
  // False only for a product that is used up or off sale and does not wait in the storeroom.
  HasPrice.Set(CanBuy(_state) || _state == BuyButtonState::WaitForReset ||
               GameLogic::Shop().IsWaitingInStorage(_product->Index));
  // Used only in the BuyLimited case: a limit of 3 and one purchase give "(2/3)". Without a limit
  // the number has no meaning.
  int left = _product->BuyLimit - GameLogic::Shop().GetPurchaseCount(_product->Index);
  switch (_state) {
    case BuyButtonState::Buy:
      PurchaseButtonText.Set(Texts::Purchase());
      break;
    case BuyButtonState::BuyLimited:
      PurchaseButtonText.Set(fmt::format("{} ({}/{})", Texts::Purchase(), left, _product->BuyLimit));
      break;
    case BuyButtonState::WaitForReset:
      RefreshWaitForResetButtonText();
      break;
    case BuyButtonState::Purchased:
      PurchaseButtonText.Set(Texts::SoldOut());
      break;
    case BuyButtonState::IsNotSale:
      PurchaseButtonText.Set(Texts::EndOfPurchase());
      break;
  }
}

void ShopDetailWindowContext::RefreshWaitForResetButtonText() {
  // If there is no refill time any more when it is asked for again, the countdown shows zero.
  auto left = ShopCellContext::TimeUntilRefill(*_product).value_or(TimeSpan());
  PurchaseButtonText.Set(DateTimeUtil::ToFormattedTime_ddhhmmss(DateTimeUtil::WholeSeconds(left), ":"));
}

void ShopDetailWindowContext::OnClickBuy() {
  if (!_product) return;
  // The state may date from the last tick of the clock, and the offer may have ended since.
  RefreshBuyButtonState();
  if (CanBuy(_state) && !_buying) _buying = StartRoutine(Buy());
}

Task<> ShopDetailWindowContext::Buy() {
  // The player may switch to another product while the purchase waits, which changes _product. The
  // reference keeps the result with the product that was bought.
  auto& product = *_product;
  HandleBuyProductResult(co_await Purchase(product.Index), product);
}

void ShopDetailWindowContext::HandleBuyProductResult(BuyProductResult result, const DataTable::Shop& product) {
  // A failed purchase leaves the view as it is. The other results refresh it, but the items are
  // shown only on success.
  if (result == BuyProductResult::Failed) return;
  RefreshBuyButtonState();
  RefreshRecommends();  // buying a permanent benefit takes the temporary one off sale
  ContextOf<ShopWindowContext>()->Refresh();
  if (result == BuyProductResult::Success) ShopCellContext::ShowPurchased(product.RewardItems);
}

// ---- recommendations

void ShopDetailWindowContext::RefreshRecommends() {
  // It is all or nothing: with only two products seen before, both are dropped and a new set is
  // drawn.
  auto products = SeenBefore();
  if (products.size() < RecommendCount) products = DrawRecommendations();
  DisposeAll(RecommendProducts);
  for (auto product : products) {
    auto cell = Make<ShopCellContext>(*product, true);
    // Set after the cell is made, so that the icon replaces any picture from its own refresh.
    cell->ProductSprite.Set(ObjectFactory::GetShopProductIconSprite(product->Index));
    RecommendProducts.Add(cell);
  }
  if (!products.empty()) After(NextFrame(), [this] { RecommendScrollSnapResetTrigger.Raise(); });
}

// Products no longer offered are skipped but stay in the list, so they can be recommended again if
// they return.
std::vector<const DataTable::Shop*> ShopDetailWindowContext::SeenBefore() const {
  std::vector<const DataTable::Shop*> products;
  for (auto product : _watchedProducts)
    if (products.size() < RecommendCount && product != _product && GameLogic::Shop().IsOffered(product->Index))
      products.push_back(product);
  return products;
}

// All products of one random sub-category. If there are too few, others are added.
std::vector<const DataTable::Shop*> ShopDetailWindowContext::DrawRecommendations() const {
  std::vector<const DataTable::Shop*> candidates, products, others;
  for (auto& [index, product] : DataContainer::Instance()->ShopDict)
    if (product.RecommendOrder != 0 && &product != _product && GameLogic::Shop().IsOffered(index) &&
        !IsPassOfElsewhere(product))
      candidates.push_back(&product);

  auto drawn = DrawSubCategory(candidates);
  // If the drawn sub-category has five products, all five are returned. If it has one, two random
  // others follow it. With too few candidates the result is shorter than RecommendCount, or empty.
  for (auto product : candidates) (product->SubCategory == drawn ? products : others).push_back(product);
  // The index settles equal orders, so the same products come out in the same sequence each time.
  std::ranges::sort(products, {}, [](auto product) { return std::pair(product->RecommendOrder, product->Index); });
  for (auto product : Shuffle(others))
    if (products.size() < RecommendCount) products.push_back(product);
  return products;
}
