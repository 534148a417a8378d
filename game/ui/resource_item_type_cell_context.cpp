/*
 * Keeps one resource counter in step with the save. While shown, it is registered with
 * ContextControl as a tracked counter; a change of the save arrives in OnAssetChanged, which reads
 * the amount anew instead of adding up differences. A second line of text, for roastery tickets
 * and for coin income on the home window, is also renewed every second. Hiding undoes the
 * registration and stops that timer.
 */
#include "game/ui/resource_item_type_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/data_container.h"
#include "game/logic/floor/sales.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/seasonal_event_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "texts/UI.h"

FIELDS(ResourceItemTypeCellContext, ImagePosition, ItemTypeSprite, Amount, AdditionalText, OnClick)

namespace {
// Both the timer in OnShowing and the text in RefreshAdditionalText depend on this, so they agree
// on which counters tell income.
bool TellsIncome(ItemType type, WindowName window) { return IsCoin(type) && window == WindowName::Home; }
}  // namespace

ResourceItemTypeCellContext::ResourceItemTypeCellContext(WindowName targetWindow, ItemType trackingItemType,
                                                         int itemIndex)
    : TrackingItemType(trackingItemType), _targetWindow(targetWindow), _itemIndex(itemIndex) {}

void ResourceItemTypeCellContext::Initialize() {
  InitializeAssetContext({_targetWindow});
  ItemTypeSprite.Set(ObjectFactory::GetItemTypeSprite(TrackingItemType, _itemIndex));
  if (UINavigation::ContainsWindow(_targetWindow)) OnShowing();  // made while its window is open
}

void ResourceItemTypeCellContext::OnShowing() {
  ContextControl::AddTrackingResourceItemType(*this);
  AssetContext::OnShowing();
  RefreshAdditionalText();
  // The remaining time of a ticket runs down without any change of the save, so events alone would
  // leave it stale.
  if (TrackingItemType == ItemType::RoasteryTicket || TellsIncome(TrackingItemType, _targetWindow))
    EverySecond([this] { RefreshAdditionalText(); });
}

// Must stay the mirror of OnShowing: a timer left running would be joined by a second one at the
// next showing.
void ResourceItemTypeCellContext::OnHiding() {
  ContextControl::RemoveTrackingResourceItemType(*this);
  AssetContext::OnHiding();
  StopRoutines();
}

// Coin, MouseCoin and Worker are read for the current cafe, so the same counter gives another
// number once the cafe changes.
std::string ResourceItemTypeCellContext::AmountText() const {
  auto resources = Saved::Resources();
  switch (TrackingItemType) {
    case ItemType::Coin:
      return Saved::CurrentCafe()->Coin.ToString();
    case ItemType::MouseCoin:
      return Saved::CurrentCafe()->MouseCoin.ToString();
    case ItemType::Cash:
      return std::to_string(resources->Cash);
    case ItemType::Gem:
      return std::to_string(resources->Gem());
    case ItemType::RoasteryTicket:
      // With 3 tickets and a mastery value of 5 this reads "3/5".
      return fmt::format("{}/{}", resources->RoasteryTicket, Saved::Masteries()->GetMasteryValue(MasteryId::Roastery));
    case ItemType::Worker:
      return std::to_string(Saved::Towers()->CalculateWorkerCount(Saved::Cafes()->CurrentCafeIndex));
    case ItemType::NormalGachaTicket:
      return std::to_string(resources->NormalGachaTicket);
    case ItemType::SpecialGachaTicket:
      return std::to_string(resources->SpecialGachaTicket);
    case ItemType::ManagerToken:
      return std::to_string(resources->ManagerToken);
    case ItemType::AdPoint:
      return std::to_string(resources->AdPoint);
    case ItemType::BeanPackPoint:
      return std::to_string(resources->BeanPackPoint);
    case ItemType::PrestigeToken:
      return std::to_string(resources->PrestigeToken);
    case ItemType::InteriorToken:
      return std::to_string(resources->InteriorToken);
    // Here _itemIndex is the key of the season. If the save has no such season, the text already
    // shown is returned, and setting it again changes nothing.
    case ItemType::SeasonalTicket: {
      auto season = Saved::Seasons()->SeasonalEventModelDict.Find(_itemIndex);
      return season ? std::to_string(season->SeasonalTicket) : Amount.Get();
    }
    // A kind without a case throws as soon as its amount is refreshed, so add the case before
    // putting a new kind in a bar.
    default:
      throw std::out_of_range(fmt::format("{} has no counter", EnumName(TrackingItemType)));
  }
}

void ResourceItemTypeCellContext::RefreshAsset() { Amount.Set(AmountText()); }

void ResourceItemTypeCellContext::RefreshAdditionalText() {
  if (TrackingItemType == ItemType::RoasteryTicket) {
    auto time = Saved::Resources()->GetRemainRoasteryTicketCoolTime();
    // An empty time clears the text, so no clock is left without a number.
    AdditionalText.Set(time.empty() ? "" : "<color=#016e47><sprite=\"Clock\" index=0 color=#016e47> " + time);
  } else if (TellsIncome(TrackingItemType, _targetWindow)) {
    auto text = fmt::format("+{}{}", Sales::PerSecond(TrackingItemType), ScriptLocalization::UI::Time_PerSec());
    // Removes the spaces of the translated unit too: "+12K / sec" becomes "+12K/sec".
    std::erase(text, ' ');
    AdditionalText.Set(text);
  }
}

void ResourceItemTypeCellContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  bool isIncome = type == ChangeEventType::Menu || type == ChangeEventType::ShowcaseLevel ||
                  type == ChangeEventType::TowerAdded || type == ChangeEventType::TowerLevelUp;
  // Shows new income at once instead of at the next tick. Away from the home window the call
  // changes nothing for coins. The amount below is refreshed whatever the type of change.
  if (isIncome && IsCoin(TrackingItemType)) RefreshAdditionalText();
  RefreshAsset();
}

// The text keys contain the enum's name, so renaming an ItemType value also means renaming its
// texts. Seasonal tickets have a separate pair of texts for each season index.
void ResourceItemTypeCellContext::OnClick(SceneObject& button) {
  auto name = EnumName(TrackingItemType);
  if (TrackingItemType == ItemType::SeasonalTicket)
    ContextControl::OpenTooltipWithTerm(button, {fmt::format("SeasonEvent/{}/{}", name, _itemIndex),
                                                 fmt::format("SeasonEvent/{}/{}/Description", name, _itemIndex)});
  else
    ContextControl::OpenTooltipWithTerm(button, {"Item/" + name, "Item/Description/" + name});
}

// The item index stays 0, so a seasonal ticket added here looks up season 0; make the counter
// directly for another one.
void AddCounters(Collection<ResourceItemTypeCellContext>& bar, WindowName window, const std::vector<ItemType>& types) {
  for (auto type : types) bar.Add(Make<ResourceItemTypeCellContext>(window, type));
}
