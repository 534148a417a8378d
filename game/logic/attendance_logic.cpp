/*
 * Runs the daily rewards on top of the save: the constructor loads the chart of the saved version,
 * fills the card from it and then does the daily update, which repeats at each daily reset.
 * Progress lives in Saved::Attendance(); the one thing kept here is _chart, the source of the
 * card's items. An update judges a long absence, the run of days and the need for a new card by
 * the previous login, and only then overwrites it. Presents of the card, runs and stamps all end
 * in GrantReward(RewardItemModel&), which hands out the items and marks the reward as granted.
 */
#include "game/logic/attendance_logic.h"

#include <charconv>

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/logic/item_grants.h"
#include "game/logic/time_manager.h"
#include "game/save/models/attendance_data_model.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/unknown_gifts.h"
#include "game/server/backend_manager.h"

namespace {

std::string RewardChartName() { return BackendManager::GetChartName(ChartName::AttendancePassReward); }

// Without a chart the payload is empty, so the card has no days. Its name is empty too, so the
// next CacheRewardChart tries again.
AttendanceRewardChartPayload ReadChart(int version) {
  auto name = BackendManager::GetChartNameWithVersion(RewardChartName(), version);
  if (auto chart = BackendManager::Instance()->ChartPayloadDict.Find(name)) return {name, *chart};
  Log::Warning("[Attendance] There is no chart {}", name);
  return {};
}

// A symbol for the cafe's sign is sent by mail.
void PostLogo(const Item& logo) {
  auto name = fmt::format("Logo/{}/Name", logo.Id);
  Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost(
      fmt::format("{}_{}", PostDataModel::RewardedLogoId, logo.Id), name, name,
      ServerClock::DateTimeUtcNow() + PostDataModel::PresentsWait, RewardPayload::ConvertToRewardPayload({logo})));
}

bool IsInTheMail(const Item& item) {
  auto reward = RewardPayload::ConvertToRewardPayload({item}).front();
  return Saved::Posts()->HasPost<InGameRewardPostPayload>(
      [&](auto& post) { return std::ranges::count(post.Rewards, reward) > 0; });
}

// Each piece of the sign is given only once.
std::vector<Item> WithoutOwnedLogos(std::vector<Item> items) {
  // A logo that is still in the mail counts as owned; otherwise it could be offered again before
  // it reaches the save's logos.
  std::erase_if(items, [](auto& item) {
    return item.ItemType == ItemType::Logo && (Saved::Resources()->Logos.contains(item.Id) || IsInTheMail(item));
  });
  return items;
}

std::vector<Item> WithoutManagers(std::vector<Item> items) {
  std::erase_if(items, [](auto& item) { return item.ItemType == ItemType::RandomManager; });
  return Item::CollapseItemList(items);
}

}  // namespace

AttendanceLogic::AttendanceLogic() {
  // The chart comes first, because filling the card needs its days. The pairs must exist before
  // the update, since a card without pairs passes for fully granted.
  CacheRewardChart();
  InitializeRewards();
  UpdateAttendance();
  Listen(TimeManager::Instance()->OnDailyReset, &AttendanceLogic::UpdateAttendance);
}

// ---- the chart

void AttendanceLogic::CacheRewardChart() {
  int version = Saved::Attendance()->RewardChartVersion;
  if (_chart.ChartName != BackendManager::GetChartNameWithVersion(RewardChartName(), version))
    _chart = ReadChart(version);
}

int AttendanceLogic::GetLatestRewardChartVersion() {
  auto prefix = RewardChartName() + "_v";
  int latest = 1;
  for (auto& [name, chart] : BackendManager::Instance()->ChartPayloadDict) {
    if (!name.starts_with(prefix)) continue;
    int version = 0;
    auto end = name.data() + name.size();
    // The rest of the name must be a number to its last character: "_v12" counts as 12, "_v12b" is
    // passed over. A number too large for an int leaves version at 0, which cannot beat latest.
    if (std::from_chars(name.data() + prefix.size(), end, version).ptr == end) latest = std::max(latest, version);
  }
  return latest;
}

// ---- starting a card

void AttendanceLogic::InitializeRewards() {
  if (Saved::Attendance()->AttendanceRewards.Count() > 0)
    FillRewardModels();
  else
    InitializeAttendance(ServerClock::DateTimeUtcNow());
  // These lists depend on the completion counts and on the logos owned by now, so they are worked
  // out anew at each start.
  Saved::Attendance()->RewardForConsecutiveAttendanceCompletion.SetItems(
      GetRewardsForConsecutiveAttendanceCompletion());
  Saved::Attendance()->RewardForConsecutiveAttendanceStampCompletion.SetItems(
      GetRewardsForConsecutiveAttendanceStampCompletion());
}

