/*
 * Runs the seasons from a calendar of dates and one saved record for each season, which is used
 * again when the season returns for another turn. WatchCalendar compares the running seasons once
 * a second, begins new turns and mails what was left unclaimed in ended ones. A record must be
 * brought into the current turn by InitializeSeasonalRewardPass before anything is counted on it,
 * otherwise progress would go to the last turn. Missions, the pass and rewards for first recipes
 * keep their state in that record, and functions that take a season without one mostly return
 * nothing.
 */
#include "game/logic/seasonal_event_logic.h"

#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/rows_under.h"
#include "game/data/tables/product_id.h"
#include "game/foundation/server_clock.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/pass_track.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/post_data_model.h"
#include "game/save/models/seasonal_event_data_model.h"
#include "game/save/models/shop_data_model.h"
#include "game/save/save_data_container.h"
#include "game/server/backend_manager.h"
#include "texts/UI.h"

namespace {

// WatchAd counts for one season only, so its button reports it itself.
const DeedTable<SeasonalMissionType> Deeds = {
    {Deed::DropBy, SeasonalMissionType::Login},
    {Deed::SellProduct, SeasonalMissionType::SellProduct},
    {Deed::SellDripCoffee, SeasonalMissionType::MakeDrip},
    {Deed::EmptyTipBox, SeasonalMissionType::CollectTipOrDutch},
    {Deed::EmptyDutchTower, SeasonalMissionType::CollectTipOrDutch},
    {Deed::SharePhoto, SeasonalMissionType::SharePhoto},
    {Deed::GetPhotoReward, SeasonalMissionType::GetPhotoReward},
    {Deed::RoastBeans, SeasonalMissionType::Roasting},
    {Deed::Draw, SeasonalMissionType::Gacha},
    {Deed::PackBeans, SeasonalMissionType::BeanPackaging},
};

// Waits until the game logic is ready, and copies the deed's amount because `done` may be gone by
// then.
void Count(SeasonalMissionType type, const DeedDone& done) {
  GameLogic::WhenReady([=] { GameLogic::SeasonalEvent().AddSeasonalMissionValue(type, done.Amount); });
}
const CountsDeeds s_counts(Scorekeeper::Seasons, Deeds, Count);

auto Tables() { return DataContainer::Instance(); }
DiceGameEventModel* RecordOf(int seasonIndex) { return Saved::Seasons()->SeasonalEventModelDict.Find(seasonIndex); }

const auto& LevelsOf(int seasonIndex) { return RowsUnder(Tables()->SeasonalPassRewardDict, seasonIndex); }
const auto& MissionsOf(int seasonIndex) { return RowsUnder(Tables()->SeasonalMissionDict, seasonIndex); }

// The calendar is written in Pacific time while the save keeps UTC, so the time is converted
// first. Without a turn the answer is false, which callers have to keep in mind when they negate
// it.
bool IsBefore(DateTime utc, const DataTable::SeasonalEvent* turn) {
  return turn && ServerClock::ToPst(utc) < turn->StartDateTime;
}
// Both ends belong to the turn: a time equal to EndDateTime is still in it.
bool IsIn(DateTime utc, const DataTable::SeasonalEvent& turn) {
  return !IsBefore(utc, &turn) && ServerClock::ToPst(utc) <= turn.EndDateTime;
}

// Null if the recipe was never made.
const bool* IsLimitedRewardTaken(int seasonIndex, int recipeIndex) {
  auto record = RecordOf(seasonIndex);
  return record ? record->LimitedRewardDict.Find(recipeIndex) : nullptr;
}

}  // namespace

