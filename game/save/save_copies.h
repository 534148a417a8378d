#pragma once

#include "game/save/save_data_model.h"
#include "game/save/transaction_request_processor.h"

// A player's tables belong together, and are kept twice: on the device and on the server. At the start one of the two
// copies is taken up whole. It is the device's, unless another device has saved since, or it is older or damaged.
namespace SaveCopies {

// Nothing may be saved then: somebody may still mend what is there.
struct NoGoodCopy : std::runtime_error {
  SaveDataName Table;
  NoGoodCopy(SaveDataName table, const std::string& why);
};

struct Choice {
  std::vector<std::shared_ptr<SaveDataModel>> Tables;  // in the order of their names
  DateTime SavedAt;
  std::set<SaveDataName> DamagedRows;  // on the server
  // Those of them that may be later than what was chosen. Nothing may overwrite them without the player's word.
  Json DoubtfulRows = Json::object();
};
Choice Choose(const std::vector<LoadPayload>& serverRows);

}  // namespace SaveCopies
