#pragma once

#include "game/ui/window_context.h"

// A button that gives a reward for watching an ad. If the player has removed ads, it shows for how long instead of the
// ad mark. Layouts: ad_button, or ad_mark on a button of your own.
class AdButtonContext : public WindowContext {
 public:
  Property<std::string> ButtonTerm;
  Property<std::string> AdRemoveText;  // "for good", or the time left
  Property<bool> IsAdRemoved;

  // The owner's action shows the ad and grants the reward.
  AdButtonContext(std::string buttonTerm, WindowName window, Action onButtonClicked);
  void Initialize() override;
  void Dispose() override;

  void OnButtonClicked();

 private:
  void OnShowing() override;
  void OnFocus() override;
  void OnHiding() override;
  void OnEverySecond();
  void SetAdRemoved(bool isRemoved);

  std::string _term;
  WindowName _windowName;
  Action _onButtonClicked;
};

ENUM(AdRemovalState, None, RemovedPermanently, RemovedTemporarily)

// Whether ads are removed, and until when, as of the last update.
class AdRemovalContext : public Context {
 public:
  Property<bool> IsAdRemoved;
  Property<::AdRemovalState> AdRemovalState;
  Property<DateTime> Expiration;  // of a temporary removal

  void Initialize() override { UpdateStatus(); }
  void UpdateStatus();
};
