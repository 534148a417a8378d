/*
 * Notes figures against their bounds, reads processor time and memory from the system, opens a
 * window without a display and runs measurements in new processes. For the last, each NewProcess
 * registers a function under its name. Run starts this same program again with that name, and
 * Serve finds the function there and hands its result back as Json in a file.
 */
#include "bench/measure.h"

#include <SDL2/SDL.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr auto ServeOption = "--new-process";

// Shared by all figures. Once false, it stays so until the process ends.
bool s_areAllMet = true;

void Note(benchmark::State& state, const std::string& name, double value, bool isMet) {
  // A counter holds only a number, so the verdict goes into its name, as in "share of a frame (at
  // most 0.02): met".
  state.counters[name + (isMet ? ": met" : ": MISSED")] = value;
  if (!isMet) s_areAllMet = false;
}

double BytesInStatus(const std::string& key) {
  constexpr double kilobyte = 1024;
  auto status = Files::Read("/proc/self/status").value();
  // The key includes its colon. From "VmRSS:   2048 kB", stod skips the blanks and stops at the
  // unit, which gives 2048 * 1024 = 2097152 bytes.
  return std::stod(status.substr(status.find(key) + key.size())) * kilobyte;
}

double SecondsOfClock(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / std::nano::den;
}

std::map<std::string, NewProcess::Measurement>& Measurements() {
  // Made at the first use, because the NewProcess objects of other files register before main, in
  // no fixed order among files.
  static std::map<std::string, NewProcess::Measurement> s_measurements;
  return s_measurements;
}

}  // namespace

void Figure::AtMost(benchmark::State& state, const std::string& name, double value, double bound) {
  // A value that is not a number fails this comparison, and so counts as missed.
  Note(state, fmt::format("{} (at most {:.3g})", name, bound), value, value <= bound);
}

void Figure::AtLeast(benchmark::State& state, const std::string& name, double value, double bound) {
  Note(state, fmt::format("{} (at least {:.3g})", name, bound), value, value >= bound);
}

void Figure::Fail(benchmark::State& state, const std::string& why) {
  state.SkipWithError(why.c_str());
  s_areAllMet = false;
}

bool Figure::AreAllMet() { return s_areAllMet; }

double WorkedSeconds() { return SecondsOfClock(CLOCK_THREAD_CPUTIME_ID); }
double WorkedSecondsOfProcess() { return SecondsOfClock(CLOCK_PROCESS_CPUTIME_ID); }

double ResidentBytes() { return BytesInStatus("VmRSS:"); }
double MostResidentBytes() { return BytesInStatus("VmHWM:"); }

WindowWithoutCard::WindowWithoutCard() {
  constexpr ivec2 size{540, 960};
  // Set before the window opens, since SDL picks its drivers when it starts. Values from outside
  // are overwritten.
  setenv("SDL_VIDEODRIVER", "dummy", true);
  setenv("SDL_AUDIODRIVER", "dummy", true);
  setenv("SDL_RENDER_VSYNC", "0", true);
  Screen::OpenWindow();
  // It has opened smaller, for the display that is played there is low.
  for (SDL_Event event; SDL_PollEvent(&event);)
    if (event.type == SDL_WINDOWEVENT) SDL_SetWindowSize(SDL_GetWindowFromID(event.window.windowID), size.x, size.y);
  if (Screen::Size() != vec2(size)) throw std::runtime_error("the window does not take its size");
}

NewProcess::NewProcess(std::string name, Measurement measurement) : _name(std::move(name)) {
  // Names have to be unique, for a second measurement of the same name would replace the first.
  Measurements()[_name] = measurement;
}

Json NewProcess::Run(const std::string& argument) const {
  std::string file = std::filesystem::temp_directory_path() / fmt::format("mugwell-figures-{}", getpid());
  // Serve gets these words without the first and reads them by place: option, name, argument,
  // file. A change of order has to be made in both.
  const char* words[] = {"/proc/self/exe", ServeOption, _name.c_str(), argument.c_str(), file.c_str(), nullptr};
  pid_t child = 0;
  if (posix_spawn(&child, words[0], nullptr, nullptr, const_cast<char**>(words), environ) == 0)
    waitpid(child, nullptr, 0);
  auto figures = Files::Read(file);
  // The child's exit code is not looked at. One that throws in its measurement writes no file, and
  // that is noticed here.
  if (!figures) throw std::runtime_error(_name + " has come to no end");
  std::filesystem::remove(file);
  return Json::parse(*figures);
}

Json NewProcess::LeastOfRuns() const {
  constexpr int runs = 3;
  // Flattened, a list and an object look alike: each time has a path such as "/0" or "/Answer".
  // Times of 0.9, 0.4 and 0.5 at one path leave 0.4. Every run has to return the same paths, or at
  // throws.
  auto least = Run().flatten();
  for (int run = 1; run < runs; run++) {
    auto times = Run().flatten();
    for (auto& [place, time] : least.items()) time = std::min(time.get<double>(), times.at(place).get<double>());
  }
  return least.unflatten();
}

bool NewProcess::Serve(const std::vector<std::string>& words) {
  if (words.empty() || words.front() != ServeOption) return false;
  auto& name = words.at(1);
  auto& argument = words.at(2);
  auto& file = words.at(3);
  Files::Write(file, Measurements().at(name)(argument).dump());
  return true;
}
