/*
 * Runs the bond between a player and a mentor and turns what the mentor does into points, draws
 * and honours. Work that needs the server is a coroutine handed to Request, which gives the caller
 * an answer and turns a Failure into a refusal with a text. Points are differences: the save holds
 * the mentor's counts up to which points were collected, and _mentorStatus holds the counts last
 * fetched. A status therefore has to be fetched after registering before there is anything to
 * collect. Registering, following a moved mentor and leaving all rewrite the saved counts together
 * with the mentor's id.
 */
#include "game/progression/mentoring/mentoring_logic.h"

#include "game/data/data_container.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/pending.h"
#include "game/foundation/server_clock.h"
#include "game/logic/game_logic.h"
#include "game/logic/item_grants.h"
#include "game/logic/shop_logic.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/progression/mentoring/mentor_requests.h"
#include "game/save/backend_facade.h"
#include "game/save/models/mentoring_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "texts/Backend.h"
#include "texts/UI.h"
#include "texts/Utilities.h"

namespace {
using MentorRequests::Failure;

const DataTable::MentoringConfig& Config() { return DataContainer::Instance()->MentoringConfig; }

MentoringResult Refusal(std::string message) { return {.Message = std::move(message)}; }
MentoringResult NoMentor() { return Refusal(ScriptLocalization::UI_Invite_Refusal::NoMentor()); }

// Catches Failure alone, so another kind of exception passes on to whoever awaits this task.
Task<MentoringResult> WithFailureTold(Task<MentoringResult> request) {
  try {
    co_return co_await std::move(request);
  } catch (const Failure& failure) {
    co_return Refusal(failure.what());
  }
}

// The name is taken by value because the coroutine still needs it after it has been suspended.
// Nothing is saved here.
Task<MentoringResult> LookUp(std::string nickName) {
  auto player = co_await MentorRequests::FindOtherPlayer(nickName);
  auto status = co_await MentorRequests::ReadStatus(player);
  co_return MentoringResult{.IsSuccess = true, .Player = status};
}

// An apprentice counts only once for a mentor. A request whose answer was lost may have arrived, so the mentor's count
// is saved before each request: if the count has risen by the next attempt, the request is not repeated.
Task<> CountOnceFor(std::string mentor, MentorRequests::MentoringRow row) {
  // Covers a player who leaves a mentor and later returns to the same one.
  if (Saved::Mentoring()->CountedMentors.contains(mentor)) co_return;
  auto countBefore = Saved::Mentoring()->UnansweredMentors.Find(mentor);
  // Say 4 was saved before a request whose answer was lost. If the row now says 5, the request
  // arrived and is skipped; if it still says 4, it is sent again.
  if (!countBefore || row.MenteeCount <= *countBefore) {
    Saved::Mentoring()->AddUnansweredMentor(mentor, row.MenteeCount);
    co_await MentorRequests::CountAsApprentice(mentor, row.RowId);
  }
  // Reached when the request succeeded or was found to have arrived. If it throws, the mentor
  // stays unanswered and the next attempt compares the counts.
  Saved::Mentoring()->AddCountedMentor(mentor);
}

// The mentor now uses another account, which has its own counts. Points not yet collected from the old one are kept.
void FollowMentor(const MentorStatus& account, const MentorRequests::MentoringRow& old) {
  auto model = Saved::Mentoring();
  model->SetMentorInDate(account.InDate);
  // Shifts the saved count so that the uncollected difference stays the same. With 10 ads on the
  // old account, 7 of them collected, and 2 on the new one, it becomes 2 - 10 + 7 = -1, and 2 -
  // (-1) is again 3. A negative value is therefore valid here.
  model->SetMentorLastWatchAdCount(account.WatchAdCount - old.WatchAdCount + model->MentorLastWatchAdCount);
  model->SetMentorLastPurchaseCount(account.PurchaseCount - old.PurchaseCount + model->MentorLastPurchaseCount);
}

// Exactly one hour still reads as minutes and seconds; from 3601 seconds on the text has hours and
// minutes.
std::string WaitText(int64_t seconds) {
  namespace Units = ScriptLocalization::Utilities;
  constexpr int hour = 3600;
  if (seconds <= hour)
    return DateTimeUtil::ToFormattedTime_mmss(seconds, " ", Units::Minute_Digit(), Units::Second_Digit());
  return DateTimeUtil::ToFormattedTime_hhmm(seconds, " ", Units::Hour_Digit(), Units::Minute_Digit());
}

// A login time in the future was written while a clock was ahead.
bool HasLoggedInAnew(const MentorStatus& mentor) {
  if (ServerClock::TimeUntil(mentor.LastLoginTime) > std::chrono::days(1)) return false;
  // Compares local calendar days, not hours. After a login at 23:50, one at 00:10 counts as new,
  // but once that is collected, another at 15:00 does not.
  return mentor.LastLoginTime.ToLocal().Midnight() > Saved::Mentoring()->MentorLastLoginTime.ToLocal().Midnight();
}

bool RemovesAdsForGood(const std::vector<Item>& items) {
  return std::ranges::any_of(items, [](auto& item) { return item.ItemType == ItemType::RemoveAd && item.IsForGood(); });
}

// Guards the places that index the saved flags or the conditions, so that an index from a caller
// cannot run past them.
bool IsHonor(int index) { return index >= 0 && index < MentoringDataModel::HonorRewardCount; }

}  // namespace

