#include "game/app/program_options.h"

namespace {
constexpr int RunFailed = 1;
constexpr int WrongOptions = 2;
}  // namespace

int main(int count, char** arguments) {
  std::vector<std::string> words(arguments + 1, arguments + count);
  if (std::ranges::count(words, "--help")) {
    fmt::print("{}", ProgramOptions::Help());
    return 0;
  }
  try {
    ProgramOptions::Read(words).Run();
  } catch (const ProgramOptions::Mistake& mistake) {
    fmt::print(stderr, "mugwell: {} (--help lists the options)\n", mistake.what());
    return WrongOptions;
  } catch (const std::exception& error) {
    fmt::print(stderr, "mugwell: {}\n", error.what());
    return RunFailed;
  }
}
