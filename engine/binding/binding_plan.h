#pragma once

#include "engine/scene/file_element.h"

namespace engine {

// What an attribute with braces shows: text="{Level}/{Max}", active="{!IsLocked}".
struct BoundValue {
  struct Piece {
    std::string Text;               // a constant one, where there is no path
    std::vector<std::string> Path;  // of the view-model, or from a component of the same object
    bool IsNegated = false;
    std::string Comparison;  // "==" and its like, else empty
    Json Constant;           // to compare with
  };
  std::vector<Piece> Pieces;  // several are joined to a text
  bool IsPlain() const {      // just the value at the end of a path
    auto& piece = Pieces[0];
    return Pieces.size() == 1 && !piece.Path.empty() && !piece.IsNegated && piece.Comparison.empty();
  }
};

// An attribute that follows view-models.
struct BindingPlan {
  int Part = -1;  // the component that it sets, counted in the object; -1 is the object itself
  const Field* Target = nullptr;
  BoundValue Source;
  const std::type_info* Holds = nullptr;  // class of the view-models in the value, where it is known
  FilePlace At;
  bool IsFromAbove = false;  // from the view-model around the object, for what sets its own
  bool IsAlways = false;     // also while the object is inactive
  bool IsCall() const { return Target->Kind == FieldKind::Method && !IsAlways; }
};

// An attribute of an event: click="Press; Door:Open(true)".
struct CommandPlan {
  struct Command {
    std::string Object;             // whose component is called; else it is the view-model
    std::vector<std::string> Path;  // the last step is the method
    std::optional<std::string> Constant;
  };
  int Part = 0;
  const Field* Event = nullptr;
  std::vector<Command> Commands;
  FilePlace At;
};

struct BindingPlans {
  std::vector<BindingPlan> Fields;
  std::vector<CommandPlan> Events;
};

// What an attribute may name. A member that a known class lacks throws, as does whatever else is wrong.
struct BindingScope {
  const std::type_info* Context = nullptr;   // class of the view-model, where it is known
  std::vector<const ClassInfo*> Components;  // of the same object
  BindingPlan ReadBinding(const Field& target, const std::string& text) const;
  std::vector<CommandPlan::Command> ReadCommands(const Field& event, const std::string& text) const;
};

}  // namespace engine
