/*
 * Keeps attributes of objects and components in step with view-models, and runs commands when
 * events are raised. Begin makes a Binding for each field it is responsible for, and linking lets
 * the binding follow its source paths from a holder's context; a change there reaches Update,
 * which converts the value and writes it to the target. A property with a plain source also writes
 * changes back. Bindings marked IsAlways are linked from Begin on, the others only until Disabled,
 * and Relink attaches them anew when a holder reports a change.
 */
#include "engine/binding/binder.h"
#include "engine/binding/path_follower.h"
#include "engine/scene/object_tree.h"

namespace engine {
namespace {

std::string TextOf(const Json& value) {
  if (value.is_null()) return "";
  if (value.is_string()) return value.get<std::string>();
  if (!value.is_number_float()) return value.dump();
  auto number = value.get<double>();
  auto narrow = static_cast<float>(number);  // 0.1 and not 0.10000000149
  // If a float holds the number exactly, its shortest form is printed. Otherwise the double is
  // printed, so 16777217, which no float can hold, keeps its last digit.
  return narrow == number ? fmt::format("{}", narrow) : fmt::format("{}", number);
}

bool IsTrue(const Json& value) {
  if (value.is_null()) return false;
  if (!value.is_string()) return ReadBool(value);
  auto& text = value.get_ref<const std::string&>();
  return !text.empty() && text != "false" && text != "0";
}

bool Holds(const Json& value, const std::string& comparison, const Json& constant) {
  auto holds = [&](const auto& a, const auto& b) {
    if (comparison == "==") return a == b;
    if (comparison == "!=") return a != b;
    if (comparison == "<") return a < b;
    if (comparison == ">") return a > b;
    return comparison == "<=" ? a <= b : a >= b;
  };
  // The kind of the value decides how both sides are read: null and booleans by truth, numbers as
  // numbers, the rest as text. As text, 10 comes before 9.
  if (value.is_null() || value.is_boolean()) return holds(IsTrue(value), IsTrue(constant));
  if (value.is_number()) return holds(value.get<double>(), ReadNumber(constant));
  return holds(TextOf(value), TextOf(constant));
}

}  // namespace

// An attribute that follows view-models.
class Binding {
 public:
  Binding(const BindingPlan& plan, Component& binder, Component* component)
      : Plan(plan),
        _object(binder.Object()),
        _binder(binder),
        _component(component),
        _field(plan.Target->In(component ? Classes::Whole(*component) : Classes::Whole(_object))),
        _isPlain(plan.Source.IsPlain()),
        _sources(plan.Source.Pieces.size()) {}

  void Link(const ContextHolder* holder) {
    Unlink();
    try {
      for (size_t i = 0; i < _sources.size(); i++)
        if (auto& path = Plan.Source.Pieces[i].Path; !path.empty())
          _sources[i].Follow(path, holder ? holder->Get() : nullptr, _object,
                             [this](const void* value) { Update(value); });
    } catch (...) {
      Log::Caught(Plan.At.Text());
    }
    // An event has no value until it is raised, so nothing is shown for it now. Anything else is
    // shown at once, even if the path leads nowhere. This needs a plan with at least one piece.
    auto member = _sources[0].Member();
    if (!member || member->Kind != FieldKind::Event) Update(nullptr);
    if (_isPlain && Plan.Target->Kind == FieldKind::Property)
      Plan.Target->Access->Watch(_field, _widget, [this](const void* value) { WriteBack(value); });
  }
  void Unlink() {
    _widget.EndAll();
    for (auto& source : _sources) source.Stop();
  }

  const BindingPlan& Plan;

 private:
  void Update(const void* value) {
    if (_binder.IsOver()) return;
    try {
      Show(value);
    } catch (...) {
      Log::Caught(Plan.At.Text());
    }
  }

