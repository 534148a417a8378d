/*
 * Runs the dice game of the entered season. A throw or a choice of ingredients goes into the save
 * first, and a routine then shows it with dice, windows and cup. Initialize has to set the season
 * before a throw is possible, since IsReady refuses until then. BeginPlaying and EndPlaying
 * enclose each routine and block further throws meanwhile. All paths end in CompleteMenuRoutine,
 * which makes the drink once the store is full.
 */
#include "game/cafe/seasons/dice_game_manager.h"

#include "game/app/assets/pictures.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/seasons/dice_game_cup_behaviour.h"
#include "game/data/data_container.h"
#include "game/data/rows_under.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/game_logic.h"
#include "game/logic/seasonal_event_logic.h"
#include "game/save/models/seasonal_event_model.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/seasons/dice_game_result_window_context.h"
#include "game/ui/windows/seasons/seasonal_storage_item_cell_context.h"

FIELDS(DiceGameManager, Dice, DiceAnimationStates, Cup)

namespace {

// The rotation of a die, in degrees, that brings each face to the top.
constexpr std::array<vec3, 6> FaceRotations{vec3(0, 0, 0),  vec3(-90, 0, 0),  vec3(0, 180, 180),
                                            vec3(90, 0, 0), vec3(0, 90, -90), vec3(0, -90, 90)};

SeasonalEventLogic& Seasons() { return GameLogic::SeasonalEvent(); }
const auto& SidesOf(int seasonIndex) { return RowsUnder(DataContainer::Instance()->SeasonalDiceDict, seasonIndex); }

Wait Closed(WindowName window) {
  // Already true if the window is not open, so a routine does not get stuck when none was shown.
  return Until([=] { return !UINavigation::ContainsWindow(window); });
}

}  // namespace

void DiceGameManager::OnStart() { StartRoutine("Entry", CheckInitializedIngredient()); }

// Needs the season's model. CheckInitializedIngredient calls Initialize only if that model exists,
// and PlayGame asks IsReady before it reads the record.
DiceGameEventModel& DiceGameManager::Record() const { return *Seasons().GetSeasonalEventModel(_seasonIndex); }

void DiceGameManager::Initialize() {
  _seasonIndex = Seasons().CurrentEnteredSeasonIndex;
  for (int die = 0; die < Dice->ChildCount(); die++)
    for (auto& face : Dice->Child(die)->Find("Tumble/Cube/Faces")->Children()) {
      // Children count from 0 but sides from 1: the second face of the third die is side 32.
      auto side = SidesOf(_seasonIndex).Find(GetDiceIndexFromDiceFace(die + 1, face->Index() + 1));
      if (!side) continue;
      // Only seasonal products are told apart by their index; other kinds share the picture of
      // index 0.
      int picture = side->ItemType == ItemType::SeasonalProduct ? side->ItemIndex : 0;
      face->Get<Image>()->Sprite = ObjectFactory::GetItemTypeSprite(side->ItemType, picture);
    }
  Cup->InitializeMenu(Seasons().GetStoredIngredientList(_seasonIndex));
  Cup->AppearMenu();
}

void DiceGameManager::BeginPlaying() {
  _isPlayingGame = true;
  OnGameStart.Raise();
}

void DiceGameManager::EndPlaying() {
  _isPlayingGame = false;
  OnGameEnd.Raise();
  OnStoredItemChanged.Raise();
}

// The player may have left between the third ingredient and its drink.
Task<> DiceGameManager::CheckInitializedIngredient() {
  co_await NextFrame(3);
  // Without a model the season stays 0, so IsReady stays false and no throw begins.
  if (!Seasons().GetSeasonalEventModel(Seasons().CurrentEnteredSeasonIndex)) co_return;
  Initialize();
  if (!Seasons().IsStoredIngredientFull(_seasonIndex)) co_return;
  // The start is raised only once, so it waits for somebody to hear it.
  co_await Until([this] { return OnGameStart.HasListeners(); });
  BeginPlaying();
  co_await Seconds(1);
  co_await CompleteMenuRoutine();
  EndPlaying();
}

// ---- a throw

void DiceGameManager::PlayGame() {
  if (!IsReady() || Record().SeasonalTicket <= 0 || Seasons().IsStoredIngredientFull(_seasonIndex)) return;
  StartRoutine("Play", PlayGameRoutine());
}

Task<> DiceGameManager::PlayGameRoutine() {
  constexpr double rolling = 1.5, look = 0.35;  // the dice lie still for the last part of it
  // The count, the ticket and the sides are all saved before the first wait. Leaving while the
  // dice roll therefore neither loses the throw nor gives the ticket back.
  Seasons().AddDiceThrowCount(_seasonIndex);
  Record().AddSeasonalTicket(-1);
  auto sides = RollDice();
  for (int side : sides) Record().AddStoredList(side);
  BeginPlaying();
  // Brings back the faces that the last throw turned pale.
  StressSides({});
  co_await Seconds(rolling - look);
  // After 1.15 seconds of rolling, the sides on top stand out for the remaining 0.35.
  StressSides(sides);
  co_await Seconds(look);

  auto items = Seasons().GetItemsOfFaces(_seasonIndex, sides);
  SeasonalStorageItemCellContext::ShowThrow(items);
  co_await Closed(WindowName::ReceiveItem);
  // Other items do not go into the cup; they stay in the store until CompleteMenuRoutine hands
  // them out.
  for (auto& item : items)
    if (item.ItemType == ItemType::SeasonalProduct) Cup->AddIngredient(item.Id, false);
  OnStoredItemChanged.Raise();
  if (Seasons().IsStoredIngredientFull(_seasonIndex)) co_await Seconds(1);  // a look at the full cup
  co_await CompleteMenuRoutine();
  EndPlaying();
}

