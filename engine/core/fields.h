#pragma once

namespace engine {

class Context;
class CollectionBase;
class Dictionary;
struct ClassInfo;
struct TimelinePart;

// How a value is written in files: numbers and booleans also as texts, enumerators by name in any case or by number.
// Other types can join in through nlohmann's from_json and to_json.
template <class T>
struct ValueForm;

ENUM(FieldKind, Value, Property, Collection, Dictionary, Reference, Event, Method)

// A record in a list, such as a <state> of an animator.
struct Record {
  void* Address = nullptr;
  const std::type_info* Type = nullptr;
};

// How values of a type are created and read on their own, before an object receives them.
struct ValueType {
  std::shared_ptr<void> (*Make)() = {};
  void (*Read)(void* value, const Json& json) = {};  // throws if the value does not fit
  Json (*Write)(const void* value) = {};
};

// A member that files can set and layouts can bind. `object` is an object of the class that FIELDS names, or of a
// derived class, as returned by Field::Of.
struct FieldAccess {
  void* (*Address)(void* object) = {};  // of the value, the collection, the dictionary
  void (*Write)(void* object, const Json& value) = {};
  Json (*Read)(void* object) = {};
  void (*Assign)(void* object, const void* value) = {};  // takes a value of exactly the field's type
  void (*Watch)(void* object, Listener& listener, std::function<void(const void* value)> handler) = {};
  void (*Call)(void* object, const Json& argument) = {};
  void (*CallTyped)(void* object, const void* argument) = {};  // takes an argument of exactly the field's type
  std::shared_ptr<Context> (*ContextAt)(void* object) = {};    // for values and properties that hold a view-model
  CollectionBase* (*CollectionAt)(void* object) = {};
  Record (*AddRecord)(void* object) = {};                     // adds to a list of records; none for other fields
  void (*SetTarget)(void* object, SceneObject* target) = {};  // for references; throws if the target does not fit
  void (*AddTarget)(void* object, SceneObject* target) = {};  // for lists of references
  const ValueType* Values = nullptr;                          // for the field's type; none if files cannot store it
  const std::type_info* RecordClass = nullptr;                // of a list of records
  const std::type_info* ContextClass = nullptr;               // of the view-models that it holds
};

struct Field {
  std::string Name;
  std::type_index Type = typeid(void);  // of the value or the method's argument
  FieldKind Kind = FieldKind::Value;
  const FieldAccess* Access = nullptr;
  std::ptrdiff_t Offset = 0;  // of the base class that lists it
  const char* ClassName = "";

  void* In(void* object) const { return static_cast<char*>(object) + Offset; }
  void Write(void* object, const Json& value) const;  // throws if the value does not fit, naming class, field and value
  Json Read(void* object) const { return Access->Read(In(object)); }
};

// A class that a FIELDS line registers.
struct ClassInfo {
  std::string Name;
  const std::type_info* Type = nullptr;
  std::vector<Field> Fields;
  bool IsNamed = false;  // files refer to components and contexts by name; records may share names
  std::unique_ptr<Component> (*MakeComponent)() = {};
  std::shared_ptr<Context> (*MakeContext)() = {};
  std::shared_ptr<TimelinePart> (*MakeTimelinePart)() = {};
};

namespace Classes {
void Add(ClassInfo info);
const ClassInfo* Find(const std::string& name);
// All fields of a class, including those of its bases. Offsets are relative to an object of that class.
const std::vector<Field>& FieldsOf(const std::type_info& type);
const Field* FindField(const std::type_info& type, std::string_view name);
bool IsA(const std::type_info& type, const std::type_info& base);
bool AnyDerivedHas(const std::type_info& base, std::string_view field);  // among the registered classes
std::string NameOf(const std::type_info& type);
// The object as its actual class, for use with the fields of typeid(object).
template <class T>
void* Whole(T& object) {
  return dynamic_cast<void*>(&object);
}
}  // namespace Classes

template <class T>
std::vector<Field> FieldsOf() {
  return Classes::FieldsOf(typeid(T));
}

template <class C, auto Member>
Field MakeField(const char* name);

template <class C>
struct ClassLine {
  ClassLine(const char* name, std::initializer_list<Field> fields) {
    ClassInfo info{name, &typeid(C), fields, std::is_base_of_v<Component, C> || std::is_base_of_v<Context, C>};
    if constexpr (std::is_base_of_v<Component, C> && std::is_default_constructible_v<C>)
      info.MakeComponent = [] { return std::unique_ptr<Component>(std::make_unique<C>()); };
    if constexpr (std::is_base_of_v<Context, C> && std::is_default_constructible_v<C>)
      info.MakeContext = [] { return std::shared_ptr<Context>(Context::Own(new C())); };
    if constexpr (std::is_base_of_v<TimelinePart, C> && std::is_default_constructible_v<C>)
      info.MakeTimelinePart = [] { return std::shared_ptr<TimelinePart>(std::make_shared<C>()); };
    Classes::Add(std::move(info));
  }
};

}  // namespace engine

#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EACH(Class, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_NEXT(Class, __VA_ARGS__)))
#define ENGINE_NEXT(Class, Member, ...) \
  ::engine::MakeField<Class, &Class::Member>(#Member), __VA_OPT__(ENGINE_AGAIN ENGINE_PARENS(Class, __VA_ARGS__))
#define ENGINE_AGAIN() ENGINE_NEXT
#define ENGINE_JOIN2(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN2(a, b)

// Lists the public members of a class that files can set and layouts can bind: values, properties, collections, events,
// and methods with at most one argument. Belongs in the class's source file.
#define FIELDS(Class, ...)                                                  \
  static const ::engine::ClassLine<Class> ENGINE_JOIN(classLine, __LINE__){ \
      #Class, {ENGINE_EACH(Class __VA_OPT__(, ) __VA_ARGS__)}};
