/*
 * Runs the home screen: it builds the parts and buffs once, the currency counters at each showing,
 * and the news at each focus. Initialize reads the first state and subscribes to the game logic,
 * and later changes arrive through those events or through OnAssetChanged. The running news
 * routine is kept in _news, where IsSettled looks to tell whether a window may still pop up.
 */
#include "game/ui/windows/home/home_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/start/initializer.h"
#include "game/cafe/towers/rest_tower.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/progression/quests/quest_guide.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/phone_toast_context.h"
#include "game/ui/resource_item_type_cell_context.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/home/buff_context.h"
#include "game/ui/windows/home/home_part_context.h"
#include "game/ui/windows/home/level_up_window_context.h"
#include "game/ui/windows/home/main_quest_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/shop/promotion_window_context.h"
#include "game/ui/windows/shop/shortcut_window_context.h"
#include "game/ui/windows/story/tutorial_guide_window_context.h"
#include "texts/UI.h"

FIELDS(HomeWindowContext, Parts, ResourceItemCells, BuffContexts, MainQuestContext, PhoneToastContext, HudAlpha, Fame,
       FameExp, FameIcon, OnMedalWon, NeedPhoneNotification, IsPhoneNotificationExpanded, TogglePhoneNotificationExpand,
       OpenPhone, ClickFameButton, IsSmartPhoneUnlocked, HasRestTower)

namespace {
// Waits for the camera, so that players first reach what they were on their way to.
Task<> ShowNews(bool withOffers) {
  // The short pause comes before the first look at the camera, and the loop then checks it once a
  // frame until it rests.
  co_await Seconds(0.1);
  while (!QuestGuide::IsCameraAtRest()) co_await NextFrame();
  co_await NextFrame();
  // An offer that opens ends the routine, so a new recipe has to wait for the next focus.
  if (withOffers && PromotionWindowContext::OpenIfUnwatched()) co_return;
  // The window is checked again because the player may have opened another one during the wait.
  // The count comes before UnlockRecipeAny, whose result is dereferenced. Only one recipe is
  // unlocked for each focus, even if several are ready.
  if (UINavigation::IsCurrent(WindowName::Home) && GameLogic::Recipe().GetUnlockableRecipeCount() > 0)
    LevelUpWindowContext::OpenNewRecipe(*GameLogic::Recipe().UnlockRecipeAny());
}
}  // namespace

void HomeWindowContext::Initialize() {
  MainQuestContext.Set(::MainQuestContext::Shared());
  PhoneToastContext.Set(::PhoneToastContext::Shared());
  // The order here is the order of the collection. RefreshBuff finds nothing to update for a type
  // that is not listed.
  for (auto type : {BuffType::Boost, BuffType::Jazz, BuffType::RemoveAd, BuffType::Showcase, BuffType::Collections,
                    BuffType::Prestige})
    BuffContexts.Add(Make<BuffContext>(type));
  Listen(GameLogic::Buff().OnBuffActivated, &HomeWindowContext::RefreshBuff);
  Listen(GameLogic::Buff().OnBuffDeactivated, &HomeWindowContext::RefreshBuff);
  Listen(NotificationContainerContext::Shared()->OnBadgeChanged, &HomeWindowContext::RefreshPhoneNotification);
  Listen(UINavigation::OnCurrentWindowChanged, &HomeWindowContext::FollowStory);
  Listen(GameLogic::Cafe().OnPrestigeChanged, &HomeWindowContext::LetOffersWait);
  // The state is read once here, so the listener below only has to handle the moment of unlocking.
  IsSmartPhoneUnlocked.Set(GameLogic::Content().IsContentUnlocked(ContentType::SmartPhone));
  Listen(GameLogic::Content().OnContentUnlocked, [this](ContentType content) {
    if (content == ContentType::SmartPhone) IsSmartPhoneUnlocked.Set(true);
  });
  AddParts();
}

void HomeWindowContext::AddParts() {
  std::vector<const HomePart*> parts;
  for (auto& part : Announced<HomePart>()) parts.push_back(&part);
  // Announcements may come in any order, so parts with the same Order are sorted by the name of
  // their layout. That keeps their sequence the same at each start.
  std::ranges::sort(parts, {}, [](auto part) { return std::tie(part->Order, part->Layout); });
  // Each part gets a guard of its own, because Create throws if the layout does not name a
  // HomePartContext.
  for (auto part : parts) Log::Guard("HomeWindow", [&] { Parts.Add(HomePartContext::Create(*part)); });
}

void HomeWindowContext::Dispose() {
  AssetContext::Dispose();
  DisposeAll(Parts);
  DisposeAll(ResourceItemCells);
  DisposeAll(BuffContexts);
}

void HomeWindowContext::OnShowing() {
  AssetContext::OnShowing();
  // The cells are made anew at each showing because their class depends on the current cafe: coins
  // get the addable cell everywhere but in the cafe with index 0.
  DisposeAll(ResourceItemCells);
  for (auto type : MainCurrencies) {
    bool isAddable = IsCoin(type) && GameLogic::Cafe().CurrentCafeIndex() != 0;
    ResourceItemCells.Add(isAddable ? Make<AddableResourceItemTypeCellContext>(WindowName::Home, type)
                                    : Make<ResourceItemTypeCellContext>(WindowName::Home, type));
  }
}

