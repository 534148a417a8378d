/*
 * Fills the phone's first screen with app cells, the level, fame, workers and incomes. Each cell
 * finds its PhoneApp by type, which tells what unlocks it, which badge it shows and how it opens.
 * The cells are made once in Initialize, and other code reaches them through GetAppCellContext.
 * RefreshAsset sets the values taken from the save, while the incomes have a clock of their own
 * that runs from OnShowing to OnHiding.
 */
#include "game/ui/windows/home/main_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/logic/reward_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/opening_text.h"
#include "game/ui/renew_by_clock.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/home/phone_window_context.h"
#include "game/ui/windows/photos/photo_app_window_context.h"
#include "texts/UI.h"

FIELDS(MainAppCellContext, NameTerm, AppSprite, IsEnabled, IsNotificationOn, IsInstalling, InstallPercentage,
       HasSignInPromotion, OpenApp, TellWhenItComes)
FIELDS(MainWindowContext, Level, Fame, CoinIncome, MouseCoinIncome, WorkerCount, Exp, FameExp, FameIcon, UserInfo, Apps,
       PressUserInfoWidget)

namespace {
auto Incomes() { return std::pair(Sales::PerSecond(ItemType::Coin), Sales::PerSecond(ItemType::MouseCoin)); }
}  // namespace

void MainAppCellContext::Initialize() {
  NameTerm.Set("Content/" + EnumName(AppType));
  AppSprite.Set(ObjectFactory::GetAppTypeSprite(AppType));
  auto app = PhoneApp::Find(AppType);
  // An app that nobody announced keeps its name and sprite, but listens to nothing and is not
  // enabled here.
  if (!app) return;
  IsEnabled.Set(!app->Content || GameLogic::Content().IsContentUnlocked(*app->Content));
  Listen(GameLogic::Content().OnContentUnlocked, [this, app](ContentType content) {
    // An app without content never matches, since an empty optional equals no content type.
    if (content == app->Content) EnableApp();
  });
  Listen(NotificationContainerContext::Shared()->OnBadgeChanged, &MainAppCellContext::RefreshNotification);
  RefreshNotification();
}

void MainAppCellContext::RefreshNotification() {
  // The result needs no null check: only Initialize leads here, and it has returned early for an
  // app that isn't announced.
  auto badge = PhoneApp::Find(AppType)->Badge;
  IsNotificationOn.Set(badge && NotificationContainerContext::IsActive(*badge));
}

void MainAppCellContext::OpenApp() {
  if (auto app = PhoneApp::Find(AppType); app && IsEnabled.Get()) app->Open();
}

void MainAppCellContext::TellWhenItComes() {
  auto app = PhoneApp::Find(AppType);
  // Without content there is no condition to tell the player about.
  if (!app || !app->Content) return;
  ContextControl::ToastSystemMessage(
      fmt::format("{}: {}", Localization::Text(NameTerm.Get()), OpeningOf(*app->Content)));
}

Task<> MainAppCellContext::InstallApp() {
  constexpr double pause = 0.5, installing = 1;
  co_await Until([] { return UIWindow::Get(WindowName::Main)->IsShown(); });
  co_await Seconds(pause);
  // Enabled before the animation, so the app can already be opened while the bar fills. The easing
  // starts slowly: after half of the second the bar stands at a quarter.
  IsEnabled.Set(true);
  IsInstalling.Set(true);
  co_await Animate(0.f, 1.f, installing, [this](float done) { InstallPercentage.Set(done); }).Curve(Ease::InQuad);
  IsInstalling.Set(false);
}

void MainWindowContext::Initialize() {
  UserInfo.Set(Make<UserInfoContext>());
  for (auto type : EnumValues<AppType>()) {
    auto app = PhoneApp::Find(type);
    // An announced app can decline its cell, and is asked only this once. An app without an
    // announcement still gets one, which shows as locked.
    if (type == AppType::OfflineReward || (app && app->IsOffered && !app->IsOffered())) continue;
    Apps.Add(Make<MainAppCellContext>(type));
  }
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
void MainWindowContext::PressUserInfoWidget() {
  if (!IsAppInstalled(AppType::PhotoApp)) return;
  // The check above has found the cell, so it isn't null. The app opens first, and then its window
  // gets the click on the user.
  GetAppCellContext(AppType::PhotoApp)->OpenApp();
  ContextOf<PhotoAppWindowContext>()->OnClickUser();
}

void MainWindowContext::OnBack() { ContextOf<PhoneWindowContext>()->PressEscapeButton(); }

void MainWindowContext::OnShowing() {
  AssetContext::OnShowing();
  UserInfo.Get()->Refresh();
  // Relies on the Setting app having a cell, so its announcement must not decline it through
  // IsOffered.
  GetAppCellContext(AppType::Setting)->HasSignInPromotion.Set(GameLogic::Reward().ShouldPromoteFirstSignInReward());
  _clock = RenewByClock(*this, Incomes, [this] { ShowIncomes(); });
}
void MainWindowContext::OnHiding() {
  // Each showing starts a new clock, so without this they would pile up and run on behind a closed
  // phone.
  StopRoutine(_clock);
  AssetContext::OnHiding();
}
void MainWindowContext::ShowIncomes() {
  auto perSecond = ScriptLocalization::UI::Time_PerSec();
  auto [coins, mouseCoins] = Incomes();
  CoinIncome.Set(fmt::format("{} {}", coins, perSecond));
  MouseCoinIncome.Set(fmt::format("{} {}", mouseCoins, perSecond));
}
void MainWindowContext::RefreshAsset() {
  auto resources = Saved::Resources();
  auto cafe = Saved::CurrentCafe();
  Level.Set(fmt::format("<size=50%>LV.\n<color=#000000><size=100%>{}", resources->Level));
  Exp.Set(resources->GetUserLevelRatio());
  FameIcon.Set(ObjectFactory::GetFameMedal(cafe->CalculateFameMedalIndex()));
  FameExp.Set(cafe->GetFameExpRatio());
  // The cast cuts the fraction: 0.999 shows as 99%, and 100% appears only at a full ratio.
  Fame.Set(fmt::format("{}%", static_cast<int>(FameExp.Get() * 100)));
  int workers = Saved::Towers()->CalculateWorkerCount(cafe->Index);
  WorkerCount.Set(fmt::format("{}/{}", workers, GameLogic::Cafe().MostWorkers(cafe->Index)));
}
