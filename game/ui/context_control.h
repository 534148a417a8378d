#pragma once

#include "game/data/items/app.h"
#include "game/data/items/item.h"

class ResourceItemTypeCellContext;
class UIWindow;

struct PhoneToast {
  AppType App{};
  std::string TitleTerm, MessageTerm;
  TextMap Parameters = {};  // of the message
  Action OnClick = {};
  std::function<bool()> IsNews = {};  // asked when the player can see it: if false, it is not shown any more
};

struct ConfirmPopup {
  static constexpr auto WarningColor = "#f14a3a";

  std::string Title, Text;
  std::string Confirm = {};  // empty: "OK"
  std::string Cancel = {};   // adds a second button; HasCancel alone adds a round one in the corner
  bool HasCancel = false;
  bool IsDeadEnd = false;  // nothing else opens after it
  bool Otherwise = false;  // the answer if it is closed without a button, such as by the back key
  std::string TitleColor = "#000000", ConfirmColor = "#0ba860";
};

ENUM(GuideCanvas, Master, InGame, Phone)

// A view-model that handles the back key even during stories, and the phone's main button. To change only what the back
// key does, override WindowContext::OnBack.
struct ICustomBackButton {
  virtual ~ICustomBackButton() = default;
  static std::shared_ptr<ICustomBackButton> Of(const UIWindow& window);  // or none
  virtual void OnBackRequested() = 0;
};

// What any feature can say to the player: toasts, tooltips, questions. Also handles the phone's back button.
namespace ContextControl {

void InitiateBackButtonChecker();

void ToastSystemMessage(const std::string& text);
void ToastSystemMessageAsTerm(const std::string& term);
// Phone toasts wait until the player is at home and can see them.
void ToastPhoneMessage(const PhoneToast& toast);
void ToastPhoneMessage(const Picture& picture, const std::string& title, const std::string& message, Action onClick,
                       std::function<bool()> isNews = {});
Answer<bool> OpenConfirmPopup(const ConfirmPopup& popup);  // true: confirmed. Never answers after a dead end
void OpenNotEnoughPopup(const Item& cost);                 // the reaction to a price that the player cannot pay

// If the player has too little, both open that popup and return false.
bool CheckEnough(const Item& price);
bool TryPay(const Item& price, ItemChangeReason reason);
bool CheckShopOpen();  // if not, a toast says when it opens

void OpenTooltip(SceneObject& target, const std::vector<std::string>& texts, std::optional<Rgba> color = {});
void OpenTooltipWithTerm(SceneObject& target, const std::vector<std::string>& terms, std::optional<Rgba> color = {});

// Counters of the visible windows: rewards fly to the one that was shown last.
void AddTrackingResourceItemType(ResourceItemTypeCellContext& counter);
void RemoveTrackingResourceItemType(ResourceItemTypeCellContext& counter);
vec3 GetTrackingResourceIconPosition(ItemType type);

// A pulsing ring that points at something, for `seconds`, or until all rings are removed. `place` is on the screen, or
// in the cafe for `InGame`.
SceneObject* CreateHighlightGuide(vec3 place, GuideCanvas canvas = GuideCanvas::Master, double seconds = 0);
SceneObject* PointAt(SceneObject& element, double seconds = 0);  // of a window
void DestroyAllHighlightGuide();
int HighlightGuideCount();

}  // namespace ContextControl
