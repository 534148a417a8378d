#include <ctime>

namespace engine::Clock {
namespace {
struct State {
  DateTime Device;
  TimeSpan Zone{};
  double Time = 0, RealTime = 0;
  float Delta = 0, RealDelta = 0, Scale = 1;
  int64_t Frame = 0;

  State() {
    auto now = std::chrono::system_clock::now().time_since_epoch();
    Device = DateTime::Of(1970, 1, 1, 0, 0, 0, DateTime::Utc) + std::chrono::duration_cast<TimeSpan>(now);
    std::time_t seconds = std::chrono::duration_cast<std::chrono::seconds>(now).count();
    std::tm local{};
    localtime_r(&seconds, &local);
    Zone = std::chrono::seconds(local.tm_gmtoff);
  }
};
State s_clock;

TimeSpan SpanOf(double seconds) { return TimeSpan(std::llround(seconds * 1e7)); }
}  // namespace

DateTime UtcNow() { return s_clock.Device; }
DateTime LocalNow() { return s_clock.Device.ToLocal(); }
TimeSpan Zone() { return s_clock.Zone; }
double Time() { return s_clock.Time; }
double RealTime() { return s_clock.RealTime; }
float Delta() { return s_clock.Delta; }
float RealDelta() { return s_clock.RealDelta; }
float Scale() { return s_clock.Scale; }
int64_t Frame() { return s_clock.Frame; }

void SetScale(float scale) { s_clock.Scale = std::max(scale, 0.f); }

void Set(DateTime utc, TimeSpan zone) {
  s_clock.Device = {utc.Ticks, DateTime::Utc};
  s_clock.Zone = zone;
}

void Advance(double seconds) {
  s_clock.Frame++;
  s_clock.RealDelta = static_cast<float>(seconds);
  s_clock.Delta = static_cast<float>(seconds * s_clock.Scale);
  s_clock.RealTime += seconds;
  s_clock.Time += seconds * s_clock.Scale;
  s_clock.Device = s_clock.Device + SpanOf(seconds);
}

void Pass(double seconds) { s_clock.Device = s_clock.Device + SpanOf(seconds); }

void Restart() { s_clock = {}; }

}  // namespace engine::Clock
