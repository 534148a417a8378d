#pragma once

#include "game/cafe/focusable_object.h"
#include "game/data/tables/tower.h"
#include "game/save/models/tower_model.h"

using DataTable::TowerType;

class TowerSpace;

// A tower on its seat: level, cost and income, the level plate, its timelines, taps and focus. What it makes is told by
// the kinds.
class Tower : public FocusableObject {
 public:
  const DataTable::Tower* TowerData = nullptr;
  float Progress = 0;  // of what it makes, 0 to 1
  Event<> OnProgressChanged;
  bool IsHighlighted = false;  // a mark for whoever points it out; the tower itself leaves it alone

  TowerModel* Model() const;  // the save's record
  int TowerIndex() const { return TowerData->Index; }
  TowerSpace& Seat() const;
  virtual TowerType Type() const { return TowerData->Type; }

  // ---- costs and income
  BigNumber Cost() const;                                        // of the next level
  BigNumber Income() const { return IncomeAt(Model()->Level); }  // per second, with all bonuses
  BigNumber IncomeAt(int level) const;
  BigNumber CalculateTotalCostForNextLevels(int levels) const;
  void BuyLevel();                   // 10 or 100 at once for who is rich and has renovated the cafe
  virtual void LevelUp(int amount);  // who calls it has been paid

  void OnClickObject() override;
  virtual bool CheckFocusInterrupted() { return false; }  // true: the tap did something else
  virtual void OnClickInFocusMode() {}
  virtual void OnBuildTower();  // it has just been built
  virtual void MoveTower(int newSeat);

  // ---- its timelines; one that it lacks takes no time
  bool HasAnimation() const { return Object().Get<TimelinePlayer>(); }
  double PlayAnimation(const std::string& name, TimelineEnd end, double seconds = 0);  // answers how long that takes
  double GetAnimationTime(const std::string& name) const;

  // ---- towers of the loaded cafe, by seat
  static Tower* GetAnyTower(int towerIndex);
  static Tower* GetTower(int seatIndex);
  static Tower* GetTower(int towerIndex, int towerSubIndex);
  static Tower* GetTower(const std::function<bool(Tower&)>& isFitting);
  static std::vector<Tower*> GetAllTower(std::initializer_list<TowerType> types);
  static std::vector<Tower*> GetAllTower(int towerIndex);
  template <class T>
  static std::vector<T*> GetAll() {
    std::vector<T*> found;
    for (auto& tower : *s_towers)
      if (auto fitting = dynamic_cast<T*>(tower.Get())) found.push_back(fitting);
    return found;
  }
  static int GetCount(int towerIndex);  // in the save
  static Tower* GetMinimumCostTower();  // for the next level
  // With the icon of the menu that it supplies, if any.
  static std::string GetTowerName(int towerIndex, int targetTowerIndex);
  static std::string GetNameToBuild(const DataTable::BuildOrder& order);  // "2× Water" for the second one of a cafe

  void Created() override;  // from here on it can answer; its work begins when it starts
  void Started() override;
  void Destroyed() override;

 protected:
  virtual void InitializeTower() = 0;
  virtual Task<> ManagerRoutine() { co_return; }  // for a kind that a manager runs; it begins with the tower
  void SetProgress(float progress);
  void SetLevelText(int level);
  void SetPart(const std::string& path, const std::string& materialValue, float amount);

  OrbitView View() const override { return {.ZoomBounds{35, 55}}; }
  void ShowInFocusMode() override;
  void OnFocused() override;

 private:
  int _seatIndex = 0;
  static const Static<std::vector<Ref<Tower>>> s_towers;
};