// The save also has no pairs while nothing of a card has been claimed. Such a card continues.
void AttendanceLogic::InitializeAttendance(DateTime utcNow) {
  // A start time that was never set means there has been no card yet. Otherwise the start time and
  // the chart version stay, and only the pairs are rebuilt.
  if (Saved::Attendance()->AttendanceStartedUtcDt == DateTime())
    ResetAttendance(utcNow);
  else
    UpdateRewardModels();
}

void AttendanceLogic::ResetAttendance(DateTime utcNow) {
  // A newer chart is taken up when a card starts, so publishing one does not alter the card in
  // progress.
  if (int latest = GetLatestRewardChartVersion(); latest != Saved::Attendance()->RewardChartVersion)
    if (ReadChart(latest).RewardCount() > 0)
      Saved::Attendance()->SetRewardChartVersion(latest);  // an empty card would never end
  Saved::Attendance()->SetAttendanceStartedTime(utcNow);
  // Has to follow the version and precede the pairs, which take their items from _chart.
  CacheRewardChart();
  UpdateRewardModels();
}

void AttendanceLogic::UpdateRewardModels() {
  // Removing the pairs also drops their granted marks; FillRewardModels alone would keep them.
  for (int day = Saved::Attendance()->AttendanceRewards.Count(); day > 0; day--)
    Saved::Attendance()->RemoveAttendanceReward(day);
  FillRewardModels();
}

void AttendanceLogic::FillRewardModels() {
  auto card = Saved::Attendance();
  // A day may be missing from the chart: with rows for days 1 and 3 only, the card still has three
  // days, and day 2 gets empty lists.
  auto itemsOf = [](auto& side, int day) { return side.contains(day) ? side.at(day) : std::vector<Item>(); };
  for (int day = 1; day <= RewardDaysCount(); day++) {
    if (!card->AttendanceRewards.Has(day))
      card->AddAttendanceReward(std::make_shared<PairedRewardItemModel>(day, card->MakeAttendanceReward(day, false),
                                                                        card->MakeAttendanceReward(day, false)));
    auto pair = card->AttendanceRewards.Find(day);
    pair->ItemA.SetItems(itemsOf(_chart.FreeRewardDict, day));
    pair->ItemB.SetItems(itemsOf(_chart.PaidRewardDict, day));
    // Given as a function, so the side can open once the purchase is made, without filling the
    // card again.
    pair->ItemB.SetLockCondition([] { return !IsPaidAttendancePurchased(); });
  }
}

// ---- starting a day

void AttendanceLogic::UpdateAttendance() {
  CheckIfReturnUser();
  auto now = ServerClock::DateTimeUtcNow(), lastLogin = Saved::Attendance()->LastLoginUtcDt;
  CheckConsecutiveAttendance(now, lastLogin);
  if (IsAttendanceResettable(now, lastLogin)) ResetAttendance(now);
  Saved::Attendance()->SetLastLoginTime(now);
  OnUpdated.Raise();
}

void AttendanceLogic::CheckConsecutiveAttendance(DateTime utcNow, DateTime lastLogin) {
  if (HasGrantableRewardForConsecutiveAttendanceCompletion()) return;  // the reward waits until it is claimed
  // A second start on the same day gives 0 and changes nothing. Logins on Monday and Tuesday count
  // 1 and 2; if the next one is on Thursday, the run starts again at 1.
  int days = DateTimeUtil::LocalDaysBetween(lastLogin, utcNow);
  if (days == 1)
    Saved::Attendance()->AddConsecutiveAttendanceCountOfThisTerm();
  else if (days != 0)
    Saved::Attendance()->SetConsecutiveAttendanceCountOfThisTerm(1);
}

bool AttendanceLogic::IsAttendanceResettable(DateTime utcNow, DateTime lastLogin) const {
  // A seven-day card is replaced when its presents are claimed (the paid ones only if bought), the
  // time for an eighth day has come, and this is the first update of a local day, so restarting
  // the game does not swap it. A card without days is ruled out first, as it would pass for fully
  // granted.
  return RewardDaysCount() > 0 && IsAllRewardsGranted(IsPaidAttendancePurchased()) &&
         utcNow >= Saved::Attendance()->AttendanceRewardGrantableTime(RewardDaysCount() + 1) &&
         DateTimeUtil::LocalDaysBetween(lastLogin, utcNow) != 0;
}

// ---- the card

int AttendanceLogic::CurDaySinceStarted() const {
  return DateTimeUtil::LocalDaysBetween(Saved::Attendance()->AttendanceStartedUtcDt, ServerClock::DateTimeUtcNow());
}

