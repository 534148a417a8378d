#pragma once

// How a claim has ended. A refused one has changed nothing.
struct GrantResult {
  static constexpr auto NothingToGrant = "Grantable reward not found.";

  bool IsSuccess = true;
  std::string Message;  // why not, for the log

  static GrantResult Refused(std::string message) { return {false, std::move(message)}; }
};
