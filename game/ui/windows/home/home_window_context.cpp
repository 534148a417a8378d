#include "game/ui/windows/home/home_window_context.h"

#include "game/app/scenes/scene_control.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/story/tutorial_guide_window_context.h"

FIELDS(HomeWindowContext, ResourceItemCells, MainQuestContext, Badges, PhoneToastContext, BuffContexts, Fame, FameExp,
       FameIcon, OnMedalWon, HudAlpha, IsStaffingUnlocked, IsUpgradeUnlocked, IsWorldMapUnlocked, IsSmartPhoneUnlocked,
       IsRoasteryActive, IsShopActive, IsGachaActive, IsAttendanceActive, MinimumCostTowerName, MinimumCostTowerLevel,
       MinimumCostTowerCost, TowerDiscountRemainCount, UpgradeTowerSprite, IsTowerUpgradeExist, IsTowerUpgradable,
       IsTowerUpgradeDiscounted, IsTowerUpgradeAwaited, MinimumCostTowerSavings, IsOfflineRewardGrantable,
       IsPhoneNotificationExpanded, TogglePhoneNotificationExpand, UpgradeTower, OpenPhone, OpenTowerWindow,
       OpenWorkerWindow, OpenRecipe, OpenCatBook, OpenPhotoApp, OpenMastery, OpenMail, OpenManagerList, OpenMentoring,
       OpenAchievement, OpenShop, OpenShopGacha, OpenCafePass, ClickAttendanceButton, ClickPromotionButton,
       ClickBaristaPromotionButton, ClickFameButton, ClickOnboardingQuestButton, OpenWorldMap, OpenOfflineReward)

void HomeWindowContext::Initialize() {
  InitializeAssetContext({WindowName::Home});
  MainQuestContext.Set(::MainQuestContext::Shared());
  Badges.Set(NotificationContainerContext::Shared());
  PhoneToastContext.Set(::PhoneToastContext::Shared());
  for (auto type : {BuffType::Boost, BuffType::Jazz, BuffType::RemoveAd, BuffType::Showcase, BuffType::Collections,
                    BuffType::Prestige})
    BuffContexts.Add(Make<BuffContext>(type));
  Listen(GameLogic::Buff().OnBuffActivated, &HomeWindowContext::RefreshBuff);
  Listen(GameLogic::Buff().OnBuffDeactivated, &HomeWindowContext::RefreshBuff);
  for (auto content : EnumValues<ContentType>())
    if (GameLogic::Content().IsContentUnlocked(content)) OnContentUnlocked(content);
  Listen(GameLogic::Content().OnContentUnlocked, &HomeWindowContext::OnContentUnlocked);
  if (auto window = UIWindow::Get(WindowName::Home)) Listen(window->OnFocus, &HomeWindowContext::OnFocus);
  Listen(UINavigation::OnCurrentWindowChanged, &HomeWindowContext::FollowStory);
  EverySecond([this] { RefreshOfflineReward(); });
}
void HomeWindowContext::Dispose() {
  AssetContext::Dispose();
  DisposeAll(ResourceItemCells);
  DisposeAll(BuffContexts);
}

void HomeWindowContext::OnContentUnlocked(ContentType content) {
  static const std::map<ContentType, Property<bool> HomeWindowContext::*> flags = {
      {ContentType::Staffing, &HomeWindowContext::IsStaffingUnlocked},
      {ContentType::Upgrade, &HomeWindowContext::IsUpgradeUnlocked},
      {ContentType::WorldMap, &HomeWindowContext::IsWorldMapUnlocked},
      {ContentType::SmartPhone, &HomeWindowContext::IsSmartPhoneUnlocked},
      {ContentType::Roasting, &HomeWindowContext::IsRoasteryActive},
      {ContentType::Shop, &HomeWindowContext::IsShopActive},
      {ContentType::Manager, &HomeWindowContext::IsGachaActive},
      {ContentType::Attendance, &HomeWindowContext::IsAttendanceActive}};
  if (auto flag = flags.find(content); flag != flags.end()) (this->*flag->second).Set(true);
}

void HomeWindowContext::OnShowing() {
  AssetContext::OnShowing();
  DisposeAll(ResourceItemCells);
  for (auto type : {ItemType::MouseCoin, ItemType::Coin, ItemType::Cash, ItemType::Gem})
    ResourceItemCells.Add(Make<ResourceItemTypeCellContext>(WindowName::Home, type));
}
void HomeWindowContext::OnFocus() {
  for (auto type : EnumValues<BuffType>()) RefreshBuff(type);
  QuestManager::Instance()->ResetNoInputTime();
  QuestManager::Instance()->RefreshMainQuest();
  RefreshMinimumCostTower();
  After(Seconds(0.1), [] {
    if (UINavigation::IsCurrent(WindowName::Home) && GameLogic::Recipe().GetUnlockableRecipeCount() > 0)
      GameLogic::Recipe().UnlockRecipeAny();
  });
}
void HomeWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Coin) RefreshMinimumCostTower();
  if (type == ChangeEventType::Fame) RefreshFame();
}
void HomeWindowContext::RefreshAsset() {
  RefreshFame();
  RefreshMinimumCostTower();
}
void HomeWindowContext::RefreshFame() {
  auto cafe = SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel();
  Fame.Set(cafe->Fame);
  FameExp.Set(cafe->GetFameExpRatio());
  int medal = cafe->CalculateFameMedalIndex();
  FameIcon.Set(ObjectFactory::GetFameMedal(medal));
  auto [knownCafe, knownMedal] = std::exchange(_medal, {cafe->Index, medal});
  if (knownCafe != cafe->Index || medal <= knownMedal) return;
  OnMedalWon.Raise();
  ContextControl::ToastSystemMessageAsTerm("UI/Congratulation/Medal/Title");
}

