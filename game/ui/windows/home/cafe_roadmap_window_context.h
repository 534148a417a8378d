#pragma once

#include "game/ui/asset_context.h"
#include "game/ui/display_item_cell_context.h"

// What a medal brings: a feature, or a cat with a story.
class CafeRoadmapDisplayItemCellContext : public DisplayItemCellContext {
 public:
  struct Goal {
    std::pair<std::string, Picture> NameTermAndSprite;
    int RequiredFame = 0;
    std::function<bool()> IsUnlockable;
    bool IsCat = false;
    std::optional<Rgba> Background;
  };

  Property<bool> IsNameSecret;  // a cat's name is secret until it comes
  Property<int> RequiredFame;   // between that of this medal and that of the next one

  explicit CafeRoadmapDisplayItemCellContext(const Goal& goal);
  void Dispose() override;
  bool IsUnlockable() const { return _isUnlockable && _isUnlockable(); }
  void Unlock();
  void InvokeRewardName() override;

 private:
  std::function<bool()> _isUnlockable;
};

// A medal, and what the player gets on the way to the next one.
class CafeRoadmapCellContext : public Context {
 public:
  const int MedalIndex;
  Property<Picture> MedalSprite;
  Property<int> RequiredFame;
  Property<bool> IsLocked = true;
  Property<bool> IsMedalConnectingLineBgActive = true;  // there is a next medal
  Property<bool> IsMedalConnectingLineActive;           // the next medal is won
  Collection<CafeRoadmapDisplayItemCellContext> RoadmapItemCells;

  explicit CafeRoadmapCellContext(int medalIndex) : MedalIndex(medalIndex) {}
  void Dispose() override;
  void Refresh();
};

// The medals of one cafe.
class CafeRoadmapContext : public Context {
 public:
  const int CafeIndex;
  Property<std::string> CafeName;
  Property<int> CurrentFame, MaxFame;
  Property<Picture> CurrentMedalSprite;
  Collection<CafeRoadmapCellContext> RoadmapCells;

  explicit CafeRoadmapContext(int cafeIndex) : CafeIndex(cafeIndex) {}
  void Initialize() override;
  void Dispose() override;
  void Refresh();
  static std::shared_ptr<CafeRoadmapCellContext> MakeRoadmapCell(int cafeIndex, int medalIndex);
};

// What fame unlocks, with a page for each cafe.
class CafeRoadmapWindowContext : public AssetContext {
 public:
  Collection<CafeRoadmapContext> CafeRoadmapContexts;
  Property<std::shared_ptr<CafeRoadmapContext>> CurrentCafeRoadmap;
  Property<int> Page;  // a swipe turns it, too
  Property<bool> IsMoveLeftButtonActive, IsMoveRightButtonActive;
  Property<Rgba> BranchNameColor;
  Event<> MoveLeftTrigger, MoveRightTrigger;

  void Initialize() override;
  void Dispose() override;
  void PressMoveNextButton(bool moveRight);
  void PressCloseButton();

 protected:
  void OnShowing() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void RefreshAsset() override;

 private:
  void RefreshUIs();
};
