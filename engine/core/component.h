#pragma once

namespace engine {

struct SceneObject;

// What a scene object can do and show.
class Component : public Listener, public Mortal {
 public:
  SceneObject& Object() const { return *_object; }
  bool IsEnabled() const { return _isEnabled; }
  void SetEnabled(bool isEnabled);
  void Destroy();
  using Listener::Animate;

  // Hooks. Those of every frame cost nothing where a class leaves them out; do not call them on the base class.
  virtual void Created() {}
  virtual void Enabled() {}
  virtual void Started() {}  // once, before the first Frame
  virtual void Frame();
  virtual void Animate();  // for the engine's animators, timelines, skeletons and walkers
  virtual void LateFrame();
  virtual void Disabled() {}
  virtual void Destroyed() {}
  virtual void Changed() {}  // a file or binding has set fields; comes after Created
  void TellChanged();        // for these

 private:
  friend struct SceneObject;
  friend struct Lifecycle;
  SceneObject* _object = nullptr;
  bool _isEnabled = true, _isCreated = false, _isRunning = false, _isStarted = false, _waitsForStart = false,
       _isChanged = false;
  bool _hasFrame = true, _hasAnimate = true, _hasLateFrame = true;
  int64_t _order = 0;  // of creation
};

}  // namespace engine
