#pragma once

#include "game/data/items/content.h"
#include "game/logic/time_manager.h"
#include "game/ui/ad_button_context.h"
#include "game/ui/context_control.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "texts/UI.h"

class FocusableObject;

ENUM(ShortCutType, CoinNotEnough, MouseCoinNotEnough)

// An option on the sheet, such as an ad or a ticket.
struct ShortCut {
  static constexpr auto Green = "#01704a", Blue = "#3870ef", White = "#ffffff";

  Picture Icon;
  std::string Title, Description;
  std::string ButtonText = ScriptLocalization::UI_Shortcut_Button::Shortcut();
  std::string ButtonColor = Green;
  bool IsAdButton = false;
  Action OnClick;
  std::string DesignEvent = {};
};

class ShortCutCellContext : public Context {
 public:
  Property<Picture> IconSprite;
  Property<std::string> Title, Description, ButtonText;
  Property<Rgba> ButtonColor;
  Property<bool> IsAdButton;
  Property<std::shared_ptr<AdButtonContext>> AdButton;

  explicit ShortCutCellContext(ShortCut way);
  void Initialize() override;
  void Dispose() override;
  void OnClickButton();

 private:
  ShortCut _way;
};

// Lets the player choose how many tickets of one size to use.
class ShortCutMultiCountUseContext : public Context {
 public:
  Property<std::string> Title, AmountText, Description, AmountRatioText;
  Property<Picture> Icon;
  Property<int> MaxAmountValue, AmountValue;

  void Initialize() override;
  void SetContext(ItemType ticketType, int size, std::function<void(int amount)> use);

  void OnSliderChanged(float value);
  void IncreaseAmount() { OnSliderChanged(AmountValue.Get() + 1.f); }
  void DecreaseAmount() { OnSliderChanged(AmountValue.Get() - 1.f); }
  void PressUseButton();
  void RefreshTexts();

 private:
  Item _ticket;
  std::function<void(int amount)> _use;
};

// The sheet of options for a player who is short of coins or cheese, or who wants to skip a wait.
class ShortCutWindowContext : public WindowContext, public ICustomBackButton {
 public:
  Property<std::string> Title, Description;
  Property<Picture> HeaderImage;
  Property<bool> IsTitleActive;
  Collection<ShortCutCellContext> Cells;
  Property<bool> IsMultiCountUsePopupActive;
  Property<std::shared_ptr<ShortCutMultiCountUseContext>> ShortCutMultiCountUse;

  // False: there are no options, as before the cafe earns that currency, or the player is still in the first cafe.
  static bool Open(ShortCutType type, bool isTitleActive = true);
  // `onTimeSkip` runs when the wait was shortened.
  static void OpenTimeSkip(SkippableContent content, const std::string& title, const Picture& headerImage,
                           Action onTimeSkip = {});

  // These only fill the sheet.
  bool SetShortcut(ShortCutType type, bool isTitleActive);
  void SetTimeSkipShortCut(SkippableContent content, const std::string& title, const Picture& headerImage,
                           Action onTimeSkip = {});

  void Initialize() override;
  void Dispose() override;
  void OnBackRequested() override;
  void PressCancel();

 protected:
  void OnShowing() override;
  void OnHiding() override { StopRoutine(_clock); }

 private:
  void BeginSheet(const std::string& title, const std::string& description, const Picture& headerImage);
  void FillCoinSheet();
  void FillMouseCoinSheet();
  void CountTowardsPromotion(ShortCutType type);

  // Each adds its cells if that option is available. `sheet` is the prefix of the design events.
  void Add(ShortCut way);
  void AddDutchTower(const std::string& sheet);
  void AddBox(ContentType box, const std::string& sprite, const std::string& terms, const std::string& designEvent);
  void AddIncomeAd(ItemType currency, const std::string& sheet);
  void AddAd(const std::string& title, const std::string& text, int watched, Action watch, const std::string& sheet);
  bool AddTickets(ItemType type, std::span<const int> sizes, const std::function<void(int size, int amount)>& use,
                  const std::string& sheet);
  void AddIncomeTicketsOrShop(ItemType currency, const std::string& sheet);
  void AddOffer(ItemType currency, const std::vector<int>& products, const std::string& sheet);

  void TapOnFloor(FocusableObject* thing);
  Task<> GrantIncomeAfterAd(ItemType currency);
  Task<> SkipTimeAfterAd(SkippableContent content, Action onTimeSkip);
  Task<> SkipTimeWithTickets(SkippableContent content, int minutes, int amount, Action onTimeSkip);

  std::weak_ptr<ShortCutCellContext> _dutchTower;  // while the sheet lists it
  Routine _clock;
  int _coinShortCutWatchedCountInSession = 0, _mouseCoinShortCutWatchedCountInSession = 0;
};

// A counter of coins or cheese with a plus: it leads to the sheet.
class AddableResourceItemTypeCellContext : public ResourceItemTypeCellContext {
 public:
  using ResourceItemTypeCellContext::ResourceItemTypeCellContext;
  void OnClick(SceneObject& button) override;
};
