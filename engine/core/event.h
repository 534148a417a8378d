#pragma once

namespace engine {

// One handler of an event, known to the event and to who listens.
struct Handler : Counted {
  virtual ~Handler() = default;
  virtual void End() = 0;
  bool IsOver = false;
  int Running = 0;
  const void* Owner = nullptr;
  std::array<std::byte, 16> Method{};  // the handler's method, empty for functions
};

// Handlers run in the order in which they came. One that comes while the event is raised waits for the next time.
template <class... A>
class Event {
  struct Call final : Handler {
    std::function<void(const A&...)> Function;
    void End() override {
      IsOver = true;
      if (!Running) Function = nullptr;
    }
  };
  struct Calls : Counted {
    std::vector<Held<Call>> List;
    int Raising = 0;
  };

 public:
  Event() = default;
  Event(const Event&) {}
  Event& operator=(const Event&) { return *this; }
  ~Event() { Clear(); }

  void Raise(const A&... values) const {
    if (!_calls) return;
    Held<Calls> calls = _calls;  // the event may go while it is raised
    ++calls->Raising;
    for (size_t i = 0, count = calls->List.size(); i < count; ++i) {
      Held<Call> call = calls->List[i];
      if (call->IsOver) continue;
      ++call->Running;
      try {
        call->Function(values...);
      } catch (...) {
        Log::Caught("Event");
      }
      if (--call->Running == 0 && call->IsOver) call->Function = nullptr;
    }
    if (--calls->Raising == 0) Tidy(*calls);
  }

  void Clear() {
    if (!_calls) return;
    auto calls = std::exchange(_calls, {});
    for (auto& call : calls->List) call->End();
  }

  bool HasListeners() const {
    if (!_calls) return false;
    return std::ranges::any_of(_calls->List, [](auto& call) { return !call->IsOver; });
  }

  // For Listener: who calls this keeps the handler and ends it.
  Held<Handler> Add(const void* owner, std::array<std::byte, 16> method, std::function<void(const A&...)> function) {
    if (!_calls) _calls = Held<Calls>(new Calls());
    if (!_calls->Raising && _calls->List.size() >= _nextTidy) {
      Tidy(*_calls);
      _nextTidy = 2 * _calls->List.size() + 8;
    }
    if (method != std::array<std::byte, 16>{}) {
      for (auto& call : _calls->List)
        if (!call->IsOver && call->Owner == owner && call->Method == method) return {};
    }
    Held<Call> call(new Call());
    call->Owner = owner;
    call->Method = method;
    call->Function = std::move(function);
    _calls->List.push_back(call);
    return Held<Handler>(call.Get());
  }
  void Remove(const void* owner) {
    if (!_calls) return;
    for (auto& call : _calls->List)
      if (call->Owner == owner && !call->IsOver) call->End();
  }

 private:
  static void Tidy(Calls& calls) {
    std::erase_if(calls.List, [](auto& call) { return call->IsOver; });
  }
  Held<Calls> _calls;
  size_t _nextTidy = 8;
};

}  // namespace engine
