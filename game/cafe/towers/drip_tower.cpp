/*
 * Runs the coffee bar from an order to the served cup. TakeOrder brews at once if there is a
 * barista, and otherwise marks the bar as cookable until a tap or a new barista starts Cook. Brew
 * then fills the progress, sells the coffee and feeds the seated guest. Alongside, the owner and
 * the barista come and go with the brewing, stories and staff, and RefreshStaff brings the figures
 * in line with that state.
 */
#include "game/cafe/towers/drip_tower.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/cats/visitor_cat.h"
#include "game/cafe/looks/skin_preview.h"
#include "game/cafe/showcase/pickup_case.h"
#include "game/cafe/showcase/showcase.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/tables/bean_id.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/bean_card_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/windows/story/guide_type.h"

FIELDS(DripTowerAnimationEventListener)

namespace {
// Other paused stories wait for a window or a journey.
bool IsStoryWaitingForCoffee() {
  auto stories = StoryManager::Instance();
  auto line = DataContainer::Instance()->MainStoryDict.Find(stories->StoryIndex());
  return stories->IsStoryPaused() && line &&
         (line->ClickGuide == EnumName(GuideType::Brewing) || line->Event == "PauseStory");
}
}  // namespace

// The cast also gives null if there is no such tower.
DripTower* DripTower::Get() { return dynamic_cast<DripTower*>(GetAnyTower(TowerId::Drip)); }

void DripTower::InitializeTower() {
  DisappearOwner();
  Listen(*MasteryModel::OnLevelUp, &DripTower::RefreshLevelText);
  Listen(StoryManager::Instance()->OnStoryPlaying, &DripTower::UpdateOwnerStateByStory);
  // If an order is waiting when a barista arrives, it is brewed right away. Without an order
  // nothing starts.
  for (auto type : {ItemType::BaristaM, ItemType::BaristaD})
    Listen(Item::OnItemAdded(type), [this] { CheckFocusInterrupted(); });
  if (auto story = UIWindow::Get(WindowName::Story))
    Listen(story->OnDequeued, [this] {
      if (!CafeSceneManager::Instance()->VisitorCat) ForceSetAsNotCookable();  // stories may brew without a guest
    });
  EverySecond([this] { RefreshStaff(); });  // baristas come and go by the clock
}
void DripTower::Started() {
  Tower::Started();
  RefreshLevelText();
  int newestBean = 0;
  // The last card in the order of the dictionary that isn't a failed bean wins.
  for (auto& card : Saved::BeanCards()->BeanCardModelDict)
    if (!IsFailedBean(card.Index)) newestBean = card.Index;
  SetCoffeeBeanIndex(newestBean);  // ignores 0
}
void DripTower::OnBuildTower() {
  Tower::OnBuildTower();
  if (GameLogic::Skin().HasSkin(SkinId::MintBar)) Object().Get<SkinPreview>()->StoreSkin(SkinId::MintBar, 0);
}
void DripTower::RefreshLevelText() {
  // Without any mastery level the bar still shows 1.
  SetLevelText(std::max(1, Saved::Masteries()->GetMasteryLevel(MasteryId::HandDrip)));
}

void DripTower::SetCookable(bool isCookable) {
  IsCookable = isCookable;
  OnCookableChanged.Raise();
}
bool DripTower::CheckFocusInterrupted() {
  if (IsCookable && !IsCooking) {
    Cook();
    // Brew clears IsCookable without raising the event, so listeners are told here.
    OnCookableChanged.Raise();
  }
  return true;
}

void DripTower::TakeOrder() {
  if (GameLogic::Shop().HasBarista())
    Cook();
  else
    SetCookable(true);
}

// IsCooking guards against a second brew while one runs. The guest stops waiting as soon as the
// brewing starts, not when the coffee is ready.
void DripTower::Cook() {
  if (IsCooking) return;
  if (auto cat = CafeSceneManager::Instance()->VisitorCat) cat->StopWaitingForMenu();
  StartRoutine("Brew", Brew());
}

