#pragma once

#include "engine/scene/file_element.h"

namespace engine {

// The value of an attribute with braces, such as text="{Level}/{Max}" or active="{!IsLocked}".
struct BoundValue {
  struct Piece {
    std::string Text;               // a constant text, if there is no path
    std::vector<std::string> Path;  // of the view-model, or from a component of the same object
    bool IsNegated = false;
    std::string Comparison;  // such as "=="; empty if there is none
    Json Constant;           // to compare with
  };
  std::vector<Piece> Pieces;  // several pieces are joined into one text
  bool IsPlain() const {      // only the value at the end of a path
    auto& piece = Pieces[0];
    return Pieces.size() == 1 && !piece.Path.empty() && !piece.IsNegated && piece.Comparison.empty();
  }
};

// An attribute that follows view-models.
struct BindingPlan {
  int Part = -1;  // the component that it sets, counted in the object; -1 is the object itself
  const Field* Target = nullptr;
  BoundValue Source;
  const std::type_info* Holds = nullptr;  // the class of the view-models in the value, if known
  FilePlace At;
  bool IsFromAbove = false;  // from above, for attributes that set the object's own view-model
  bool IsAlways = false;     // also while the object is inactive
  bool IsCall() const { return Target->Kind == FieldKind::Method && !IsAlways; }
};

// An attribute for an event, such as click="Press; Door:Open(true)".
struct CommandPlan {
  struct Command {
    std::string Object;             // the object whose component is called; if empty, the view-model is called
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

// What an attribute may refer to. Reading one throws if a known class lacks the member, or for any other mistake.
struct BindingScope {
  const std::type_info* Context = nullptr;   // the class of the view-model, if known
  std::vector<const ClassInfo*> Components;  // of the same object
  BindingPlan ReadBinding(const Field& target, const std::string& text) const;
  std::vector<CommandPlan::Command> ReadCommands(const Field& event, const std::string& text) const;
};

}  // namespace engine