std::vector<int> DiceGameManager::RollDice() {
  std::vector<int> sides;
  for (auto& die : Dice->Children()) {
    int face = Random::Int(0, std::ssize(FaceRotations));
    // The result is fixed here, before any animation is chosen. If index 3 is drawn for the second
    // die, its cube turns by 90 degrees about x and the side is 24.
    die->Find("Tumble/Cube")->LocalRotation = FromDegrees(FaceRotations[face]);
    sides.push_back(GetDiceIndexFromDiceFace(die->Index() + 1, face + 1));
  }
  // Each die takes its own entry of the shuffled list, so the dice swap animations from throw to
  // throw. Fewer entries than dice would make at() throw.
  auto rolls = Shuffle(DiceAnimationStates);
  for (auto& die : Dice->Children()) die->Get<Animator>()->Play(rolls.at(die->Index()));
  SoundManager::Instance()->Play(SoundChannel::SFX, "Dice_Roll");
  return sides;
}

void DiceGameManager::StressSides(const std::vector<int>& sides) {
  constexpr float pale = 0.25f;
  for (auto& die : Dice->Children())
    for (auto& face : die->Find("Tumble/Cube/Faces")->Children()) {
      int side = GetDiceIndexFromDiceFace(die->Index() + 1, face->Index() + 1);
      // Side numbers contain the die, so one list serves all dice: 24 keeps the fourth face of the
      // second die bright but not that of the first, which is 14.
      face->Get<Image>()->Color.A = sides.empty() || std::ranges::count(sides, side) ? 1 : pale;
    }
}

// ---- ingredients of the player's choice

std::optional<int> DiceGameManager::GetDiceIndexFromIngredientIndex(int ingredientIndex) const {
  // Several sides may bear the same ingredient; the first one found is returned.
  for (auto& [index, side] : SidesOf(_seasonIndex))
    if (side.ItemType == ItemType::SeasonalProduct && side.ItemIndex == ingredientIndex) return index;
  return std::nullopt;
}

void DiceGameManager::AddIngredient(const std::vector<int>& ingredientIndexes) {
  // The store holds sides rather than ingredients, so a choice is translated into a side and then
  // counts like a thrown one.
  for (int ingredient : ingredientIndexes)
    if (auto side = GetDiceIndexFromIngredientIndex(ingredient)) Record().AddStoredList(*side);
  StartRoutine(AddIngredientRoutine(ingredientIndexes));
}

// Takes the list by value, because the routine goes on after its caller has returned and a
// reference might no longer be valid.
Task<> DiceGameManager::AddIngredientRoutine(std::vector<int> ingredientIndexes) {
  BeginPlaying();
  for (int ingredient : ingredientIndexes) {
    Cup->AddIngredient(ingredient, false);
    co_await Seconds(0.5);
  }
  co_await CompleteMenuRoutine();
  EndPlaying();
}

// ---- the drink

Task<> DiceGameManager::CompleteMenuRoutine() {
  if (!Seasons().IsStoredIngredientFull(_seasonIndex)) co_return;
  auto ingredients = Seasons().GetStoredIngredientList(_seasonIndex);
  auto recipe = Seasons().GetSeasonalRecipeFromIngredients(_seasonIndex, ingredients);
  if (!recipe) {
    Log::Error("[DiceGameManager] Season {} has no recipe of {}", _seasonIndex, fmt::join(ingredients, ", "));
    // The store stays as it is and no reward is given, but the caller still goes on to EndPlaying.
    co_return;
  }
  // Both values are taken before the save changes: clearing would empty the list, and adding the
  // reward would make every drink look known.
  auto sides = Record().StoredList;
  bool isNew = !Record().LimitedRewardDict.contains(*recipe);
  for (auto& item : Seasons().GetStoredItems(_seasonIndex))
    if (item.ItemType != ItemType::SeasonalProduct) Item::AddItem(item, ItemChangeReason::SeasonalEvent);
  Seasons().AddPassLevel(_seasonIndex);
  Record().AddLimitedRewardIfNotContains(*recipe);
  // Rewards, level and cleared store are all settled before the first wait, so leaving during the
  // result window cannot give them twice.
  Record().ClearStoredList();

  Cup->DisappearMenu();
  ContextOf<DiceGameResultWindowContext>()->SetWindowData(_seasonIndex, sides, *recipe, isNew);
  UINavigation::Push(WindowName::DiceGameResult, {.HidesBefore = true});
  co_await Closed(WindowName::DiceGameResult);
  co_await Seconds(0.5);
  // Hides the old layers only now, after the full cup has left, so that an empty one comes back.
  Cup->InitializeMenu({});
  Cup->AppearMenu();
}
