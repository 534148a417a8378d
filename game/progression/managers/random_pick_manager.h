#pragma once

#include "game/data/items/item.h"
#include "game/foundation/singleton.h"
#include "game/ui/window_name.h"

struct ManagerPick;

// Makes every weighted draw of rewards, and reveals the managers and interiors that were drawn. They are granted before
// the reveal begins, so skipping it or closing the game changes nothing.
class RandomPickManager : public Singleton<RandomPickManager> {
 public:
  // ---- choosing only. An index can be drawn more than once
  std::vector<int> RandomPickManagerIndexes(bool isNormal, int pickCount);
  std::vector<int> RandomPickManagerIndexesIfNotMaxLevel(bool isNormal, int pickCount, int exceptManagerIndex);
  bool HasManagerIfNotMaxLevel(bool isNormal, int exceptManagerIndex) const;  // whether that draw can find any
  std::vector<int> RandomPickInteriorIndexes(int pickCount);
  int SuddenQuestChestRewardRandomPick(int rarity);  // a key of ChestReward
  int ManagerSkillRewardRandomPick(int skillIndex);  // a key of ManagerSkillReward
  Item MentoringRewardRandomPick();
  Item GetManagerReward(int managerIndex);  // the manager; cards if the player has it; tokens if it needs no more cards

  // ---- paid draws: they grant, reveal, and finally show the list of results
  void ManagerRandomPick(bool isNormal, int pickCount);
  void InteriorRandomPick(int pickCount);

  // ---- managers given as rewards
  static Item TokensForCards(const Item& cards);                              // for a manager that needs no more
  Answer<std::vector<ManagerPick>> GrantManager(std::vector<Item> managers);  // at once; answers after a short reveal
  Answer<> ShowManagerPickResult(const std::vector<ManagerPick>& picks);      // answers when the player closes it

  // ---- what the player does during a reveal
  void Tap() { _isTapped = true; }
  void SkipRandomPick() { _isSkipRandomPick = true; }

 private:
  // Reveals run one after another.
  void Reveal(WindowName stage, Task<> routine);
  Task<> RevealAfter(Routine before, WindowName stage, Task<> routine);
  Task<> ManagerRandomPickRoutine(std::vector<ManagerPick> picks, bool isNormal);
  Task<> ShowManagerResult(std::vector<ManagerPick> picks);
  Task<> InteriorRandomPickRoutine(std::vector<Item> rewards);
  Task<> GrantManagerCoroutine(std::vector<ManagerPick> picks, Answer<std::vector<ManagerPick>> done);

  // The steps of a reveal.
  void BeginDelivery(const std::vector<ManagerPick>& picks, bool isNormal);
  Task<> WatchDelivery(std::vector<ManagerPick> picks, bool isNormal);
  Task<> MarkRareBoxes(std::vector<Ref<SceneObject>> boxes, std::string trigger, double seconds);
  Task<> OpenCanvasBox(std::string skin);
  Task<> ChangeToRevealWindow(WindowName reveal);
  void ShowManager(const ManagerPick& pick);
  void RotateManager(int managerIndex);
  void RotateInterior();
  Task<> WaitToContinue();

  // Waits, which end early when the reveal is skipped or over.
  Task<> Linger(double seconds);
  Task<> WaitForTap();
  bool IsCutShort() const { return _isSkipRandomPick || IsOver(); }
  bool IsOver() const;

  void MuteCafe(bool isMuted);
  void PlaySound(const std::string& name) const;

  Routine _reveal;
  WindowName _stage{};  // the reveal is over when this window has been closed
  bool _isTapped = false;
  bool _isSkipRandomPick = false;
  bool _isCancelled = false;
  bool _isCafeMuted = false;
};
