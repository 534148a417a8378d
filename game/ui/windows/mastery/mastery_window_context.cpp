/*
 * Lists the masteries, one cell for each entry in the data, and shows the running upgrade and the
 * red dot. MasteryCellContext::IsReady is the shared test: the cells take their notification and
 * unlock button from it, and the badge asks it while no upgrade timer exists. Taking focus
 * refreshes the whole list, and a cell refreshes itself again after its own unlock. A timer rules
 * out further level-ups even after it has run out, but it does not stop a locked mastery from
 * being unlocked.
 */
#include "game/ui/windows/mastery/mastery_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/sound_manager.h"
#include "game/data/data_container.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/count_down_time_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/level_text.h"
#include "game/ui/notification_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/mastery/mastery_info_window_context.h"
#include "game/ui/windows/story/guide_spot.h"

FIELDS(MasteryCellContext, Name, Description, Level, RequiredContent, IconSprite, Progress, IsLocked, IsUnlockable,
       IsMaxLevel, HasNotification, Unlock, OnClick)
FIELDS(MasteryWindowContext, MasteryCells, IsUpgradingAny, UpgradingTime, UpgradingSliderValue, UpgradingSprite,
       SkipTimeOfUpgradeProgressingMastery)

namespace {

// An upgrade is done or possible.
class MasteryNotificationContext : public NotificationContext {
  bool IsLit() override {
    if (!IsUnlocked(ContentType::Mastery)) return false;
    // While a timer exists it alone decides, so the dot waits for the end of the upgrade and the
    // masteries are not looked at.
    if (auto timer = MasteryUpgradeContext::UpgradeTimer()) return timer->IsExecuted;  // one at a time
    return std::ranges::any_of(DataContainer::Instance()->MasteryDict,
                               [](auto& track) { return MasteryCellContext::IsReady(track.first); });
  }
  RedDotCauses DependsOn() override {
    return {SaveDataName::MasteryData, SaveDataName::TimeData, ChangeEventType::Cash};
  }
};
}  // namespace

ANNOUNCE(Badge::Of<MasteryNotificationContext>(BadgeType::Mastery, Badge::AlsoOnPhoneButton));
ANNOUNCE(PhoneApp{.Type = AppType::Mastery,
                  .Content = ContentType::Mastery,
                  .Window = WindowName::Mastery,
                  .Badge = BadgeType::Mastery,
                  .IsInstalledInStory = true});
ANNOUNCE(GuideSpot::OfApp(GuideType::PhoneMastery, AppType::Mastery));

// ---- one mastery

MasteryCellContext::MasteryCellContext(int masteryIndex)
    : MasteryIndex(masteryIndex), IconSprite(ObjectFactory::GetMasterySprite(masteryIndex)) {}

bool MasteryCellContext::IsReady(int masteryIndex) {
  // The row is dereferenced unchecked, so it must exist at level 0 too, where it supplies
  // RequireContent.
  auto& row = *Saved::Masteries()->GetMasteryData(masteryIndex);
  // Level 0 means locked. Unlocking depends on the content alone, not on cash or a timer.
  if (Saved::Masteries()->GetMasteryLevel(masteryIndex) < 1)
    return GameLogic::Content().IsContentUnlocked(row.RequireContent);
  // The model is looked up without a null check. The level test above keeps locked masteries from
  // getting here, so only those at level 1 or higher need an entry.
  return !MasteryUpgradeContext::UpgradeTimer() &&  // one at a time
         Saved::Masteries()->MasteryModelDict.Find(masteryIndex)->IsLevelUpAvailable() &&
         Item::HasEnough(Item(ItemType::Cash, row.LevelUpCost));
}

void MasteryCellContext::Refresh() {
  auto& row = *Saved::Masteries()->GetMasteryData(MasteryIndex);
  IsLocked.Set(Saved::Masteries()->GetMasteryLevel(MasteryIndex) < 1);
  HasNotification.Set(IsReady(MasteryIndex));
  // IsReady means "can be unlocked" for a locked mastery and "can level up" for an open one.
  // Combined with IsLocked it leaves only the first meaning, so a ready mastery at level 3 gets
  // the notification but no unlock button.
  IsUnlockable.Set(IsLocked.Get() && HasNotification.Get());
  RequiredContent.Set(Localization::Text("Content/" + EnumName(row.RequireContent)));
  Name.Set(MasteryText::Title(MasteryIndex));
  // The level, effect and progress of a locked cell are left untouched.
  if (IsLocked.Get()) return;
  Level.Set(LevelTextOf(row.Level));
  Description.Set(MasteryText::Effect(row));
  // The number of rows is the top level: with 5 rows, level 5 is the maximum.
  IsMaxLevel.Set(row.Level >= std::ssize(DataContainer::Instance()->MasteryDict.at(MasteryIndex)));
  float practice = static_cast<float>(Saved::Masteries()->MasteryModelDict.Find(MasteryIndex)->Exp);
  // Practice of 30 out of 40 gives 0.75, and 50 out of 40 is held at 1. A condition of 0 also ends
  // in the first branch, so nothing is divided by zero.
  Progress.Set(IsMaxLevel.Get() || practice >= row.LevelUpCondition ? 1 : practice / row.LevelUpCondition);
}

void MasteryCellContext::Unlock() {
  // Uses the flag from the last Refresh, so the press is judged by the same state that the cell
  // displays.
  if (!IsUnlockable.Get()) return;
  Saved::Masteries()->UnlockMastery(MasteryIndex);
  SoundManager::Instance()->Play(SoundChannel::SFX, "QuestClear");
  Refresh();
}

void MasteryCellContext::OnClick() {
  if (!IsLocked.Get()) MasteryInfoWindowContext::Open(MasteryIndex);
}

// ---- the list

void MasteryWindowContext::Initialize() {
  for (auto& [index, levels] : DataContainer::Instance()->MasteryDict)
    MasteryCells.Add(Make<MasteryCellContext>(index));
}

void MasteryWindowContext::Dispose() {
  DisposeAll(MasteryCells);
  MasteryUpgradeContext::Dispose();
}

void MasteryWindowContext::OnFocus() {
  // The story hint is played only when no finished upgrade was shown, so the two do not compete
  // for the player's attention.
  if (!CheckUpgradeComplete()) StoryManager::Instance()->PlayHint(StoryId::Mastery);
  Refresh();
}

void MasteryWindowContext::Refresh() {
  for (auto& cell : MasteryCells) cell->Refresh();
  // The pointer is used as a yes or no. A timer that has run out still counts as upgrading until
  // it is removed.
  IsUpgradingAny.Set(UpgradeTimer());
  if (!IsUpgradingAny.Get()) return;
  UpgradingSprite.Set(ObjectFactory::GetMasterySprite(UpgradingMasteryIndex()));
  OnUpgradeTimerTextUpdate();
}

void MasteryWindowContext::SkipTimeOfUpgradeProgressingMastery() {
  // Index 0 stands for no upgrade, so the press then does nothing.
  if (int mastery = UpgradingMasteryIndex()) OfferTimeSkip(mastery);
}
