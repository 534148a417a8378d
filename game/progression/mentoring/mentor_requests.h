#pragma once

#include "game/progression/mentoring/mentor_status.h"

// What mentoring asks of the game server. A call that fails throws a Failure.
namespace MentorRequests {

struct Failure : std::runtime_error {  // its text is for the player
  using std::runtime_error::runtime_error;
};

struct MentoringRow {
  std::string RowId;
  int Level = 0, WatchAdCount = 0, PurchaseCount = 0, MenteeCount = 0;
};

Task<std::string> FindOtherPlayer(std::string nickName);  // the id
Task<MentoringRow> ReadMentoringRow(std::string player);
Task<MentorStatus> ReadStatus(std::string player);  // of the account in which the player goes on
Task<> CountAsApprentice(std::string player, std::string rowId);

}  // namespace MentorRequests
