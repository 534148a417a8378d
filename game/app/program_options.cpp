#include "game/app/program_options.h"

#include "game/devtools/simulated_beginner.h"
#include "services/game_server.h"

std::string ProgramOptions::Help() {
  return "Usage: mugwell [OPTION...]\n"
         "  --watch            look on while a simulated player plays\n"
         "  --headless         run without a window\n"
         "  --home DIR         the player's folder\n"
         "  --server DIR       the local game server's folder, by default inside the player's\n"
         "  --scene NAME       open this scene instead of the game, such as gallery\n"
         "  --seconds N        end after N seconds of game time\n"
         "  --speed X          without a window: game seconds in a real one; 0, the default, is as fast as it goes\n"
         "  --seed N           make all draws repeatable\n"
         "  --screenshot FILE  save the last picture as PNG\n"
         "  --script FILE      play by lines such as: wait 2 | await Home | press Home/PhoneButton |\n"
         "                     touch 270 480 | shot floor.png | expect Home/Coin 120\n";
}

ProgramOptions ProgramOptions::Read(const std::vector<std::string>& arguments) {
  ProgramOptions options;
  auto home = std::getenv("HOME");
  options.Home = std::string(home ? home : ".") + "/.mugwell";
  for (size_t i = 0; i < arguments.size(); i++) {
    auto& name = arguments[i];
    auto value = [&]() -> const std::string& {
      if (i + 1 == arguments.size()) throw std::runtime_error(name + " needs a value");
      return arguments[++i];
    };
    auto number = [&] {
      auto& text = value();
      try {
        return ReadNumber(text);
      } catch (const std::exception&) {
        throw std::runtime_error(fmt::format("{} needs a number, not '{}'", name, text));
      }
    };
    if (name == "--watch")
      options.IsWatching = true;
    else if (name == "--headless")
      options.IsHeadless = true;
    else if (name == "--home")
      options.Home = value();
    else if (name == "--server")
      options.Server = value();
    else if (name == "--scene")
      options.Scene = value();
    else if (name == "--seconds")
      options.Seconds = number();
    else if (name == "--speed")
      options.Speed = number();
    else if (name == "--seed")
      options.Seed = static_cast<uint64_t>(number());
    else if (name == "--screenshot")
      options.Screenshot = value();
    else if (name == "--script")
      options.Script = value();
    else
      throw std::runtime_error("unknown option " + name);
  }
  if (options.Server.empty()) options.Server = options.Home + "/server";
  return options;
}

namespace {
// Steps the game until its time or its script ends.
class Director {
 public:
  explicit Director(const ProgramOptions& options) : _options(options) {
    if (!options.Script.empty()) _script.emplace(options.Script);
  }
  void AfterFrame(double seconds) {
    _played += seconds;
    if (_options.IsWatching) _player.AfterFrame(seconds);
    bool isOver = _options.Seconds > 0 && _played >= _options.Seconds;
    if (_script && !_script->Step(seconds) && _options.Seconds <= 0) isOver = true;
    if (isOver) Program::Quit();
  }

 private:
  const ProgramOptions& _options;
  std::optional<PlayScript> _script;
  SimulatedBeginner _player;
  double _played = 0;
};
}  // namespace

void ProgramOptions::Run() const {
  constexpr double frame = 1.0 / 30;
  if (Seed) Random::Seed(*Seed);
  GameServer::SetFolder(Server);
  Program::Start(CONTENT_FOLDER, Home, Scene);
  Director director(*this);
  if (IsHeadless) {
    auto next = std::chrono::steady_clock::now();
    while (!Program::IsQuitting()) {
      Program::Step(frame);
      director.AfterFrame(frame);
      if (Speed <= 0) continue;
      next +=
          std::chrono::duration_cast<std::chrono::steady_clock::duration>(std::chrono::duration<double>(frame / Speed));
      std::this_thread::sleep_until(next);
    }
  } else {
    Screen::SetTitle("Mugwell");
    Program::Run([&] { director.AfterFrame(Clock::RealDelta()); });
  }
  if (!Screenshot.empty()) Files::Write(Screenshot, Screen::Capture().Png());
  Program::End();
}
