#pragma once

#include "game/save/cafe_summary.h"
#include "game/save/save_data_model.h"
#include "game/save/transaction_request_processor.h"

// A player's tables belong together, and are kept twice: on the device and on the server. At the start one of the two
// copies is taken up whole: the one that is not damaged, and is later. If another device has saved since, it is the one
// that has gone on from where they parted, and where both have, the player chooses. What was paid or given comes along.
namespace SaveCopies {

// Nothing may be saved then: somebody may still mend what is there, or update the game.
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
  std::optional<TwoCafes> Rivals = {};                      // the player has to choose first: all else is empty
  std::vector<std::shared_ptr<SaveDataModel>> Tables = {};  // in the order of their names
  DateTime SavedAt = {};
  DateTime LastStamp = {};                  // of both copies: the next one has to be later
  std::set<SaveDataName> DamagedRows = {};  // on the server
  // Those of them that may be later than what was chosen. Nothing may overwrite them without the player's word.
  Json DoubtfulRows = Json::object();
};
Choice Choose(const std::vector<LoadPayload>& serverRows, std::optional<bool> isDeviceWanted = {});

}  // namespace SaveCopies
