/*
 * Shows cards for errors that come before the game's own windows: one asks within the running
 * program, the other starts a bare program, runs it until its card is answered and ends it.
 */
#include "game/app/start/start_card.h"

#include "engine/device/closed_preferences.h"
#include "services/card.h"
#include "texts/UI.h"

Task<> StartCard::AskToRetry(std::string title, std::string text) {
  int button = co_await Card::Ask(title, text, {ScriptLocalization::UI::Confirm(), ScriptLocalization::UI::Quit()});
  // Button 0 is Confirm, the first in the list. The function returns after a quit as well, so
  // callers must check Program::IsQuitting before they go on.
  if (button != 0) Program::Quit();
}

void StartCard::Show(const NoGame& failure, const std::string& contentFolder, const std::string& playerFolder) {
  // The window is 900 * 3 / 5 = 540 by 672 * 3 / 5 = 403 pixels, rounded down, while the canvas
  // keeps its 900 by 672 units.
  constexpr ivec2 units{900, 672}, window = units * 3 / 5;  // the card with a margin around it
  Program::Start("", "");                                   // without the game's scenes, and without saving anything
  // The language has to be set before the texts are opened and fetched below.
  Preferences::SetText("Language", Preferences::TextIn(playerFolder, "Language"));
  Preferences::SetInt("WindowWidth", window.x);
  Preferences::SetInt("WindowHeight", window.y);
  Localization::Open(contentFolder);
  auto answer =
      Card::Ask(Localization::Text(failure.Title), WithValue(Localization::Text(failure.Text), failure.Folder),
                {ScriptLocalization::UI::Confirm()});
  Scenes::FindFirst<Canvas>()->Size = units;
  Screen::SetTitle("Mugwell");
  Screen::SetSize(window.x, window.y);
  Program::Run([&] {
    if (answer.IsDone()) Program::Quit();
  });
  Program::End();
}
