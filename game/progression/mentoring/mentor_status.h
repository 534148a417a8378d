#pragma once

// What the server says about another player.
struct MentorStatus {
  std::string InDate;  // the player's id
  std::string NickName;
  int Level = 0;
  int WatchAdCount = 0, PurchaseCount = 0;
  int LogoSymbolIdx = 0, LogoSymbolColorIdx = 0, LogoBackColorIdx = 0;
  DateTime LastLoginTime;

  bool IsValid() const { return !InDate.empty() && !NickName.empty(); }
};
