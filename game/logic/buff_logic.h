#pragma once

#include "game/logic/feature_logic.h"

// The first three have a timer in the save; the others depend on what the player owns.
ENUM(BuffType, Boost, Jazz, RemoveAd, Showcase, Collections, ManagerCollection, InteriorCollection, Prestige)

// Bonuses that the home screen lists. Code that applies one checks IsBuffActivatedAndValid.
class BuffLogic : public FeatureLogic {
 public:
  Event<BuffType> OnBuffActivated, OnBuffDeactivated;

  BuffLogic();                                                // continues the buffs of the last session
  static std::string GetTimerKeyFromBuffType(BuffType type);  // empty for those without a timer
  static bool CanHaveBuffExpiration(BuffType type) { return type <= BuffType::RemoveAd; }
  bool IsBuffActivatedPermanently(BuffType type);
  bool IsBuffActivated(BuffType type);
  bool IsBuffExpirationValid(BuffType type);
  bool IsBuffActivatedAndValid(BuffType type);
  DateTime GetBuffExpiration(BuffType type);
  double JazzPriceFactor(int cafeIndex);  // of menus and coffee; 1 without the band

  void ActivateBuff(BuffType type, int durationSeconds);  // a running one is extended
  void AddBuffTime(BuffType type, int durationSeconds);   // the same, without an event for a running one
  void DeactivateBuff(BuffType type);                     // raises the event one frame later
  void RemoveBuffData(BuffType type);
  std::string GetBuffTitle(BuffType type);
  std::string GetBuffDescription(BuffType type);
};
