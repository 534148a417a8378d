#include "game/app/program_options.h"

int main(int count, char** arguments) {
  std::vector<std::string> options(arguments + 1, arguments + count);
  if (std::ranges::count(options, "--help")) {
    fmt::print("{}", ProgramOptions::Help());
    return 0;
  }
  try {
    ProgramOptions::Read(options).Run();
  } catch (const std::exception& error) {
    fmt::print(stderr, "mugwell: {}\n", error.what());
    return 1;
  }
}
