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
  FilePlace At;
  bool IsAlways = false;     // also while the object is inactive
  bool IsFromAbove = false;  // from the view-model around the object, for what sets its own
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

BoundValue ReadBoundValue(const std::string& text);                       // a wrong one throws
std::vector<CommandPlan::Command> ReadCommands(const std::string& text);  // a wrong one throws

// Follows a path through the classes, as far as these are known. A member that a class lacks throws.
struct PathEnd {
  const Field* Member = nullptr;            // none: not known before the view-model is there
  const std::type_info* Context = nullptr;  // the class of the view-models that it holds
};
PathEnd CheckPath(const std::vector<std::string>& path, const std::type_info* context,
                  const std::vector<const ClassInfo*>& components);

}  // namespace engine
