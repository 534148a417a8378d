#pragma once

#include "game/save/save_record.h"

class CafeDataModel;
class ResourceDataModel;
class UserDataModel;

// Sums up a copy of the save: for players who must choose between two cafes, and to tell whether one was played since.
class CafeSummary : public SaveRecord {
 public:
  int Cafes = 0, Fame = 0, Gems = 0, Cash = 0, SecondsPlayed = 0;
  std::string SavedAt;  // empty if nothing is known

  CafeSummary() = default;
  CafeSummary(const CafeDataModel& cafes, const ResourceDataModel& resources, const UserDataModel& user);
  static CafeSummary OfDevice();
  void Store(SaveFields& save) override;

  DateTime LastPlayed() const;
  bool HasGoneOnSince(const CafeSummary& earlier) const;  // by enough to ask the player about it
};
