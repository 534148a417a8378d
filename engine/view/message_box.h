#pragma once

namespace engine {

// In a small window of the desktop's own, for when the game cannot open one. It waits for the button; without a display
// it does nothing.
void ShowMessageBox(const std::string& title, const std::string& text);

}  // namespace engine
