#pragma once

#include "engine/binding/binding_plan.h"

namespace engine {

// The values that a file sets in an object, a component or a record. They are read once, and copied into each new one.
struct FieldValues {
  struct Value {
    const Field* Target;
    std::shared_ptr<const void> Data;  // of the field's type
  };
  struct Reference {
    const Field* Target;
    std::string Path;
    FilePlace At;
  };
  struct Record;
  std::vector<Value> Values;
  std::vector<Reference> References;
  std::vector<Record> Records;

  void Write(void* target, SceneObject& owner) const;  // throws if a reference finds nothing
};
struct FieldValues::Record {
  const Field* List;
  FieldValues Values;
};

// An object of a file with everything below it, ready to be built.
struct ObjectPlan {
  struct Part {  // a component
    const ClassInfo* Class;
    FieldValues Values;
  };
  std::string Name;
  bool IsActive = true, IsKept = false, IsCopy = false;
  FieldValues Values;
  std::vector<Part> Parts;
  std::vector<ObjectPlan> Children;
  const std::type_info* ContextClass = nullptr;  // the class of the view-model that it declares
  std::shared_ptr<BindingPlans> Bindings;        // if it has any
  bool IsBound = false;                          // whether it or an object below it has bindings
};

struct ObjectTree : AssetData {
  ObjectPlan Root;
};

namespace ObjectFiles {
std::vector<ObjectPlan> ReadScene(const std::string& name);  // throws if the file has a mistake
// Builds the objects, but does not run their hooks yet.
std::vector<SceneObject*> Build(std::span<const ObjectPlan> plans, SceneObject* parent, Scene& scene);
// Begins their bindings, then runs the hooks.
void Wake(std::span<const ObjectPlan> plans, const std::vector<SceneObject*>& objects);
// The first name of the path may be at any depth; the nearest object wins.
SceneObject* FindBelow(const std::vector<std::unique_ptr<SceneObject>>& objects, const std::string& path);
// A path in a file: looked up below the object, then below its parent, and so on outwards.
SceneObject* FindOutwards(SceneObject& from, const std::string& path);
}  // namespace ObjectFiles

}  // namespace engine
