/*
 * Holds the player's currencies, tickets, logos, skins and trophies, and applies gains and costs
 * to them. Plain counters go through AddTo(), which changes the number and reports it; cash, gems
 * and coin tickets can also send an analytics event with the new balance. Roastery tickets refill
 * lazily: CalculateRoasteryTicketCount() turns the time passed on a saved timer into tickets when
 * it is called. Time skip tickets are spent by a coroutine that may wait for the player's answer.
 */
#include "game/save/models/resource_data_model.h"

#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/data/data_container.h"
#include "game/data/items/known_items.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/date_time_util.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/logic/shop_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/count_down_time_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"

using namespace DateTimeUtil::Constant;

namespace {
void TrackChange(const std::string& event, ItemChangeReason reason, const std::string& detail, int change,
                 int current) {
  EventAnalyticsManager::TrackEvent(event, {{"change_reason", EnumName(reason)},
                                            {"change_detail", detail},
                                            {"change_value", change},
                                            {"current_value", current}});
}
}  // namespace

void ResourceDataModel::Store(SaveFields& save) {
  save("csh", Cash, "c_gem", ChargedGem, "uc_gem", UnchargedGem, "m_tkn", ManagerToken, "r_tck", RoasteryTicket);
  save("ad_pnt", AdPoint, "bp_pnt", BeanPackPoint, "ng_tck", NormalGachaTicket, "sg_tck", SpecialGachaTicket);
  save("cs_ad_cnt", CoinShortcutAdWatchedCount, "mcs_ad_cnt", MouseCoinShortcutAdWatchedCount);
  save("ts_ad_cnt", TimeSkipShortcutAdWatchedCount);
  save("tck_c", CoinTicketDict, "tck_mc", MouseCoinTicketDict, "tck_ts", TimeSkipTicketDict);
  save("rr_lv", UserLevelRewardReceivedLevel, "lgs", Logos, "skin", SkinDict, "tph", TrophyDict);
  save("lg_fcl", LogoFreeChangeLimit, "c_d_tck", CoinDiscountTicket, "p_tkn", PrestigeToken, "i_tkn", InteriorToken);
  if (!save.IsReading()) return;
  // Keys the trophies by their group. std::exchange() moves the map out first, so the loop fills
  // an empty one instead of changing the map it walks. If two trophies share a group, the one
  // visited last stays.
  for (auto& [trophy, held] : std::exchange(TrophyDict, {})) TrophyDict[TrackOfAchievement(trophy)] = held;
}

void ResourceDataModel::CalculateOnInitialize() {
  RecalculateUserLevel();
  CalculateRoasteryTicketCount();
  Listen(TimeManager::Instance()->OnDailyReset, &ResourceDataModel::OnDailyReset);
}

void ResourceDataModel::OnDailyReset() {
  CoinShortcutAdWatchedCount = MouseCoinShortcutAdWatchedCount = TimeSkipShortcutAdWatchedCount = 0;
  Changed();
}

// ---- the player's level

int ResourceDataModel::ConvertExpToLevel(int fame) {
  int highest = 0;
  for (auto& [level, row] : DataContainer::Instance()->UserLevelDict) {
    // Relies on rows sorted by level with rising fame. If levels 1, 2 and 3 require 0, 100 and
    // 300, fame 150 stops at row 3 and gives 2, while 300 gives 3. An empty table gives 0.
    if (row.RequireFame > fame) return level - 1;
    highest = std::max(highest, level);
  }
  return highest;
}

// Must run again after fame changes: LevelProgress() reads fame live but measures it from this
// Level, so an outdated level would show progress beyond the next one.
void ResourceDataModel::RecalculateUserLevel() { Level = Saved::Cafes()->CalculateLevel(); }

namespace {
// Returns the fame gained since the last level, and the fame between that level and the next; none at the last level.
std::optional<std::pair<int, int>> LevelProgress(int level) {
  auto& levels = DataContainer::Instance()->UserLevelDict;
  auto current = levels.Find(level), next = levels.Find(level + 1);
  if (!next) return {};
  // A level without a row counts from 0 fame. With 100 required for level 2 and 300 for level 3,
  // fame 150 at level 2 gives 50 of 200.
  int from = current ? current->RequireFame : 0;
  int fame = Saved::Cafes()->GetOverallFame();
  return std::pair(fame - from, next->RequireFame - from);
}
}  // namespace

float ResourceDataModel::GetUserLevelRatio() const {
  auto progress = LevelProgress(Level);
  return progress ? static_cast<float>(progress->first) / progress->second : 1;
}

std::string ResourceDataModel::GetUserLevel() const {
  auto progress = LevelProgress(Level);
  return progress ? fmt::format("{} / {}", progress->first, progress->second) : "";
}

// ---- counters

