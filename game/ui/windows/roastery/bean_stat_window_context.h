#pragma once

#include "game/progression/roastery/roastery_manager.h"
#include "game/ui/value_contexts.h"

// A bar of ten cells.
class BeanStatCoreFlavorContext : public Context {
 public:
  const CoreFlavor Flavor;
  Property<std::string> Name;
  Collection<ColorContext> BeanColors;

  BeanStatCoreFlavorContext(CoreFlavor flavor, int stat) : Flavor(flavor) { SetStat(stat); }
  void SetStat(int stat);
};

// Name, score, stars and bars of a bean: in the roasting window, on the back of a card, and as a window of its own.
class BeanStatWindowContext : public Context {
 public:
  Property<std::string> Name, Overall;
  Collection<BeanStatCoreFlavorContext> Flavors;
  Collection<BoolContext> Stars;
  Property<Rgba> RarityColor;
  Property<bool> IsOverallParticleActive;
  Property<bool> IsNewCard;
  Property<Picture> CardSprite;
  Property<bool> IsCardIconActive;

  void Initialize() override;
  void Dispose() override;

  void Show(int beanIndex, bool isParticleActive = false);  // does all that the next three do
  void SetName(int beanIndex);
  void SetOverall(int beanIndex, bool isParticleActive);
  void SetStat(int beanIndex);
  void SetFlavorStat(CoreFlavor flavor, int value);
  void Reset();

  void OpenCard();
  void Back();

 private:
  std::optional<int> _beanIndex;
};