// The save can hold more pairs than the chart has days, for instance when the chart is missing;
// the surplus is left out here.
std::vector<PairedRewardItemModel*> AttendanceLogic::Rewards() const {
  std::vector<PairedRewardItemModel*> pairs;
  for (auto& pair : Saved::Attendance()->AttendanceRewards)
    if (pair.Index <= RewardDaysCount()) pairs.push_back(&pair);
  return pairs;
}

RewardItemModel* AttendanceLogic::FindRewardItemModel(int day, bool isPaidReward) const {
  auto pair = Saved::Attendance()->AttendanceRewards.Find(day);
  if (!pair) return nullptr;
  return isPaidReward ? &pair->ItemB : &pair->ItemA;
}

std::vector<RewardItemModel*> AttendanceLogic::GetGrantableRewardItemModels() const {
  std::vector<RewardItemModel*> rewards;
  for (auto side : {&PairedRewardItemModel::ItemA, &PairedRewardItemModel::ItemB})
    for (auto pair : Rewards())
      if ((pair->*side).IsGrantable()) rewards.push_back(&(pair->*side));
  return rewards;
}

bool AttendanceLogic::IsAllRewardsGranted(bool includePaidReward) const {
  // A side with no item for the day counts as done; otherwise the gap would hold back the next
  // card.
  auto isDone = [](const RewardItemModel& reward) { return reward.IsGranted || reward.IsNullItem(); };
  return std::ranges::all_of(
      Rewards(), [&](auto pair) { return isDone(pair->ItemA) && (!includePaidReward || isDone(pair->ItemB)); });
}

// True from the payment on. Otherwise the card could start again, and lose its golden side, while the purchase waits in
// the storage. Reads the save, because ShopLogic may not exist yet.
bool AttendanceLogic::IsPaidAttendancePurchased() { return Saved::Shop()->IsPurchased(ProductId::AttendanceUpgrade); }

bool AttendanceLogic::HasItemsToShow() const {
  return std::ranges::any_of(GetGrantableRewardItemModels(),
                             [](auto reward) { return !WithoutManagers(reward->Items).empty(); });
}

GrantResult AttendanceLogic::GrantAllRewards() {
  // The pointers stay valid through the loop, because granting marks the pairs and does not remove
  // them.
  auto rewards = GetGrantableRewardItemModels();
  if (rewards.empty()) return GrantResult::Refused(GrantResult::NothingToGrant);
  std::vector<Item> items;
  for (auto reward : rewards) std::ranges::copy(GrantReward(*reward).Items, std::back_inserter(items));
  return GrantResult::Granted(Item::CollapseItemList(items));
}

GrantResult AttendanceLogic::GrantReward(int day, bool isPaidReward) {
  if (isPaidReward && !IsPaidAttendancePurchased())
    return GrantResult::Refused("Paid reward requested but paid attendance not purchased.");
  auto reward = FindRewardItemModel(day, isPaidReward);
  if (!reward || !reward->IsGrantable())
    return GrantResult::Refused(fmt::format("{} with index({}) not grantable.", "RewardItemModel", day));
  return GrantReward(*reward);
}

// Does not ask whether the reward may be granted. Callers check IsGrantable first, or a present
// could be given twice.
GrantResult AttendanceLogic::GrantReward(RewardItemModel& reward) {
  std::vector<Item> granted;
  for (auto& item : reward.Items) {
    auto worth = WorthOf({item});
    std::ranges::copy(worth, std::back_inserter(granted));
    // A logo goes by mail. An item of type None has a position in UnknownRewards as its id, which
    // fits only the chart that filled the card; that is why the pairs are filled again after
    // _chart changes. Other items are added at once.
    if (worth.front().ItemType == ItemType::Logo)
      PostLogo(item);
    else if (item.ItemType == ItemType::None)
      UnknownGifts::KeepInMail(_chart.UnknownRewards.at(item.Id));
    else
      Item::AddItem(item, ItemChangeReason::Attendance);
  }
  reward.SetGranted(true);
  return GrantResult::Granted(WithoutManagers(granted));
}

// ---- days in a row

int AttendanceLogic::ConsecutiveAttendanceCountOfThisTerm() const {
  return Saved::Attendance()->ConsecutiveAttendanceCountOfThisTerm;
}

int AttendanceLogic::ConsecutiveAttendanceCompletionCount() const {
  return Saved::Attendance()->ConsecutiveAttendanceCompletionCount;
}

RewardItemModel& AttendanceLogic::ConsecutiveAttendanceCompletionReward() const {
  return Saved::Attendance()->RewardForConsecutiveAttendanceCompletion;
}