SeasonalEventLogic::SeasonalEventLogic() {
  // The calendar comes first, because the steps below ask which seasons are running.
  ReadCalendar();
  Listen(BackendManager::Instance()->OnChartsFetched, &SeasonalEventLogic::RenewCalendar);
  // The record of an earlier turn needs its track as soon as the next turn begins.
  for (auto& record : Saved::Seasons()->SeasonalEventModelDict) PrepareTrack(record.EventIndex);
  // Records that are added later get their track through this event.
  Listen(Saved::Seasons()->OnSeasonAdded, &SeasonalEventLogic::PrepareTrack);
  // Follows the tracks, since beginning a turn collects old rewards, and those can only be found
  // once their conditions are set.
  InitializeSeasonalRewardPass();
  // Filled before the first tick, so that seasons already running at the start are not taken for
  // new ones and credited with a login.
  _runningSeasons = GetValidCurrentSeasonIndexes();
  EverySecond([this] { WatchCalendar(); });
}

void SeasonalEventLogic::ReadCalendar() {
  // If the chart has not been fetched, the calendar stays as it was.
  if (auto chart = BackendManager::GetChartName(ChartName::SeasonalEvent);
      BackendManager::Instance()->ChartPayloadDict.contains(chart))
    SeasonalEventDict = Tables()->GetChart<DataTable::SeasonalEvent>(chart);
}

// If a computer sleeps from one turn of a season into the next, only the old dates show that the turn has ended.
void SeasonalEventLogic::RenewCalendar() {
  // The new calendar is not compared here. Seasons that it starts are noticed at the next tick,
  // when WatchCalendar runs again.
  WatchCalendar();
  ReadCalendar();
}

void SeasonalEventLogic::WatchCalendar() {
  PostWhatIsLeft();
  // Stores the new list and returns the old one in a single step.
  auto before = std::exchange(_runningSeasons, GetValidCurrentSeasonIndexes());
  if (before == _runningSeasons) return;
  for (int season : _runningSeasons) {
    // Only seasons that were not running before are begun. If seasons 1 and 2 change to 2 and 3,
    // just season 3 gets a turn and a login.
    if (std::ranges::count(before, season) > 0) continue;
    // Needed before the login is counted, because a season without a record ignores mission
    // values.
    InitializeSeasonalRewardPass(season);
    AddSeasonalMissionValue(season, SeasonalMissionType::Login, 1);  // the player is here, which counts as a login
  }
  // Raised last, so that listeners find the records of new seasons ready.
  OnSeasonsChanged.Raise();
}

// ---- seasons and their records

std::vector<int> SeasonalEventLogic::GetValidCurrentSeasonIndexes() const {
  std::vector<int> seasons;
  for (auto& [season, row] : SeasonalEventDict)
    if (IsSeasonRunning(season)) seasons.push_back(season);
  return seasons;
}

// A season needs its pass, recipes, dice and missions. If one of the four tables lacks it, it does
// not run, whatever the calendar says.
bool SeasonalEventLogic::IsSeasonValid(int seasonIndex) const {
  return Tables()->SeasonalPassRewardDict.contains(seasonIndex) && Tables()->SeasonalRecipeDict.contains(seasonIndex) &&
         Tables()->SeasonalDiceDict.contains(seasonIndex) && Tables()->SeasonalMissionDict.contains(seasonIndex);
}

bool SeasonalEventLogic::IsSeasonRunning(int seasonIndex) const {
  auto dates = SeasonalEventDict.Find(seasonIndex);
  auto now = ServerClock::DateTimePstNow();
  return dates && dates->StartDateTime <= now && now <= dates->EndDateTime && IsSeasonValid(seasonIndex);
}

// Looks only at the end of the season, so before the start it also includes the time until then.
// An ended or unknown season has zero left.
TimeSpan SeasonalEventLogic::GetRemainSeasonTime(int seasonIndex) const {
  auto dates = SeasonalEventDict.Find(seasonIndex);
  return dates ? std::max(dates->EndDateTime - ServerClock::DateTimePstNow(), TimeSpan::zero()) : TimeSpan::zero();
}

