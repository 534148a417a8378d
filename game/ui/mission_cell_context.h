#pragma once

#include "game/data/items/item.h"
#include "game/foundation/collection_extensions.h"

// In the order in which lists show their rows.
ENUM(MissionButtonType, Grantable, Default, Granted)
MissionButtonType ButtonTypeOf(bool isGranted, bool isGrantable);

// A row in a list of missions. A subclass provides the numbers; this class shows them and grants the reward. The code
// that creates a row must refresh it. Layout: mission_cell.
class MissionCellContext : public Context {
 public:
  Event<> OnMissionRewardGranted;

  Property<std::string> Title;
  Property<bool> IsDailyMission;
  Property<std::string> ProgressText;
  Property<float> ProgressRatio;
  Property<std::string> Reward;
  Property<MissionButtonType> ButtonType;
  Property<std::string> OpensAt;  // why the player cannot do it yet

  virtual int MissionIndex() const = 0;  // its key in its table
  virtual int MissionOrder() const = 0;  // its place in the list

  void Refresh();
  void FollowProgress();  // refreshes if there is progress; the list calls it every second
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
  virtual std::string WhyLocked() const { return ""; }  // the text for OpensAt
  virtual void OnRefreshed() {}
  virtual void GrantedMissionReward() {}  // saves the claim, so that GetButtonType returns Granted

 private:
  ItemChangeReason _contentType;
};

// Missions that can be claimed come first, claimed ones last. Within the same state, `placeOf` decides. If a list has
// other buttons, such as for an ad, only call this when it opens. Otherwise a claim could move one under the finger.
template <class Row, class Place>
void Reorder(Collection<Row>& missions, Place placeOf) {
  auto key = [&](auto& row) { return std::pair(row->ButtonType.Get(), placeOf(*row)); };
  Sort(missions, [&](auto& one, auto& other) { return key(one) < key(other); });
}
