#include "game/cafe/boxes/cashier.h"

#include "game/app/assets/pictures.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/speech_bubble_logic.h"
#include "game/data/data_container.h"
#include "game/foundation/share.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/collect_effect.h"

FIELDS(Cashier)

namespace {

constexpr int CashWorthABubble = 10;

auto& Config() { return DataContainer::Instance()->Config; }
std::string TimerKey(int cafe) { return TimeDataModel::TimerKey::LastCashierRewardGetTime + std::to_string(cafe); }

}  // namespace

void Cashier::Enabled() {
  After(NextFrame(), [this] { OpenCounter(); });  // when the cafe and its windows are there
}

void Cashier::Disabled() {
  _whileEnabled.EndAll();
  OnRemoveInteractableBubble.Raise();
}

void Cashier::OpenCounter() {
  _cafeIndex = GameLogic::Cafe().CurrentCafeIndex();
  bool isOpen = GameLogic::Cafe().GetPrestigeCount(_cafeIndex) > 0;
  Object().Find("Counter")->SetActive(isOpen);
  if (!isOpen) {
    Saved::Times()->RemoveTimer(TimerKey(_cafeIndex));
    return;
  }
  _whileEnabled.Listen(SaveDataModelChangeTracker::Instance()->OnChanged,
                       [this](ChangeEventType type, const std::any&) { OnTowerLevelUpChanged(type); });
  InitializeTimer();
  StartRoutine("CheckCashAmount", CheckCashAmountRoutine());
}

// ---- gathering

int Cashier::ElapsedSecond() const { return Saved::Times()->GetTimerPassedSeconds(TimerKey(_cafeIndex)); }
// It opens with a full drawer.
void Cashier::InitializeTimer() {
  if (Saved::Times()->HasTimer(TimerKey(_cafeIndex))) return;
  Saved::Times()->SetTimerPassedSeconds(TimerKey(_cafeIndex),
                                        Config().CashierMaxChargeCount * Config().CashierGetCashIntervalSeconds);
}
void Cashier::AddTimerPassedSeconds(int second) {
  InitializeTimer();
  Saved::Times()->AddTimerPassedSeconds(TimerKey(_cafeIndex), second);
}

void Cashier::RefreshElapseTimeAndReward() {
  int intervals = TimesIn(ElapsedSecond(), Config().CashierGetCashIntervalSeconds);
  CashReward = std::clamp(intervals, 0, Config().CashierMaxChargeCount);
}

Task<> Cashier::CheckCashAmountRoutine() {
  co_await NextFrame();  // the bubble that was tapped goes first
  for (RefreshElapseTimeAndReward(); CashReward < CashWorthABubble; RefreshElapseTimeAndReward()) co_await Seconds(1);
  AddInteractableBubble();
}

void Cashier::OnTowerLevelUpChanged(ChangeEventType type) {
  if (type != ChangeEventType::TowerLevelUp || ++_towerLevelUpCount != Config().CashierUpgradeTowerCount) return;
  _towerLevelUpCount = 0;
  AddTimerPassedSeconds(Config().CashierGetCashIntervalSeconds);
}

// ---- paying

void Cashier::OnClickBubble() {
  GetReward();
  ShowSpeechBubble();
  RemoveInteractableBubble();
  StoryManager::Instance()->PlayHint(StoryId::Cashier);
}

void Cashier::GetReward() {
  RefreshElapseTimeAndReward();
  if (CashReward == 0) return;
  Saved::Resources()->AddCash(CashReward, ItemChangeReason::Cashier, "");
  Saved::Times()->SetTimerPassedSeconds(TimerKey(_cafeIndex), 0);
  Item cash(ItemType::Cash, CashReward);
  auto from = CameraManager::Instance()->ScreenPointOf(Object().Position());
  CollectEffect::ExecuteEffectWithText(cash, from);
}

void Cashier::AddInteractableBubble() { ShowBubble(ObjectFactory::GetItemTypeSprite(ItemType::Cash)); }

void Cashier::RemoveInteractableBubble() {
  OnRemoveInteractableBubble.Raise();
  StartRoutine("CheckCashAmount", CheckCashAmountRoutine());
}

void Cashier::ShowSpeechBubble() {
  SpeechBubbleLogic::Instance()->AddSpeechBubbleContext(Object(), Localization::TermsUnder("Speech/Cashier"),
                                                        InteractableBubblePivot(), Config().SpeechDuration);
}
