/*
 * Converts values between JSON and C++ types, and describes the members of a class so that code
 * holding only a void pointer can use them. ValueForm picks the conversion for a type at compile
 * time, and TypedValue wraps it in plain function pointers. MakeField looks at the type of a
 * member pointer, chooses one of the Access templates and returns a Field that points to its
 * constant table of functions. ReadRecord and WriteRecord work through such fields, and ValueForm
 * falls back on them for classes, so nested objects are converted recursively.
 */
#pragma once

namespace engine {

// Never returns, which is why functions with a result may end in a call to it.
[[noreturn]] void ThrowUnfit(const Json& value, const char* wanted);
bool ReadBool(const Json& value);
int64_t ReadWhole(const Json& value, int64_t least, int64_t most);
double ReadNumber(const Json& value);
std::string ReadText(const Json& value);
std::vector<float> ReadNumbers(const Json& value, size_t count);               // "0 1 0"; one number fills all
std::vector<std::string> ReadWords(const Json& value);                         // a list, or a text with blanks between
void ReadRecord(const Json& value, void* record, const std::type_info& type);  // an object of a class with FIELDS
Json WriteRecord(const void* record, const std::type_info& type);

// The general form, for types without a specialisation below. The order of the branches matters:
// bool also counts as an integral type, and a class with its own from_json or to_json must be
// caught before it is treated as a record.
template <class T>
struct ValueForm {
  // Integers must fit T, so a uint8_t takes 0 to 255 and 256 throws. The upper limit for uint64_t
  // is that of int64_t, because ReadWhole works in int64_t and the real maximum would turn into
  // -1. A record is read into the existing result, so fields that the JSON leaves out keep their
  // values.
  static void Read(const Json& value, T& result) {
    if constexpr (std::is_same_v<T, bool>)
      result = ReadBool(value);
    else if constexpr (std::is_enum_v<T>)
      result = ReadEnumerator(value);
    else if constexpr (std::is_integral_v<T>)
      result =
          static_cast<T>(ReadWhole(value, std::numeric_limits<T>::min(),
                                   std::is_same_v<T, uint64_t> ? std::numeric_limits<int64_t>::max()
                                                               : static_cast<int64_t>(std::numeric_limits<T>::max())));
    else if constexpr (std::is_floating_point_v<T>)
      result = static_cast<T>(ReadNumber(value));
    else if constexpr (requires(const Json& json, T& into) { from_json(json, into); })
      from_json(value, result);
    else if constexpr (std::is_class_v<T>)
      ReadRecord(value, &result, typeid(T));
    else
      ThrowUnfit(value, "a value that files can hold");
  }
  // Enums with names are written by name and others as numbers; ReadEnumerator takes both.
  static Json Write(const T& value) {
    if constexpr (NamedEnum<T>)
      return EnumName(value);
    else if constexpr (std::is_enum_v<T>)
      return static_cast<int>(value);
    else if constexpr (std::is_arithmetic_v<T>)
      return value;
    else if constexpr (requires(Json& json) { to_json(json, value); }) {
      Json json;
      to_json(json, value);
      return json;
    } else {
      return WriteRecord(&value, typeid(T));
    }
  }

