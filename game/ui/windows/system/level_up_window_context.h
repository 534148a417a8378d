#pragma once

// Tells the player of a new level.
class LevelUpWindowContext : public Context {
 public:
  static void OpenMastery(int masteryIndex, int beforeLevel) {}
};
