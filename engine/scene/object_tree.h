#pragma once

#include "engine/binding/binding_plan.h"

namespace engine {

// What a file sets in an object, a component or a record. Read once, it is copied into each new one.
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

  void Write(void* target, SceneObject& owner) const;  // a reference that finds nothing throws
};
struct FieldValues::Record {
  const Field* List;
  FieldValues Values;
};

// An object of a file with all below it, ready to be built.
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
  const std::type_info* ContextClass = nullptr;  // that it declares
  std::shared_ptr<BindingPlans> Bindings;        // if it has any
  bool IsBound = false;                          // it has, or one below it
};

struct ObjectTree : AssetData {
  ObjectPlan Root;
};

namespace ObjectFiles {
std::vector<ObjectPlan> ReadScene(const std::string& name);  // a wrong one throws
std::vector<SceneObject*> Build(std::span<const ObjectPlan> plans, SceneObject* parent, Scene& scene);  // hooks wait
// Begins their bindings, then runs the hooks.
void Wake(std::span<const ObjectPlan> plans, const std::vector<SceneObject*>& objects);
// The first name of the path stands at any depth, the nearest one first.
SceneObject* FindBelow(const std::vector<std::unique_ptr<SceneObject>>& objects, const std::string& path);
// A path in a file: looked up below the object, then below its parent, and so on outwards.
SceneObject* FindOutwards(SceneObject& from, const std::string& path);
}  // namespace ObjectFiles

}  // namespace engine
