#pragma once

#include "game/save/save_record.h"

class CafeDataModel;
class ResourceDataModel;
class UserDataModel;

// What a copy of the save has: for who can keep only one of two cafes, and to tell what was played since.
class CafeSummary : public SaveRecord {
 public:
  int Cafes = 0, Fame = 0, Gems = 0, Cash = 0, SecondsPlayed = 0;
  std::string SavedAt;  // empty: nothing is known of it

  CafeSummary() = default;
  CafeSummary(const CafeDataModel& cafes, const ResourceDataModel& resources, const UserDataModel& user);
  static CafeSummary OfDevice();
  void Store(SaveFields& save) override;

  DateTime LastPlayed() const;
  bool HasGoneOnSince(const CafeSummary& earlier) const;  // by anything that is worth a question
};
