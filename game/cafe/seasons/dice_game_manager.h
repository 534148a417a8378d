#pragma once

#include "game/foundation/singleton.h"

class DiceGameCupBehaviour;
class DiceGameEventModel;

// The game at a season's table: each throw stores what the dice show, and three ingredients make a drink. The save
// changes first and in one step; dice, cup and windows only show it.
class DiceGameManager : public Singleton<DiceGameManager> {
 public:
  Ref<SceneObject> Dice;  // its children: each has an animator, and the pictures of its sides under "Faces"
  std::vector<std::string> DiceAnimationStates;  // at least one for each die
  Ref<DiceGameCupBehaviour> Cup;

  Event<> OnGameStart, OnGameEnd;  // around a throw, chosen ingredients, or a drink left from the last visit
  Event<> OnStoredItemChanged;

  void PlayGame();  // one throw, for a ticket
  void AddIngredient(const std::vector<int>& ingredientIndexes);
  bool IsReady() const { return _seasonIndex != 0 && !_isPlayingGame; }

  // The index of a side combines its die and its face, both counted from 1.
  static int GetDiceIndexFromDiceFace(int diceNumber, int diceFace) { return diceNumber * 10 + diceFace; }
  std::optional<int> GetDiceIndexFromIngredientIndex(int ingredientIndex) const;

 protected:
  void OnStart() override;

 private:
  DiceGameEventModel& Record() const;
  void Initialize();
  void BeginPlaying();
  void EndPlaying();

  Task<> CheckInitializedIngredient();
  Task<> PlayGameRoutine();
  std::vector<int> RollDice();                      // returns the sides on top
  void StressSides(const std::vector<int>& sides);  // the others turn pale; if empty, none does
  Task<> AddIngredientRoutine(std::vector<int> ingredientIndexes);
  Task<> CompleteMenuRoutine();  // if the cup is full

  int _seasonIndex = 0;
  bool _isPlayingGame = false;
};
