/*
 * Keeps the player's managers, the slots they hold in the cafes and the rest between their skills.
 * Each cafe has a list of slots, and placing refuses a manager that already has a slot in any
 * cafe. Rests are countdowns in the time data under a key made from the manager's index, so they
 * follow the manager and not the slot. `CalculateOnInitialize` turns the seconds of older saves
 * into such countdowns.
 */
#include "game/save/models/manager_data_model.h"

#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/server_clock.h"
#include "game/logic/offline_timer.h"
#include "game/logic/time_manager.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

namespace {
std::string CoolTimeKey(int managerIndex) {
  return TimeDataModel::TimerKey::ManagerSkill + std::to_string(managerIndex);
}
}  // namespace

void ManagerDataModel::Store(SaveFields& save) {
  save("mgr_mdls", ManagerModelDict, "p_mgrs", PlacedManagerDict, "mgr_sk_ct", ManagerSkillCoolTimeDict);
  if (!save.IsReading()) return;
  // Shorter lists are filled up with empty slots and longer ones cut, because
  // `GetMaxPlacedManagerCount` relies on this exact length.
  for (auto& [cafe, slots] : PlacedManagerDict) slots.resize(MaxManagerCount);
}

// Managers and skills of newer versions do not count as damage: see `UnknownGifts`.
void ManagerDataModel::Verify() const {
  auto tables = DataContainer::Instance();
  for (auto& manager : ManagerModelDict)
    if (tables->ManagerDict.Find(manager.Index)) VerifyKnown(tables->ManagerLevelDict, manager.Level, "manager level");
  for (auto& [cafe, slots] : PlacedManagerDict)
    for (int manager : slots)
      if (manager != 0) VerifyKnown(ManagerModelDict, manager, "placed manager");
}

void ManagerDataModel::CalculateOnInitialize() {
  Listen(TimeManager::Instance()->OnDailyReset, &ManagerDataModel::OnDailyReset);
  TakeOverCoolTimesOfSlots();
}

void ManagerDataModel::OnDailyReset() {
  for (auto& manager : ManagerModelDict) manager.OnDailyReset();
}

// ---- cards

void ManagerDataModel::AddManager(int managerIndex, int amount) {
  if (amount < 1) return;
  auto manager = ManagerModelDict.Find(managerIndex);
  if (!manager) {
    manager = &ManagerModelDict.Add(std::make_shared<ManagerModel>(managerIndex));
    amount--;  // the first card is the manager itself
  }
  // Cards beyond the highest level are dropped. If a new manager needs 50 cards to get there and
  // 60 arrive, one is the manager, 50 of the other 59 count and 9 are lost.
  manager->AddExp(std::min(manager->GetMaxRequireExp(), amount));
  SkillManager::Instance()->RefreshManagerPassiveSkill();
  SkillManager::Instance()->RefreshManagerCollectionSkill(false);
  Changed(true, ChangeEventType::Manager);
  Tell(Deed::GainManagerCard);
  Saved::Resources()->AddLogo(DataTable::LogoAcquisitionType::ManagerCount, ManagerModelDict.Count());
}

int ManagerDataModel::CardsMissing(int managerIndex) const {
  auto manager = ManagerModelDict.Find(managerIndex);
  // A manager the player lacks is judged by a temporary one, plus the card that `AddManager` uses
  // up for the manager itself: 51 if 50 are needed after that.
  return manager ? manager->GetMaxRequireExp() : 1 + ManagerModel(managerIndex).GetMaxRequireExp();
}

int ManagerDataModel::GetHighestManagerLevel() const {
  int highest = 0;
  for (auto& manager : ManagerModelDict) highest = std::max(highest, manager.Level);
  return highest;
}

// ---- places

int ManagerDataModel::GetManagerPlacedCafeIndex(int managerIndex) const {
  // Expects the index of a real manager, as 0 would match the first cafe with an empty slot.
  for (auto& [cafe, slots] : PlacedManagerDict)
    if (std::ranges::find(slots, managerIndex) != slots.end()) return cafe;
  return -1;
}

