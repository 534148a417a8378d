#pragma once

// What a phone's services would show over the game: a card with a text and buttons.
namespace engine::Card {

// Callers pass English texts. Those that are in content/texts/Card.tsv are shown in the player's language.
std::string Translated(const std::string& words);

// Answers the number of the pressed button, or -1 if the game ended or the time ran out.
Answer<int> Ask(const std::string& title, const std::string& text, const std::vector<std::string>& buttons,
                double seconds = 0);

}  // namespace engine::Card
