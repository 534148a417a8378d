#pragma once

#include "game/ui/windows/home/home_part_context.h"

// Shown on the home screen while a cat waits for a special order.
class SpecialOrderButtonContext : public HomePartContext {
 public:
  Property<bool> IsWaiting, IsAnyCompleted;

  void Initialize() override;
  void OpenSpecialOrder();

 protected:
  void Refresh() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
};