void ResourceDataModel::AddTo(int& counter, int amount, std::optional<ChangeEventType> property) {
  counter += amount;
  Changed(false, property);
}

void ResourceDataModel::AddCash(int amount, ChangeReason reason, const std::string& detail) {
  if (amount == 0) return;
  AddTo(Cash, amount, ChangeEventType::Cash);
  SoundManager::Instance()->Play(SoundChannel::SFX, "CashGet", false, true);
  // The amount keeps its sign, so spending 50 is tracked as -50, while SubtractGem() tracks a cost
  // as a positive number.
  TrackChange(amount > 0 ? "cash_get" : "cash_cost", reason, detail, amount, Cash);
}

void ResourceDataModel::AddGem(int index, int amount, ChangeReason reason, const std::string& detail) {
  (index == 1 ? ChargedGem : UnchargedGem) += amount;
  Changed(true, ChangeEventType::Gem);
  TrackChange("gem_get", reason, detail, amount, Gem());
}

void ResourceDataModel::SubtractGem(int amount, ChangeReason reason, const std::string& detail) {
  // With 30 bought and 50 free gems, a cost of 40 takes 30 and 10. The free ones have no lower
  // limit here, so the caller must first check that Gem() covers the amount.
  int charged = std::min(ChargedGem, amount);
  ChargedGem -= charged;
  UnchargedGem -= amount - charged;
  Changed(true, ChangeEventType::Gem);
  TrackChange("gem_cost", reason, detail, amount, Gem());
}

void ResourceDataModel::AddChargedGem(int amount) {
  ChargedGem += amount;
  Changed(true);
}

void ResourceDataModel::AddUnchargedGem(int amount) {
  UnchargedGem += amount;
  Changed(true);
}

void ResourceDataModel::AddManagerToken(int amount) { AddTo(ManagerToken, amount, ChangeEventType::ManagerToken); }
void ResourceDataModel::AddPrestigeToken(int amount) { AddTo(PrestigeToken, amount, ChangeEventType::PrestigeToken); }
void ResourceDataModel::AddInteriorToken(int amount) { AddTo(InteriorToken, amount, ChangeEventType::InteriorToken); }
void ResourceDataModel::AddAdPoint(int amount) { AddTo(AdPoint, amount, ChangeEventType::AdPoint); }
void ResourceDataModel::AddBeanPackPoint(int amount) { AddTo(BeanPackPoint, amount, ChangeEventType::BeanPackPoint); }
void ResourceDataModel::AddNormalGachaTicket(int count) {
  AddTo(NormalGachaTicket, count, ChangeEventType::NormalGachaTicket);
}
void ResourceDataModel::AddSpecialGachaTicket(int count) {
  AddTo(SpecialGachaTicket, count, ChangeEventType::SpecialGachaTicket);
}
void ResourceDataModel::AddCoinDiscountTicket(int amount) {
  // Having 2 and taking 5 gives max(-5, -2) = -2, which ends at 0.
  AddTo(CoinDiscountTicket, std::max(amount, -CoinDiscountTicket));
}
void ResourceDataModel::AddCoinShortcutAdWatchedCount(int count) { AddTo(CoinShortcutAdWatchedCount, count); }
void ResourceDataModel::AddMouseCoinShortcutAdWatchedCount(int count) { AddTo(MouseCoinShortcutAdWatchedCount, count); }
void ResourceDataModel::AddTimeSkipShortcutAdWatchedCount(int count) { AddTo(TimeSkipShortcutAdWatchedCount, count); }
void ResourceDataModel::AddLogoFreeChangeLimit(int amount) { AddTo(LogoFreeChangeLimit, amount); }

void ResourceDataModel::SetUserLevelRewardReceivedLevel(int level) {
  UserLevelRewardReceivedLevel = level;
  Changed();
}

// ---- roastery tickets

namespace {
constexpr auto RoasteryTimer = TimeDataModel::TimerKey::LastRoastedTime;

int RoasteryCoolTime() { return DataContainer::Instance()->RoastConfig.RoasteryTicketCoolTime * SecondsPerMinute; }
}  // namespace

bool ResourceDataModel::IsRoasteryTicketMax() const {
  // The stock can lie above the cap, because AddRoasteryTicket() adds without a limit, hence >=
  // rather than ==.
  return RoasteryTicket >= Saved::Masteries()->GetMasteryValue(MasteryId::Roastery);
}

// Counts the refilled tickets first: they would be lost if the new ones filled up the stock.
void ResourceDataModel::AddRoasteryTicket(int count) {
  CalculateRoasteryTicketCount();
  SetRoasteryTicket(RoasteryTicket + count);
}

