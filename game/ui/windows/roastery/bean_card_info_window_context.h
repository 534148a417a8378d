#pragma once

#include "game/ui/context_control.h"
#include "game/ui/windows/roastery/bean_card_context.h"
#include "game/ui/windows/roastery/bean_stat_window_context.h"

struct BeanCardView {
  bool IsImageSide = false;
  bool HasUpgrade = false;
  bool IsCollectedNow = false;
};

// One large card: its picture on one side, its flavours and effects on the other.
class BeanCardInfoWindowContext : public Context, public ICustomBackButton {
 public:
  Property<std::string> Name, Roaster, BeanCardAmount;
  Property<Picture> CardSprite, CardLineSprite;
  Property<Rgba> RarityColor;
  Collection<BoolContext> Stars;
  Collection<StringContext> Flavors, Skills;
  Property<std::shared_ptr<BeanStatWindowContext>> BeanStat;
  Property<std::shared_ptr<BeanCardContext>> BeanCardListCell;
  Property<bool> IsImageSide, HasUpgrade, IsFailedCard, IsCollectedNow;
  Event<> FlipTrigger;

  static void Open(int beanIndex, const BeanCardView& view = {});

  void Initialize() override;
  void Dispose() override;
  void SetBeanCard(int beanIndex, const BeanCardView& view);
  void Refresh();

  void Flip();
  void ToggleImageSide() { SetImageSide(!IsImageSide.Get()); }  // at the middle of a flip
  void SetImageSide(bool isImageSide) { IsImageSide.Set(isImageSide); }
  void Back();  // not during a flip
  void OnBackRequested() override { Back(); }

 private:
  void PlayAudio();

  int _beanIndex = 0;
  Routine _flip;
};
