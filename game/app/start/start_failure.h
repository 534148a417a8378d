#pragma once

// Why the start-up has stopped, for the command line. It is cleared when the player tries again.
namespace StartFailure {
void Note(const std::string& cause);  // ignored after the start-up
void Clear();
std::string Cause();  // empty if nothing has failed
}  // namespace StartFailure
