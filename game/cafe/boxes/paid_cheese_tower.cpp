/*
 * Runs the paid truck on the cafe floor: whether it is hidden, shut or open, what it shows and
 * where a tap leads. DriveUp subscribes to the events that can change its state and starts a check
 * every second. RefreshAndApplyTowerState reads the state from the shared logic and applies it,
 * and the check then looks for coins while the truck is open or for a promotion while it is shut.
 * Both reasons for a bubble share one flag, so at most one is asked for at a time.
 */
#include "game/cafe/boxes/paid_cheese_tower.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/boxes/floor_box.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/object_factory.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/ui/collect_effect.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "game/ui/windows/shop/shop_detail_window_context.h"
#include "game/ui/windows/shop/shop_storage_window_context.h"
#include "texts/Content.h"
#include "texts/UI.h"

FIELDS(PaidCheeseTower)

namespace {

using State = PaidCheeseTowerState;
constexpr int Product = ProductId::SpecialFacility1;

PaidCheeseTowerLogic& Logic() { return GameLogic::PaidCheeseTower(); }
Feedback& FeedbackOf(SceneObject& crewMember) { return *crewMember.Get<Feedback>(); }

}  // namespace

void PaidCheeseTower::Enabled() {
  FocusableObject::Enabled();
  After(NextFrame(), [this] { DriveUp(); });  // once the cafe and its windows exist
}

void PaidCheeseTower::Disabled() {
  FocusableObject::Disabled();
  // Clears the flag as well; otherwise no bubble could be added after the truck is enabled again.
  RemoveInteractableBubble();
  EndAll();
}

void PaidCheeseTower::DriveUp() {
  Listen(Logic().OnGetRewarding,
         [] { CollectEffect::ExecuteEffect(Item(ItemType::MouseCoin, Logic().MouseCoinReward)); });
  Listen(Logic().OnGetRewarded, &PaidCheeseTower::OnGetRewarded);
  Listen(GameLogic::Content().OnContentUnlocked, [this](ContentType content) {
    if (content == ContentType::Staffing) RefreshAndApplyTowerState();
  });
  Listen(UINavigation::OnCurrentWindowChanged, [this](WindowName window) {
    if (window == WindowName::Home) RefreshAndApplyTowerState();  // it may have been bought meanwhile
  });
  RefreshAndApplyTowerState();
  // The call above draws the stages only if the state changed, which it has not when the truck
  // starts in the state that _state already holds.
  RefreshStageFromLevel();
  EverySecond([this] { CheckEverySecond(); });
}

// ---- hidden, shut or open

void PaidCheeseTower::RefreshAndApplyTowerState() {
  // The steps up to RefreshMesh run on each call, as the purchase or the coins may have changed
  // within the same state. Those after the comparison run only on a change, so that the shutter
  // and the crew do not start over whenever the player comes home.
  auto before = std::exchange(_state, Logic().GetTowerState(GameLogic::Cafe().CurrentCafeIndex()));
  Object().Find("Truck")->SetActive(_state != State::Hidden);
  if (_state == State::Open) Logic().InitializeTimer();
  // Once bought, a truck that is still shut has nothing to advertise, although its state is the
  // same.
  if (_state == State::Closed && GameLogic::Shop().IsPurchased(Product)) RemoveInteractableBubble();
  RefreshMesh();
  if (_state == before) return;
  RemoveInteractableBubble();
  RefreshStageFromLevel();
  MoveShutter();
  StopRoutine("Crew");
  if (_state == State::Open) StartRoutine("Crew", LetCrewWork());
}

void PaidCheeseTower::MoveShutter() {
  constexpr double seconds = 0.6;
  constexpr float rolledUp = 0.08f;
  Object().Find("Truck/Workers")->SetActive(_state == State::Open);
  // Rolled up, the shutter keeps 8% of its height.
  Object().Find("Truck/Shutter")->ScaleTo({1, _state == State::Open ? rolledUp : 1, 1}, seconds);
}

void PaidCheeseTower::CheckEverySecond() {
  if (_state == State::Open) RefreshRatio();
  if (_state == State::Closed) CheckPromotion();
}

void PaidCheeseTower::RefreshRatio() {
  RefreshMesh();
  // A focused truck gets no new bubble; OnFocusModeDequeued checks again afterwards.
  if (!IsFocused && Logic().IsCollectable())
    AddInteractableBubble(ObjectFactory::GetItemTypeSprite(ItemType::MouseCoin));
  // Remembers the last result so that OnRewardMax is raised once per filling: ratios of 0.98, 1
  // and 1 raise it at the second check and not at the third.
  bool wasFull = std::exchange(_isFull, Logic().ElapsedRatio() >= 1);
  if (_isFull && !wasFull) OnRewardMax.Raise();
}

void PaidCheeseTower::CheckPromotion() {
  // OfferInShop resets the promotion timer, so after a visit to the shop the bubble stays away
  // until the ratio reaches 1 again.
  if (!GameLogic::Shop().IsOffered(Product) || Logic().PromotionElapsedRatio() < 1) return;
  IsInPromotion = true;
  AddInteractableBubble(ObjectFactory::GetGameSprite("UI_Bang"), ScriptTerms::Content::Shop);
}

