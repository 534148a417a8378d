#pragma once

// Why the start does not go on, for the command line. It is forgotten when the player tries again.
namespace StartFailure {
void Note(const std::string& cause);  // nothing once the start is over
void Clear();
std::string Cause();  // empty while all is well
}  // namespace StartFailure
