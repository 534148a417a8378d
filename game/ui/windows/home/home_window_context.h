#pragma once

#include "game/data/items/content.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/phone_toast_context.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/windows/home/buff_context.h"
#include "game/ui/windows/home/main_quest_context.h"

class Tower;

// What lies over the cafe while the player is at home: counters, fame, the quest, and the ways to everything else.
class HomeWindowContext : public AssetContext, public ICustomBackButton {
 public:
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Property<std::shared_ptr<::MainQuestContext>> MainQuestContext;
  Property<std::shared_ptr<NotificationContainerContext>> Badges;
  Property<std::shared_ptr<::PhoneToastContext>> PhoneToastContext;
  Collection<BuffContext> BuffContexts;
  Property<int> Fame;
  Property<float> FameExp;
  Property<Picture> FameIcon;
  Event<> OnMedalWon;
  Property<float> HudAlpha = 1;  // it steps back while a story is told, unless the story points at it

  // ---- what is unlocked
  Property<bool> IsStaffingUnlocked, IsUpgradeUnlocked, IsWorldMapUnlocked, IsSmartPhoneUnlocked, IsRoasteryActive,
      IsShopActive, IsGachaActive, IsAttendanceActive;

  Property<bool> IsOfflineRewardGrantable;            // the cold brew tower has something for who comes back
  Property<bool> IsPhoneNotificationExpanded = true;  // the buttons beside the floor that lead into apps
  void TogglePhoneNotificationExpand() { IsPhoneNotificationExpanded.Set(!IsPhoneNotificationExpanded.Get()); }

  // ---- the cheapest tower to level up
  Property<std::string> MinimumCostTowerName, MinimumCostTowerLevel, MinimumCostTowerCost, TowerDiscountRemainCount;
  Property<Picture> UpgradeTowerSprite;
  Property<bool> IsTowerUpgradeExist, IsTowerUpgradable, IsTowerUpgradeDiscounted;
  Property<bool> IsTowerUpgradeAwaited;  // a bar stands where the button comes back, and fills with the coins
  Property<float> MinimumCostTowerSavings;
  void RefreshMinimumCostTower();
  void UpgradeTower();

  void Initialize() override, Dispose() override;
  void OnBackRequested() override;

  // ---- ways to elsewhere. Those to a feature that is still to come lead nowhere
  void OpenPhone();
  void OpenTowerWindow() { OpenOnPhone(WindowName::Construct); }
  void OpenWorkerWindow() { OpenOnPhone(WindowName::Worker); }
  void OpenRecipe() { OpenOnPhone(WindowName::Recipe); }
  void OpenCatBook() { OpenOnPhone(WindowName::CatBook); }
  void OpenPhotoApp() { OpenOnPhone(WindowName::PhotoApp); }
  void OpenMastery() { OpenOnPhone(WindowName::Mastery); }
  void OpenMail() { OpenOnPhone(WindowName::Post); }
  void OpenManagerList() { OpenOnPhone(WindowName::Manager); }
  void OpenMentoring() { OpenOnPhone(WindowName::Mentoring); }
  void OpenAchievement() { OpenOnPhone(WindowName::Achievement); }
  void OpenShop() { Open(WindowName::Shop); }
  void OpenShopGacha() { Open(WindowName::ShopGacha, true); }
  void OpenCafePass() { Open(WindowName::CafePass); }
  void ClickAttendanceButton() { Open(WindowName::Attendance); }
  void ClickPromotionButton() { Open(WindowName::Promotion); }
  void ClickBaristaPromotionButton() { Open(WindowName::BaristaPromotion); }
  void ClickFameButton() { Open(WindowName::CafeRoadmap); }
  void ClickOnboardingQuestButton() { Open(WindowName::OnboardingQuest); }
  void OpenWorldMap();
  void OpenOfflineReward();  // as a tap on the cold brew tower

 protected:
  void OnShowing() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void RefreshAsset() override;

 private:
  void OnFocus() override;
  void OnContentUnlocked(ContentType content), RefreshFame(), RefreshBuff(BuffType type);
  void FollowStory(), RefreshOfflineReward();
  static void Open(WindowName window, bool isHideBefore = false), OpenOnPhone(WindowName app);
  Task<> AskToQuit();
  Ref<Tower> _minimumCostTower;
  std::pair<int, int> _medal{-1, 0};  // of which cafe, and which one
  Tween _hudFade;
};
