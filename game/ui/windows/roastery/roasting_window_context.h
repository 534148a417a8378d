#pragma once

#include "game/ui/ad_button_context.h"
#include "game/ui/cash_window_context.h"
#include "game/ui/context_control.h"
#include "game/ui/windows/roastery/bean_stat_window_context.h"

// Shown between the roasts of a batch: the result, and whether to risk another roast. RoasteryManager fills it.
class RoastingWindowContext : public CashWindowContext {
 public:
  // The roaster's comment.
  Property<bool> HasRoasterSpeech;
  Property<std::string> RoasterSpeechTerm;
  Property<vec3> RoasterCenterPosition;  // on the screen

  // The result.
  Property<std::shared_ptr<BeanStatWindowContext>> BeanStat;
  Property<bool> IsBeanStatReady, IsFailed;
  Property<Picture> BeanCardSprite, BeforeBeanCardSprite;
  Property<std::shared_ptr<AdButtonContext>> AdButton;  // brings back the bean from before a failure

  // The next roast.
  Property<bool> IsRoastable, IsSkipEnable;
  Property<std::string> SuccessProbability;
  Property<Rgba> SuccessProbabilityColor;
  Property<bool> IsAdReady;  // a better chance can be bought
  Property<std::string> AdSuccessProbability, SuccessProbabilityBonusCost;

  // The progress of the batch.
  Property<float> RoastStageSliderValue;
  Property<Rgba> SliderColor, Stage1Color, Stage2Color, Stage3Color;

  void Initialize() override;
  void Dispose() override;

  void Reset(bool withResetBeanStat);
  void SetStorySkipEnable(bool isEnable) { IsSkipEnable.Set(isEnable); }
  void RefreshSuccessProbability(int successProbability, bool isDisableAdReady);
  void SetMiscInfo(int beanIndex, int beforeBeanIndex, int stage, RoastResult roastResult);

  void Roast();
  void OnClickSkip();
  void AddSuccessProbability();
  void GetCard();  // asks first while another roast is possible
  void GetPreviousBeanCard();
  void OpenPreviousBeanCard();
  void OpenBeanCardList();

 private:
  void ShowStage(int stage);
};

// The card from a roast. The first tap ends its entrance, the next one closes it.
class RoastingResultWindowContext : public Context {
 public:
  Property<Picture> BeanCardSprite, BeanCardLineSprite;
  Property<Rgba> RarityColor;
  Property<std::string> Name, Number;
  Property<bool> IsBronzeRarity, IsSilverRarity, IsGoldRarity, IsPlatinumRarity;
  Event<> ClickTrigger;

  void Dispose() override;
  void SetBeanCardImage(int beanIndex);
  void OnClick();
  void OnCompleteAnimation() { _isRevealed = true; }

 private:
  bool _isRevealed = false;
};
