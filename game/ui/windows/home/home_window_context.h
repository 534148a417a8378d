#pragma once

#include "game/ui/asset_context.h"
#include "game/ui/context_control.h"

class BuffContext;
class HomePartContext;
class MainQuestContext;
class PhoneToastContext;
class ResourceItemTypeCellContext;
enum class BuffType;

// The home screen above the cafe: counters, fame, the quest and the phone. The buttons of the features are parts that
// announce themselves, see home_part_context.h.
class HomeWindowContext : public AssetContext, public ICustomBackButton {
 public:
  Collection<HomePartContext> Parts;
  Collection<ResourceItemTypeCellContext> ResourceItemCells;
  Property<bool> HasRestTower;  // the cafe earns cheese
  Collection<BuffContext> BuffContexts;
  Property<std::shared_ptr<::MainQuestContext>> MainQuestContext;
  Property<std::shared_ptr<::PhoneToastContext>> PhoneToastContext;
  Property<float> HudAlpha = 1;  // hidden during a story, unless the story points at it

  // The fame of this cafe.
  Property<int> Fame;
  Property<float> FameExp;
  Property<Picture> FameIcon;
  Event<> OnMedalWon;
  void ClickFameButton();

  // The phone, and the buttons beside the floor that lead into its apps.
  Property<bool> IsSmartPhoneUnlocked, NeedPhoneNotification;
  Property<bool> IsPhoneNotificationExpanded = true;
  void TogglePhoneNotificationExpand();
  void OpenPhone();

  void Initialize() override;
  void Dispose() override;
  void OnBackRequested() override;

  static bool IsAtLeisure();  // the player has arrived here, and no story or other window is open
  static bool IsSettled();    // and no news is about to open one

  // Open apps, for buttons, guides and toasts. Everything else is opened by the part of its feature.
  static void OpenTowerWindow() { Open(AppType::Facility); }
  static void OpenWorkerWindow() { Open(AppType::Staffing); }
  static void OpenRecipe() { Open(AppType::Recipe); }
  static void OpenCatBook() { Open(AppType::CatBook); }
  static void OpenMastery() { Open(AppType::Mastery); }
  static void OpenMail() { Open(AppType::Mail); }
  static void OpenManagerList() { Open(AppType::Manager); }
  static void OpenAchievement() { Open(AppType::Achievement); }

 protected:
  void OnShowing() override;
  void OnFocus() override;
  void OnAssetChanged(ChangeEventType type, const std::any& details) override;
  void RefreshAsset() override;

 private:
  static void Open(AppType app);

  void AddParts();
  void RefreshFame();
  void RefreshBuff(BuffType type);
  void RefreshPhoneNotification();
  void FollowStory();
  void LetOffersWait();
  Task<> AskToQuit();

  std::pair<int, int> _medal{-1, 0};  // the cafe, and its medal
  Tween _hudFade;
  Routine _news;
  double _offersWaitUntil = 0;
};
