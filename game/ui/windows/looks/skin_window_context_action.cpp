/*
 * Works out what the window's one button offers for the chosen skin, and carries it out.
 * RefreshActionButton shows Equip or Equipped for a skin the player has; for others it asks
 * WayToGet and fills in the price or the unlock text where that face needs one. The commands for
 * skins not yet owned fetch their row through SelectedRowWith, which works the face out again
 * first, so a press on an outdated face does nothing. EquipSkin relies on the face already shown.
 */
#include "game/app/scenes/scene_control.h"
#include "game/cafe/looks/wardrobe.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/data/tables/product_id.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/looks/sale_text.h"
#include "game/ui/windows/looks/skin_window_context.h"
#include "game/ui/windows/managers/shop_gacha_window_context.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "texts/UI.h"

using DataTable::SkinAcquisitionType;

namespace {
Item PriceOf(const DataTable::Skin& skin) { return Item(ItemType::Gem, skin.GemPrice); }

// The product that sells the skin, or 0.
int ProductOf(const DataTable::Skin& skin) {
  // For a seasonal skin AcquisitionTypeParam holds the season, so its product has to come from
  // ShopSellByDateIndex. For a package the param is the product itself.
  if (skin.AcquisitionType == SkinAcquisitionType::SeasonalEvent) return skin.ShopSellByDateIndex;
  return skin.AcquisitionType == SkinAcquisitionType::Package ? skin.AcquisitionTypeParam : 0;
}

// For a skin that the player does not have.
SkinButtonStatus WayToGet(const DataTable::Skin& skin) {
  bool isOfSeason = skin.AcquisitionType == SkinAcquisitionType::SeasonalEvent;
  if (skin.AcquisitionType == SkinAcquisitionType::Gacha) return SkinButtonStatus::GoGetIt;
  if (!isOfSeason && skin.AcquisitionType != SkinAcquisitionType::Package) return SkinButtonStatus::Locked;
  auto& shop = GameLogic::Shop();
  // Asked before the sale condition and the dates, so a product already waiting in storage still
  // leads to the shop after its sale has ended.
  if (shop.IsWaitingInStorage(ProductOf(skin))) return SkinButtonStatus::GoToShop;  // the storage is in the shop
  if (ProductOf(skin) != 0 && !shop.GetIsSaleConditionMet(ProductOf(skin))) return SkinButtonStatus::Locked;
  // A ShopSellByDateIndex of 0 means that no dates limit the sale. A package skin with product 40
  // and index 0 thus leads to the shop as soon as the sale condition of 40 is met.
  if (skin.ShopSellByDateIndex == 0 || shop.IsSellingNowByDate(skin.ShopSellByDateIndex))
    return isOfSeason && skin.IsFreeRewardInSeason ? SkinButtonStatus::GoGetIt : SkinButtonStatus::GoToShop;
  // Reached only when the skin has sale dates and today is outside them. Gems are then the one way
  // left, if the row allows it.
  return skin.CanPurchaseAfterSellDate ? SkinButtonStatus::Purchase : SkinButtonStatus::Locked;
}

int YearOfSeason(int season) {
  auto dates = GameLogic::SeasonalEvent().SeasonalEventDict.Find(season);
  // A season without known dates falls back to the current year, so the text still has a year to
  // show.
  return (dates ? dates->StartDateTime : Clock::UtcNow()).Year();
}

// The cafe whose pass gives this package to players who finish in time. The shop only sells it after that.
int CafeOfPassPresent(int product) {
  for (auto& [cafe, row] : DataContainer::Instance()->CafeDict)
    if (ProductId::GetCafePassSpecialPackageShopIndex(cafe) == product) return cafe;
  // No cafe matched. The caller tests the result as a condition, so 0 sends it on to the ordinary
  // package texts.
  return 0;
}

// Whether the skin is in the paid half of the cafe's pass, and that pass is on sale.
bool IsInGoldenPassOnSale(const DataTable::Skin& skin, int cafe) {
  auto pass = DataContainer::Instance()->ShopDict.Find(ProductId::GetCafePassPackageShopIndex(cafe));
  return pass && pass->IsSaleConditionMet() && std::ranges::any_of(pass->RewardItems, [&](auto& reward) {
           return reward.ItemType == ItemType::Skin && reward.Id == skin.Index;
         });
}

std::string HowToUnlock(const DataTable::Skin& skin) {
  int param = skin.AcquisitionTypeParam;
  // Returns before the lookup below, which builds its key from the name of the acquisition type.
  if (skin.AcquisitionType == SkinAcquisitionType::None) return ScriptLocalization::UI::Locked();
  auto text = Localization::Text("UI/Skin/AcquisitionType/" + EnumName(skin.AcquisitionType));
  switch (skin.AcquisitionType) {
    case SkinAcquisitionType::Package:
      // The pass is tested before the sale condition, so a pass present is explained by finishing
      // the pass and not by what its later sale waits for. Only a package that waits for nothing
      // is named as the product to buy.
      if (int cafe = CafeOfPassPresent(param))
        return WithCafe(ScriptLocalization::UI_Skin_AcquisitionType::CafePass(), cafe);
      if (auto missing = WhatSaleWaitsFor(param); !missing.empty()) return missing;
      return Localization::Fill(text, {{LocalizeParams::Package, ShopProductNameOf(param)}});
    case SkinAcquisitionType::CafePass:
      // While the paid pass that holds this skin is on sale, the text names that product in the
      // words used for packages. Otherwise it names only the cafe.
      if (!IsInGoldenPassOnSale(skin, param)) return WithCafe(text, param);
      return Localization::Fill(
          ScriptLocalization::UI_Skin_AcquisitionType::Package(),
          {{LocalizeParams::Package, ShopProductNameOf(ProductId::GetCafePassPackageShopIndex(param))}});
    case SkinAcquisitionType::Remodeling:
      return WithCafe(text, param);
    case SkinAcquisitionType::SeasonalEvent:
      return Localization::Fill(text, {{LocalizeParams::Season, SeasonNameOf(param)},
                                       {LocalizeParams::Year, std::to_string(YearOfSeason(param))}});
    default:
      return WithValue(text, param);
  }
}

void EnterSeason(int season) {
  auto& seasons = GameLogic::SeasonalEvent();
  // A season that is not running now is ignored before any window closes, so the player stays
  // where they are.
  if (std::ranges::count(seasons.GetValidCurrentSeasonIndexes(), season) == 0) return;
  UINavigation::PopWhile(WindowName::FocusMode);
  seasons.SetCurrentEnteredSeasonIndex(season);
  SceneControl::ChangeToSeasonalEventScene(season);
}

void OpenInteriorDraw() {
  UINavigation::PopWhile(WindowName::FocusMode);
  ShopGachaWindowContext::Open(GachaCategory::InteriorGacha);
}
}  // namespace