DiceGameEventModel* SeasonalEventLogic::GetSeasonalEventModel(int seasonIndex) const { return RecordOf(seasonIndex); }

// Brings the record into the current turn before the season is entered, so that the table does not
// open with the progress of the last turn.
void SeasonalEventLogic::SetCurrentEnteredSeasonIndex(int seasonIndex) {
  InitializeSeasonalRewardPass(seasonIndex);
  CurrentEnteredSeasonIndex = seasonIndex;
}

void SeasonalEventLogic::InitializeSeasonalRewardPass() {
  for (auto& [season, row] : SeasonalEventDict) InitializeSeasonalRewardPass(season);
}

// Decides whether the saved record belongs to the turn in the calendar. For a turn that lasts all
// of June, a record begun on 5 June is left alone, and one begun in May is paid out and starts
// again. One begun in July is not touched, unless its other turn lies in June and can be
// continued.
void SeasonalEventLogic::InitializeSeasonalRewardPass(int seasonIndex) {
  if (!IsSeasonRunning(seasonIndex)) return;
  // Gives a season that is played for the first time its record; the next line relies on there
  // being one.
  Saved::Seasons()->AddSeasonalEventModel(seasonIndex);
  auto& record = *RecordOf(seasonIndex);
  auto& turn = SeasonalEventDict.at(seasonIndex);
  if (IsIn(record.TurnBeganAt, turn)) return;
  bool isOtherBack = IsIn(record.OtherTurn.BeganAt, turn);  // it was left only because a clock was wrong
  // Neither in the turn nor before it means that the record began after the turn's end. Such a
  // record is kept as it is.
  if (!isOtherBack && !IsBefore(record.TurnBeganAt, &turn)) return;
  // Has to come before the record changes turns, while it still holds the rewards of the turn that
  // is being left.
  PostWhatIsLeft(seasonIndex);
  if (isOtherBack)
    record.GoOnWithOtherTurn();
  else
    record.BeginTurn();
}

// Players who are still at a season's table can take their rewards there.
void SeasonalEventLogic::PostWhatIsLeft() {
  bool isAtTable = SceneControl::CurrentPlace() == ScenePlace::SeasonalEvent;
  for (auto& record : Saved::Seasons()->SeasonalEventModelDict) {
    int season = record.EventIndex;
    // Only the season whose table is open is spared, not the others.
    bool isTakenThere = isAtTable && season == CurrentEnteredSeasonIndex;
    if (!IsSeasonRunning(season) && !isTakenThere) PostWhatIsLeft(season);
  }
}

void SeasonalEventLogic::PostWhatIsLeft(int seasonIndex) {
  // Checked before anything is taken, because TakeWhatIsLeft marks rewards as granted whether or
  // not a mail follows.
  if (!GameLogic::Content().IsContentUnlocked(ContentType::SeasonalEvent)) return;
  auto items = TakeWhatIsLeft(seasonIndex);
  // No items means no mail, which is the usual case, as this is asked every second for ended
  // seasons.
  if (items.empty()) return;
  auto title = ScriptTerms::UI_Mail_SeasonEnd::Title;
  Saved::Posts()->AddPost(PostDataModel::MakeInGameRewardPost(
      PostDataModel::SeasonEndPostId, title, title, ServerClock::DateTimeUtcNow() + PostDataModel::PresentsWait,
      RewardPayload::ConvertToRewardPayload(items)));
}

