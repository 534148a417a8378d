#pragma once

#include "game/foundation/red_dot_so.h"
#include "game/ui/windows/home/home_part_context.h"

// Stands on the home screen until all that the first days give has been taken.
class OnboardingQuestButtonContext : public HomePartContext {
 public:
  Property<bool> IsOnboardingQuestActive;
  void Initialize() override;
  void ClickOnboardingQuestButton();

 protected:
  void Refresh() override;
};

// ---- something can be claimed: on this day, or on any
struct OnboardingQuestChapterRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int> day) override;
};
struct OnboardingQuestRedDotSO : RedDotSO<bool> {
  bool GetStatus(std::optional<int>) override;
};
void RefreshOnboardingRedDots();
