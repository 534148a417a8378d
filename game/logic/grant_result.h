#pragma once

#include "game/data/items/item.h"

// How a claim has ended. A refused one has changed nothing.
struct GrantResult {
  static constexpr auto NothingToGrant = "Grantable reward not found.";

  bool IsSuccess = true;
  std::string Message;      // why not, for the log
  std::vector<Item> Items;  // to show, as they were granted

  static GrantResult Refused(std::string message) { return {false, std::move(message), {}}; }
  static GrantResult Granted(std::vector<Item> items) { return {true, "", std::move(items)}; }
};
