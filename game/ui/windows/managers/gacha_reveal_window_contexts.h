#pragma once

#include "game/ui/window_context.h"
#include "game/ui/windows/managers/manager_cell_context.h"

struct ManagerPick;

// The windows of a draw. They only show things: RandomPickManager opens, fills and closes them.

// How long a figure spins before the player sees who it is.
double RevealSecondsOf(int rarity);

// Stays above the whole draw: the box to open, the hints and the skip button.
class GachaBaseWindowContext : public WindowContext {
 public:
  Property<bool> IsSkipEnable, IsTapToOpen, IsTapToContinue;
  Property<std::string> BoxSkin;  // "Normal", "Rare" or "Interior"; empty: no box
  bool IsDelivering = false;      // then a tap anywhere skips

  void SetSkipEnable(bool isEnable);  // a story's draw is never skipped
  void SetTapToOpen(bool isShown) { IsTapToOpen.Set(isShown); }
  void SetTapToContinue(bool isShown) { IsTapToContinue.Set(isShown); }
  void PlayBox(const std::string& timeline, TimelineEnd end);

  void OnClickSkip();
  void OnTap();

 private:
  void OnShowing() override;
};

// Base of the two windows that show what was drawn as a live figure.
class GachaRevealWindowContext : public WindowContext {
 public:
  Property<bool> IsRevealed;  // the figure has stopped spinning
  Property<bool> IsReceiveToken;

 protected:
  void OnShowing() override;
  void OnHiding() override;
  void BeginReveal(double seconds, Action firstFrame);

 private:
  Task<> RevealRoutine(double seconds, Action firstFrame);
};

class ManagerGachaRevealWindowContext : public GachaRevealWindowContext {
 public:
  Property<std::shared_ptr<ManagerCellContext>> Manager;
  Property<std::string> ReceivedAmount, FlavorText;
  Property<bool> IsRenderManager;
  Property<bool> IsTapToContinue;  // for a manager given as a reward, without GachaBase above
  Event<> BronzeTrigger, SilverTrigger, GoldTrigger, PlatinumTrigger;
  Event<> ManagerTokenTrigger, ManagerExpTrigger;

  void SetManager(const ManagerPick& pick);
  void OnTap();

 private:
  void CountCards(const ManagerPick& pick);
};

class InteriorGachaRevealWindowContext : public GachaRevealWindowContext {
 public:
  Property<std::shared_ptr<ItemCellContext>> Skin;
  Property<std::string> SkinName, CategoryTypeName, ReceivedTokenAmount;
  Property<bool> IsRender;
  Event<> TimelineTrigger, TokenEffectTrigger, TokenEffectResetTrigger;

  void SetInfo(int skinIndex, const Item& addedReward);
};
