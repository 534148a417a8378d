#pragma once

// Where the owner brews by hand.
class DripTower : public Component {
 public:
  static DripTower* Get() { return nullptr; }  // none when the scene has none
  void RefreshLevelText() {}                   // after an upgrade of its mastery
};
