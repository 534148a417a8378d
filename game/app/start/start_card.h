#pragma once

// Messages about errors that occur before the game's own windows exist.
namespace StartCard {

Task<> AskToRetry(std::string title, std::string text);  // the other button ends the game

// Why the game cannot start at all: a line for the terminal, and the texts of a card for players who see no terminal.
struct NoGame : std::runtime_error {
  NoGame(const std::string& line, const char* title, const char* text, std::string folder = "")
      : runtime_error(line), Title(title), Text(text), Folder(std::move(folder)) {}
  const char *Title, *Text;
  std::string Folder;  // named in the text
};
// Shows the card in a small window of its own, until it is closed. Throws if there is no display. The language is that
// of the player's folder.
void Show(const NoGame& failure, const std::string& contentFolder, const std::string& playerFolder);

}  // namespace StartCard