void ResourceDataModel::SetRoasteryTicket(int count) {
  // Must be read before the stock changes. Refilling stands still at the cap, so the timer starts
  // anew when the stock drops below it; otherwise the time spent at the cap would count as waiting
  // and refill tickets at once. Below the cap, the running period goes on.
  bool wasMax = IsRoasteryTicketMax();
  RoasteryTicket = count;
  if (wasMax && !IsRoasteryTicketMax()) Saved::Times()->SaveTimerNow(RoasteryTimer);
  Changed(false, ChangeEventType::RoasteryTicket);
}

void ResourceDataModel::CalculateRoasteryTicketCount() {
  if (IsRoasteryTicketMax()) return;
  auto times = Saved::Times();
  int passed = times->GetTimerPassedSecondsAndSetIfNotExist(RoasteryTimer);
  int periods = RoasteryCoolTime() > 0 ? passed / RoasteryCoolTime() : INT_MAX;  // without a wait, all refill at once
  if (periods < 1) return;
  // With a wait of 600 seconds and 1500 passed, 2 periods give 2 tickets and 300 seconds stay on
  // the timer. Periods beyond the cap are used up without a ticket.
  for (int i = 0; i < periods && !IsRoasteryTicketMax(); i++) RoasteryTicket++;
  times->AddTimerPassedSeconds(RoasteryTimer, -int64_t{periods} * RoasteryCoolTime());  // keeps the rest of the period
  Changed(false, ChangeEventType::RoasteryTicket);
}

std::string ResourceDataModel::GetRemainRoasteryTicketCoolTime() const {
  if (IsRoasteryTicketMax()) return "";
  int passed = Saved::Times()->GetTimerPassedSecondsAndSetIfNotExist(RoasteryTimer);
  // This method refills nothing, so more than one period may have passed; max() then shows zero
  // instead of a negative time.
  return DateTimeUtil::ToFormattedTime_hhmmss(std::max(RoasteryCoolTime() - passed, 0), ":");
}

// ---- tickets

namespace {
// "tck_c3" counts the coin tickets for three hours. Only some durations exist.
std::optional<std::string> KeyOf(const char* kind, std::span<const int> lengths, int length) {
  // A duration that is not in the list gives no key, so reading it yields 0 and adding to it
  // changes no count.
  if (std::ranges::find(lengths, length) == lengths.end()) return {};
  return kind + std::to_string(length);
}
auto CoinKey(int hours) { return KeyOf("tck_c", CoinTicketHours, hours); }
auto MouseCoinKey(int hours) { return KeyOf("tck_mc", CoinTicketHours, hours); }
auto TimeSkipKey(int minutes) { return KeyOf("tck_ts", TimeSkipTicketMinutes, minutes); }

int CountOf(const ResourceDataModel::TicketDict& tickets, const std::optional<std::string>& key) {
  auto count = key ? tickets.Find(*key) : nullptr;
  return count ? *count : 0;
}
}  // namespace

int ResourceDataModel::GetCoinTicketAmount(int hours) const { return CountOf(CoinTicketDict, CoinKey(hours)); }
int ResourceDataModel::GetMouseCoinTicketAmount(int hours) const {
  return CountOf(MouseCoinTicketDict, MouseCoinKey(hours));
}
int ResourceDataModel::GetTimeSkipTicketAmount(int minutes) const {
  return CountOf(TimeSkipTicketDict, TimeSkipKey(minutes));
}

void ResourceDataModel::AddCoinTicket(int hours, int amount, ChangeReason reason, const std::string& detail) {
  if (amount < 1) return;
  if (auto key = CoinKey(hours)) AddTo(CoinTicketDict[*key], amount);
  TrackChange("coin_ticket_get", reason, detail, amount, GetCoinTicketAmount(hours));
}

void ResourceDataModel::AddMouseCoinTicket(int hours, int amount, ChangeReason reason, const std::string& detail) {
  if (amount < 1) return;
  if (auto key = MouseCoinKey(hours)) AddTo(MouseCoinTicketDict[*key], amount);
  TrackChange("mouse_coin_ticket_get", reason, detail, amount, GetMouseCoinTicketAmount(hours));
}

void ResourceDataModel::AddTimeSkipTicket(int minutes, int amount) {
  // Takes negative amounts too: SkipTime() spends tickets this way, after checking the stock.
  if (auto key = TimeSkipKey(minutes)) AddTo(TimeSkipTicketDict[*key], amount);
}

void ResourceDataModel::UseCoinTicket(int hours, int amount, ChangeReason reason, const std::string& detail) {
  auto cafe = Saved::CurrentCafe();
  // Pays the sales rate at the moment of use: 2 tickets of 3 hours bring 6 hours, or 21600
  // seconds, of income. Starting from a double keeps large amounts from overflowing an int.
  auto income = Sales::PerSecond(ItemType::Coin) * (double{SecondsPerHour} * hours * amount);
  // Tests everything before spending, so tickets are kept when there is no income to pay out.
  // Having at least one ticket also proves that the key exists, which the dereference below needs.
  if (amount < 1 || GetCoinTicketAmount(hours) < amount || !income.HasValue()) return;
  AddTo(CoinTicketDict[*CoinKey(hours)], -amount);
  cafe->AddCoin(income);
  OnTicketCashed->Raise({ItemType::Coin, income});
  TrackChange("coin_ticket_cost", reason, detail, amount, GetCoinTicketAmount(hours));
}

