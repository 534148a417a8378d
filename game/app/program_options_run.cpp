/*
 * Plays the game from start to end for one set of command-line options. Run checks the folders,
 * locks the player's folder, starts the engine and the game server, and then hands control to a
 * loop, either headless or in a window. After each frame the loop calls a Director, which moves
 * the script and the simulated player on and decides when to quit. Whatever fails is thrown as an
 * exception whose text the user can read, and Program::End has to follow each successful
 * Program::Start, also on the way out of an error.
 */
#include <unistd.h>

#include "services/game_server.h"

#include "game/app/folder_lock.h"
#include "game/app/program_options.h"
#include "game/app/start/start_card.h"
#include "game/app/start/start_failure.h"
#include "game/data/folders.h"
#include "game/devtools/simulated_beginner.h"
#include "texts/Backend.h"

namespace {

// Lets the script and the simulated player play, and ends the game when its time or its script is over.
class Director {
 public:
  explicit Director(const ProgramOptions& options) : _options(options) {
    if (!options.Script.empty()) _script.emplace(options.Script);
  }

  // Both loops call this once after each frame: the headless one with its fixed step, the window
  // with the real time that has passed.
  void AfterFrame(double seconds) {
    if (std::exchange(_isFirstFrame, false)) CheckSceneIsOpen();
    _played += seconds;
    if (_options.IsWatching) _player.AfterFrame(seconds);
    bool isScriptOver = _script && !_script->Step(seconds);
    // A time limit overrules the script: with Seconds at 2 the game goes on for 2 seconds even if
    // the script is over after 1. Without a limit the end of the script ends the game, and with
    // neither it runs until something else quits it.
    bool isOver = _options.Seconds > 0 ? _played >= _options.Seconds : isScriptOver;
    bool isStuck = _options.IsHeadless && !_script && !StartFailure::Cause().empty();  // nobody can read its popup
    if (isOver || isStuck) Program::Quit();
  }

 private:
  // An example: with Scene "Attic" and Content "content" the message is "cannot open the scene
  // Attic of content/scenes".
  void CheckSceneIsOpen() const {
    if (!Scenes::Open().empty()) return;
    auto name = _options.Scene.empty() ? "the first scene" : "the scene " + _options.Scene;
    throw std::runtime_error(fmt::format("cannot open {} of {}/scenes", name, _options.Content));
  }

  // Only a reference, so the options must outlive the Director. Play keeps them alive for the
  // whole loop.
  const ProgramOptions& _options;
  std::optional<PlayScript> _script;
  SimulatedBeginner _player;
  double _played = 0;
  bool _isFirstFrame = true;
};

std::string Unusable(std::string_view what, const std::string& folder, std::string_view why) {
  return fmt::format("cannot use {} as {}: {}", folder, what, why);
}

// Builds the failure for a folder that cannot be written. A full device gets texts of its own,
// since the player can do something about that; otherwise the folder is passed along with the
// texts.
StartCard::NoGame NothingIsKept(std::string_view what, const std::string& folder, std::string_view why) {
  using namespace ScriptTerms::Backend;
  auto line = Unusable(what, folder, why);
  if (!Files::HasRoom(folder)) return {line, Device_Full, Device_Full_AtStart};
  return {line, Folder_Closed, Folder_Closed_Exp, folder};
}

void PrepareFolder(std::string_view what, const std::string& folder) {
  std::error_code error;
  // This reports no error for a folder that already exists, which says nothing about the rights to
  // it. That is why access is asked separately below.
  std::filesystem::create_directories(folder, error);
  if (error) throw NothingIsKept(what, folder, error.message());
  if (access(folder.c_str(), R_OK | W_OK | X_OK) != 0) throw NothingIsKept(what, folder, std::strerror(errno));
}

// The roles complete the sentence in Unusable, as in "cannot use /saves as the player's folder:
// Permission denied".
constexpr auto HomeRole = "the player's folder";
constexpr auto ServerRole = "the server's folder";

void PrepareFolders(const ProgramOptions& options) {
  // The content is checked first, so that a wrong content path does not leave new, empty folders
  // behind.
  if (!IsContentFolder(options.Content))
    throw std::runtime_error(Unusable("the content", options.Content, "it has no scenes"));
  PrepareFolder(HomeRole, options.Home);
  PrepareFolder(ServerRole, options.Server);
}

void Start(const ProgramOptions& options) {
  // The seed, the target and the server's folder are set before Program::Start, so that they
  // already hold for whatever runs during the start.
  if (options.Seed) Random::Seed(*options.Seed);
  ReleaseSettings::SetTargetServer(options.Target);
  GameServer::SetFolder(options.Server);
  try {
    Program::Start(options.Content, options.Home, options.Scene);
  } catch (const std::exception& error) {
    throw NothingIsKept(HomeRole, options.Home, error.what());
  }
  try {
    GameServer::GuestId();  // the first call opens its database
  } catch (const std::exception& error) {
    // The engine is already running here, but Run only guards Play, so this failure has to end the
    // program itself.
    Program::End();
    throw NothingIsKept(ServerRole, options.Server, error.what());
  }
}

// Each step moves the game on by 1/30 second, however long it took to compute. Speed only sets the
// pause between steps: at 2 a step is due every 1/60 second, at 0 there is no pause at all.
void PlayHeadless(Director& director, double speed) {
  using Moment = std::chrono::steady_clock;
  constexpr double frame = 1.0 / 30;
  for (auto next = Moment::now(); !Program::IsQuitting();) {
    Program::Step(frame);
    director.AfterFrame(frame);
    if (speed <= 0) continue;
    // The due time is added up instead of being taken from the clock again, so a slow step is made
    // up for by shorter pauses after it.
    next += std::chrono::duration_cast<Moment::duration>(std::chrono::duration<double>(frame / speed));
    std::this_thread::sleep_until(next);
  }
}

void PlayInWindow(Director& director, PaintsWith painter) {
  Screen::SetTitle("Mugwell");
  Screen::SetIcon(Assets::Get<Picture>("GameIcon"));
  Window::Choice = painter;
  try {
    Program::Run([&] { director.AfterFrame(Clock::RealDelta()); });
  } catch (const std::exception& error) {
    // With a window open the error has another cause, and the hint about --headless would mislead.
    if (Screen::HasWindow()) throw;
    throw std::runtime_error(fmt::format("{}; --headless runs the game without one", error.what()));
  }
}

void Play(const ProgramOptions& options) {
  Director director(options);
  if (options.IsHeadless)
    PlayHeadless(director, options.Speed);
  else
    PlayInWindow(director, options.Painter);
  // The picture is taken before the failure is thrown, so a start that went wrong can still be
  // looked at.
  if (!options.Screenshot.empty()) PlayScript::Shot(options.Screenshot);
  if (auto failure = StartFailure::Cause(); !failure.empty())
    throw std::runtime_error("the game cannot start: " + failure);
}

}  // namespace

void ProgramOptions::Run() const {
  PrepareFolders(*this);
  // The lock needs the folder to exist, so it comes after PrepareFolders. It is released when Run
  // returns, which is after Program::End on each path.
  FolderLock lock(Home);
  Start(*this);
  try {
    Play(*this);
  } catch (...) {
    Program::End();
    throw;
  }
  Program::End();
}