MentoringLogic::MentoringLogic() {
  for (int honor = 0; honor < GetHonorRewardCount(); honor++)  // older versions did not record it
    if (IsHonorRewardGranted(honor) && RemovesAdsForGood(GetHonorRewards(honor)))
      Saved::Shop()->NoteUnpacked(ProductId::Growth3);
  // Nobody waits for this answer. If the fetch fails, _mentorStatus stays empty and no points can
  // be collected until a later fetch succeeds.
  FetchMentorStatus();
}

// The two requests are independent, so a failure of one does not stop the other.
void MentoringLogic::Renew() {
  Request(CountApprentices());
  FetchMentorStatus();
}

// The routine fills the same answer that the caller receives, so the caller can wait for it or
// keep it, as RegisterMentor does.
Answer<MentoringResult> MentoringLogic::Request(Task<MentoringResult> request) {
  Answer<MentoringResult> answer;
  StartRoutine(GiveWhenDone(WithFailureTold(std::move(request)), answer));
  return answer;
}

// ---- the mentor

bool MentoringLogic::HasMentor() const { return !Saved::Mentoring()->MentorInDate.empty(); }

// Without a mentor the answer is already given when it is returned, and no request is sent.
Answer<MentoringResult> MentoringLogic::FetchMentorStatus() {
  return HasMentor() ? Request(FetchMentorStatusAsync()) : Given(NoMentor());
}

Task<MentoringResult> MentoringLogic::FetchMentorStatusAsync() {
  int fetch = ++_fetches;
  // A copy, since the saved id can change while the requests run and is compared with this one
  // afterwards.
  auto mentor = Saved::Mentoring()->MentorInDate;
  auto status = co_await MentorRequests::ReadStatus(mentor);
  bool hasMoved = status.InDate != mentor;
  MentorRequests::MentoringRow left;
  // The old account's row is needed to work out which of its points are still uncollected.
  if (hasMoved) left = co_await MentorRequests::ReadMentoringRow(mentor);
  // Stands after the last wait, so nothing can change between this check and the writes below. If
  // fetch 2 starts while fetch 1 waits, fetch 1 finds _fetches at 2 and gives up; so does a fetch
  // whose mentor was left or replaced meanwhile.
  if (fetch != _fetches || mentor != Saved::Mentoring()->MentorInDate)
    co_return Refusal(ScriptLocalization::UI_Invite_Refusal::Canceled());
  if (status.InDate == GameServer::UserRow()) {  // both accounts belong to this player
    UnregisterMentor();
    co_return NoMentor();
  }
  // Must come before SetMentorStatus. Its listeners may ask for the receivable points, which are 0
  // unless the saved id matches the status.
  if (hasMoved) FollowMentor(status, left);
  SetMentorStatus(status);
  co_return MentoringResult{.IsSuccess = true, .Player = status};
}

