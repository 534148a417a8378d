#pragma once

namespace engine {

ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
     OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InCirc, OutCirc, InOutCirc)
float Eased(Ease curve, float fraction);

// A change over time. This is a handle. `OnEnd` is called only if the tween runs to its end.
class Tween {
 public:
  struct State;
  Tween() = default;
  // `step` gets the eased fraction. When `isAlive` returns false, the tween ends without calling OnEnd.
  static Tween Start(double seconds, std::function<void(float)> step, std::function<bool()> isAlive = {});

  // Settings. Set them right after the start.
  Tween& Curve(Ease);  // the default is OutQuad
  Tween& Delay(double seconds);
  Tween& Id(std::string);
  Tween& Repeat(int times, bool isReturning = false);  // -1 never ends
  Tween& InRealTime();
  Tween& OnStart(Action);  // called after the delay; movers read their start value here
  Tween& OnStep(Action);
  Tween& OnEnd(Action);

  // While it runs.
  void Pause();
  void Resume();
  void Stop(bool isFinishing = false);
  bool IsRunning() const;
  explicit operator bool() const { return IsRunning(); }

  static void StopAll(const std::string& id);
  const std::shared_ptr<State>& Shared() const { return _state; }

 private:
  std::shared_ptr<State> _state;
};
void WhenOver(const Tween& tween, Action action);

// Listens to events, runs routines and animates. All of that ends when the object is destroyed. Base of Component and
// Context.
class Listener {
 public:
  Listener();
  Listener(const Listener&);
  Listener& operator=(const Listener&) { return *this; }
  virtual ~Listener();

  // The handler is a method of this object or a function, and takes either all of the event's values or none. Listening
  // twice with the same method adds it only once.
  template <class... A, class H>
  void Listen(Event<A...>& event, H handler) {
    if (auto held = event.Add(this, KeyOf(handler), Call<A...>(handler))) Hold(std::move(held));
  }
  // Called with the result in a later frame; a failure is logged instead.
  template <class T, class H>
  void Listen(const Answer<T>& answer, H handler) {
    auto told = std::make_shared<Event<>>();
    auto call = [this, answer, handler] {
      if constexpr (std::is_void_v<T>) {
        answer.Get();
        Call<>(handler)();
      } else {
        Call<T>(handler)(answer.Get());
      }
    };
    Hold(told->Add(this, {}, call));
    answer.Shared().Then([told] { told->Raise(); });
  }
  template <class... A>
  void StopListening(Event<A...>& event) {
    event.Remove(this);
  }

  // Routines. They end with this object.
  Routine StartRoutine(Task<> task) { return StartRoutine("", std::move(task)); }
  Routine StartRoutine(const std::string& name, Task<> task);  // first stops the running routine of that name
  void StopRoutine(const Routine& routine);
  void StopRoutine(const std::string& name);
  void StopRoutines();
  Routine After(Wait wait, Action action);
  Routine EverySecond(Action action);  // at once, then after each second of game time

  template <class T>
  Tween Animate(T from, T to, double seconds, std::type_identity_t<std::function<void(T)>> set) {
    return HoldTween(Tween::Start(seconds, [=](float fraction) { set(Between(from, to, fraction)); }));
  }

  // The first ends listening, routines and tweens, the second only the tweens.
  void EndAll();
  void StopTweens();

 private:
  struct Holdings;

  template <class T>
  static T Between(const T& from, const T& to, float fraction) {
    if constexpr (std::is_same_v<T, quat>)
      return glm::slerp(from, to, fraction);
    else if constexpr (std::is_same_v<T, Rgba>)
      return {Between(from.R, to.R, fraction), Between(from.G, to.G, fraction), Between(from.B, to.B, fraction),
              Between(from.A, to.A, fraction)};
    else if constexpr (std::is_integral_v<T>)
      return static_cast<T>(from + (to - from) * static_cast<double>(fraction));
    else
      return from + (to - from) * fraction;
  }

  template <class H>
  static MethodKey KeyOf(const H& handler) {
    MethodKey key{};
    if constexpr (std::is_member_function_pointer_v<H>) std::memcpy(key.data(), &handler, sizeof(H));
    return key;
  }

  template <class... A, class M>
    requires std::is_member_function_pointer_v<M>
  std::function<void(const A&...)> Call(M method) {
    auto object = static_cast<typename MethodTraits<M>::Class*>(this);
    if constexpr (MethodTraits<M>::Count == 0)
      return [=](const A&...) { (object->*method)(); };
    else
      return [=](const A&... values) { (object->*method)(values...); };
  }
  template <class... A, class F>
    requires(!std::is_member_function_pointer_v<F>)
  std::function<void(const A&...)> Call(F function) {
    if constexpr (std::is_invocable_v<F&, const A&...>)
      return [function](const A&... values) mutable { function(values...); };
    else
      return [function](const A&...) mutable { function(); };
  }

  void Hold(Held<Handler> handler);
  Tween HoldTween(Tween tween);
  std::unique_ptr<Holdings> _holdings;
  friend struct Transform;
};

}  // namespace engine
