#pragma once

// What goes wrong before the game's own windows exist.
namespace StartCard {

Task<> AskToRetry(std::string title, std::string text);  // the other button ends the game

// Why no game can be started at all: a line for the terminal, and the terms of a card for who sees none.
struct NoGame : std::runtime_error {
  NoGame(const std::string& line, const char* title, const char* text, std::string folder = "")
      : runtime_error(line), Title(title), Text(text), Folder(std::move(folder)) {}
  const char *Title, *Text;
  std::string Folder;  // that the text names
};
// In a small window of its own, until it is closed; throws without a display. The language is that of the player's
// folder.
void Show(const NoGame& failure, const std::string& contentFolder, const std::string& playerFolder);

}  // namespace StartCard