void MentoringLogic::SetMentorStatus(const MentorStatus& status) {
  _mentorStatus = status;
  OnMentorStatusChanged.Raise();
}

// ---- choosing a mentor

Answer<MentoringResult> MentoringLogic::ValidateUserInfoAsync(const std::string& nickName) {
  return Request(LookUp(nickName));
}

int MentoringLogic::GetRegisterMentorCount() const { return Saved::Mentoring()->RegisterMentorCount; }

// Counts 1 to 4 pick their own delay and 5 or more share the last. A count of 0 would also get the
// last one, but CanRegister returns before asking for it.
int MentoringLogic::GetRegisterDelayMinutes(int registerCount) {
  std::array delays{Config().RegisterDelay1, Config().RegisterDelay2, Config().RegisterDelay3, Config().RegisterDelay4};
  return registerCount >= 1 && registerCount <= std::ssize(delays) ? delays[registerCount - 1]
                                                                   : Config().RegisterDelay5;
}

// The order of the checks decides which reason the player sees when several apply.
MentoringResult MentoringLogic::CanRegister() const {
  if (HasMentor()) return Refusal(ScriptLocalization::UI_Invite_Refusal::HasMentor());
  if (!Device::IsOnline()) return Refusal(ScriptLocalization::Backend::Internet_Connection());
  // A player who has never registered has left no mentor, so there is no wait to work out.
  if (GetRegisterMentorCount() == 0) return {.IsSuccess = true};
  auto delay = std::chrono::minutes(GetRegisterDelayMinutes(GetRegisterMentorCount()));
  auto left = ServerClock::TimeUntil(Saved::Mentoring()->UnregisterMentorTime + delay);
  if (left == TimeSpan(0)) return {.IsSuccess = true};
  return Refusal(WithValue(ScriptLocalization::UI_Invite_Mentee_MyMentor_Register::Warning(),
                           WaitText(left / std::chrono::seconds(1))));
}

Answer<MentoringResult> MentoringLogic::RegisterMentor(const std::string& nickName) {
  // HasMentor stays false until a registration has finished, so CanRegister alone would let a
  // second one start beside the first.
  if (IsPending(_registration)) return Given(Refusal(ScriptLocalization::UI_Invite_Refusal::Registering()));
  if (auto allowed = CanRegister(); !allowed.IsSuccess) return Given(allowed);
  _registration = Request(RegisterMentorAsync(nickName));
  return *_registration;
}

// The mentor is saved after the last request, so a failure on the way leaves the player without a
// mentor and the number of registrations unchanged.
Task<MentoringResult> MentoringLogic::RegisterMentorAsync(std::string nickName) {
  auto mentor = co_await MentorRequests::FindOtherPlayer(nickName);
  auto row = co_await MentorRequests::ReadMentoringRow(mentor);
  co_await CountOnceFor(mentor, row);
  auto model = Saved::Mentoring();
  model->AddRegisterMentorCount(1);
  model->SetMentorInDate(mentor);
  model->SetMentorLastWatchAdCount(row.WatchAdCount);  // only what the mentor does from now on earns points
  model->SetMentorLastPurchaseCount(row.PurchaseCount);
  // The count was raised above, so 1 means the first registration ever. Leaving a mentor does not
  // lower it, so the bonus is not paid twice.
  if (model->RegisterMentorCount == 1) {
    model->AddMentoringPoint(Config().FirstRegistrationPoint);
    GameLogic::Shop().AddPromotion(ProductId::SocialPack);
  }
  co_return MentoringResult{.IsSuccess = true};
}

