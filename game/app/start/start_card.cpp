#include "game/app/start/start_card.h"

#include "services/card.h"

Task<> StartCard::AskToRetry(std::string titleTerm, std::string textTerm) {
  int button = co_await Card::Ask(Localization::Text(titleTerm), Localization::Text(textTerm),
                                  {Localization::Text("UI/Confirm"), Localization::Text("UI/Quit")});
  if (button != 0) Program::Quit();
}