// The tickets of finished missions are added to the player's other tickets.
std::vector<Item> SeasonalEventLogic::TakeWhatIsLeft(int seasonIndex) {
  // The season must have a record; it is used below without a check.
  auto record = RecordOf(seasonIndex);
  std::vector<Item> items;
  for (auto side : {&PairedRewardItemModel::ItemA, &PairedRewardItemModel::ItemB})
    for (auto reward : record->GrantableRewards(side)) {
      // The items are collected for the mail and not granted here, but the reward is marked at
      // once so that the next tick does not send it again.
      std::ranges::copy(reward->Items, std::back_inserter(items));
      reward->SetGranted(true);
    }
  for (auto& [index, mission] : MissionsOf(seasonIndex)) {
    if (!IsSeasonalMissionGrantable(seasonIndex, index)) continue;
    // Tickets go straight into the record and never into the mail, so a season with only finished
    // missions left sends none.
    record->AddSeasonalTicket(mission.RewardTicketCount);
    record->SetMissionGranted(index, true);
  }
  for (auto& [recipe, isTaken] : record->LimitedRewardDict) {
    if (isTaken) continue;
    // Each recipe that was made but not yet rewarded adds one reward, so three of them add three
    // equal items, which are handed to CollapseItemList below.
    items.push_back(LimitedReward());
    record->SetLimitedRewardAsGranted(recipe);
  }
  return Item::CollapseItemList(items);
}

// The season must have a record already. Unlike the pass of a cafe, this one is reached by a
// stored level and not by experience.
void SeasonalEventLogic::PrepareTrack(int seasonIndex) {
  std::vector<PassTrack::Level> levels;
  for (auto& [number, row] : LevelsOf(seasonIndex)) {
    // Looks the record up at each call, so a reward opens as soon as the level rises. The level is
    // copied because the loop variable is gone by then.
    auto isReached = [seasonIndex, level = number] { return RecordOf(seasonIndex)->PassLevel >= level; };
    levels.push_back({number, row.FreeReward, row.PaidReward, isReached});
  }
  PassTrack::Prepare(*RecordOf(seasonIndex), levels,
                     [=, this] { return IsSeasonalEventPaidPassPurchased(seasonIndex); });
}

// Does not ask whether the season is running, so it also answers for one that has ended.
bool SeasonalEventLogic::HasAnythingToClaim(int seasonIndex) const {
  return HasGrantableReward(seasonIndex) || IsLimitedRewardGrantableAny(seasonIndex) ||
         IsSeasonalMissionGrantableAny(seasonIndex);
}

// ---- missions

void SeasonalEventLogic::AddSeasonalMissionValue(SeasonalMissionType type, int value) {
  for (int season : GetValidCurrentSeasonIndexes()) {
    // A season may have begun since the last tick. Without this step the value would be added to
    // the previous turn.
    InitializeSeasonalRewardPass(season);
    AddSeasonalMissionValue(season, type, value);
  }
}

// Expects the record to be in the right turn already, which the version for all seasons takes care
// of. Without a record the value is dropped.
void SeasonalEventLogic::AddSeasonalMissionValue(int seasonIndex, SeasonalMissionType type, int value) {
  auto record = RecordOf(seasonIndex);
  if (!record) return;
  // A value advances each mission of its type, so several goals for the same deed fill up side by
  // side.
  for (auto& [index, mission] : MissionsOf(seasonIndex))
    if (mission.MissionType == type) record->AddMissionValue(index, value);
}

bool SeasonalEventLogic::IsSeasonalMissionGrantable(int seasonIndex, int missionIndex) const {
  auto record = RecordOf(seasonIndex);
  auto mission = MissionsOf(seasonIndex).Find(missionIndex);
  // Reaching the goal exactly is enough, and a mission that was already granted is never offered
  // again.
  return record && mission && !record->GetMissionGranted(missionIndex) &&
         record->GetMissionValue(missionIndex) >= mission->MissionGoal;
}

bool SeasonalEventLogic::IsSeasonalMissionGrantableAny(int seasonIndex) const {
  return std::ranges::any_of(MissionsOf(seasonIndex),
                             [&](auto& entry) { return IsSeasonalMissionGrantable(seasonIndex, entry.first); });
}

bool SeasonalEventLogic::IsSeasonalMissionGranted(int seasonIndex, int missionIndex) const {
  auto record = RecordOf(seasonIndex);
  return record && record->GetMissionGranted(missionIndex);
}

