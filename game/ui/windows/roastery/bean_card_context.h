#pragma once

#include "game/ui/value_contexts.h"

// One kind of bean card, locked until the player has had one.
class BeanCardContext : public Context {
 public:
  const int BeanIndex;
  int AmountInt = -1;  // -1: never collected
  int RarityInt = 0;
  int NumberInt = 0;

  Property<Picture> CardSprite;
  Collection<BoolContext> RarityStars;
  Property<Rgba> RarityColor;
  Property<bool> IsFailedCard, IsLocked;
  Property<std::string> BeanCardAmount;
  Property<bool> IsBeanInfoWindow;  // shown inside its own info window, where it cannot be tapped

  // A single card belongs to no set and has no level, so these keep their initial values.
  Property<std::string> Title, SkillDescription;
  Property<bool> IsSkillActivated;
  Collection<BeanCardContext> BeanCardCells;
  bool IsMaxLevel = false;

  explicit BeanCardContext(int beanIndex) : BeanIndex(beanIndex) {}
  void Initialize() override;
  virtual void Refresh();
  virtual void OnClick();

 protected:
  void OpenInfo();
};

// A card to put into the bag, or to take out again.
class PackagingBeanCardContext : public BeanCardContext {
 public:
  Property<bool> IsSelected;

  using BeanCardContext::BeanCardContext;
  void Refresh() override;
  void OnClick() override;
  void OnClickInfo() { OpenInfo(); }

 private:
  void OfferRoasting();
};
