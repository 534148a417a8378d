#pragma once

namespace engine {

using MethodKey = std::array<std::byte, 16>;

// One handler of an event, shared by the event and the listener.
struct Handler : Counted {
  virtual ~Handler() = default;
  void End();
  virtual void Forget() = 0;  // frees its function and everything that the function holds
  bool IsOver = false;
  int Running = 0;
  const void* Owner = nullptr;
  MethodKey Method{};  // the handler's method, empty for functions
};

// The part of an event that does not depend on the types of its values, so that it is compiled only once.
class EventBase {
 public:
  EventBase();
  EventBase(const EventBase&);
  EventBase& operator=(const EventBase&) { return *this; }
  ~EventBase();

  void Clear();
  bool HasListeners() const;
  void Remove(const void* owner);

 protected:
  Held<Handler> Add(Held<Handler> handler, const void* owner, MethodKey method);
  void CallEach(void (*call)(Handler& handler, const void* values), const void* values) const;

 private:
  struct Handlers;
  Held<Handlers> _handlers;
};

// Handlers run in the order in which they were added. One that is added while the event is being raised is first called
// the next time.
template <class... A>
class Event : public EventBase {
  struct Call final : Handler {
    std::function<void(const A&...)> Function;
    void Forget() override { Function = nullptr; }
  };

 public:
  void Raise(const A&... values) const {
    const auto tell = [&](Handler& handler) { static_cast<Call&>(handler).Function(values...); };
    CallEach([](Handler& handler, const void* teller) { (*static_cast<decltype(&tell)>(teller))(handler); }, &tell);
  }

  // For Listener, which keeps the handler and ends it. None if the owner already listens with this method.
  Held<Handler> Add(const void* owner, MethodKey method, std::function<void(const A&...)> function) {
    auto call = new Call();
    call->Function.swap(function);
    return EventBase::Add(Held<Handler>(call), owner, method);
  }
};

}  // namespace engine
