#pragma once

#include "game/progression/mentoring/mentor_status.h"

// The requests of mentoring to the game server. A request that fails throws a Failure.
namespace MentorRequests {

struct Failure : std::runtime_error {  // its text is shown to the player
  using std::runtime_error::runtime_error;
};

struct MentoringRow {
  std::string RowId;
  int Level = 0, WatchAdCount = 0, PurchaseCount = 0, MenteeCount = 0;
};

Task<std::string> FindOtherPlayer(std::string nickName);  // returns the player's id
Task<MentoringRow> ReadMentoringRow(std::string player);
Task<MentorStatus> ReadStatus(std::string player);  // of the account that the player uses now
Task<> CountAsApprentice(std::string player, std::string rowId);

}  // namespace MentorRequests
