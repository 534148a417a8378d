/*
 * Shows one home button that opens the first phone app with news. Every badge change, like any
 * other refresh of the home part, searches a fixed table in order and stores the match, which
 * gives the button its name and picture and decides what a press opens.
 */
#include "game/app/assets/pictures.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/phone_app.h"

namespace {

// A plain function pointer keeps the table below constexpr.
struct WayToApp {
  AppType App;
  void (*Open)();
};

// Apps whose news takes only one visit come first.
constexpr WayToApp WaysToApps[] = {
    {AppType::Mail, HomeWindowContext::OpenMail},       {AppType::Achievement, HomeWindowContext::OpenAchievement},
    {AppType::CatBook, HomeWindowContext::OpenCatBook}, {AppType::Manager, HomeWindowContext::OpenManagerList},
    {AppType::Mastery, HomeWindowContext::OpenMastery}, {AppType::Recipe, HomeWindowContext::OpenRecipe}};

bool HasNews(const WayToApp& way) {
  // Apps in the table need a PhoneApp entry with both Content and Badge, as both are read here.
  auto app = PhoneApp::Find(way.App);
  return GameLogic::Content().IsContentUnlocked(*app->Content) && NotificationContainerContext::IsActive(*app->Badge);
}

}  // namespace

// Leads straight into an app whose badge is lit. The apps share one button, because the edge has no room for all.
class AppNewsButtonContext : public HomePartContext {
 public:
  Property<bool> IsActive;
  Property<std::string> NameTerm;
  Property<Picture> AppSprite;

  void Initialize() override {
    HomePartContext::Initialize();
    Listen(NotificationContainerContext::Shared()->OnBadgeChanged, &AppNewsButtonContext::Refresh);
  }
  void PressButton() {
    // The flag guards the pointer, which is null before the first refresh and past the table's end
    // when nothing has news.
    if (IsActive.Get()) _way->Open();
  }

 private:
  void Refresh() override {
    // With Mail and Mastery both lit, Mail wins because it stands earlier. Mastery follows once
    // Mail's badge goes out.
    _way = std::ranges::find_if(WaysToApps, HasNews);
    IsActive.Set(_way != std::end(WaysToApps));
    if (!IsActive.Get()) return;
    NameTerm.Set("Content/" + EnumName(_way->App));
    AppSprite.Set(ObjectFactory::GetAppTypeSprite(_way->App));
  }

  const WayToApp* _way = nullptr;
};
FIELDS(AppNewsButtonContext, IsActive, NameTerm, AppSprite, PressButton)

ANNOUNCE(HomePart{.Layout = "app_news_button", .Place = HomePlace::Right, .Order = 40});
