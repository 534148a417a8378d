/*
 * Walks a path from a view-model or component to its last member and remembers that member with
 * its owner. With a handler, the last step reports its changes directly, while a change in an
 * earlier step repeats the whole walk. The accessors then read from the place reached, which stays
 * valid because _steps holds the view-models along the way.
 */
#include "engine/binding/path_follower.h"

namespace engine {

static Component* FindComponent(const SceneObject& object, const std::string& className) {
  for (auto& held : object.Components())
    if (auto component = held.get(); Classes::NameOf(typeid(*component)) == className) return component;
  return nullptr;
}

void PathFollower::Stop() {
  // The subscriptions end first, while _steps still keeps the watched view-models alive.
  _watched.EndAll();
  _member = nullptr;
  _item = nullptr;
  _steps.clear();
}

void PathFollower::Watch(const Field& field, void* owner, Handler handler) {
  if (handler && field.Access->Watch) field.Access->Watch(field.In(owner), _watched, std::move(handler));
}

void PathFollower::Follow(const std::vector<std::string>& path, std::shared_ptr<Context> from, SceneObject& object,
                          Handler onChanged) {
  Stop();
  // The path and the object are captured by reference, so the caller must keep both until Stop or
  // the next Follow. The null passed to the handler means that it has to read the value itself.
  auto followAnew = [this, &path, from, &object, onChanged](const void*) {
    auto handler = onChanged;  // Follow ends the handler that is running now
    Follow(path, from, object, handler);
    handler(nullptr);
  };
  void* owner = nullptr;
  const std::type_info* type = nullptr;
  auto stepInto = [&](auto& object) {
    owner = Classes::Whole(object);
    type = &typeid(object);
  };
  if (from) stepInto(*from);
  CollectionBase* collection = nullptr;
  _steps.push_back(std::move(from));
  for (auto& step : path) {
    std::shared_ptr<Context> next;
    if (collection) {
      auto index = std::stoul(step);
      // An index past the end gives no item: with two items, step "2" ends the walk without a
      // member. The collection itself is watched, so the walk is repeated when it changes.
      if (index < static_cast<size_t>(collection->Count())) next = collection->At(static_cast<int>(index));
      collection = nullptr;
    } else {
      auto field = type ? Classes::FindField(*type, step) : nullptr;
      // Components are tried only for the first step, and only if the view-model has no such
      // member, as in CheckPath.
      if (!field && &step == &path.front()) {
        if (auto component = FindComponent(object, step)) {
          stepInto(*component);
          continue;
        }
      }
      if (!type) return;
      if (!field) throw std::runtime_error(fmt::format("{} has no member '{}'", Classes::NameOf(*type), step));
      if (&step == &path.back()) {
        _member = field;
        _owner = owner;
        Watch(*field, owner, std::move(onChanged));
        return;
      }
      Watch(*field, owner, onChanged ? followAnew : Handler());
      auto& access = *field->Access;
      if (access.CollectionAt) collection = access.CollectionAt(field->In(owner));
      if (collection) continue;
      if (access.ContextAt) next = access.ContextAt(field->In(owner));
    }
    _steps.push_back(next);
    // The steps up to the gap stay watched, so the path is completed once the missing view-model
    // is set.
    if (!next) return;
    stepInto(*next);
  }
  _item = _steps.back();
}

// Needs a member, so callers check Member() first.
const void* PathFollower::Value() const {
  if (!_member->Access->Address) throw std::runtime_error(fmt::format("'{}' has no value", _member->Name));
  return _member->Access->Address(_member->In(_owner));
}

std::shared_ptr<Context> PathFollower::ContextAtEnd() const {
  if (!_member) return _item;
  return _member->Access->ContextAt ? _member->Access->ContextAt(_member->In(_owner)) : nullptr;
}

CollectionBase* PathFollower::CollectionAtEnd() const {
  return _member && _member->Access->CollectionAt ? _member->Access->CollectionAt(_member->In(_owner)) : nullptr;
}

Json PathFollower::Read() const {
  // A missing step and an event both read as null.
  if (!_member || _member->Kind == FieldKind::Event) return {};
  if (auto collection = CollectionAtEnd()) return collection->Count();
  if (_member->Access->ContextClass) return ContextAtEnd() != nullptr;
  return _member->Access->Read ? _member->Read(_owner) : Json();
}

}  // namespace engine
