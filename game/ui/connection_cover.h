#pragma once

// Covers the screen while the player waits for the server, the store or an ad. It lies above the window stack, not in
// it, and blocks touches and the back key.
namespace ConnectionCover {
void Show();
void Hide();
bool IsShown();
}  // namespace ConnectionCover
