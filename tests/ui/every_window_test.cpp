#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"
#include "engine/view/text.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/data/items/item.h"
#include "game/save/models/resource_data_model.h"
#include "game/ui/context_control.h"
#include "game/ui/screen_places.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/floor/make_order_window_context.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "game/ui/windows/home/level_up_window_context.h"
#include "game/ui/windows/system/manage_account_window_context.h"
#include "game/ui/windows/system/system_message_window_context.h"
#include "tests/simulated_player.h"

namespace {

void GoHome() {
  UINavigation::PopAll();
  UINavigation::OpenHome();
  if (PlayScript::Find("Home/QuestComplete")) Canvas::Tap(*PlayScript::Find("Home/QuestComplete"));
}

std::vector<Item> Presents() {
  std::vector<Item> items;
  for (auto type : {ItemType::Coin, ItemType::MouseCoin}) items.emplace_back(type, BigNumber(999, 9));
  for (auto type : {ItemType::Cash, ItemType::Gem}) items.emplace_back(type, 999'999);
  return items;
}

Action InPhone(WindowName name) {
  return [=] {
    UINavigation::OpenPhone();
    UINavigation::Push(name, {.HidesBefore = true});
  };
}

// As the game opens it, with something to show.
void Open(WindowName name) {
  static const std::map<WindowName, Action> ways = {
      {WindowName::InGame, [] {}},
      {WindowName::Home, [] {}},
      {WindowName::Confirm,
       [] {
         ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::UI::NotEnough(),
                                           .Text = ScriptLocalization::UI::NotEnoughGem_Exp(),
                                           .Cancel = ScriptLocalization::UI::Cancel()});
       }},
      {WindowName::Tooltip,
       [] { ContextControl::OpenTooltipWithTerm(*PlayScript::Find("Home/PhoneButton"), {"FameCount"}); }},
      {WindowName::ReceiveItem,
       [] {
         ContextOf<ReceiveItemWindowContext>()->SetReceiveItems(Localization::Text("UI/ReceiveItem/Title/Default"),
                                                                Presents());
         UINavigation::Push(WindowName::ReceiveItem);
       }},
      {WindowName::LevelUp,
       [] {
         ContextOf<LevelUpWindowContext>()->SetUserLevelData(1, 2, Presents());
         UINavigation::Push(WindowName::LevelUp);
       }},
      {WindowName::Phone, [] { UINavigation::OpenPhone(); }},
      {WindowName::Main, [] { UINavigation::OpenPhone(); }},
      {WindowName::Construct, InPhone(WindowName::Construct)},
      {WindowName::Worker, InPhone(WindowName::Worker)},
      {WindowName::Post, InPhone(WindowName::Post)},
      {WindowName::Setting, InPhone(WindowName::Setting)},
      {WindowName::AccountSettings, InPhone(WindowName::AccountSettings)},
      {WindowName::AudioSettings, InPhone(WindowName::AudioSettings)},
      {WindowName::LanguageSettings, InPhone(WindowName::LanguageSettings)},
      {WindowName::ManageAccount, [] { ManageAccountWindowContext::Open(AccountPopupType::SignIn); }},
      {WindowName::SystemMessage, [] { ContextOf<SystemMessageWindowContext>()->ToastLevelUpMessage("Water", 5, 10); }},
      {WindowName::UnderConstruction,
       [] {
         UINavigation::Pop();
         ContextOf<UnderConstructionWindowContext>()->SetStatus(ConstructStatus::Construct);
         UINavigation::Push(WindowName::UnderConstruction);
       }},
      {WindowName::FocusMode,
       [] {
         auto towers = Tower::GetAll<Tower>();
         auto hasPanel = [](Tower* tower) { return tower->TowerData->Type == DataTable::TowerType::Ingredient; };
         if (auto tower = std::ranges::find_if(towers, hasPanel); tower != towers.end())
           (*tower)->Focus(true);
         else
           UINavigation::Push(WindowName::FocusMode);
       }},
      {WindowName::MakeOrder,
       [] {
         if (auto tower = dynamic_cast<MenuTower*>(Tower::GetAnyTower(20000)))
           ContextOf<MakeOrderWindowContext>()->SetContext(*tower);
         UINavigation::Push(WindowName::MakeOrder);
       }},
      {WindowName::WorkerInvite, [] {
         ContextOf<WorkerInviteWindowContext>()->SetWorkerDescription(10000);
         UINavigation::Push(WindowName::WorkerInvite);
       }}};
  auto way = ways.find(name);
  if (way != ways.end())
    way->second();
  else
    UINavigation::Push(name);
}