void SkinWindowContext::RefreshActionButton() {
  // Index 0, the start value of _selectedSkinIndex, counts as owned. It can be Equip or Equipped,
  // but never reaches the table lookup below.
  if (_selectedSkinIndex == 0 || GameLogic::Skin().HasSkin(_selectedSkinIndex)) {
    bool isWorn = Wardrobe::IsSkinEquipped(_target.Preview.Get(), _selectedSkinIndex, _target.TypeIndex);
    SelectedObjectButtonStatus.Set(isWorn ? SkinButtonStatus::Equipped : SkinButtonStatus::Equip);
    return;
  }
  auto& skin = DataContainer::Instance()->SkinDict.at(_selectedSkinIndex);
  auto face = WayToGet(skin);
  SelectedObjectButtonStatus.Set(face);
  // Each text is written only for the face that needs it. Under other faces it keeps what an
  // earlier skin left there, so read it together with the status.
  if (face == SkinButtonStatus::Purchase) PurchaseCost.Set(PriceOf(skin).ToWithIconString());
  if (face == SkinButtonStatus::Locked) UnlockInfoText.Set(HowToUnlock(skin));
}

const DataTable::Skin* SkinWindowContext::SelectedRowWith(SkinButtonStatus face) {
  if (!HasSelection.Get()) return nullptr;
  RefreshActionButton();  // a sale may have ended meanwhile
  // If the dates ran out while the button said GoToShop, the face may now be Purchase. GoToShop
  // then gets no row, and the button already shows the new offer for the next press.
  if (SelectedObjectButtonStatus.Get() != face) return nullptr;
  return DataContainer::Instance()->SkinDict.Find(_selectedSkinIndex);
}

void SkinWindowContext::EquipSkin() {
  if (!HasSelection.Get() || !_target.Preview || SelectedObjectButtonStatus.Get() != SkinButtonStatus::Equip) return;
  // Stored before the refresh, so whatever the refresh reads back is already the new skin.
  _target.Preview->StoreSkin(_selectedSkinIndex, _target.TypeIndex);
  _target.Preview->Object().Call("TriggerParticleEffect");
  RefreshSkinCells();
}

void SkinWindowContext::PurchaseSkinWithGem() {
  auto skin = SelectedRowWith(SkinButtonStatus::Purchase);
  // Payment comes first: if TryPay refuses, no skin is added and no window opens.
  if (!skin || !ContextControl::TryPay(PriceOf(*skin), ItemChangeReason::Skin)) return;
  Item bought(ItemType::Skin, 1, skin->Index);
  Item::AddItem(bought, ItemChangeReason::Skin);  // a new skin refreshes the cells
  ReceiveItemWindowContext::Open(ScriptLocalization::UI_ReceiveItem_Title::Purchase(), {bought});
}

void SkinWindowContext::GoToShop() {
  if (auto skin = SelectedRowWith(SkinButtonStatus::GoToShop)) ShopDetailWindowContext::Open(ProductOf(*skin));
}

void SkinWindowContext::GoGetIt() {
  auto skin = SelectedRowWith(SkinButtonStatus::GoGetIt);
  if (!skin) return;
  // WayToGet gives GoGetIt only to draw skins and to free rewards of a season, so in the other
  // branch the param is a season.
  if (skin->AcquisitionType == SkinAcquisitionType::Gacha)
    OpenInteriorDraw();
  else
    EnterSeason(skin->AcquisitionTypeParam);
}

void SkinWindowContext::ClickMascotSalePromotionButton() { ShopDetailWindowContext::Open(ProductId::Mascot); }
