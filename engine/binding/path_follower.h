#pragma once

namespace engine {

// Where a path through view-models ends, followed anew when a step changes.
class PathFollower {
 public:
  using Handler = std::function<void(const void* value)>;  // gets the new value if it is at hand

  // A path starts at the view-model or at a component of the object. What it names and a view-model lacks throws.
  // Without a handler nothing is watched.
  void Follow(const std::vector<std::string>& path, std::shared_ptr<Context> from, SceneObject& object,
              Handler onChanged = {});
  void Stop();

  const Field* Member() const { return _member; }  // none: a step is absent
  void* Owner() const { return _owner; }           // of the member
  const void* Value() const;                       // of the member
  std::shared_ptr<Context> ContextAtEnd() const;
  CollectionBase* CollectionAtEnd() const;
  Json Read() const;  // view-models as whether there is one, collections as their count

 private:
  void Watch(const Field& field, void* owner, Handler handler);
  const Field* _member = nullptr;
  void* _owner = nullptr;
  std::shared_ptr<Context> _item;                // where the path ends with the number of one
  std::vector<std::shared_ptr<Context>> _steps;  // stay while they are used
  Listener _watched;
};

}  // namespace engine
