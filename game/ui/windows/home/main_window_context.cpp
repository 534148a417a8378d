#include "game/ui/windows/home/main_window_context.h"

#include "game/app/release_settings.h"
#include "game/app/scenes/scene_control.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/reward_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_window_context.h"

FIELDS(MainAppCellContext, NameTerm, AppSprite, IsEnabled, IsNotificationOn, IsInstalling, InstallPercentage,
       HasSignInPromotion, OpenApp)
FIELDS(MainWindowContext, Level, Fame, CoinIncome, MouseCoinIncome, WorkerCount, Exp, FameExp, FameIcon, UserInfo, Apps,
       PressUserInfoWidget)

namespace {
std::optional<ContentType> ContentOf(AppType type) {
  return type == AppType::Mail ? ContentType::Post : ParseEnum<ContentType>(EnumName(type));
}

const std::map<AppType, WindowName> kWindows = {
    {AppType::Facility, WindowName::Construct},      {AppType::Staffing, WindowName::Worker},
    {AppType::Recipe, WindowName::Recipe},           {AppType::CatBook, WindowName::CatBook},
    {AppType::PhotoApp, WindowName::PhotoApp},       {AppType::BeanCard, WindowName::BeanCard},
    {AppType::Mastery, WindowName::Mastery},         {AppType::Manager, WindowName::Manager},
    {AppType::Interior, WindowName::Interior},       {AppType::Mail, WindowName::Post},
    {AppType::Mentoring, WindowName::Mentoring},     {AppType::Photo, WindowName::Photo},
    {AppType::Achievement, WindowName::Achievement}, {AppType::Setting, WindowName::Setting}};

// An app without a window stays locked.
UIWindow* WindowOf(AppType type) {
  auto window = kWindows.find(type);
  return window == kWindows.end() ? nullptr : UIWindow::Get(window->second);
}
}  // namespace

void MainAppCellContext::Initialize() {
  NameTerm.Set("Content/" + EnumName(AppType));
  AppSprite.Set(ObjectFactory::GetAppTypeSprite(AppType));
  if (AppType == ::AppType::Reset) return IsEnabled.Set(ReleaseSettings::TargetServer() == TargetServer::DEV);
  auto content = ContentOf(AppType);
  if (!WindowOf(AppType)) return;
  IsEnabled.Set(AppType == ::AppType::Setting || (content && GameLogic::Content().IsContentUnlocked(*content)));
  Listen(GameLogic::Content().OnContentUnlocked, [=, this](ContentType unlocked) {
    if (content == unlocked) IsEnabled.Set(true);
  });
  if (auto badge = NotificationContainerContext::Shared()->BadgeOf(AppType)) {
    IsNotificationOn.Set(badge->Get());
    Listen(badge->OnChanged, [this](bool isOn) { IsNotificationOn.Set(isOn); });
  }
}

void MainAppCellContext::OpenApp() {
  if (!IsEnabled.Get()) return;
  if (AppType == ::AppType::Reset)
    StartRoutine("Reset", ResetGame());
  else
    UINavigation::Push(kWindows.at(AppType), {.HidesBefore = true});
}

Task<> MainAppCellContext::InstallApp() {
  constexpr double pause = 0.5, installing = 1;
  co_await Until([] { return UIWindow::Get(WindowName::Main)->IsShown(); });
  co_await Seconds(pause);
  IsEnabled.Set(true);
  IsInstalling.Set(true);
  co_await Animate(0.f, 1.f, installing, [this](float done) { InstallPercentage.Set(done); }).Curve(Ease::InQuad);
  IsInstalling.Set(false);
}

// For developers: a new player, here and on the server. Without the server's answer nothing is deleted, or the old
// save would come back.
Task<> MainAppCellContext::ResetGame() {
  if (!co_await ContextControl::OpenConfirmPopup({.Title = "Reset", .Text = "Really reset?", .HasCancel = true}))
    co_return;
  SaveLoadFacade::DisableSave();
  if (!co_await SaveLoadFacade::DeleteRemoteSaveData()) {
    SaveLoadFacade::EnableSave();
    Log::Error("[MainWindow] The server's save data could not be deleted: nothing was reset");
    co_return ContextControl::ToastSystemMessageAsTerm("Backend/Internet_Connection");
  }
  SaveDataContainer::Instance()->PhotoAppFeedDataModel().DeleteAllFeed();
  Preferences::DeleteAll();
  Log::Info("Local and remote save data reset");
  SceneControl::GoToSplash();
}

void MainWindowContext::Initialize() {
  InitializeAssetContext({WindowName::Main});
  UserInfo.Set(Make<UserInfoContext>());
  for (auto type : EnumValues<AppType>())
    if (type != AppType::OfflineReward) Apps.Add(Make<MainAppCellContext>(type));
}

MainAppCellContext* MainWindowContext::GetAppCellContext(AppType type) const {
  for (auto& app : Apps)
    if (app->AppType == type) return app.get();
  return nullptr;
}
bool MainWindowContext::IsAppInstalled(AppType type) const {
  auto app = GetAppCellContext(type);
  return app && app->IsEnabled.Get();
}
void MainWindowContext::PressUserInfoWidget() { GetAppCellContext(AppType::PhotoApp)->OpenApp(); }

void MainWindowContext::OnBack() { ContextOf<PhoneWindowContext>()->PressEscapeButton(); }

void MainWindowContext::OnShowing() {
  AssetContext::OnShowing();
  UserInfo.Get()->Refresh();
  GetAppCellContext(AppType::Setting)->HasSignInPromotion.Set(GameLogic::Reward().ShouldPromoteFirstSignInReward());
}
void MainWindowContext::RefreshAsset() {
  auto save = SaveDataContainer::Instance();
  auto resources = save->ResourceDataModel();
  auto cafe = save->CafeDataModel()->GetCurrentCafeModel();
  auto perSecond = Localization::Text("UI/Time_PerSec");
  Level.Set(fmt::format("<size=50%>LV.\n<size=100%>{}", resources->Level));
  Exp.Set(resources->GetUserLevelRatio());
  FameIcon.Set(ObjectFactory::GetFameMedal(cafe->CalculateFameMedalIndex()));
  FameExp.Set(cafe->GetFameExpRatio());
  Fame.Set(fmt::format("{}%", static_cast<int>(FameExp.Get() * 100)));
  CoinIncome.Set(fmt::format("{} {}", GameLogic::Cafe().CalculateCoinIncomePerSecond(), perSecond));
  MouseCoinIncome.Set(fmt::format("{} {}", GameLogic::Cafe().CalculateMouseCoinIncomePerSecond(), perSecond));
  int workers = 0;
  auto towers = Tower::GetAll<IngredientTower>();
  for (auto tower : towers) workers += static_cast<int>(tower->WorkingWorkers.size());
  auto mastery = save->MasteryDataModel()->GetMasteryData(MasteryId::Crew);
  WorkerCount.Set(fmt::format("{}/{}", workers, (mastery ? mastery->Param0 : 0) * std::ssize(towers)));
}
