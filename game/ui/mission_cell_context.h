#pragma once

#include "game/data/items/item.h"
#include "game/foundation/collection_extensions.h"

// In the order in which lists show their rows.
ENUM(MissionButtonType, Grantable, Default, Granted)
MissionButtonType ButtonTypeOf(bool isGranted, bool isGrantable);

// A row in a list of missions. A subclass tells where the numbers come from; this class shows them and grants the
// reward. Whoever makes a row refreshes it. Layout: mission_cell.
class MissionCellContext : public Context {
 public:
  Event<> OnMissionRewardGranted;

  Property<std::string> Title;
  Property<bool> IsDailyMission;
  Property<std::string> ProgressText;
  Property<float> ProgressRatio;
  Property<std::string> Reward;
  Property<MissionButtonType> ButtonType;
  Property<std::string> OpensAt;  // for what the player cannot do yet

  virtual int MissionIndex() const = 0;  // its key in its table
  virtual int MissionOrder() const = 0;  // its place in the list

  void Refresh();
  void FollowProgress();  // refreshes once there is progress; the list calls it every second
  virtual void PressGrantButton();

 protected:
  explicit MissionCellContext(ItemChangeReason contentType) : _contentType(contentType) {}

  virtual MissionButtonType GetButtonType() const = 0;
  virtual std::string GetTitle() const = 0;
  virtual bool GetIsDailyMission() const = 0;
  virtual std::string GetProgressText() const = 0;
  virtual float GetProgressRatio() const = 0;
  virtual std::string GetRewardText() const = 0;
  virtual Item GetReward() const = 0;
  virtual std::string WhyLocked() const { return ""; }  // what OpensAt tells
  virtual void OnRefreshed() {}
  virtual void GrantedMissionReward() {}  // saves that, so that GetButtonType tells it

 private:
  ItemChangeReason _contentType;
};

// What can be claimed comes first, what is claimed last; the place decides among those in the same state. For a list
// that opens: its rows then stay where they are, or the next tap would hit another row's button.
template <class Row, class Place>
void Reorder(Collection<Row>& missions, Place placeOf) {
  auto key = [&](auto& row) { return std::pair(row->ButtonType.Get(), placeOf(*row)); };
  Sort(missions, [&](auto& one, auto& other) { return key(one) < key(other); });
}
