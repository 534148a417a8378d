#pragma once

namespace engine {

struct SceneObject;

// Something that a scene object can do or show.
class Component : public Listener, public Mortal {
 public:
  SceneObject& Object() const { return *_object; }
  bool IsEnabled() const { return _isEnabled; }
  void SetEnabled(bool isEnabled);
  void Destroy();
  using Listener::Animate;

  // Hooks. The ones that run every frame cost nothing if a class does not override them. Do not call them on the base
  // class.
  virtual void Created() {}
  virtual void Enabled() {}
  virtual void Started() {}  // once, before the first Frame
  virtual void Frame();
  virtual void Animate();  // for the engine's animators, timelines, skeletons and walkers
  virtual void LateFrame();
  virtual void Disabled() {}
  virtual void Destroyed() {}
  virtual void Changed() {}  // a file or a binding has set fields; called after Created
  void TellChanged();        // calls Changed; for files and bindings

 private:
  friend struct SceneObject;
  friend struct Lifecycle;
  SceneObject* _object = nullptr;
  bool _isEnabled = true, _isCreated = false, _isRunning = false, _isStarted = false, _waitsForStart = false,
       _isChanged = false;
  bool _hasFrame = true, _hasAnimate = true, _hasLateFrame = true;
  int64_t _order = 0;  // the order of creation
};

}  // namespace engine
