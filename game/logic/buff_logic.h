#pragma once

#include "game/logic/feature_logic.h"

ENUM(BuffType, Boost, Jazz, RemoveAd, Showcase, Collections, ManagerCollection, InteriorCollection, Prestige)

// Bonuses with a timer, and those that follow from what the player owns.
class BuffLogic : public FeatureLogic {
 public:
  Event<BuffType> OnBuffActivated, OnBuffDeactivated;
  void ActivateBuff(BuffType type, int durationSeconds) {}
  void DeactivateBuff(BuffType type) {}
  void RemoveBuffData(BuffType type) {}
  bool IsBuffActivated(BuffType type) { return false; }
  bool IsBuffActivatedAndValid(BuffType type) { return false; }
  bool IsBuffExpirationValid(BuffType type) { return false; }
  bool IsBuffActivatedPermanently(BuffType type) { return false; }
  static bool CanHaveBuffExpiration(BuffType type) {
    return type == BuffType::Boost || type == BuffType::Jazz || type == BuffType::RemoveAd;
  }
  DateTime GetBuffExpiration(BuffType type) { return {}; }
  std::string GetBuffTitle(BuffType type) { return ""; }
  std::string GetBuffDescription(BuffType type) { return ""; }
};
