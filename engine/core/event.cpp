/*
 * Calls an event's handlers in order and lets them be added, ended or cleared meanwhile. Ending
 * only marks a handler; Tidy removes it from the list when no raise is running.
 */
namespace engine {

void Handler::End() {
  IsOver = true;
  // A running function must not be freed under itself, so CallEach forgets it after its last call
  // returns.
  if (!Running) Forget();
}

struct EventBase::Handlers : Counted {
  std::vector<Held<Handler>> List;
  int Raising = 0;
  size_t NextTidy = 8;

  void Tidy() {
    std::erase_if(List, [](auto& handler) { return handler->IsOver; });
  }
};

EventBase::EventBase() = default;
// A copied event starts without listeners.
EventBase::EventBase(const EventBase&) {}
EventBase::~EventBase() { Clear(); }

void EventBase::CallEach(void (*call)(Handler&, const void*), const void* values) const {
  if (!_handlers) return;
  auto handlers = _handlers;  // a handler may destroy the event
  ++handlers->Raising;
  // Goes by index, since a handler may add others and make the list move. The count is fixed
  // first, so that those wait for the next raise.
  for (size_t i = 0, count = handlers->List.size(); i < count; ++i) {
    auto handler = handlers->List[i];
    if (handler->IsOver) continue;
    ++handler->Running;
    try {
      call(*handler, values);
    } catch (...) {
      Log::Caught("Event");
    }
    if (--handler->Running == 0 && handler->IsOver) handler->Forget();
  }
  // Only the outermost raise tidies; erasing earlier would shift the indexes of the others.
  if (--handlers->Raising == 0) handlers->Tidy();
}

void EventBase::Clear() {
  if (!_handlers) return;
  auto handlers = std::exchange(_handlers, {});
  for (auto& handler : handlers->List) handler->End();
}

bool EventBase::HasListeners() const {
  return _handlers && std::ranges::any_of(_handlers->List, [](auto& handler) { return !handler->IsOver; });
}

Held<Handler> EventBase::Add(Held<Handler> handler, const void* owner, MethodKey method) {
  if (!_handlers) _handlers = Held<Handlers>(new Handlers());
  auto& list = _handlers->List;
  if (!_handlers->Raising && list.size() >= _handlers->NextTidy) {
    _handlers->Tidy();
    // With 8 handlers left, the next tidying waits for 24, so adding stays cheap.
    _handlers->NextTidy = 2 * list.size() + 8;
  }
  auto isSame = [&](auto& other) { return !other->IsOver && other->Owner == owner && other->Method == method; };
  // Plain functions have an empty key and may be added repeatedly.
  if (method != MethodKey{} && std::ranges::any_of(list, isSame)) return {};
  handler->Owner = owner;
  handler->Method = method;
  list.push_back(handler);
  return handler;
}

void EventBase::Remove(const void* owner) {
  if (!_handlers) return;
  for (auto& handler : _handlers->List)
    if (handler->Owner == owner && !handler->IsOver) handler->End();
}

}  // namespace engine
