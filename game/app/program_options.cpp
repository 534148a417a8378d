/*
 * Turns the command line into ProgramOptions. Read lets ReadOption take one option at a time from
 * Words until none is left, and then fills in the folders that were not given. Words remembers the
 * name of the current option for its error messages. Unknown options and unfit values throw
 * ProgramOptions::Mistake, and if an option is repeated, the last value counts.
 */
#include "game/app/program_options.h"

#include <charconv>

#include "game/data/folders.h"

namespace {

// Reads the words of the command line in order: an option's name, then its value if it takes one.
class Words {
 public:
  explicit Words(std::span<const std::string> words) : _rest(words) {}

  bool IsAtEnd() const { return _rest.empty(); }
  // Does not check for the end, so IsAtEnd has to be asked first, as the loop in Read does.
  std::string Name() { return _name = Take(); }

  std::string Text() {
    // An empty value counts as a missing one. The next word is taken as it is, even if it looks
    // like an option: "--scene --watch" opens a scene called "--watch".
    if (IsAtEnd() || _rest.front().empty()) throw ProgramOptions::Mistake(_name + " needs a value");
    return Take();
  }

  template <class T>
  T Number(std::string_view wanted, const std::function<bool(T)>& isFit = {}) {
    auto text = Text();
    T number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // After a number that fills the whole text, end points at the closing null character. "12x"
    // stops at the x and is refused, as are numbers too large for T.
    if (error != std::errc() || *end || (isFit && !isFit(number))) Refuse(wanted, text);
    return number;
  }

  template <class Enum>
  Enum OneOf(std::string_view wanted) {
    auto text = Text();
    // Upper and lower case do not matter.
    for (auto value : EnumValues<Enum>())
      if (strcasecmp(EnumName(value).c_str(), text.c_str()) == 0) return value;
    Refuse(wanted, text);
  }

 private:
  // The exchange moves _rest on by one word and returns the old span, whose front is the word
  // wanted. There must be at least one left.
  std::string Take() { return std::exchange(_rest, _rest.subspan(1)).front(); }

  [[noreturn]] void Refuse(std::string_view wanted, const std::string& given) const {
    throw ProgramOptions::Mistake(fmt::format("{} needs {}, not '{}'", _name, wanted, given));
  }

  std::span<const std::string> _rest;
  std::string _name;
};

constexpr double SlowestSpeed = 0.01;

// from_chars also reads "inf" and "nan" as numbers, so they have to be ruled out here.
bool IsDuration(double seconds) { return std::isfinite(seconds) && seconds >= 0; }
// 0 is allowed as a special value, but nothing between it and the slowest speed: 0.005 is refused,
// 0.01 is fine.
bool IsSpeed(double speed) { return speed == 0 || (std::isfinite(speed) && speed >= SlowestSpeed); }

// Options without a value must not take a word, or they would swallow the name of the next option.
void ReadOption(Words& words, ProgramOptions& options) {
  auto name = words.Name();
  if (name == "--target")
    options.Target = words.OneOf<TargetServer>("live, staged or dev");
  else if (name == "--scene")
    options.Scene = words.Text();
  else if (name == "--content")
    options.Content = words.Text();
  else if (name == "--home")
    options.Home = words.Text();
  else if (name == "--server")
    options.Server = words.Text();
  else if (name == "--watch")
    options.IsWatching = true;
  else if (name == "--script")
    options.Script = words.Text();
  else if (name == "--seed")
    options.Seed = words.Number<uint64_t>("a whole number from 0 on");
  else if (name == "--seconds")
    options.Seconds = words.Number<double>("a number from 0 on", IsDuration);
  else if (name == "--headless")
    options.IsHeadless = true;
  else if (name == "--speed")
    options.Speed = words.Number<double>(fmt::format("0 or a number from {} on", SlowestSpeed), IsSpeed);
  else if (name == "--painter")
    options.Painter = words.OneOf<PaintsWith>("best, card or processor");
  else if (name == "--screenshot")
    options.Screenshot = words.Text();
  else
    throw ProgramOptions::Mistake("unknown option " + name);
}

}  // namespace

std::string ProgramOptions::Help() {
  // Written by hand, so a change to the options in ReadOption or the defaults in Read has to be
  // made here too.
  return R"(Usage: mugwell [OPTION...]
  --target NAME      live, as players get it and the default; staged; or dev, with the developers' tools and the log
  --scene NAME       open this scene instead of the game, such as gallery
  --content DIR      the content, by default the folder of that name beside the program or above it
  --home DIR         the player's folder, by default ~/.mugwell
  --server DIR       the local game server's folder, by default inside the player's
  --watch            look on while a simulated player plays
  --script FILE      play by lines such as: wait 2 | await Home | press Home/PhoneButton |
                     touch 270 480 | shot floor.png | expect Home/Fame 120
  --seed N           make all draws repeatable
  --seconds N        end after N seconds of game time
  --headless         run without a window
  --speed X          without a window: game seconds in a real one; 0, the default, is as fast as it goes
  --painter NAME     what paints the window: card; processor; or best, the default, which is the graphics card unless
                     the processor plays one
  --screenshot FILE  save the last picture as PNG
)";
}

ProgramOptions ProgramOptions::Read(const std::vector<std::string>& words) {
  ProgramOptions options;
  for (Words rest(words); !rest.IsAtEnd();) ReadOption(rest, options);
  // Text refuses empty values, so a folder that is still empty was not given. Home must be settled
  // before Server, which is derived from it: "--home /tmp/a" gives /tmp/a/server.
  if (options.Content.empty()) options.Content = FindContentFolder();
  if (options.Home.empty()) options.Home = UserFolder() + "/.mugwell";
  if (options.Server.empty()) options.Server = options.Home + "/server";
  return options;
}
