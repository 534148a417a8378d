#pragma once

#include "game/logic/buff_logic.h"

// A buff that the player has, or could have.
class BuffCellContext : public Context {
 public:
  const ::BuffType BuffType;
  Property<bool> IsActive, IsActivatePermanently;
  Property<bool> HasBenefit;  // furniture is active from the start, but helps only once a set is whole
  Property<DateTime> Expiration;
  Property<bool> IsPermanentTextShowing;  // it can run out, but this player has it for good
  Property<std::string> TitleText, DescriptionText;

  explicit BuffCellContext(::BuffType type) : BuffType(type) {}
  void Initialize() override { Refresh(); }
  void Refresh();
};

// The buff's chip on the home screen: lit while it helps, with the time left. The tooltip explains it line by line.
class BuffContext : public Context {
 public:
  const ::BuffType BuffType;
  Property<Picture> BuffSprite;
  Property<bool> IsActive, HasBenefit, IsTooltipActive, IsActivatePermanently;
  Property<bool> IsPermanentTextHidden;
  Property<std::string> TitleText, DescriptionText;
  Property<DateTime> Expiration;
  Collection<BuffCellContext> SubBuffs;

  explicit BuffContext(::BuffType type) : BuffType(type) {}
  void Initialize() override;
  void Dispose() override;
  void RefreshBuff();
  void CloseTooltip();
};
