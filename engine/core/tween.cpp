/*
 * Runs values over time. Start puts a shared state into a list, the chained setters fill it in,
 * and StepTweens advances its clock and calls Show, which turns the elapsed time into an eased
 * fraction for Step. Handles share the state with the list, so they can still be asked after the
 * tween has ended. The setters need a started tween, while Pause, Resume, Stop and IsRunning
 * accept an empty handle.
 */
namespace engine {

struct Tween::State {
  double Seconds = 0, Delay = 0, Elapsed = 0;
  std::function<void(float)> Step;
  std::function<bool()> IsAlive;
  Action OnStart, OnStep, OnEnd;
  Ease Curve = Ease::OutQuad;
  std::string Id;
  int Times = 1;
  bool IsReturning = false, IsRealTime = false, HasStarted = false, IsPaused = false, IsRunning = true, IsNew = true;
  std::vector<Action> Waiting;

  void End() {
    IsRunning = false;
    // The list is taken out first, so an action that adds to Waiting does not disturb the loop.
    for (auto& action : std::exchange(Waiting, {})) action();
  }
  void Finish() {
    End();
    if (OnEnd) Log::Guard("Tween", OnEnd);
  }
  // Kept apart from End, which can run inside Step or OnStep and would then destroy the function
  // being executed.
  void Free() {
    Step = nullptr;
    IsAlive = nullptr;
    OnStart = nullptr;
    OnStep = nullptr;
    OnEnd = nullptr;
  }
  // Shows the state at `Elapsed`. A step that throws ends the tween.
  void Show() {
    try {
      if (!std::exchange(HasStarted, true) && OnStart) OnStart();
      if (!IsRunning) return;
      // With Delay 1, Seconds 2 and Times 3, Elapsed 6 gives 2.5 passes: pass 2, fraction 0.5. At
      // 7 the tween ends with pass 2, fraction 1. A length of zero ends at once, unless Times is
      // negative, which means endless.
      double passes = Seconds > 0 ? std::max(Elapsed - Delay, 0.0) / Seconds : Times < 0 ? 0 : Times;
      bool isEnd = Times >= 0 && passes >= Times;
      double pass = isEnd ? std::max(Times - 1, 0) : std::floor(passes);
      auto fraction = static_cast<float>(isEnd ? 1 : passes - pass);
      // Odd passes run backwards, so two returning passes end at 0.
      if (IsReturning && std::fmod(pass, 2) == 1) fraction = 1 - fraction;
      Step(Eased(Curve, fraction));
      if (OnStep && IsRunning) OnStep();
      if (isEnd && IsRunning) Finish();
    } catch (...) {
      Log::Caught("Tween");
      // End instead of Finish: waiting actions still run, but OnEnd does not.
      End();
    }
  }
};

namespace {
struct Tweens {
  std::vector<std::shared_ptr<Tween::State>> List;
};
Static<Tweens> s_tweens;
}  // namespace

float Eased(Ease curve, float f) {
  if (curve == Ease::Linear) return f;
  constexpr auto pi = std::numbers::pi_v<float>;
  // Relies on the order of Ease: curves from 1 on come in threes of in, out and both. Value 5
  // gives shape 1, way 1, so 0.5 becomes 1 - 0.5² = 0.75.
  int shape = (static_cast<int>(curve) - 1) / 3, way = (static_cast<int>(curve) - 1) % 3;
  auto in = [&](float x) {
    switch (shape) {
      case 0:
        return 1 - std::cos(x * pi / 2);
      case 1:
        return x * x;
      case 5:
        return 1 - std::sqrt(std::max(1 - x * x, 0.f));
      default:
        return std::pow(x, static_cast<float>(shape + 1));
    }
  };
  if (way == 0) return in(f);
  if (way == 1) return 1 - in(1 - f);
  return f < 0.5f ? in(2 * f) / 2 : 1 - in(2 - 2 * f) / 2;
}

Tween Tween::Start(double seconds, std::function<void(float)> step, std::function<bool()> isAlive) {
  Tween tween;
  tween._state = std::make_shared<State>();
  tween._state->Seconds = seconds;
  tween._state->Step = std::move(step);
  tween._state->IsAlive = std::move(isAlive);
  s_tweens->List.push_back(tween._state);
  return tween;
}

Tween& Tween::Curve(Ease curve) {
  _state->Curve = curve;
  return *this;
}
Tween& Tween::Delay(double seconds) {
  _state->Delay = seconds;
  return *this;
}
Tween& Tween::Id(std::string id) {
  _state->Id = std::move(id);
  return *this;
}
Tween& Tween::Repeat(int times, bool isReturning) {
  _state->Times = times;
  _state->IsReturning = isReturning;
  return *this;
}
Tween& Tween::InRealTime() {
  _state->IsRealTime = true;
  return *this;
}
Tween& Tween::OnStart(Action action) {
  _state->OnStart = std::move(action);
  return *this;
}
Tween& Tween::OnStep(Action action) {
  _state->OnStep = std::move(action);
  return *this;
}
Tween& Tween::OnEnd(Action action) {
  _state->OnEnd = std::move(action);
  return *this;
}

void Tween::Pause() {
  if (_state) _state->IsPaused = true;
}
void Tween::Resume() {
  if (_state) _state->IsPaused = false;
}

void Tween::Stop(bool isFinishing) {
  auto state = _state;
  if (!state || !state->IsRunning) return;
  if (!isFinishing) {
    state->End();
    return;
  }
  // An endless tween gets one pass, as otherwise Show would never see an end.
  state->Times = std::max(state->Times, 1);
  state->Elapsed = state->Delay + state->Seconds * state->Times;
  state->Show();
}

bool Tween::IsRunning() const { return _state && _state->IsRunning; }

void Tween::StopAll(const std::string& id) {
  // Loops over a copy, because actions called by End may start tweens and grow the list.
  for (auto& state : std::vector(s_tweens->List))
    if (state->Id == id && state->IsRunning) state->End();
}

void WhenOver(const Tween& tween, Action action) { tween.Shared()->Waiting.push_back(std::move(action)); }

void FrameSteps::StepTweens() {
  auto& list = s_tweens->List;
  // The count is fixed and the state copied, so tweens started by a callback wait for the next
  // call and may move the list's storage.
  for (size_t i = 0, count = list.size(); i < count; i++) {
    auto state = list[i];
    if (state->IsRunning && state->IsAlive && !state->IsAlive()) state->End();
    if (!state->IsRunning || state->IsPaused) continue;
    // The first step adds no time, so a tween without delay begins at fraction 0.
    if (!std::exchange(state->IsNew, false)) state->Elapsed += state->IsRealTime ? Clock::RealDelta() : Clock::Delta();
    if (state->Elapsed >= state->Delay) state->Show();
  }
  auto isOver = std::ranges::stable_partition(list, [](auto& state) { return state->IsRunning; });
  std::vector<std::shared_ptr<Tween::State>> over(isOver.begin(), isOver.end());
  list.erase(isOver.begin(), isOver.end());
  for (auto& state : over) state->Free();  // handles may outlive it
}

}  // namespace engine
