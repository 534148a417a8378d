#pragma once

// Check marks that the device remembers.

// Sets the mark as the player has left it, and keeps each change for as long as its owner listens.
void RememberCheckMark(Listener& owner, Property<bool>& mark, const std::string& key);

// "Not again today": it is off again after the next midnight.
namespace NotAgainToday {
bool Load(const std::string& key);  // one that has run out is cleared
void Set(const std::string& key, bool isSet);
}  // namespace NotAgainToday
