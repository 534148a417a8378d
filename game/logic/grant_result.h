#pragma once

#include "game/data/items/item.h"

// The result of a claim. A refused claim has changed nothing.
struct GrantResult {
  static constexpr auto NothingToGrant = "Grantable reward not found.";

  bool IsSuccess = true;
  std::string Message;      // why it was refused, for the log
  std::vector<Item> Items;  // the granted items, to be shown

  static GrantResult Refused(std::string message) { return {false, std::move(message), {}}; }
  static GrantResult Granted(std::vector<Item> items) { return {true, "", std::move(items)}; }
};