std::vector<int> ManagerDataModel::GetPlacedManagers(int cafeIndex) const {
  auto slots = PlacedManagerDict.Find(cafeIndex);
  // The caller gets a copy, and a cafe without an entry does not gain one by being asked about.
  return slots ? *slots : std::vector<int>(MaxManagerCount);
}

int ManagerDataModel::GetMaxPlacedManagerCount() const {
  int most = 0;
  // Slots 7, 0, 3, 0, 0 hold three zeros, so 5 - 3 = 2 managers are placed.
  for (auto& [cafe, slots] : PlacedManagerDict)
    most = std::max<int>(most, MaxManagerCount - std::ranges::count(slots, 0));
  return most;
}

void ManagerDataModel::PlaceManager(int cafeIndex, int slotIndex, int managerIndex) {
  if (!ManagerModelDict.Has(managerIndex) || IsManagerPlaced(managerIndex)) return;
  auto slots = GetPlacedManagers(cafeIndex);
  // A slot out of range throws here, while only the copy is being changed.
  slots.at(slotIndex) = managerIndex;
  PlacedManagerDict[cafeIndex] = slots;
  Tell(Deed::PlaceManager);
  OnPlaced->Raise(cafeIndex, slotIndex, managerIndex);
  Changed(false, ChangeEventType::Manager);
}

void ManagerDataModel::UnplaceManager(int managerIndex) {
  int cafe = GetManagerPlacedCafeIndex(managerIndex);
  if (cafe == -1) return;
  auto slots = GetPlacedManagers(cafe);
  UnplaceManager(cafe, std::ranges::find(slots, managerIndex) - slots.begin());
}

void ManagerDataModel::UnplaceManager(int cafeIndex, int slotIndex) {
  int manager = GetPlacedManagers(cafeIndex).at(slotIndex);
  if (!manager) return;
  // A manager was found above, so the cafe has an entry and the slot exists; `[]` adds nothing
  // here.
  PlacedManagerDict[cafeIndex][slotIndex] = 0;
  OnUnplaced->Raise(cafeIndex, slotIndex, manager);
  Changed(false, ChangeEventType::Manager);
}

// ---- active skills

int ManagerDataModel::GetManagerSkillCoolTime(int managerIndex) const {
  auto rest = Saved::Times()->CountDownTimeModelDict.Find(CoolTimeKey(managerIndex));
  // A countdown whose end has passed may still be in the list, hence the lower limit.
  return rest ? std::max(0, rest->GetRemainSeconds()) : 0;
}

void ManagerDataModel::SetManagerSkillCoolTime(int managerIndex, int coolTime) {
  auto key = CoolTimeKey(managerIndex);
  auto now = ServerClock::DateTimeUtcNow();
  // A new rest replaces the old one, and a time of zero or less just ends it.
  // `TakeOverCoolTimesOfSlots` relies on this.
  Saved::Times()->RemoveCountDownTimer(key);
  if (coolTime > 0) Saved::Times()->AddCountDownTimer(key, now, now + std::chrono::seconds(coolTime));
}

void ManagerDataModel::TakeOverCoolTimesOfSlots() {
  constexpr int slotsPerCafe = 100;
  if (ManagerSkillCoolTimeDict.empty()) return;
  int away = OfflineTimer::SecondsSinceLeaving();
  for (auto& [slot, coolTimes] : ManagerSkillCoolTimeDict) {
    auto slots = GetPlacedManagers(slot / slotsPerCafe);
    int place = slot % slotsPerCafe, manager = place < std::ssize(slots) ? slots[place] : 0;
    // Key 203 is slot 3 of cafe 2. If 120 seconds were left there and the player was away for 50,
    // its manager rests for 70 more; after 200 away, the result is negative and no countdown is
    // added. Empty or unknown slots are skipped.
    if (manager && !coolTimes.empty()) SetManagerSkillCoolTime(manager, coolTimes[0] - away);
  }
  // Without this, the old seconds would be taken over again at the next start and replace newer
  // rests.
  ManagerSkillCoolTimeDict.clear();
  Changed();
}