void HomeWindowContext::OnFocus() {
  for (auto type : EnumValues<BuffType>()) RefreshBuff(type);
  QuestManager::Instance()->ResetNoInputTime();
  QuestManager::Instance()->RefreshMainQuest();
  // Whether offers are allowed is decided now, at the focus, and not when the camera has come to
  // rest.
  _news = StartRoutine("News", ShowNews(Clock::Time() >= _offersWaitUntil));
}

bool HomeWindowContext::IsAtLeisure() {
  return Initializer::Instance()->IsInitialized && UINavigation::IsCurrent(WindowName::Home) &&
         !StoryManager::Instance()->IsPlayingStory();
}

bool HomeWindowContext::IsSettled() {
  // IsAtLeisure goes first: it ensures that Home is the current window before its context is
  // dereferenced.
  return IsAtLeisure() && !SceneControl::IsSceneMoving() && !ContextOf<HomeWindowContext>()->_news;
}

// After a renovation, players look at the cafe and follow its story. Offers can wait.
void HomeWindowContext::LetOffersWait() {
  constexpr double looking = 120;
  // A prestige change at second 500 holds offers back until 620: a focus at 619 shows none, one at
  // 620 may. Another change in between starts the wait again.
  _offersWaitUntil = Clock::Time() + looking;
}

void HomeWindowContext::OnAssetChanged(ChangeEventType type, const std::any&) {
  if (type == ChangeEventType::Fame) RefreshFame();
}

void HomeWindowContext::RefreshAsset() {
  RefreshFame();
  RefreshPhoneNotification();
  HasRestTower.Set(!Tower::GetAll<RestTower>().empty());
}

void HomeWindowContext::RefreshFame() {
  auto cafe = Saved::CurrentCafe();
  Fame.Set(cafe->Fame);
  FameExp.Set(cafe->GetFameExpRatio());
  int medal = cafe->CalculateFameMedalIndex();
  FameIcon.Set(ObjectFactory::GetFameMedal(medal));
  // The new pair is stored before the event is raised, so a refresh caused by a listener does not
  // count the same medal twice. It starts with cafe -1, so the first refresh only remembers. In
  // the same cafe, going from medal 2 to 4 raises the event once, while a move to another cafe
  // with a higher medal raises nothing.
  auto [knownCafe, knownMedal] = std::exchange(_medal, {cafe->Index, medal});
  if (knownCafe != cafe->Index || medal <= knownMedal) return;
  OnMedalWon.Raise();
  ContextControl::ToastSystemMessage(ScriptLocalization::UI_Congratulation_Medal::Title());
}

void HomeWindowContext::FollowStory() {
  constexpr double fade = 0.2;
  // The guide's context is only asked while Story is among the open windows. Without a story the
  // HUD is always shown.
  bool isToldOf = !UINavigation::ContainsWindow(WindowName::Story) ||
                  ContextOf<TutorialGuideWindowContext>()->PointsAt(WindowName::Home);
  _hudFade.Stop();
  // Starts from the present alpha and not from 0 or 1, so a fade that turns back halfway, say at
  // 0.4, does not jump.
  _hudFade = Animate(HudAlpha.Get(), isToldOf ? 1.f : 0.f, fade, [this](float alpha) { HudAlpha.Set(alpha); });
}

void HomeWindowContext::RefreshBuff(BuffType type) {
  // OnFocus comes through here for every buff type, so the boost skill is refreshed at each focus
  // as well as when the buff starts or ends.
  if (type == BuffType::Boost) SkillManager::Instance()->RefreshBoostSkill();
  for (auto& buff : BuffContexts)
    if (buff->BuffType == type) buff->RefreshBuff();
}

void HomeWindowContext::RefreshPhoneNotification() {
  NeedPhoneNotification.Set(NotificationContainerContext::HasPhoneNotification());
}

void HomeWindowContext::TogglePhoneNotificationExpand() {
  IsPhoneNotificationExpanded.Set(!IsPhoneNotificationExpanded.Get());
}

// ---- opening other windows

void HomeWindowContext::OpenPhone() { UINavigation::OpenPhone(); }

void HomeWindowContext::Open(AppType app) { PhoneApp::OpenWithPhone(app); }

void HomeWindowContext::ClickFameButton() { UINavigation::Push(WindowName::CafeRoadmap); }

void HomeWindowContext::OnBackRequested() {
  // The first part that closes its details uses up the key, so with two of them open it takes two
  // presses. The question about quitting comes only when nothing was left to close.
  for (auto& part : Parts)
    if (part->CloseDetails()) return;
  StartRoutine("Quit", AskToQuit());
}
Task<> HomeWindowContext::AskToQuit() {
  // Confirm stands for staying, so true keeps the game running and false quits. Otherwise is true
  // as well, which makes staying the fallback.
  bool isStaying = co_await ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::UI::Quit(),
                                                              .Text = ScriptLocalization::UI::Quit_Exp(),
                                                              .Confirm = ScriptLocalization::UI::Quit_No(),
                                                              .Cancel = ScriptLocalization::UI::Quit_Yes(),
                                                              .Otherwise = true});
  if (isStaying)
    Log::Info("Cancel quit");
  else
    Program::Quit();
}
