#pragma once

// What goes wrong before the game's own windows exist.
namespace StartCard {

Task<> AskToRetry(std::string title, std::string text);  // the other button ends the game

}  // namespace StartCard
