#pragma once

// The social network's kit: it counts the starts of the game, and may show pages of its own over it.
namespace engine::Social {

Answer<bool> Start();
bool IsStarted();
void ActivateApp();
extern Event<bool> OnGameShown;  // false while a page of it hides the game

}  // namespace engine::Social