Task<> DripTower::Brew() {
  constexpr double serving = 0.5;
  IsCookable = false;
  IsCooking = true;
  AppearOwner();
  float seconds = DataContainer::Instance()->ProductDict.Find(TowerIndex())->CookTime;
  PlayAnimation("Brew", TimelineEnd::None, seconds);
  for (auto name : {"Owner", "Barista"})
    if (auto character = Object().Find(name)) character->Get<Animator>()->Play("Brew");
  // Progress follows the clock: with a CookTime of 5, it stands at 0.4 after 2 seconds.
  for (float passed = 0; passed < seconds; passed += Clock::Delta()) {
    SetProgress(passed / seconds);
    co_await NextFrame();
  }
  // The sale comes as soon as the brew is done, before the guest is served, so it doesn't depend
  // on a guest still being there.
  SellCoffee();
  IsCooking = false;
  SetProgress(0);
  co_await Seconds(serving);
  if (auto showcase = Showcase::GetHandDripShowcase()) showcase->SellMenu(Showcase::SellType::CatPickUp);
  // This may be another guest by now. One that is still walking in will order on its own.
  if (auto cat = CafeSceneManager::Instance()->VisitorCat; cat && cat->IsSeated()) {
    // A guest who sat down in the meantime may have made the bar cookable. That order is cleared,
    // because this cup serves it.
    SetCookable(false);
    cat->StopWaitingForMenu();
    cat->EatMenu(TowerIndex());
  }
  co_await NextFrame();
  DisappearOwner();
}

void DripTower::SellCoffee() {
  // A coffee for a special order goes to the pickup case and earns no coins here. The deeds below
  // count in both cases.
  if (QuestManager::Instance()->AchieveSpecialOrderQuest(TowerIndex())) {
    PickupCase::Receive(TowerIndex());
  } else {
    Item coins(ItemType::Coin, Sales::PriceOfCoffee(Model()->CafeIndex));
    Item::AddItem(coins, ItemChangeReason::SellMenu);
    CollectEffect::ExecuteTextSimpleEffect(coins, Object());
  }
  Tell(Deed::SellProduct);
  Tell(Deed::SellDripCoffee);
  SoundManager::Instance()->Play(SoundChannel::SFX, "Menu_Finish");
  if (!IsStoryWaitingForCoffee()) return;
  // Windows are closed first, and the story resumes 0.1 seconds later.
  UINavigation::PopAll();
  After(Seconds(0.1), [] { StoryManager::Instance()->ResumeStory(false, true); });
}

// ---- who stands behind the bar

// A barista takes the owner's place.
void DripTower::RefreshStaff() {
  // Safe to repeat every second, since Show does nothing for a figure that is already in the
  // wanted state.
  bool hasBarista = GameLogic::Shop().HasBarista();
  Show("Barista", hasBarista);
  Show("Owner", _isOwnerAppeared && !_isOwnerAway && !hasBarista);
}
void DripTower::SetOwnerAway(bool isAway) {
  _isOwnerAway = isAway;
  RefreshStaff();
}
void DripTower::AppearOwner() {
  // The event is raised only when the owner really changes from gone to present. With a barista
  // the flag isn't touched at all.
  if (!GameLogic::Shop().HasBarista() && !std::exchange(_isOwnerAppeared, true)) OnOwnerAppeared.Raise(true);
  RefreshStaff();
}
void DripTower::DisappearOwner() {
  // In cafe 0 and during a story the owner stays. The exchange comes last in the condition, so the
  // flag is only cleared when the owner may leave.
  bool hasOwnRoom = SceneControl::CurrentCafeIndex() != 0, isOnStage = StoryManager::Instance()->IsPlayingStory();
  if (hasOwnRoom && !isOnStage && std::exchange(_isOwnerAppeared, false)) OnOwnerAppeared.Raise(false);
  RefreshStaff();
}
// The same animation brings them in and, reversed, takes them away.
void DripTower::Show(const std::string& name, bool isShown) {
  auto character = Object().Find(name);
  auto entrance = character ? character->Get<Feedback>() : nullptr;
  // A figure counts as shown if it is active and its entrance isn't reversed. One that has left
  // stays active with a reversed entrance, so hiding it again ends here, and so does hiding one
  // that was never active.
  if (!entrance || (character->IsActiveSelf() && !entrance->IsReversed) == isShown) return;
  character->SetActive(true);
  entrance->IsReversed = !isShown;
  entrance->Play();
}
void DripTower::UpdateOwnerStateByStory(bool isPlaying) {
  // An absence set during a story must not outlast it or carry over into the next.
  _isOwnerAway = false;
  if (isPlaying)
    AppearOwner();
  else
    DisappearOwner();
}

// An unknown bean leaves the flavors as they were.
void DripTower::SetCoffeeBeanIndex(int beanIndex) {
  auto flavors = Object().Find("Flavors");
  auto bean = DataContainer::Instance()->CoffeeBeanDict.Find(beanIndex);
  if (!flavors || !bean) return;
  for (auto& flavor : flavors->Children())
    flavor->SetActive(std::ranges::any_of(
        bean->Flavors, [&](int index) { return flavor->Name.starts_with(std::to_string(index) + "_"); }));
}