// Only sets the mark. The tickets are a separate step, as TakeWhatIsLeft shows, which does both.
void SeasonalEventLogic::SetSeasonalMissionGranted(int seasonIndex, int missionIndex) {
  if (auto record = RecordOf(seasonIndex)) record->SetMissionGranted(missionIndex, true);
}

// ---- the pass

void SeasonalEventLogic::AddPassLevel(int seasonIndex) {
  auto record = RecordOf(seasonIndex);
  // The number of rows is the highest level: with 30 rows, level 29 can still rise and level 30
  // stays.
  if (record && record->PassLevel < std::ssize(LevelsOf(seasonIndex))) record->AddPassLevel();
}

// Gives the last level of the table that the record has reached, so the rows must be in ascending
// order. A record at level 12 with a table of 10 levels gives 10.
int SeasonalEventLogic::GetPassLevel(int seasonIndex) const {
  auto record = RecordOf(seasonIndex);
  int level = 0;
  for (auto& [number, row] : LevelsOf(seasonIndex))
    if (record && number <= record->PassLevel) level = number;
  return level;
}

// The first highlighted row above the player's level, again in the order of the table: at level 4,
// with levels 3, 5 and 10 highlighted, it is 5. The pointer leads into the table. Null means that
// there is no record or no such row left.
const DataTable::SeasonalPassReward* SeasonalEventLogic::GetNextHighlightedPassRewardData(int seasonIndex) const {
  auto record = RecordOf(seasonIndex);
  for (auto& [number, row] : LevelsOf(seasonIndex))
    if (record && number > record->PassLevel && row.IsHighlightedLevel) return &row;
  return nullptr;
}

std::optional<Item> SeasonalEventLogic::GetNextHighlightedPassReward(int seasonIndex) const {
  auto row = GetNextHighlightedPassRewardData(seasonIndex);
  // Only the paid side is shown as the highlight; a row without a paid reward gives an empty
  // result.
  return row ? row->PaidReward : std::nullopt;
}

std::vector<PairedRewardItemModel*> SeasonalEventLogic::GetPairedRewards(int seasonIndex) const {
  return PassTrack::PairsOf(RecordOf(seasonIndex));
}

// Until the player's new turn begins, the record and its pass belong to the last turn.
bool SeasonalEventLogic::IsSeasonalEventPaidPassPurchased(int seasonIndex) const {
  auto record = RecordOf(seasonIndex);
  auto purchase = Saved::Shop()->PurchaseModelDict.Find(ProductId::GetSeasonalPackageShopIndex(seasonIndex));
  // A purchase entry can exist with a count of 0, which does not count as bought.
  if (!record || !purchase || purchase->Count == 0) return false;
  // The purchase from an earlier turn stays in the save, so its date decides. Bought in March, it
  // does not count for a record and a season that both began in June. Bought since the record's
  // turn began, it still counts after the calendar has moved on, so the rewards of that turn stay
  // open. A season without dates also accepts the purchase, as IsBefore is then false.
  return record->HasPassForGood || purchase->PurchasedDate >= record->TurnBeganAt ||
         !IsBefore(purchase->PurchasedDate, SeasonalEventDict.Find(seasonIndex));
}

bool SeasonalEventLogic::HasGrantableReward(int seasonIndex) const {
  return PassTrack::HasGrantableReward(RecordOf(seasonIndex));
}

// A season without a record is passed on as null, which PassTrack refuses as nothing to grant.
GrantResult SeasonalEventLogic::GrantAllRewards(int seasonIndex) {
  return PassTrack::GrantAllRewards(RecordOf(seasonIndex), ItemChangeReason::SeasonalEvent);
}

// ---- rewards for first recipes

Item SeasonalEventLogic::LimitedReward() {
  return {ItemType::Gem, double(Tables()->Config.SeasonalLimitedRewardAmount)};
}

