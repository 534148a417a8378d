#include "game/ui/windows/home/main_window_context.h"

#include "game/cafe/object_factory.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/ui_navigation.h"

FIELDS(MainAppCellContext, NameTerm, AppSprite, IsEnabled, IsNotificationOn, OpenApp)
FIELDS(MainWindowContext, Level, Fame, CoinIncome, MouseCoinIncome, WorkerCount, Exp, FameExp, FameIcon, UserInfo, Apps)

namespace {
constexpr int kCrewMastery = 10001;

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
  if (IsEnabled.Get()) UINavigation::Push(kWindows.at(AppType), {.HidesBefore = true});
}

void MainWindowContext::Initialize() {
  InitializeAssetContext({WindowName::Main});
  UserInfo.Set(Make<UserInfoContext>());
  for (auto type : EnumValues<AppType>())
    if (type != AppType::OfflineReward) Apps.Add(Make<MainAppCellContext>(type));
}

bool MainWindowContext::IsAppInstalled(AppType type) const {
  for (auto& app : Apps)
    if (app->AppType == type) return app->IsEnabled.Get();
  return false;
}

void MainWindowContext::OnShowing() {
  AssetContext::OnShowing();
  UserInfo.Get()->Refresh();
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
  auto mastery = save->MasteryDataModel()->GetMasteryData(kCrewMastery);
  WorkerCount.Set(fmt::format("{}/{}", workers, (mastery ? mastery->Param0 : 0) * std::ssize(towers)));
}
