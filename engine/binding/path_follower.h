#pragma once

namespace engine {

// Follows a path through view-models to its end, again each time that a step changes.
class PathFollower {
 public:
  using Handler = std::function<void(const void* value)>;  // gets the new value, if available

  // A path starts at the view-model or at a component of the object. Throws if a view-model lacks a member of the path.
  // Without a handler, nothing is watched.
  void Follow(const std::vector<std::string>& path, std::shared_ptr<Context> from, SceneObject& object,
              Handler onChanged = {});
  void Stop();

  const Field* Member() const { return _member; }  // none if a step of the path is missing
  void* Owner() const { return _owner; }           // of the member
  const void* Value() const;                       // of the member
  std::shared_ptr<Context> ContextAtEnd() const;
  CollectionBase* CollectionAtEnd() const;
  Json Read() const;  // a view-model reads as whether it exists, a collection as its count

 private:
  void Watch(const Field& field, void* owner, Handler handler);
  const Field* _member = nullptr;
  void* _owner = nullptr;
  std::shared_ptr<Context> _item;                // the item, if the path ends with its number
  std::vector<std::shared_ptr<Context>> _steps;  // kept alive while they are in use
  Listener _watched;
};

}  // namespace engine
