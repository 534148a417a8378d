#pragma once

#include "game/foundation/share.h"
#include "game/ui/cost_context.h"

class TilemapController;
class WorldMapPrestigeContext;
struct CafeOpening;

// The progress towards a goal.
struct CafeProgress {
  int Count = 0, Goal = 0;
  bool IsReached() const { return Count >= Goal; }
  float SliderValue() const { return ShareOf(Count, Goal); }
  std::string Text() const;
};

// The panel of the selected cafe on the world map, where the player can buy, visit and renovate it.
class WorldMapWindowContext : public WindowContext {
 public:
  // The selected cafe.
  Property<bool> IsContentsActive;  // its panel is open
  Property<int> CafeIndex, CurrentCafeIndex, CafeFame;
  Property<bool> IsCurrentCafe, IsCafeZero;
  Property<std::string> CafeName;
  Property<Picture> FameIcon;
  Property<Ref<SceneObject>> ArrowTransform;
  Property<bool> IsBeanImageActive;  // the player is still in the first cafe

  // Before it is bought.
  Property<bool> IsPurchased, IsUnlocked, IsMovable, IsPurchasable;
  Property<std::string> UnlockText, CafeOpenFirstCondition, CafeOpenSecondCondition;
  Property<bool> HasMetFirstOpenCondition, HasMetSecondOpenCondition, IsSecondConditionActive;
  Property<std::shared_ptr<CostContext>> PurchaseCost;

  // Its progress.
  Property<std::string> DutchProgress, WatchedCatStoryProgress;
  Property<float> DutchSliderValue, WatchedCatStorySliderValue;
  Property<bool> IsDutchInstalled;
  Event<std::string> DutchToolTipTrigger, StoryToolTipTrigger;

  // Its renovation: the first one requires fame, later ones require levels of its towers.
  Property<std::string> GoldFameProgress, TowerLevelOverallProgress;
  Property<float> GoldFameSliderValue, TowerLevelOverallSliderValue;
  Property<bool> IsGoldFame, IsTowerLevelReached, IsNotFirstPrestige;
  Property<bool> IsPrestigeAvailable, IsPrestigeButtonActive, IsPrestigePopUpActive;
  Event<std::string> GoldFameToolTipTrigger, TowerToolTipTrigger;
  Property<std::shared_ptr<WorldMapPrestigeContext>> WorldMapPrestige;

  void Initialize() override;
  void Dispose() override;

  // For the map.
  void SetCafeIndex(int cafeIndex, TilemapController* tilemapController);
  void SetCafeIndex(const std::string& tileName);  // such as "Cafe_3"
  void Refresh();
  void CloseContent() { IsContentsActive.Set(false); }

  // The current state of any cafe, whichever the panel shows.
  static bool IsCafePurchased(int cafeIndex);
  static CafeProgress GetGoldFameProgress(int cafeIndex);
  static CafeProgress GetTowerLevelOverallAndCondition(int cafeIndex);
  static CafeProgress GetWatchedCatStoryCounts(int cafeIndex);

  // Buying and going there.
  void PurchaseCafe();
  void OnClickFameGuide();
  void OnClickManagerGuide();
  void PressMove();
  void MoveToCafe(int cafeIndex);
  void Back();
  void OnBack() override;

  void PressOpenPrestigePopup();
  void PressPrestigeCancel() { IsPrestigePopUpActive.Set(false); }

  void OnClickDutchToolTip();
  void OnClickStoryToolTip();
  void OnClickGoldFameToolTip();
  void OnClickTowerToolTip();

 private:
  void OnShowing() override;
  void OnHiding() override;
  void FillOwnedCafe();
  void FillUnboughtCafe(const CafeOpening& opening);
  void RefreshPrestige();
  bool IsUnderWay() const;

  Ref<Component> _tilemapController;
  std::optional<Answer<bool>> _move;
  Routine _clock;
};