void ResourceDataModel::UseMouseCoinTicket(int hours, int amount, ChangeReason reason, const std::string& detail) {
  auto cafe = Saved::CurrentCafe();
  auto income = Sales::PerSecond(ItemType::MouseCoin) * (double{SecondsPerHour} * hours * amount);
  if (amount < 1 || GetMouseCoinTicketAmount(hours) < amount || !income.HasValue()) return;
  AddTo(MouseCoinTicketDict[*MouseCoinKey(hours)], -amount);
  cafe->AddMouseCoin(income, true);
  OnTicketCashed->Raise({ItemType::MouseCoin, income});
  TrackChange("mouse_coin_ticket_cost", reason, detail, amount, GetMouseCoinTicketAmount(hours));
}

namespace {
Answer<bool> AskToWaste(int64_t seconds) {
  Answer<bool> isWanted;
  ResourceDataModel::OnAskToWaste->Raise(seconds, isWanted);
  return isWanted;
}

Task<bool> SkipTime(SkippableContent content, int minutes, int amount) {
  constexpr int NotableWaste = 30;  // seconds
  int64_t skip = int64_t{minutes} * amount * SecondsPerMinute;
  // Looks everything up anew at each call and keeps no pointer, because it runs both before and
  // after the wait for the player.
  auto canSkip = [=] {
    auto resources = Saved::Resources();
    auto timer = resources ? TimeManager::GetCountDownTimeModelBySkippableContent(content) : nullptr;
    return amount > 0 && timer && !timer->IsTimeUp() && resources->GetTimeSkipTicketAmount(minutes) >= amount;
  };
  if (!canSkip()) co_return false;
  auto timer = TimeManager::Instance()->GetCountDownTimeModelBySkippableContent(content);
  // Two tickets of 30 minutes skip 3600 seconds: with 3400 left, 200 are wasted and the player is
  // asked; with 3580 left, 20 are below the limit. A negative result means that time remains on
  // the timer.
  int64_t wasted = skip - timer->GetRemainSeconds();
  if (wasted >= NotableWaste && !co_await AskToWaste(wasted)) co_return false;
  if (!canSkip()) co_return false;  // it may be over by now
  Saved::Resources()->AddTimeSkipTicket(minutes, -amount);
  TimeManager::Instance()->SkipTimer(content, skip);
  co_return true;
}
}  // namespace

Answer<bool> ResourceDataModel::UseTimeSkipTicket(SkippableContent content, int minutes, int amount) {
  // The caller gets false alike for a refusal, too few tickets, or a timer that is missing or
  // over.
  return Begin(SkipTime(content, minutes, amount));
}

// ---- collections

void ResourceDataModel::AddLogo(DataTable::LogoAcquisitionType type, int typeParam) {
  for (auto& [logo, row] : DataContainer::Instance()->LogoDict)
    if (row.AcquisitionType == type && row.AcquisitionTypeParam == typeParam) {
      AddLogo(logo);
      return;
    }
}

void ResourceDataModel::AddLogo(int logoIndex) {
  // A logo that is already owned brings no further free change.
  if (Logos.insert(logoIndex).second) AddLogoFreeChangeLimit(1);
}

std::string ResourceDataModel::NewSkinKey(int skinIndex) { return fmt::format("RED_DOT_SKIN_{}", skinIndex); }

void ResourceDataModel::AddSkin(int skinIndex, int amount) {
  int& count = SkinDict[skinIndex];
  // Must be read before AddTo(), since count refers to the map entry itself.
  bool isFirst = count == 0;
  AddTo(count, amount);
  if (isFirst) {
    Preferences::SetInt(NewSkinKey(skinIndex), 1);
    Preferences::Save();
  }
  SkillManager::Instance()->RefreshInteriorCollectionSkill(false);
  if (skinIndex == SkinId::HardHats) GameLogic::WhenReady([] { GameLogic::Shop().AddPromotion(ProductId::Mascot2); });
  // Raised last, so listeners find the new count and the red dot in place.
  OnSkinAdded->Raise(skinIndex, isFirst);
}

void ResourceDataModel::AddTrophy(int trophyIndex) {
  // One entry for each group: another trophy of the group replaces the held one, whatever its
  // number, and the same one again reports no change.
  int& held = TrophyDict[TrackOfAchievement(trophyIndex)];
  if (held == trophyIndex) return;
  held = trophyIndex;
  Changed();
}
