#include "engine/view/message_box.h"

#include "game/app/program_options.h"

namespace {
constexpr int RunFailed = 1;
constexpr int WrongOptions = 2;

// Who has started the game by an icon sees no terminal. A run for a while or by a script has nobody to press a button.
void Tell(const ProgramOptions& options, const std::string& failure) {
  fmt::print(stderr, "mugwell: {}\n", failure);
  if (!options.IsHeadless && options.Script.empty() && options.Seconds == 0) ShowMessageBox("Mugwell", failure);
}
}  // namespace

int main(int count, char** arguments) {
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
    Tell(options, error.what());
    return RunFailed;
  }
}
