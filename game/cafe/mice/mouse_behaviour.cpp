/*
 * Starts one variant of a mouse animation together with its props, and remembers its id so that
 * later calls reach the same props. One behaviour picks a pastime at random; the other counts
 * taps, drops the count after a pause, and lets it decide when the mouse gets angry or tumbles.
 */
#include "game/cafe/mice/mouse_behaviour.h"

#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"

FIELDS(MouseLazyBehaviour)
FIELDS(MouseSpecialBehaviour)

void MouseBehaviour::Play(MouseState state, int param) {
  // Param 1 gives "Angry_1", but a tumble is "Tumble" whatever the param is.
  _animationId = state == MouseState::Tumble ? EnumName(state) : fmt::format("{}_{}", EnumName(state), param);
  Spawner().SpawnIfNeeded(_animationId);
  auto& animator = *Object().GetBelow<Animator>(true);
  animator.Set("Param", static_cast<float>(param));
  animator.Set("MoveNext", 0);
  animator.Play(EnumName(state));
}

void MouseBehaviour::InvokeManualSpawnRequests() { Spawner().InvokeManualSpawnRequests(_animationId); }

// ---- lazy

void MouseLazyBehaviour::PlayWithAnimationChange() {
  constexpr std::array pastimes{LazyType::Eat, LazyType::Eat, LazyType::Sleep_Sit, LazyType::Sleep_Bed};
  Play(MouseState::Lazy, static_cast<int>(AnyOf(pastimes)));
}

void MouseLazyBehaviour::PlayWakeUpEffect() {
  // These props are spawned directly, so _animationId still names the pastime whose props the next
  // line removes.
  Spawner().SpawnIfNeeded("Surprise_0");
  Spawner().DestroyManualSpawnInstances(_animationId);
}

// ---- taps

namespace {
auto& Config() { return DataContainer::Instance()->WorkerInteractionConfig; }
// A configured 5 gives 4; 0 or 1 gives 0, and then taps never add up and IsPlayable is always
// false.
int StackCountMax() { return std::max(0, Config().TouchInteractionStackCountMax - 1); }
}  // namespace

bool MouseSpecialBehaviour::IsPlayable() const {
  auto& agent = *Object().Get<Walker>();
  return _stackCount > 0 && agent.IsOnGround() && !agent.Link() && Random::Int(0, StackCountMax()) < _stackCount;
}

void MouseSpecialBehaviour::AddStack() {
  if (!_isStackable || Object().Get<Walker>()->Link()) return;
  _stackCount = std::min(_stackCount + 1, StackCountMax());
  StartRoutine("Forget", ForgetTaps());
}
Task<> MouseSpecialBehaviour::ForgetTaps() {
  co_await Seconds(Config().ResetStackCooltimeSec);
  _stackCount = 0;
}

MouseState MouseSpecialBehaviour::SelectState() const {
  constexpr float underfoot = 0.5f;
  auto area = Ground::AreaAt(Object().Position(), underfoot);
  if (!area) Log::Error("Failed to get current areaMask for {}.", Object().Name);
  // An unknown area counts as one where it can fall; on a slope or furniture the result is always
  // Angry.
  bool canFall = !area || (!area->Has("Slope") && !area->Has("Furniture"));
  return canFall && Random::Real() > 0.5 ? MouseState::Tumble : MouseState::Angry;
}

void MouseSpecialBehaviour::Play(MouseState state, bool isCarrying) {
  _stackCount = 0;
  MouseBehaviour::Play(state, isCarrying ? 1 : 0);
}

void MouseSpecialBehaviour::Disabled() {
  _stackCount = 0;
  _isStackable = true;
}