void HomeWindowContext::RefreshOfflineReward() {
  IsOfflineRewardGrantable.Set(Tower::GetAnyTower(TowerId::Dutch) &&
                               GameLogic::GetDutchTowerLogic(SceneControl::CurrentCafeIndex()).IsCollectable());
}

void HomeWindowContext::FollowStory() {
  constexpr double fade = 0.2;
  bool isToldOf = !UINavigation::ContainsWindow(WindowName::Story) ||
                  ContextOf<TutorialGuideWindowContext>()->PointsAt(WindowName::Home);
  _hudFade.Stop();
  _hudFade = Animate(HudAlpha.Get(), isToldOf ? 1.f : 0.f, fade, [this](float alpha) { HudAlpha.Set(alpha); });
}

void HomeWindowContext::RefreshBuff(BuffType type) {
  if (type == BuffType::Boost) SkillManager::Instance()->RefreshBoostSkill();
  for (auto& buff : BuffContexts)
    if (buff->BuffType == type) buff->RefreshBuff();
}

// ---- the cheapest tower

void HomeWindowContext::RefreshMinimumCostTower() {
  auto tower = Tower::GetMinimumCostTower();
  _minimumCostTower = tower;
  if (!tower) {
    IsTowerUpgradeExist.Set(false);
    IsTowerUpgradeAwaited.Set(false);
    return IsTowerUpgradable.Set(false);
  }
  int tickets = SaveDataContainer::Instance()->ResourceDataModel()->CoinDiscountTicket;
  IsTowerUpgradeDiscounted.Set(tickets > 0);
  auto cost = tickets > 0 ? tower->DiscountedCost() : tower->Cost();
  auto ingredient = dynamic_cast<IngredientTower*>(tower);
  MinimumCostTowerName.Set(
      Tower::GetTowerName(tower->TowerIndex(), ingredient ? ingredient->TargetMenuTowerIndex() : 0));
  MinimumCostTowerLevel.Set(fmt::format("LV.{}", tower->Model()->Level));
  MinimumCostTowerCost.Set(fmt::format("<sprite=\"Coin\" index=0> {}", cost));
  TowerDiscountRemainCount.Set(fmt::format("{} : {}", Localization::Text("UI/RemainDiscountCount"), tickets));
  UpgradeTowerSprite.Set(ObjectFactory::GetTowerSprite(tower->TowerIndex()));
  auto coins = SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel()->Coin;
  IsTowerUpgradable.Set(coins >= cost && IsUpgradeUnlocked.Get());
  // Before there is a shop, a price that is too high helps nobody.
  IsTowerUpgradeExist.Set(IsTowerUpgradable.Get() || GameLogic::Content().IsContentUnlocked(ContentType::Shop));
  IsTowerUpgradeAwaited.Set(!IsTowerUpgradeExist.Get() && IsUpgradeUnlocked.Get());
  MinimumCostTowerSavings.Set(static_cast<float>(BigNumber::GetProportion(coins, cost)));
}

void HomeWindowContext::UpgradeTower() {
  if (!_minimumCostTower || !IsUpgradeUnlocked.Get()) return;
  _minimumCostTower->BuyLevel();
  RefreshMinimumCostTower();
}

// ---- ways to elsewhere

void HomeWindowContext::Open(WindowName window, bool isHideBefore) {
  if (UIWindow::Get(window)) UINavigation::Push(window, {.HidesBefore = isHideBefore});
}
void HomeWindowContext::OpenOnPhone(WindowName app) {
  if (!UIWindow::Get(app)) return;
  UINavigation::OpenPhone();
  UINavigation::Push(app, {.HidesBefore = true});
}
void HomeWindowContext::OpenPhone() { UINavigation::OpenPhone(); }
void HomeWindowContext::OpenWorldMap() { Open(WindowName::World); }
void HomeWindowContext::OpenOfflineReward() {
  if (auto dutch = Tower::GetAnyTower(TowerId::Dutch)) dutch->OnClickObject();
}

void HomeWindowContext::OnBackRequested() { StartRoutine("Quit", AskToQuit()); }
Task<> HomeWindowContext::AskToQuit() {
  bool isStaying = co_await ContextControl::OpenConfirmPopup({.Title = Localization::Text("UI/Quit"),
                                                              .Text = Localization::Text("UI/Quit_Exp"),
                                                              .Confirm = Localization::Text("UI/Quit_No"),
                                                              .Cancel = Localization::Text("UI/Quit_Yes"),
                                                              .Otherwise = true});
  if (!isStaying) Program::Quit();
}
