#pragma once

#include "game/ui/cost_context.h"
#include "game/ui/resource_item_type_cell_context.h"

class WorldMapWindowContext;

ENUM(PrestigePopupType, Prestige, Guide)  // Guide: the towers' levels are too low

// The popup of the world map for each renovation after a cafe's first. An ad, gems or both bring more tokens.
class WorldMapPrestigeContext : public Context {
 public:
  Property<PrestigePopupType> CellType = PrestigePopupType::Guide;
  Property<int> CafeId;
  Property<bool> IsPurchased;
  Property<std::string> PrestigePopupTitle, PartnerLine;
  Property<Picture> PartnerPortrait;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;

  // The progress towards it.
  Property<std::string> TowerLevelOverallProgress;
  Property<float> TowerLevelOverallSliderValue;

  // What it brings.
  Property<std::string> NextPrestigeTowerBenefitText;
  Property<bool> IsTowerBenefitMaxed;
  Property<int> ExpectedPrestigeToken;
  Property<int> ExpectedPrestigeTokenWithAd, ExpectedPrestigeTokenWithGem, ExpectedPrestigeTokenWithBoth;  // extra
  Property<int> TotalPrestigeTokenWithAd, TotalPrestigeTokenWithGem, TotalPrestigeTokenWithBoth;
  Property<bool> IsNoGainPrestigeToken, IsPrestigeTokenPartlyGainable, HasReachedReceiveLimit;

  // The chosen boost: exactly one of the four is set.
  Property<bool> IsDefaultCellActive, IsAdCellActive, IsGemCellActive, AreBothSelected;
  Property<std::string> PrestigeTypeText;
  Property<std::string> AdPrice, AdBesideGems;  // the ad's mark, unless ads are removed
  Property<std::shared_ptr<CostContext>> PrestigeCost;

  explicit WorldMapPrestigeContext(WorldMapWindowContext& window) : _window(window) {}
  void Initialize() override;
  void Dispose() override;
  void Refresh();  // for the window's cafe

  // A second press on a boost deselects it.
  void PressAdCell();
  void PressGemCell();
  void PressBothCell();

  // Renovates the cafe and leads the player there, where the rewards fly to their counters.
  static void Renovate(int cafeIndex, bool withAd = false, bool withGem = false);

  void PressPrestigeConfirm();
  void PressPrestigeCancel();
  bool IsBusy() const { return static_cast<bool>(_prestige); }  // while it asks a question or shows an ad

 private:
  void ShowGuide();
  void ShowPrestige();
  void CheckPrestigeTokenReachedReceiveLimit();
  void Select(Property<bool>& cell);
  void Toggle(Property<bool>& cell);
  void SetPrestigeTypeText();

  Task<> DoPrestige(int cafeIndex, bool withAd, bool withGem);
  Answer<bool> WarnOfReceiveLimit() const;
  static bool CanPay(int cafeIndex, bool withGem);

  WorldMapWindowContext& _window;  // the owner
  Routine _prestige;
};
