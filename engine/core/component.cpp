/*
 * Switches a component on or off and passes on changes; Lifecycle calls and Changed wait until it
 * is created.
 */
namespace engine {

void Component::SetEnabled(bool isEnabled) {
  if (std::exchange(_isEnabled, isEnabled) == isEnabled) return;
  if (_object) _object->Revise();
  if (!_isCreated) return;
  if (!isEnabled)
    Lifecycle::Disable(*this);
  else if (_object->IsActive())
    Lifecycle::Enable(*this);
}

void Component::TellChanged() {
  if (!_isCreated)
    _isChanged = true;
  else
    Log::Guard("Changed", [&] { Changed(); });
}

// Only a class without an override gets here, so the cleared flag marks a hook that does nothing.
void Component::Frame() { _hasFrame = false; }
void Component::Animate() { _hasAnimate = false; }
void Component::LateFrame() { _hasLateFrame = false; }

}  // namespace engine
