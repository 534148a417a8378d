#pragma once

#include "game/save/save_data_model.h"
#include "game/save/transaction_request_processor.h"

// Each table is kept twice: on the device and on the server. At the start the later copy is taken, and where one is
// damaged, the other.
namespace SaveCopies {

// Nothing may be saved then: somebody may still mend what is there.
struct NoGoodCopy : std::runtime_error {
  SaveDataName Table;
  NoGoodCopy(SaveDataName table, const std::string& why);
};

// All tables, in the order of their names.
std::vector<std::shared_ptr<SaveDataModel>> Resolve(const std::vector<LoadPayload>& serverRows);

}  // namespace SaveCopies
