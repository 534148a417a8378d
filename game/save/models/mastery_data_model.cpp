/*
 * Trains masteries through what the player does and raises their levels. A deed found in the table
 * ends up in AddMasteryExp, which creates the record if needed, adds the experience and then
 * checks whether to announce a possible level-up. The level itself rises only through
 * UpgradeMastery, which needs a mastery that UnlockMastery has brought to level 1. Other code
 * reads the effect of a level through GetMasteryData and GetMasteryValue.
 */
#include "game/save/models/mastery_data_model.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/save/models/count_down_time_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

namespace {
const DeedTable<int> Deeds = {
    {Deed::CookOrder, MasteryId::MakeOrder},
    {Deed::GainWorker, MasteryId::Crew},
    {Deed::RoastBeans, MasteryId::Roastery},
    {Deed::BrewDripCoffee, MasteryId::HandDrip},
    {Deed::SellDripCoffee, MasteryId::HandDrip},
    {Deed::GainManagerCard, MasteryId::Manager},
    // each of these trains two masteries
    {Deed::EmptyTipBox, MasteryId::TipBoxCoin},
    {Deed::EmptyTipBox, MasteryId::TipBoxCash},
    {Deed::EmptyDutchTower, MasteryId::DutchCapacity},
    {Deed::EmptyDutchTower, MasteryId::DutchCash},
};

// The amount of the deed becomes experience one to one.
void Count(int mastery, const DeedDone& done) { Saved::Masteries()->AddMasteryExp(mastery, done.Amount); }
const CountsDeeds s_counts(Scorekeeper::Masteries, Deeds, Count);

bool IsBeingLearnt(int mastery) {
  auto timer = Saved::Times()->CountDownTimeModelDict.Find(TimeDataModel::TimerKey::MasteryUpgrade);
  // One timer key serves all masteries, so its first parameter tells which one is being learnt.
  return timer && timer->IntParams.at(0) == mastery;
}
}  // namespace

void MasteryModel::Store(SaveFields& save) { save("idx", Index, "lvl", Level, "exp", Exp); }

void MasteryModel::Unlock() {
  Level = 1;
  Changed();
}

void MasteryModel::AddExp(int exp) {
  Exp += exp;
  Changed();
}

bool MasteryModel::IsLevelUpAvailable() const {
  auto& levels = DataContainer::Instance()->MasteryDict.at(Index);
  // Conditions are compared with the total experience, as none is spent. If level 1 asks for 100
  // and level 2 for 250, a total of 260 allows both steps in turn. A locked mastery cannot level
  // up, and the size check keeps the last level from looking for a next row.
  return Level > 0 && Level < std::ssize(levels) && Exp >= levels.at(Level).LevelUpCondition;
}

void MasteryModel::LevelUp() {
  if (!IsLevelUpAvailable()) return;
  auto& levels = DataContainer::Instance()->MasteryDict.at(Index);
  if (Index == MasteryId::Roastery)  // adds tickets before raising the cap, or time spent at the cap would count
    Saved::Resources()->AddRoasteryTicket(levels.at(Level + 1).Param0 - levels.at(Level).Param0);
  Level++;
  Changed(true);
  OnLevelUp->Raise(Index);
  // Lets the next level be announced. The flag is not saved, so a level-up still open after a
  // restart can be announced again.
  _isLevelUpAvailableAlerted = false;
}

void MasteryModel::ToastLevelUpAvailableAlert() {
  if (_isLevelUpAvailableAlerted || !IsLevelUpAvailable()) return;
  // Returns before the flag is set, so the alert is only postponed: the next gain of experience
  // tries again.
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Mastery) || IsBeingLearnt(Index)) return;
  _isLevelUpAvailableAlerted = true;
  OnLevelUpAvailable->Raise(Index);
}

void MasteryDataModel::Store(SaveFields& save) { save("mst_mdls", MasteryModelDict); }

void MasteryDataModel::Verify() const {
  auto& tracks = DataContainer::Instance()->MasteryDict;
  for (auto& mastery : MasteryModelDict) {
    VerifyKnown(tracks, mastery.Index, "mastery");
    // Level 0 is valid for a locked mastery but is not looked up in the table.
    if (mastery.Level != 0) VerifyKnown(tracks.at(mastery.Index), mastery.Level, "mastery level");
  }
}

MasteryModel& MasteryDataModel::GetOrAdd(int masteryIndex) {
  auto mastery = MasteryModelDict.Find(masteryIndex);
  // A new record starts at level 0, so experience gathers even before the mastery is unlocked.
  return mastery ? *mastery : MasteryModelDict.Add(std::make_shared<MasteryModel>(masteryIndex));
}

int MasteryDataModel::GetMasteryLevel(int masteryIndex) const {
  auto mastery = MasteryModelDict.Find(masteryIndex);
  return mastery ? mastery->Level : 0;
}

const DataTable::Mastery* MasteryDataModel::GetMasteryData(int masteryIndex) const {
  auto levels = DataContainer::Instance()->MasteryDict.Find(masteryIndex);
  // Null only if the table does not know the mastery. A missing record counts as level 0 and gets
  // the row of level 1.
  return levels ? &levels->at(std::max(1, GetMasteryLevel(masteryIndex))) : nullptr;
}

int MasteryDataModel::GetMasteryValue(int masteryIndex) const {
  auto level = GetMasteryData(masteryIndex);
  return level ? level->Param0 : 0;
}

void MasteryDataModel::AddMasteryExp(int masteryIndex, int exp) {
  GetOrAdd(masteryIndex).AddExp(exp);
  // Comes after AddExp, so that the new total is tested.
  GetOrAdd(masteryIndex).ToastLevelUpAvailableAlert();
  Changed(false, ChangeEventType::Mastery);
}

void MasteryDataModel::UnlockMastery(int masteryIndex) {
  // Unlock sets the level to 1, which would throw a higher level back.
  if (GetMasteryLevel(masteryIndex) > 0) return;
  GetOrAdd(masteryIndex).Unlock();
  Changed(false, ChangeEventType::Mastery);
}

void MasteryDataModel::UpgradeMastery(int masteryIndex) {
  if (GetMasteryLevel(masteryIndex) < 1) return;
  // Find cannot fail here: a level of at least 1 means that there is a record.
  MasteryModelDict.Find(masteryIndex)->LevelUp();
  Changed(false, ChangeEventType::Mastery);
  if (masteryIndex == MasteryId::Roastery) Saved::Resources()->AddRoasteryTicket(1);
}
