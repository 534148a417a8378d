#pragma once

#include "game/save/cafe_summary.h"
#include "game/save/save_data_model.h"
#include "game/save/transaction_request_processor.h"

// A player's tables belong together, and are stored twice: on the device and on the server. At the start, one copy is
// used as a whole: the later one, unless it is damaged. If another device has saved since, it is the copy that has
// changed since the two parted; if both have, the player chooses. Payments and gifts of the other copy are kept.
namespace SaveCopies {

// After these errors nothing may be saved: the stored copies may still be repaired, or the game updated.
struct NoGoodCopy : std::runtime_error {
  SaveDataName Table;
  NoGoodCopy(SaveDataName table, const std::string& why);
};
struct OfNewerGame : std::runtime_error {
  OfNewerGame();
};

struct TwoCafes {
  CafeSummary OnDevice, OnServer;
};

struct Choice {
  std::optional<TwoCafes> Rivals = {};                      // the player has to choose first; everything else is empty
  std::vector<std::shared_ptr<SaveDataModel>> Tables = {};  // in the order of SaveDataName
  DateTime SavedAt = {};
  DateTime LastStamp = {};                  // the later one of both copies; the next one must be later still
  std::set<SaveDataName> DamagedRows = {};  // on the server
  // Damaged rows that may be later than the chosen copy. They may be overwritten only if the player agrees.
  Json DoubtfulRows = Json::object();
};
Choice Choose(const std::vector<LoadPayload>& serverRows, std::optional<bool> isDeviceWanted = {});

}  // namespace SaveCopies
