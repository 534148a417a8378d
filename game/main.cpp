#include <csignal>

#include "game/app/program_options.h"
#include "game/app/start/start_card.h"

namespace {
constexpr int RunFailed = 1;
constexpr int WrongOptions = 2;

// A player who starts the game from an icon sees no terminal. A timed or scripted run has nobody to press a button.
void ShowInWindow(const StartCard::NoGame& failure, const ProgramOptions& options) {
  if (options.IsHeadless || !options.Script.empty() || options.Seconds > 0) return;
  try {
    StartCard::Show(failure, options.Content, options.Home);
  } catch (const std::exception& error) {
    fmt::print(stderr, "mugwell: {}\n", error.what());  // there is no display
  }
}
}  // namespace

int main(int count, char** arguments) {
  std::signal(SIGPIPE, SIG_IGN);  // the game goes on when nobody reads its messages any more
  std::vector<std::string> words(arguments + 1, arguments + count);
  if (std::ranges::count(words, "--help")) {
    fmt::print("{}", ProgramOptions::Help());
    return 0;
  }
  ProgramOptions options;
  try {
    options = ProgramOptions::Read(words);
    options.Run();
  } catch (const ProgramOptions::Mistake& mistake) {
    fmt::print(stderr, "mugwell: {} (--help lists the options)\n", mistake.what());
    return WrongOptions;
  } catch (const std::exception& error) {
    fmt::print(stderr, "mugwell: {}\n", error.what());
    if (auto failure = dynamic_cast<const StartCard::NoGame*>(&error)) ShowInWindow(*failure, options);
    return RunFailed;
  }
}
