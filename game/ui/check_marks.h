#pragma once

// Check marks that the device remembers.

// Sets the mark as the player has left it, and keeps each change for as long as its owner listens.
void RememberCheckMark(Listener& owner, Property<bool>& mark, const std::string& key);

// The same for "not again today": it is off again after the next midnight.
void RememberCheckMarkForToday(Listener& owner, Property<bool>& mark, const std::string& key);
