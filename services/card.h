#pragma once

// What the services of a phone would show over the game: a card with a text and buttons.
namespace engine::Card {

// The services speak English. Where content/texts/Card.tsv has these words, they show in the player's language.
std::string Translated(const std::string& words);

// The number of the pressed button; -1 when the card went with the game or its time was over.
Answer<int> Ask(const std::string& title, const std::string& text, const std::vector<std::string>& buttons,
                double seconds = 0);

}  // namespace engine::Card