// ---- what is seen of it

void PaidCheeseTower::RefreshMesh() {
  constexpr std::array wheelsByStage{0, 1, 2, 4};
  // A ratio of 0.6 is stage 2 and shows 2 wheels, and a full truck shows 4. A truck that is not
  // open shows none.
  int wheels = _state == State::Open ? wheelsByStage[CoinPileStage(Logic().ElapsedRatio())] : 0;
  auto& pile = *Object().Find("Truck/Coins");
  for (int i = 0; i < pile.ChildCount(); i++) pile.Child(i)->SetActive(i < wheels);
}

void PaidCheeseTower::RefreshStageFromLevel() {
  constexpr int levelsPerStage = 5;
  auto& stages = *Object().Find("Truck/Stages");
  // Stages add up instead of replacing each other. Level 12 reaches stage 2, so children 0 to 2
  // are shown; levels 0 to 4 show just the first.
  int reached = Logic().Level() / levelsPerStage;
  for (int stage = 0; stage < stages.ChildCount(); stage++) stages.Child(stage)->SetActive(stage <= reached);
}

void PaidCheeseTower::OnLevelUp() {
  constexpr float radius = 7;
  RefreshStageFromLevel();
  Object().Find("Truck")->Get<Feedback>()->Play();
  SoundManager::Instance()->Play(SoundChannel::SFX, "UpgradeButton");
  ObjectFactory::CreateEffect("LevelUp", &Object(), Object().Position(), radius);
}

// The barista calls, and a worker who is free answers.
Task<> PaidCheeseTower::LetCrewWork() {
  // The order of the children matters: the first is the barista, and the rest are the workers who
  // may answer.
  auto& crew = *Object().Find("Truck/Workers");
  auto& barista = FeedbackOf(*crew.Child(0));
  for (;;) {
    std::vector<Feedback*> free;
    for (int i = 1; i < crew.ChildCount(); i++)
      if (auto& worker = *crew.Child(i); worker.IsActive() && !FeedbackOf(worker).IsPlaying())
        free.push_back(&FeedbackOf(worker));
    if (!free.empty()) barista.Play();
    // Comes before the test for free workers, so the loop also pauses when nobody is free; without
    // it the coroutine would spin without ever yielding.
    co_await Seconds(1);
    if (free.empty()) continue;
    AnyOf(free)->Play();
    // Keeps the next call from cutting into this one.
    co_await Until([&barista] { return !barista.IsPlaying(); });
  }
}

void PaidCheeseTower::OnGetRewarded() {
  RefreshAndApplyTowerState();
  RemoveInteractableBubble();
}

// ---- taps

void PaidCheeseTower::AddInteractableBubble(const Picture& icon, const std::string& sign) {
  // The checks ask for the bubble every second while there is a reason for it, and only the first
  // request shows one. A different icon needs RemoveInteractableBubble first, which a change of
  // state takes care of.
  if (!std::exchange(_hasInteractableBubble, true)) ShowBubble(icon, false, sign);
}

void PaidCheeseTower::RemoveInteractableBubble() {
  _hasInteractableBubble = false;
  OnRemoveInteractableBubble.Raise();
}

// A tapped bubble always disappears. If the tap had no effect, the bubble comes back within a second.
void PaidCheeseTower::OnClickBubble() {
  _hasInteractableBubble = false;
  OnClickObject();
}

void PaidCheeseTower::OnClickObject() {
  if (_state == State::Hidden || !CanTapFloor()) return;
  RemoveInteractableBubble();
  // Each test relies on the one before: buy the truck, then fetch it from the storage, then have a
  // rest tower in this cafe. Only then is there a panel to focus on.
  if (!GameLogic::Shop().IsPurchased(Product))
    OfferInShop();
  else if (!GameLogic::Shop().IsPurchasedAndReceived(Product))
    ShopStorageWindowContext::Open();
  else if (GameLogic::Cafe().GetRestTowerCount(GameLogic::Cafe().CurrentCafeIndex()) == 0)
    ContextControl::ToastSystemMessageAsTerm(ScriptTerms::UI_PaidCheeseTower_Alert::NeedRestTower);
  else
    Focus(true);
}

void PaidCheeseTower::OfferInShop() {
  // Leaves before the timer is reset, so a promotion that could not be opened is offered again at
  // the next check.
  if (!ContextControl::CheckShopOpen()) return;
  CameraManager::Instance()->VisitUntilHome(Object().Position(), 1);
  Logic().ResetPromotionTimer();
  IsInPromotion = false;
  ShopDetailWindowContext::Open(Product);
}

void PaidCheeseTower::ShowInFocusMode() {
  FocusableObject::ShowInFocusMode();
  ContextOf<FocusModeWindowContext>()->DisableCancelButton();  // the panel has its own
}

void PaidCheeseTower::OnFocused() {
  UINavigation::Push(WindowName::PaidCheeseTower, {.KeepsBeforeInteractable = true});
}

void PaidCheeseTower::OnFocusModeDequeued() {
  FocusableObject::OnFocusModeDequeued();
  // Brings back a bubble held off during focus at once, not up to a second later.
  CheckEverySecond();
}
