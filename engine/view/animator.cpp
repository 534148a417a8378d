/*
 * Runs a state machine whose states each play a timeline. Every change of state goes through
 * Enter, which restarts the time and shows the first pose. Animate advances the timeline, follows
 * Next at its end, then applies the changes whose values match, and poses last. _entries tells
 * Animate whether a call made during Pass has already entered another state.
 */
namespace engine {

FIELDS(AnimatorState, Name, Sets, Next, Loop)
FIELDS(AnimatorChange, From, To, When)
FIELDS(AnimatorTimelines, Set)
FIELDS(Animator, States, Changes, Trigger, Play, OnState)

void Animator::Trigger(const std::string& name) {
  // The first match in the order of Changes wins; without one, a trigger that names a state enters
  // it directly.
  auto change = std::ranges::find_if(
      Changes, [&](auto& known) { return known.When == name && (known.From.empty() || known.From == _state); });
  if (change != Changes.end()) {
    Enter(change->To);
    return;
  }
  if (std::ranges::count(States, name, &AnimatorState::Name)) Enter(name);
}

void Animator::Set(const std::string& name, float value) { _values[name] = value; }

float Animator::Get(const std::string& name) const {
  auto value = _values.find(name);
  return value == _values.end() ? 0 : value->second;
}

void Animator::Play(const std::string& state) { Enter(state); }
double Animator::Length(const std::string& state) const { return Timeline::Of(AnimatorTimelines::Set, state).Length(); }
float Animator::Passes() const { return static_cast<float>(_time / _timeline.Length()); }

void Animator::Enter(std::string state) {
  _state = std::move(state);
  _place = static_cast<int>(std::ranges::find(States, _state, &AnimatorState::Name) - States.begin());
  _time = 0;
  _begin = Clock::Frame();
  _entries++;
  // The state is already stored, so Enabled can enter it again.
  if (_state.empty() || !IsEnabled() || !Object().IsActive()) return;  // it starts once it is enabled
  _timeline = Timeline::Of(AnimatorTimelines::Set, _state);
  _poser.Restart();
  _poser.Soften();
  Pose();
  OnState.Raise(std::string(_state));
}

void Animator::Enabled() { Enter(_state.empty() && !States.empty() ? States[0].Name : _state); }

void Animator::Disabled() {
  _poser.Release();
  _values.clear();
  _state = States.empty() ? "" : States[0].Name;
}

void Animator::Animate() {
  if (_state.empty()) return;
  // The frame in which a state began shows its very start.
  double seconds = _begin == Clock::Frame() ? 0 : Clock::Delta();
  for (int steps = 0; steps < 8; steps++) {  // a long frame may pass through several states
    auto entry = _entries;
    bool isLoop = _place < std::ssize(States) && States[_place].Loop;
    int ends = _timeline.Pass(_time, seconds, isLoop, Object());
    // The call may have changed the state.
    if (ends == 0 || _entries != entry || _place >= std::ssize(States)) break;
    auto& state = States[_place];
    if (!state.Sets.empty()) _values[state.Sets] = 1;
    if (isLoop || state.Next.empty()) break;
    // The time left over goes to the next state: 1.2 seconds into a timeline of 1 leaves 0.2. It
    // is read before Enter sets _time to 0.
    seconds = _time - _timeline.Length();
    Enter(state.Next);
  }
  FollowValues();
  Pose();
}

void Animator::FollowValues() {
  auto isTrue = [this](const AnimatorChange& change) {
    auto equals = change.When.find('=');
    // Without the test of To, a value that stays true would restart its state every frame. Unset
    // values read as 0, so "Param=0" holds from the start.
    return equals != std::string::npos && (change.From.empty() || change.From == _state) && change.To != _state &&
           Get(change.When.substr(0, equals)) == static_cast<float>(ReadNumber(change.When.substr(equals + 1)));
  };
  // The limit ends the loop when changes lead in a circle.
  for (int steps = 0; steps < 8; steps++) {
    auto change = std::ranges::find_if(Changes, isTrue);
    if (change == Changes.end()) return;
    Enter(change->To);
  }
}

void Animator::Pose() {
  _poser.Begin();
  _poser.Show(_timeline, _timeline.Moment(_time, _place < std::ssize(States) && States[_place].Loop));
  _poser.End();
}

}  // namespace engine