  // Hands a plain source over in its own type where it can: a context, a collection, a dictionary
  // or a value of the target's type. What is left goes through JSON.
  void Show(const void* value) {
    auto& target = *Plan.Target;
    auto& source = _sources[0];
    auto member = source.Member();
    if (_isPlain) {
      if (!member && Plan.IsCall()) return;  // there is nothing to report yet
      if (target.Type == typeid(std::shared_ptr<Context>)) {
        auto context = source.ContextAtEnd();
        Put(&context);
        return;
      }
      if (auto collection = source.CollectionAtEnd(); collection && target.Type == typeid(ListItems)) {
        ListItems items{collection};
        Put(&items);
        return;
      }
      if (target.Kind == FieldKind::Dictionary) {
        ShowDictionary(member);
        return;
      }
      // Link calls Update with null, and then the current value is taken from the source.
      if (member && member->Type == target.Type && member->Kind != FieldKind::Event) {
        Put(value ? value : source.Value());
        return;
      }
      if (member && member->Type == target.Type && value) {
        Put(value);
        return;
      }
    }
    auto shown = _isPlain ? PieceAt(0, value) : Joined();
    // Without a value the target gets a freshly made one of its type, so nothing from an earlier
    // view-model stays behind. A method is called with null instead.
    if (shown.is_null() && target.Kind != FieldKind::Method) {
      Put(target.Access->Values->Make().get());
      return;
    }
    if (target.Type == typeid(bool)) shown = IsTrue(shown);
    if (target.Type == typeid(std::string)) shown = TextOf(shown);
    if (target.Kind == FieldKind::Method)
      target.Access->Call(_field, shown);
    else
      target.Access->Write(_field, shown);
    if (_component) _component->TellChanged();
  }

  void Put(const void* value) {
    auto& access = *Plan.Target->Access;
    if (access.Assign)
      access.Assign(_field, value);
    else
      access.CallTyped(_field, value);
    if (_component) _component->TellChanged();
  }

  void ShowDictionary(const Field* member) {
    // Copies the whole dictionary, or empties the target if the source is not a dictionary.
    auto& shown = *static_cast<Dictionary*>(Plan.Target->Access->Address(_field));
    shown = member && member->Kind == FieldKind::Dictionary ? *static_cast<const Dictionary*>(_sources[0].Value())
                                                            : Dictionary();
    _component->TellChanged();
  }

  Json PieceAt(size_t i, const void* value = nullptr) const {
    auto& piece = Plan.Source.Pieces[i];
    if (piece.Path.empty()) return piece.Text;
    auto& source = _sources[i];
    // Only an event's value is taken from the argument; for other members the source is read
    // again.
    auto isRaised = value && source.Member() && source.Member()->Kind == FieldKind::Event;
    auto shown = isRaised ? source.Member()->Access->Values->Write(value) : source.Read();
    // The comparison comes before the negation: for the value 3, the comparison < and the constant
    // 5, Holds gives true, and a negated piece false.
    if (!piece.Comparison.empty()) shown = Holds(shown, piece.Comparison, piece.Constant);
    return piece.IsNegated ? Json(!IsTrue(shown)) : shown;
  }
  Json Joined() const {
    // A single piece keeps its JSON type. Several are joined as text, where null adds nothing.
    if (_sources.size() == 1) return PieceAt(0);
    std::string text;
    for (size_t i = 0; i < _sources.size(); i++) text += TextOf(PieceAt(i));
    return text;
  }

  // Passes what the player did to a widget on to the view-model.
  void WriteBack(const void* value) {
    auto member = _sources[0].Member();
    // Without a member at the end of the path, or without Assign, there is nowhere to write the
    // change.
    if (!member || !member->Access->Assign) return;
    if (member->Type == Plan.Target->Type)
      member->Access->Assign(member->In(_sources[0].Owner()), value);
    else
      member->Write(_sources[0].Owner(), Plan.Target->Access->Values->Write(value));
  }

