/*
 * Holds the fixed pieces of work that show how fast the machine is at the moment, and times them.
 * Their data is built on the first call and kept, so later calls time the work alone.
 */
#include "bench/yardstick.h"

#include <sys/mman.h>

#include <random>

namespace {

struct Thing {
  std::array<float, 24> Parts{};

  virtual ~Thing() = default;
  virtual void Go(float seconds) { Parts[0] += seconds; }
};
struct TurningThing : Thing {
  void Go(float seconds) override {
    // Settles at twice the seconds, here 0.02, so the numbers stay ordinary however often it runs.
    for (auto& part : Parts) part = part / 2 + seconds;
  }
};

// Scattered in memory, like the objects of a scene.
std::vector<std::unique_ptr<Thing>> MakeThings() {
  constexpr int count = 10'000;
  std::vector<std::unique_ptr<Thing>> things;
  for (int i = 0; i < count; i++)
    things.push_back(i % 2 ? std::make_unique<TurningThing>() : std::make_unique<Thing>());
  // The generator has its default seed, so the order does not come from chance at each start.
  std::ranges::shuffle(things, std::mt19937());
  return things;
}

// Blends two channels at once. The weights add up to 255, so a sum is at most 65,025 and cannot
// spill into its neighbour. With 0x40206080 over 0xFF804020 the weights are 64 and 191, and the
// result is 0xCE674737.
uint32_t Mix(uint32_t under, uint32_t over) {
  constexpr uint32_t redAndBlue = 0xFF00FF;
  uint32_t alpha = over >> 24, rest = 255 - alpha;
  return (((under & redAndBlue) * rest + (over & redAndBlue) * alpha) >> 8 & redAndBlue) |
         (((under >> 8 & redAndBlue) * rest + (over >> 8 & redAndBlue) * alpha) & ~redAndBlue);
}

void TakeNewMemory() {
  constexpr size_t page = 4096, size = 64 * page;
  auto memory = static_cast<char*>(mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0));
  // One write to each page makes the system really provide it.
  for (size_t i = 0; i < size; i += page) memory[i] = 1;
  munmap(memory, size);
}

std::string MakeText() {
  Json rows;
  for (int i = 0; i < 500; i++) rows.push_back({{"Index", i}, {"Name", "Espresso"}, {"Price", 1.5 * i}});
  return rows.dump();
}

void GoOverThings() {
  static const auto s_things = MakeThings();
  for (auto& thing : s_things) thing->Go(0.01f);
}

void LayPictureOverPicture() {
  static std::vector<uint32_t> s_under(540 * 960, 0xFF804020), s_over(540 * 960, 0x40206080);
  std::ranges::transform(s_under, s_over, s_under.begin(), Mix);
}

void FillMemoryAndRead() {
  static const auto s_text = MakeText();
  TakeNewMemory();
  benchmark::DoNotOptimize(Json::parse(s_text));
}

}  // namespace

const Yardstick::Kind Yardstick::Thinking{GoOverThings, 0.085e-3};
const Yardstick::Kind Yardstick::Opening{GoOverThings, 0.155e-3};
const Yardstick::Kind Yardstick::Painting{LayPictureOverPicture, 0.86e-3};
const Yardstick::Kind Yardstick::Starting{FillMemoryAndRead, 1e-3};

void Yardstick::Measure() {
  _sinceLast = 0;
  // The sum and the count give the mean that OnUsualDay() divides by: with a usual 0.085 ms and a
  // mean of 0.17 ms, a time is halved.
  _seconds += ::SecondsOf(1, _kind.Work);
  _times++;
}
