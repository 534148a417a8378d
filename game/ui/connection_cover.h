#pragma once

// Covers the screen while the player waits for the server, the store or an ad. It lies over the stack, not on it, and
// takes the touches and the back key.
namespace ConnectionCover {
void Show();
void Hide();
bool IsShown();
}  // namespace ConnectionCover
