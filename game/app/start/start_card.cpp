#include "game/app/start/start_card.h"

#include "services/card.h"
#include "texts/UI.h"

Task<> StartCard::AskToRetry(std::string title, std::string text) {
  int button = co_await Card::Ask(title, text, {ScriptLocalization::UI::Confirm(), ScriptLocalization::UI::Quit()});
  if (button != 0) Program::Quit();
}