// On the screen, in pixels.
Rect AreaOf(const SceneObject& object) {
  auto area = object.Get<Panel>()->Area();
  auto low = object.ToWorld({area.X, area.Y, 0}), high = object.ToWorld({area.X + area.Width, area.Y + area.Height, 0});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Overlap(const Rect& one, const Rect& other) {
  constexpr float rim = 4;  // their shadows and round corners
  return one.X + one.Width > other.X + rim && other.X + other.Width > one.X + rim &&
         one.Y + one.Height > other.Y + rim && other.Y + other.Height > one.Y + rim;
}

struct EveryWindow : testing::TestWithParam<const char*> {
  TestGame Game;
  std::string Kind = GetParam(), Doing;
  Listener Hears;

  void SetUp() override {
    Hears.Listen(Log::OnWritten, [&](LogLevel level, const std::string& text) {
      if (level == LogLevel::Error) ADD_FAILURE() << Doing << ": " << text;
    });
    Game.Boot();
    SimulatedPlayer player(Game);
    player.PlayToHome(Kind == "new" ? 0.25 : 3);
    if (Kind != "rich") return;
    auto save = SaveDataContainer::Instance();
    auto cafe = save->CafeDataModel()->GetCurrentCafeModel();
    cafe->AddCoin({999, 9});
    cafe->AddMouseCoin({999, 9}, false);
    save->ResourceDataModel()->AddCash(900'000, {}, "");
    save->ResourceDataModel()->AddGem(0, 900'000, {}, "");
    player.PlayToHome(1);
    for (auto tower : Tower::GetAll<Tower>()) tower->LevelUp(450);
  }

  UIWindow& OpenFromHome(WindowName name) {
    GoHome();
    Game.RunSeconds(0.2);
    Open(name);
    Game.RunSeconds(0.5);
    return *UIWindow::Get(name);
  }

  // Texts have their room; what can be pressed lies on the screen, not over its neighbour, and nothing covers it.
  void Check(UIWindow& window) {
    std::map<std::string, Rect> buttons;
    const Rect screen{-1, -1, Screen::Size().x + 2, Screen::Size().y + 2};
    for (auto& element : window.Object().Get<Canvas>()->Elements()) {
      auto& object = *element.Object;
      if (Group::AlphaAt(object) <= 0) continue;
      auto place = Doing + ": " + Fingers::PathOf(object);
      if (auto label = object.Get<Label>(); label && !label->Shown().empty()) {
        auto room = element.Panel->Extent();
        TextLayout layout({label->Shown(), label->FontSize, room, label->Align});
        EXPECT_LE(layout.Extent.x, room.x + 2) << place << " is cut: " << label->Shown();
        EXPECT_GE(layout.FontSize, std::min(label->FontSize, 24.f)) << place << ": " << label->Shown();
      }
      auto button = object.Get<Button>();
      if (!button || !button->IsUsable() || object.GetAbove<Scroll>() || object.GetAbove<FollowTarget>()) continue;
      auto area = AreaOf(object);
      EXPECT_TRUE(screen.Contains({area.X, area.Y}) && screen.Contains({area.X + area.Width, area.Y + area.Height}))
          << place << " leaves the screen";
      EXPECT_EQ(Fingers::WhyNot(object), "") << place;
      for (auto& [other, theirs] : buttons)
        EXPECT_FALSE(!place.starts_with(other) && Overlap(area, theirs)) << place << " lies over " << other;
      buttons[place + "/"] = area;
    }
  }
};

// With PICTURES=1 it saves a picture of each to build/pictures/windows.
TEST_P(EveryWindow, OpensWithRoomForAll) {
  auto folder = std::filesystem::current_path() / "build/pictures/windows";
  if (getenv("PICTURES")) std::filesystem::create_directories(folder);
  for (auto [size, language] : {std::pair(ivec2(540, 960), "English"), {ivec2(768, 1024), "German"}}) {
    Screen::SetSize(size.x, size.y);
    Localization::SetLanguage(language);
    for (auto name : WindowContextContainer::Instance()->ValidWindows()) {
      Doing = fmt::format("{}_{}_{}", EnumName(name), Kind, size.x);
      auto& window = OpenFromHome(name);
      EXPECT_TRUE(window.IsShown()) << Doing;
      Check(window);
      if (getenv("PICTURES")) PlayScript::Shot(folder / (Doing + ".png"));
    }
  }
}

TEST_P(EveryWindow, TakesAllItsButtons) {
  for (auto name : WindowContextContainer::Instance()->ValidWindows()) {
    if (name == WindowName::ManageAccount) continue;  // its answers end the game
    std::vector<std::string> buttons;
    for (auto button : OpenFromHome(name).Object().GetAll<Button>())
      if (Fingers::WhyNot(button->Object()).empty()) buttons.push_back(Fingers::PathOf(button->Object()));
    for (auto& path : buttons) {
      Doing = Kind + ": " + path;
      OpenFromHome(name);
      if (auto button = PlayScript::Find(path)) Canvas::Tap(*button);
      Game.RunSeconds(0.3);
      if (auto top = UINavigation::Current(); top && !top->IgnoresInteractable)
        EXPECT_TRUE(top->Object().Get<Group>()->IsInteractable) << Doing;
    }
  }
  GoHome();
  EXPECT_EQ(SimulatedPlayer::TopWindow(), "Home");
}

INSTANTIATE_TEST_SUITE_P(Data, EveryWindow, testing::Values("new", "beginner", "rich"),
                         [](auto& info) { return std::string(info.param); });

}  // namespace