// Each recipe has three states: no entry means never made, false means made and waiting for its
// reward, and true means taken. This one is true only for the last.
bool SeasonalEventLogic::IsLimitedRewardGranted(int seasonIndex, int recipeIndex) const {
  auto isTaken = IsLimitedRewardTaken(seasonIndex, recipeIndex);
  return isTaken && *isTaken;
}

// True only for the middle state; a recipe that was never made is neither granted nor grantable.
bool SeasonalEventLogic::IsLimitedRewardGrantable(int seasonIndex, int recipeIndex) const {
  auto isTaken = IsLimitedRewardTaken(seasonIndex, recipeIndex);
  return isTaken && !*isTaken;
}

bool SeasonalEventLogic::IsLimitedRewardGrantableAny(int seasonIndex) const {
  auto record = RecordOf(seasonIndex);
  return record && std::ranges::any_of(record->LimitedRewardDict, [](auto& entry) { return !entry.second; });
}

void SeasonalEventLogic::SetLimitedRewardAsGranted(int seasonIndex, int recipeIndex) {
  if (auto record = RecordOf(seasonIndex)) record->SetLimitedRewardAsGranted(recipeIndex);
}

// ---- throws

int SeasonalEventLogic::GetDiceThrowCount(int seasonIndex) const {
  auto record = RecordOf(seasonIndex);
  return record ? record->DiceThrowCount : 0;
}

void SeasonalEventLogic::AddDiceThrowCount(int seasonIndex) {
  if (auto record = RecordOf(seasonIndex)) record->AddDiceThrowCount();
}

// Does not compare the amount with the throws that are left, so callers should look at
// GetDiceThrowCount first.
void SeasonalEventLogic::SubtractDiceThrowCount(int seasonIndex, int amount) {
  if (auto record = RecordOf(seasonIndex)) record->SubtractDiceThrowCount(amount);
}

// ---- what is stored

std::vector<Item> SeasonalEventLogic::GetItemsOfFaces(int seasonIndex, const std::vector<int>& diceIndexes) {
  std::vector<Item> items;
  for (int face : diceIndexes)
    if (auto row = RowsUnder(Tables()->SeasonalDiceDict, seasonIndex).Find(face)) items.emplace_back(row->Item);
  return items;
}

std::vector<Item> SeasonalEventLogic::GetStoredItems(int seasonIndex) const {
  auto record = RecordOf(seasonIndex);
  return record ? GetItemsOfFaces(seasonIndex, record->StoredList) : std::vector<Item>();
}

std::vector<int> SeasonalEventLogic::GetStoredIngredientList(int seasonIndex) const {
  std::vector<int> ingredients;
  for (auto& item : GetStoredItems(seasonIndex))
    if (item.ItemType == ItemType::SeasonalProduct) ingredients.push_back(item.Id);
  return ingredients;
}

bool SeasonalEventLogic::IsStoredIngredientFull(int seasonIndex) const {
  return std::ssize(GetStoredIngredientList(seasonIndex)) >= IngredientsPerMenu;
}

std::optional<int> SeasonalEventLogic::GetSeasonalRecipeFromIngredients(int seasonIndex, std::vector<int> ingredients) {
  // Cut before sorting, so that the ingredients stored first are the ones that count; after
  // sorting, the highest numbers would be dropped instead. The list is a copy, so the caller's
  // order is not changed.
  if (std::ssize(ingredients) > IngredientsPerMenu) ingredients.resize(IngredientsPerMenu);
  // Makes the order of collecting irrelevant: 7, 3, 5 and 5, 7, 3 both become 3, 5, 7. The
  // ingredients in the table have to be in ascending order for this to match.
  std::ranges::sort(ingredients);
  for (auto& [index, recipe] : RowsUnder(Tables()->SeasonalRecipeDict, seasonIndex))
    if (recipe.Ingredients == ingredients) return index;
  return std::nullopt;
}
