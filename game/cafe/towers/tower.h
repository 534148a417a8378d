#pragma once

#include "game/cafe/focusable_object.h"
#include "game/data/tables/tower.h"
#include "game/save/models/tower_model.h"

using DataTable::TowerType;

class TowerSpace;

// A tower on its seat: level, cost and income, the level plate, its timelines, taps and focus. Subclasses define what
// it makes.
class Tower : public FocusableObject {
 public:
  const DataTable::Tower* TowerData = nullptr;
  float Progress = 0;  // of what it makes, 0 to 1
  Event<> OnProgressChanged;
  bool IsHighlighted = false;  // set by features that point it out; the tower itself does not use it

  TowerModel* Model() const;  // the save's record
  int TowerIndex() const { return TowerData->Index; }
  TowerSpace& Seat() const;
  virtual TowerType Type() const { return TowerData->Type; }

  // ---- costs and income
  BigNumber Cost() const;                                        // of the next level
  BigNumber Income() const { return IncomeAt(Model()->Level); }  // per second, with all bonuses
  BigNumber IncomeAt(int level) const;
  BigNumber CalculateTotalCostForNextLevels(int levels) const;
  void BuyLevel();                   // 10 or 100 at once for rich players who have renovated the cafe
  virtual void LevelUp(int amount);  // the caller has taken the price

  void OnClickObject() override;
  virtual bool CheckFocusInterrupted() { return false; }  // true: the tap did something else
  virtual void OnClickInFocusMode() {}
  virtual void OnBuildTower();  // it has just been built
  virtual void MoveTower(int newSeat);

  // ---- its timelines; a missing one takes no time
  bool HasAnimation() const { return Object().Get<TimelinePlayer>(); }
  double PlayAnimation(const std::string& name, TimelineEnd end, double seconds = 0);  // returns its duration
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

  void Created() override;  // from here on it can be queried; its work begins in Started()
  void Started() override;
  void Destroyed() override;

 protected:
  virtual void InitializeTower() = 0;
  virtual Task<> ManagerRoutine() { co_return; }  // for kinds that a manager runs; begins with the tower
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