  SceneObject& _object;
  Component& _binder;
  Component* _component;  // none: the attribute belongs to the object itself
  void* _field;
  bool _isPlain;
  std::vector<PathFollower> _sources;  // one for each piece
  Listener _widget;
};

Binder::Binder(std::shared_ptr<const BindingPlans> plans, bool isLast) : _plans(std::move(plans)), _isLast(isLast) {}
Binder::~Binder() = default;

void Binder::Begin() {
  FindHolders();
  // Part 0 is the component at index 1, and part 2 the one at index 3. A negative part means the
  // object itself.
  auto partAt = [&](int part) { return part < 0 ? nullptr : Object().Components()[part + 1].get(); };
  for (auto& plan : _plans->Fields) {
    // A binder with _isLast takes only the calls; one without it takes the other fields and,
    // further down, the events.
    if (plan.IsCall() != _isLast) continue;
    _bindings.push_back(std::make_unique<Binding>(plan, *this, partAt(plan.Part)));
  }
  LinkBindings(true);
  if (_isLast) return;
  for (auto& plan : _plans->Events)
    plan.Event->Access->Watch(plan.Event->In(Classes::Whole(*partAt(plan.Part))), *this,
                              [this, &plan](const void* value) { Run(plan, value); });
}

bool Binder::FindHolders() {
  auto parent = Object().Parent();
  bool isNew = false;
  auto follow = [&](Ref<ContextHolder>& known, ContextHolder* found) {
    if (known == found) return;
    if (known) StopListening(known->OnChanged);
    known = found;
    isNew = true;
  };
  follow(_holder, Object().GetAbove<ContextHolder>());
  // This search starts one object higher, for bindings marked IsFromAbove. An object without a
  // parent has no such holder.
  follow(_holderAbove, parent ? parent->GetAbove<ContextHolder>() : nullptr);
  for (auto& holder : {_holder, _holderAbove})  // often the same holder
    if (isNew && holder) Listen(holder->OnChanged, &Binder::Relink);
  return isNew;
}

void Binder::LinkBindings(bool isAlways) {
  for (auto& binding : _bindings)
    if (binding->Plan.IsAlways == isAlways)
      binding->Link(binding->Plan.IsFromAbove ? _holderAbove.Get() : _holder.Get());
}

void Binder::Relink() {
  LinkBindings(true);
  // While the binder is not linked, the other bindings are left alone; Link attaches them later
  // with the context of that time.
  if (_isLinked) LinkBindings(false);
}

void Binder::Link() {
  // Created and Enabled can both lead here. The second call does nothing until Disabled has
  // cleared the flag.
  if (std::exchange(_isLinked, true)) return;
  // The holders may differ from those found in Begin, and then the bindings that are always linked
  // have to move as well.
  if (FindHolders()) LinkBindings(true);
  LinkBindings(false);
}

void Binder::Created() {
  if (!_isLast) Link();
}
void Binder::Enabled() { Link(); }
void Binder::Disabled() {
  _isLinked = false;
  for (auto& binding : _bindings)
    if (!binding->Plan.IsAlways) binding->Unlink();
}

namespace {

// The method's argument is the constant if there is one, else the event's value or the element.
void CallMethod(const Field& method, void* owner, const CommandPlan::Command& command, const Field& event,
                const void* value, SceneObject& element) {
  if (method.Kind != FieldKind::Method) throw std::runtime_error(fmt::format("{} is no method", method.Name));
  // A value of the method's own type is passed as it is. Otherwise it is converted through JSON,
  // and an event without a value gives null.
  auto& access = *method.Access;
  auto place = method.In(owner);
  if (command.Constant)
    access.Call(place, *command.Constant);
  else if (method.Type == typeid(SceneObject))
    access.CallTyped(place, &element);
  else if (method.Type == event.Type && value)
    access.CallTyped(place, value);
  else
    access.Call(place, value && event.Access->Values ? event.Access->Values->Write(value) : Json());
}

}  // namespace

void Binder::Run(const CommandPlan& plan, const void* value) {
  auto plans = _plans;  // a command may destroy this object
  // Taken once, so that all commands start from the same context even if one of them changes the
  // holder's.
  auto context = _holder ? _holder->Get() : nullptr;
  Ref<SceneObject> element(Object());
  for (auto& command : plan.Commands) {
    // An earlier command may have destroyed the element, and then the remaining ones are dropped.
    if (!element) return;
    Log::Guard(plan.At.Text(), [&] {
      if (command.Object.empty()) {
        PathFollower path;
        path.Follow(command.Path, context, *element);
        if (!path.Member()) throw std::runtime_error(fmt::format("there is no view-model to {}", command.Path.back()));
        CallMethod(*path.Member(), path.Owner(), command, *plan.Event, value, *element);
        return;
      }
      auto object = ObjectFiles::FindOutwards(*element, command.Object);
      if (!object) throw std::runtime_error(fmt::format("there is no object '{}'", command.Object));
      // The first component with a member of that name gets the call. If that member is no method,
      // CallMethod throws and no further component is tried.
      for (auto& held : object->Components()) {
        auto component = held.get();
        auto method = Classes::FindField(typeid(*component), command.Path.back());
        if (!method) continue;
        CallMethod(*method, Classes::Whole(*component), command, *plan.Event, value, *element);
        return;
      }
      throw std::runtime_error(fmt::format("'{}' has no component to {}", command.Object, command.Path.back()));
    });
  }
}

}  // namespace engine