// Keeps RegisterMentorCount, which sets the length of the next wait, and saves the time from which
// that wait runs. Points not collected by now are lost with the status.
MentoringResult MentoringLogic::UnregisterMentor() {
  if (!HasMentor()) return NoMentor();
  auto model = Saved::Mentoring();
  model->SetMentorInDate("");
  model->SetMentorLastWatchAdCount(0);
  model->SetMentorLastPurchaseCount(0);
  model->SetMentorLastLoginTime({});
  model->SetUnregisterMentorTime(BackendFacade::GetServerTimeUtc());
  SetMentorStatus({});
  return {.IsSuccess = true};
}

// ---- points

int MentoringLogic::GetRetainedPoints() const { return Saved::Mentoring()->MentoringPoint; }
int MentoringLogic::GetReceivableMentoringPointMax() { return Config().ReceivablePointMax; }

int MentoringLogic::ReceivablePointFromMentor() const {
  auto model = Saved::Mentoring();
  // A status left from another mentor, or none yet, must not be measured against the saved counts.
  if (!_mentorStatus.IsValid() || _mentorStatus.InDate != model->MentorInDate) return 0;
  // A count below the saved one gives 0 instead of eating up other points. With 13 ads against a
  // saved 10 and 2 points for each, this part is worth 6. The sum is 64 bits wide so that it
  // cannot overflow before it is cut to the maximum.
  int64_t ads = std::max(_mentorStatus.WatchAdCount - model->MentorLastWatchAdCount, 0);
  int64_t purchases = std::max(_mentorStatus.PurchaseCount - model->MentorLastPurchaseCount, 0);
  int64_t points = ads * Config().MentorWatchAdPoint + purchases * Config().MentorPurchasePoint;
  if (HasLoggedInAnew(_mentorStatus)) points += Config().MentorDailyLoginPoint;
  return static_cast<int>(std::min<int64_t>(points, GetReceivableMentoringPointMax()));
}

void MentoringLogic::ApplyMentorStatusToMyData() {
  // Has to be worked out before the saved counts move, since afterwards the differences are gone.
  int points = ReceivablePointFromMentor();
  if (points <= 0) return;
  auto model = Saved::Mentoring();
  // The saved count must not fall. If it stands at 10 and the status says 8, it stays at 10;
  // otherwise ads 9 and 10 would be paid a second time.
  model->SetMentorLastWatchAdCount(std::max(model->MentorLastWatchAdCount, _mentorStatus.WatchAdCount));
  model->SetMentorLastPurchaseCount(std::max(model->MentorLastPurchaseCount, _mentorStatus.PurchaseCount));
  if (HasLoggedInAnew(_mentorStatus)) model->SetMentorLastLoginTime(_mentorStatus.LastLoginTime);
  model->AddMentoringPoint(points);
}

// Zero draws succeed, cost nothing and grant nothing. The cost is 64 bits wide so that a large
// count cannot overflow and look affordable.
MentoringResult MentoringLogic::DrawGacha(int drawCount) {
  if (drawCount < 0) return Refusal(WithValue(ScriptLocalization::UI_Invite_Refusal::DrawCount(), drawCount));
  int64_t cost = int64_t{drawCount} * Config().GachaCost;
  if (GetRetainedPoints() < cost) return Refusal(ScriptLocalization::UI_Invite::NotEnoughPoint());
  std::vector<Item> items;
  // All draws are made before the points are taken, so an exception while drawing costs the player
  // nothing.
  for (int i = 0; i < drawCount; i++) items.push_back(RandomPickManager::Instance()->MentoringRewardRandomPick());
  // The cast loses nothing, as the cost is no greater than the retained points, which are an int.
  Saved::Mentoring()->SubtractMentoringPoint(static_cast<int>(cost));
  for (auto& item : items) Item::AddItem(item, ItemChangeReason::Mentoring);
  return {.IsSuccess = true, .Items = Item::CollapseItemList(items)};
}

