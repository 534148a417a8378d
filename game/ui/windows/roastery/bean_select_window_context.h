#pragma once

#include "game/ui/ad_button_context.h"
#include "game/ui/cash_window_context.h"
#include "game/ui/value_contexts.h"

// The result of the scoop. Bronze and silver may be scooped again: once for an ad, then for gems.
class BeanSelectWindowContext : public CashWindowContext {
 public:
  Collection<BoolContext> Stars;
  Property<Rgba> PromotionColor;
  Property<bool> IsPromotionActive, IsPromotionStarsActive;
  Property<std::string> PromotionText;
  Property<bool> IsAdActive, IsGemRegachaActive;
  Property<std::string> ReselectCostText;
  Property<std::shared_ptr<AdButtonContext>> AdButton;

  void Initialize() override;
  void Dispose() override;

  void Roast();
  void ReselectBeanWithGem();
  void ReselectBeanWithAd();
  void OpenCoffeeBeanProbability();

 private:
  void OnShowing() override;
  Task<> ReselectAfterAd();

  Routine _ad;
};

// The chances of the first scoop, and of another one after silver. It opens on the tab that was shown last.
class BeanProbabilityWindowContext : public Context {
 public:
  Property<bool> IsFirstBeanSelectTab = true;
  Property<bool> IsBeanReselectTab;
  Property<std::string> FirstGoldProbability, FirstSilverProbability, FirstBronzeProbability;
  Property<std::string> SecondGoldProbability, SecondSilverProbability;

  void Initialize() override;
  void ClickFirstBeanSelectTab();
  void ClickBeanReselectTab();
  void Back();
};