 private:
  // A number is accepted even if no enumerator has it. An enum without names accepts nothing but
  // numbers, so the text "3" throws for it.
  static T ReadEnumerator(const Json& value)
    requires std::is_enum_v<T>
  {
    if (value.is_number()) return static_cast<T>(ReadWhole(value, INT_MIN, INT_MAX));
    if constexpr (NamedEnum<T>) {
      auto text = ReadText(value);
      if (auto found = ParseEnum<T>(text, true)) return *found;
      // Lets a number written as text through, such as "-3". The test looks only at the
      // characters; a text like "3-" passes it and is then refused by ReadWhole.
      if (!text.empty() && text.find_first_not_of("-0123456789") == std::string::npos)
        return static_cast<T>(ReadWhole(value, INT_MIN, INT_MAX));
    }
    ThrowUnfit(value, "a known name");
  }
};

// Declares a specialisation whose bodies come from ENGINE_FORM in the source file, so a type added
// to one list must be added to the other. The declaration has to be seen before the first use of
// the type, or the general form would be chosen.
#define ENGINE_VALUE_FORM(Type)                        \
  template <>                                          \
  struct ValueForm<Type> {                             \
    static void Read(const Json& value, Type& result); \
    static Json Write(const Type& value);              \
  };
ENGINE_VALUE_FORM(std::string)
ENGINE_VALUE_FORM(vec2)
ENGINE_VALUE_FORM(vec3)
ENGINE_VALUE_FORM(vec4)
ENGINE_VALUE_FORM(ivec2)
ENGINE_VALUE_FORM(quat)  // three angles in degrees
ENGINE_VALUE_FORM(Rgba)
ENGINE_VALUE_FORM(Rect)
ENGINE_VALUE_FORM(Names)
ENGINE_VALUE_FORM(Json)

template <class T>
struct ValueForm<std::optional<T>> {
  // emplace starts from a fresh T, so nothing of an earlier value survives. If reading then
  // throws, the optional is left holding that new, perhaps half-read T.
  static void Read(const Json& value, std::optional<T>& result) {
    if (value.is_null())
      result.reset();
    else
      ValueForm<T>::Read(value, result.emplace());
  }
  // Empty is written as null, which Read turns back into empty.
  static Json Write(const std::optional<T>& value) { return value ? ValueForm<T>::Write(*value) : Json(); }
};

// Lists are JSON lists or texts with blanks between.
template <class T>
struct ValueForm<std::vector<T>> {
  // The old items are dropped first. "1 2 3" gives three items, an empty text gives none, and a
  // single number gives one. Words arrive as JSON texts, so items that are read as records need a
  // real list.
  static void Read(const Json& value, std::vector<T>& result) {
    result.clear();
    if (value.is_array())
      for (auto& item : value) ValueForm<T>::Read(item, result.emplace_back());
    else
      for (auto& word : ReadWords(value)) ValueForm<T>::Read(word, result.emplace_back());
  }
  static Json Write(const std::vector<T>& value) {
    auto list = Json::array();
    for (auto& item : value) list.push_back(ValueForm<T>::Write(item));
    return list;
  }
};

// Hides T behind void pointers. Nothing checks them, so a value passed to Read or Write must
// really be a T.
template <class T>
struct TypedValue {
  // The shared_ptr<void> remembers how to destroy a T, so the caller need not know the type.
  static std::shared_ptr<void> Make() { return std::make_shared<T>(); }
  static void Read(void* value, const Json& json) { ValueForm<T>::Read(json, *static_cast<T*>(value)); }
  static Json Write(const void* value) { return ValueForm<T>::Write(*static_cast<const T*>(value)); }
  static constexpr ValueType Type{Make, Read, Write};
};
// Null for types that cannot be made empty or assigned by copy, so users of the pointer must check
// it.
template <class T>
constexpr const ValueType* ValueTypeOf() {
  if constexpr (std::is_default_constructible_v<T> && std::is_copy_assignable_v<T>)
    return &TypedValue<T>::Type;
  else
    return nullptr;
}

// ---- the fields of a class

template <class M>
struct MemberTraits;
// Takes a member pointer apart: for an int member, Type is int.
template <class T, class C>
struct MemberTraits<T C::*> {
  using Type = T;
};

// The item type of a vector. For everything else it is void, which is no class, so MakeAccess
// offers no AddRecord.
template <class T>
struct ItemOf {
  using Type = void;
};
template <class T>
struct ItemOf<std::vector<T>> {
  using Type = T;
};

// Gives a shared pointer to a context as its base class, sharing ownership. A value that is no
// such pointer, such as a float, gives an empty one.
template <class T>
std::shared_ptr<Context> ContextOf(const T& value) {
  if constexpr (requires { std::static_pointer_cast<Context>(value); }) return std::static_pointer_cast<Context>(value);
  return {};
}
// Names the class that the pointer type declares, so it is known even while the pointer is null;
// the object itself may be of a derived class.
template <class T>
constexpr const std::type_info* ContextClassOf() {
  if constexpr (requires(T value) { std::static_pointer_cast<Context>(value); })
    return &typeid(typename T::element_type);
  return nullptr;
}

// Calls a method either with an argument from JSON or with a pointer to a ready value. The field's
// type is that of the argument, or void without one.
template <class C, auto Member>
struct MethodAccess {
  using Traits = MethodTraits<decltype(Member)>;
  static_assert(Traits::Count <= 1, "a listed method takes at most one argument");
  static const std::type_info& Type() {
    if constexpr (Traits::Count == 1)
      return typeid(std::tuple_element_t<0, typename Traits::Values>);
    else
      return typeid(void);
  }
  // A method without parameters ignores the argument. For one with a parameter, null stands for
  // the empty value: an int parameter gets 0.
  static void Call(void* object, const Json& argument) {
    if constexpr (Traits::Count == 0) {
      (static_cast<C*>(object)->*Member)();
    } else {
      using A = std::tuple_element_t<0, typename Traits::Values>;
      // Types that cannot be made here from nothing, or copied, can be passed only through
      // CallTyped.
      if constexpr (std::is_default_constructible_v<A> && std::is_copy_constructible_v<A>) {
        A value{};
        if (!argument.is_null()) ValueForm<A>::Read(argument, value);
        (static_cast<C*>(object)->*Member)(value);
      } else {
        ThrowUnfit(argument, "an object of the scene");
      }
    }
  }
  // The argument must point to a value of exactly the parameter's type and may be null only if the
  // method takes none. The method is handed that object, not a copy of it, so a method taking a
  // plain reference can change it.
  static void CallTyped(void* object, const void* argument) {
    if constexpr (Traits::Count == 0) {
      (static_cast<C*>(object)->*Member)();
    } else {
      using A = std::tuple_element_t<0, typename Traits::Values>;
      (static_cast<C*>(object)->*Member)(*static_cast<A*>(const_cast<void*>(argument)));
    }
  }
  static constexpr const ValueType* Values() {
    if constexpr (Traits::Count == 1) return ValueTypeOf<std::tuple_element_t<0, typename Traits::Values>>();
    return nullptr;
  }
  static constexpr FieldAccess Access = {.Call = Call, .CallTyped = CallTyped, .Values = Values()};
};

// Reaches a plain member directly, so nobody is told when Write or Assign changes it.
template <class C, auto Member>
struct MemberAccess {
  using T = typename MemberTraits<decltype(Member)>::Type;
  // The pointer must be the address of a C. A cast from void cannot shift it, so a pointer to some
  // base class of C must be converted before it is passed.
  static T& At(void* object) { return static_cast<C*>(object)->*Member; }
  static void* Address(void* object) { return &At(object); }
  static void Write(void* object, const Json& value) { ValueForm<T>::Read(value, At(object)); }
  static Json Read(void* object) { return ValueForm<T>::Write(At(object)); }
  static void Assign(void* object, const void* value) { At(object) = *static_cast<const T*>(value); }
  static std::shared_ptr<Context> ContextAt(void* object) { return ContextOf(At(object)); }
  // The returned pointer is good only until the vector next grows or shrinks, as growth can move
  // the items.
  static Record AddRecord(void* object) { return {&At(object).emplace_back(), &typeid(typename ItemOf<T>::Type)}; }
  static constexpr FieldAccess MakeAccess() {
    FieldAccess access{.Address = Address, .ContextAt = ContextAt, .ContextClass = ContextClassOf<T>()};
    // A member that cannot be copied gets no Write, Read or Assign, so WriteRecord leaves it out.
    if constexpr (std::is_copy_assignable_v<T>) {
      access.Write = Write;
      access.Read = Read;
      access.Assign = Assign;
      access.Values = ValueTypeOf<T>();
    }
    // Naming AddRecord is what makes the compiler build it, so emplace_back is never asked of a
    // member that is no vector. The items must be of a class type: a vector of floats gets no
    // AddRecord.
    if constexpr (std::is_class_v<typename ItemOf<T>::Type>) {
      access.AddRecord = AddRecord;
      access.RecordClass = &typeid(typename ItemOf<T>::Type);
    }
    return access;
  }
  static constexpr FieldAccess Access = MakeAccess();
};

// Ref fields get their object from a path in a file.
template <class T>
T* ComponentOf(SceneObject* target) {
  if constexpr (std::is_same_v<T, SceneObject>) {
    return target;
  } else {
    // A null target gives a null component without an error; only an existing object that lacks
    // the component throws.
    auto component = target ? target->template Get<T>() : nullptr;
    if (target && !component) throw std::runtime_error("the object lacks the component that is wanted");
    return component;
  }
}
template <class C, auto Member, class T>
struct ReferenceAccess {
  // A null target clears the reference.
  static void SetTarget(void* object, SceneObject* target) {
    static_cast<C*>(object)->*Member = ComponentOf<T>(target);
  }
  static constexpr FieldAccess Access = {.SetTarget = SetTarget};
};
template <class C, auto Member, class T>
struct ReferenceListAccess {
  // Appends, so the list has the order of the calls, and a null target still takes a place in it.
  static void AddTarget(void* object, SceneObject* target) {
    (static_cast<C*>(object)->*Member).push_back(ComponentOf<T>(target));
  }
  static constexpr FieldAccess Access = {.AddTarget = AddTarget};
};

// Works on the value inside a property and changes it through Set. The field's type is that
// value's type, not the property's.
template <class C, auto Member>
struct PropertyAccess {
  using T = typename MemberTraits<decltype(Member)>::Type::ValueType;
  static auto& At(void* object) { return static_cast<C*>(object)->*Member; }
  // Changes made through this pointer would bypass Set; use Write or Assign for them.
  static void* Address(void* object) { return const_cast<T*>(&At(object).Get()); }
  static void Write(void* object, const Json& json) {
    // Reading into a separate value means that bad input throws before Set, and the property keeps
    // its old value. It also means that fields missing from a record get their defaults here,
    // whereas MemberAccess leaves them as they were.
    T value{};
    ValueForm<T>::Read(json, value);
    At(object).Set(std::move(value));
  }
  static Json Read(void* object) { return ValueForm<T>::Write(At(object).Get()); }
  static void Assign(void* object, const void* value) { At(object).Set(*static_cast<const T*>(value)); }
  // The handler gets the address of the value being announced and should copy it rather than keep
  // the pointer.
  static void Watch(void* object, Listener& listener, std::function<void(const void*)> handler) {
    listener.Listen(At(object).OnChanged, [handler](const T& value) { handler(&value); });
  }
  static std::shared_ptr<Context> ContextAt(void* object) { return ContextOf(At(object).Get()); }
  static constexpr FieldAccess Access = {.Address = Address,
                                         .Write = Write,
                                         .Read = Read,
                                         .Assign = Assign,
                                         .Watch = Watch,
                                         .ContextAt = ContextAt,
                                         .Values = ValueTypeOf<T>(),
                                         .ContextClass = ContextClassOf<T>()};
};

// Collections and dictionaries only announce that they have changed, without a value.
template <class C, auto Member>
struct GroupAccess {
  static auto& At(void* object) { return static_cast<C*>(object)->*Member; }
  static void* Address(void* object) { return &At(object); }
  static void Watch(void* object, Listener& listener, std::function<void(const void*)> handler) {
    listener.Listen(At(object).OnChanged, [handler] { handler(nullptr); });
  }
  // Null for a Dictionary, which is no CollectionBase.
  static CollectionBase* CollectionAt(void* object) {
    if constexpr (std::is_convertible_v<decltype(&At(object)), CollectionBase*>) return &At(object);
    return nullptr;
  }
  // The class of the items if they are pointers to contexts, otherwise null.
  static constexpr const std::type_info* ContextClass() {
    using T = typename MemberTraits<decltype(Member)>::Type;
    if constexpr (requires { typename T::Item; }) return ContextClassOf<typename T::Item>();
    return nullptr;
  }
  static constexpr FieldAccess Access = {
      .Address = Address, .Watch = Watch, .CollectionAt = CollectionAt, .ContextClass = ContextClass()};
};

// With one argument the handler gets its address, and Values describes its type. An event without
// arguments passes null.
template <class C, auto Member, class... A>
struct EventAccess {
  static constexpr const ValueType* Values() {
    if constexpr (sizeof...(A) == 1) return ValueTypeOf<A...>();
    return nullptr;
  }
  static void Watch(void* object, Listener& listener, std::function<void(const void*)> handler) {
    auto& event = static_cast<C*>(object)->*Member;
    if constexpr (sizeof...(A) == 1)
      listener.Listen(event, [handler](const A&... value) { handler(&value...); });
    else
      listener.Listen(event, [handler] { handler(nullptr); });
  }
  static constexpr FieldAccess Access = {.Watch = Watch, .Values = Values()};
};

// The unnamed parameter only lets the compiler deduce the event's arguments. Base is separate from
// C because a member inherited by C has a pointer type that names the class declaring it.
template <class C, auto Member, class Base, class... A>
Field MakeEventField(const char* name, Event<A...> Base::*) {
  if constexpr (sizeof...(A) == 1)
    return {name, typeid(A)..., FieldKind::Event, &EventAccess<C, Member, A...>::Access};
  else
    return {name, typeid(void), FieldKind::Event, &EventAccess<C, Member, A...>::Access};
}

// Left undefined for other types, so that the tests in MakeField simply fail for them. Type marks
// a single reference and ItemType a list of them.
template <class T>
struct RefTarget;
template <class T>
struct RefTarget<Ref<T>> {
  using Type = T;
};
template <class T>
struct RefTarget<std::vector<Ref<T>>> {
  using ItemType = T;
};

// The first branch that fits decides the kind. Lists of references must come before the last
// branch, which would take them for plain values. The returned Field points to a static table, so
// it can be copied freely and the table outlives it.
template <class C, auto Member>
Field MakeField(const char* name) {
  if constexpr (std::is_member_function_pointer_v<decltype(Member)>) {
    return {name, MethodAccess<C, Member>::Type(), FieldKind::Method, &MethodAccess<C, Member>::Access};
  } else {
    using T = typename MemberTraits<decltype(Member)>::Type;
    if constexpr (requires(T value) { value.Raise; } || requires(T& value) { value.HasListeners(); })
      return MakeEventField<C, Member>(name, Member);
    else if constexpr (requires { typename RefTarget<T>::Type; })
      return {name, typeid(T), FieldKind::Reference, &ReferenceAccess<C, Member, typename RefTarget<T>::Type>::Access};
    else if constexpr (requires { typename RefTarget<T>::ItemType; })
      return {name, typeid(T), FieldKind::Reference,
              &ReferenceListAccess<C, Member, typename RefTarget<T>::ItemType>::Access};
    else if constexpr (requires { typename T::ValueType; })
      return {name, typeid(typename T::ValueType), FieldKind::Property, &PropertyAccess<C, Member>::Access};
    else if constexpr (std::is_base_of_v<CollectionBase, T>)
      return {name, typeid(T), FieldKind::Collection, &GroupAccess<C, Member>::Access};
    else if constexpr (std::is_same_v<T, Dictionary>)
      return {name, typeid(T), FieldKind::Dictionary, &GroupAccess<C, Member>::Access};
    else
      return {name, typeid(T), FieldKind::Value, &MemberAccess<C, Member>::Access};
  }
}

}  // namespace engine
