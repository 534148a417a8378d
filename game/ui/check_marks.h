#pragma once

// Check marks whose state is kept on the device.

// Sets the mark as the player left it, and saves each change for as long as the owner listens.
void RememberCheckMark(Listener& owner, Property<bool>& mark, const std::string& key);

// The same for "not again today": the mark is cleared at midnight.
void RememberCheckMarkForToday(Listener& owner, Property<bool>& mark, const std::string& key);