// ---- apprentices and honours

// They count themselves in the server's row, which is otherwise read only with the save.
Task<MentoringResult> MentoringLogic::CountApprentices() {
  auto row = co_await MentorRequests::ReadMentoringRow(GameServer::UserRow());
  // The saved count only rises here and stops at what the last honour needs. If that is 50, a row
  // of 53 saves 50, and later calls raise no event.
  if (int count = std::min(row.MenteeCount, GetMenteeMaxCount()); count > GetMenteeCount()) {
    Saved::Mentoring()->SetRegisteredAsMentorCount(count);
    OnMenteeCountChanged.Raise();
  }
  co_return MentoringResult{.IsSuccess = true};
}

int MentoringLogic::GetMenteeCount() const { return Saved::Mentoring()->RegisteredAsMentorCount; }
int MentoringLogic::GetHonorRewardCount() { return MentoringDataModel::HonorRewardCount; }

// An index outside the six conditions makes at() throw, so callers check it first or count within
// the range.
int MentoringLogic::GetMenteeCountForHonorReward(int index) {
  auto& config = Config();
  return std::array{config.HonorRewardCondition1, config.HonorRewardCondition2, config.HonorRewardCondition3,
                    config.HonorRewardCondition4, config.HonorRewardCondition5, config.HonorRewardCondition6}
      .at(index);
}

std::vector<Item> MentoringLogic::GetHonorRewards(int index) {
  if (!IsHonor(index)) return {};
  // The table numbers honours from 1, so index 0 reads HonorReward_1.
  return DataContainer::Instance()->GetMentoringHonorRewards(fmt::format("HonorReward_{}", index + 1));
}

bool MentoringLogic::IsHonorRewardGranted(int index) const {
  return IsHonor(index) && Saved::Mentoring()->HonorRewardGrantedFlags[index];
}

bool MentoringLogic::IsHonorRewardGrantable(int index) const {
  return IsHonor(index) && !IsHonorRewardGranted(index) && GetMenteeCount() >= GetMenteeCountForHonorReward(index);
}

MentoringResult MentoringLogic::GrantHonorReward(int index) {
  if (!IsHonorRewardGrantable(index)) return Refusal(WithValue(ScriptLocalization::UI_Invite_Refusal::Honor(), index));
  // Set before anything is granted, so a repeated call is refused by IsHonorRewardGrantable.
  Saved::Mentoring()->SetHonorRewardFlag(index, true);
  auto items =
      GrantItems(GameLogic::Shop().FlattenIfShopProductIncluded(GetHonorRewards(index)), ItemChangeReason::Mentoring);
  if (RemovesAdsForGood(items)) {  // this purchase marks them as removed
    Saved::Shop()->AddPurchaseCount(ProductId::Growth3);
    Saved::Shop()->NoteUnpacked(ProductId::Growth3);
  }
  // Comes after the purchase is noted, so that the check can take it into account.
  GameLogic::Shop().CheckPromotionDeleteConditionMet();
  return {.IsSuccess = true, .Items = items};
}

// If the first two honours need 2 and 5, 3 mentees have one whole part and a third of the next: (1
// + 1/3) / 6, about 0.22. The divisor cannot be 0: a step is reached with at least `before`
// mentees and returns only with fewer than `needed`.
float MentoringLogic::GetHonorRewardProgress() const {
  int mentees = GetMenteeCount();
  for (int index = 0, before = 0; index < GetHonorRewardCount(); index++) {
    int needed = GetMenteeCountForHonorReward(index);
    if (mentees < needed)
      return (index + static_cast<float>(mentees - before) / (needed - before)) / GetHonorRewardCount();
    before = needed;
  }
  return 1;
}