std::vector<Item> AttendanceLogic::GetRewardsForConsecutiveAttendanceCompletion() const {
  constexpr int runsWithOwnReward = 3;
  // The run in progress is the one after those completed: 0 completed gives the table ending in 1,
  // 2 gives 3, and from 3 on it is N.
  int run = ConsecutiveAttendanceCompletionCount() + 1;
  return WithoutOwnedLogos(DataContainer::Instance()->GetAttendanceRewards(
      "ConsecutiveAttendance_" + (run <= runsWithOwnReward ? std::to_string(run) : "N")));
}

bool AttendanceLogic::HasGrantableRewardForConsecutiveAttendanceCompletion() const {
  return ConsecutiveAttendanceCompletionReward().IsGrantable();
}

GrantResult AttendanceLogic::GrantRewardForConsecutiveAttendanceCompletion() {
  auto& reward = ConsecutiveAttendanceCompletionReward();
  if (!reward.IsGrantable()) return GrantResult::Refused("RewardForConsecutiveAttendanceCompletion not grantable.");
  auto result = GrantReward(reward);
  // Counted before the items are set below, because the count picks the next run's table.
  Saved::Attendance()->AddConsecutiveAttendanceCompletionCount();
  // From 0, a login on the next day counts as day 1 of a new run; further starts today leave it at
  // 0.
  Saved::Attendance()->SetConsecutiveAttendanceCountOfThisTerm(0);
  Saved::Attendance()->AddConsecutiveAttendanceStampCountOfThisTerm();
  Saved::Attendance()->SetLastConsecutiveRewardGranted(ServerClock::DateTimeUtcNow());
  // The same model serves run after run, so its mark is taken back. GrantReward has mailed the
  // logos by now, so the new list leaves them out.
  reward.SetGranted(false);
  reward.SetItems(GetRewardsForConsecutiveAttendanceCompletion());
  return result;
}

// ---- stamps

int AttendanceLogic::ConsecutiveAttendanceStampCountOfThisTerm() const {
  return Saved::Attendance()->ConsecutiveAttendanceStampCountOfThisTerm;
}

std::vector<Item> AttendanceLogic::GetRewardsForConsecutiveAttendanceStampCompletion() const {
  bool isFirst = Saved::Attendance()->ConsecutiveAttendanceStampCompletionCount == 0;
  return WithoutOwnedLogos(DataContainer::Instance()->GetAttendanceRewards(isFirst ? "ConsecutiveAttendanceStamp_1"
                                                                                   : "ConsecutiveAttendanceStamp_N"));
}

bool AttendanceLogic::HasGrantableRewardForConsecutiveAttendanceStampCompletion() const {
  return Saved::Attendance()->RewardForConsecutiveAttendanceStampCompletion.IsGrantable();
}

GrantResult AttendanceLogic::GrantRewardForConsecutiveAttendanceStampCompletion() {
  auto& reward = Saved::Attendance()->RewardForConsecutiveAttendanceStampCompletion;
  if (!reward.IsGrantable())
    return GrantResult::Refused("RewardForConsecutiveAttendanceStampCompletion not grantable.");
  auto result = GrantReward(reward);
  // The first completion raises the count from 0 to 1, so the list set below then comes from the N
  // table.
  Saved::Attendance()->AddConsecutiveAttendanceStampCompletionCount();
  Saved::Attendance()->SetConsecutiveAttendanceStampCountOfThisTerm(0);
  reward.SetGranted(false);
  reward.SetItems(GetRewardsForConsecutiveAttendanceStampCompletion());
  return result;
}

// ---- after a long time away

void AttendanceLogic::CheckIfReturnUser() {
  int absence = DateTimeUtil::LocalDaysBetween(Saved::Attendance()->LastLoginUtcDt, ServerClock::DateTimeUtcNow());
  // The absence must exceed its limit, while the finished runs need only reach theirs. The mark is
  // not taken back here, so it outlasts later updates until the reward is claimed.
  if (absence > AttendanceDataModel::AbsentDaysCountToCheckIfReturnUser &&
      ConsecutiveAttendanceCompletionCount() >=
          AttendanceDataModel::ConsecutiveAttendanceCompletionMinCountToCheckIfReturnUser)
    Saved::Attendance()->SetReturnUser(true);
}

bool AttendanceLogic::IsReturnUser() const { return Saved::Attendance()->IsReturnUser; }

std::vector<Item> AttendanceLogic::GetRewardsForReturnUser() const {
  return DataContainer::Instance()->GetAttendanceRewards("ReturnUser");
}

std::vector<Item> AttendanceLogic::GrantRewardForReturnUser() {
  // The mark is not checked, so the caller asks IsReturnUser first. Clearing it ends the offer
  // until the next long absence.
  Saved::Attendance()->SetReturnUser(false);
  return GrantItems(GetRewardsForReturnUser(), ItemChangeReason::Attendance);
}
