/*
 * Turns attribute texts into plans and checks them against the classes known in the scope.
 * ReadBinding splits a value into constant texts and paths, follows the paths with CheckPath, then
 * converts comparison constants to suit the member's type. ReadCommands cuts an event's text at
 * semicolons and passes commands without an object name to CheckCommand. A mistake throws, while a
 * path whose classes are unknown passes unchecked.
 */
#include "engine/binding/binding_plan.h"

namespace engine {
namespace {

std::string Trimmed(const std::string& text) {
  auto from = text.find_first_not_of(" \t\n");
  return from == std::string::npos ? "" : text.substr(from, text.find_last_not_of(" \t\n") + 1 - from);
}

// The loop also runs when start equals the size, so an empty path or one that ends with a dot
// yields an empty step and is refused. "Door.Name" gives steps at 0 and 5, then start is 10 and
// the loop ends.
std::vector<std::string> SplitPath(const std::string& path) {
  std::vector<std::string> steps;
  auto isNameLetter = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
  for (size_t start = 0; start <= path.size(); start += steps.back().size() + 1) {
    auto& step = steps.emplace_back(path.substr(start, path.find('.', start) - start));
    if (step.empty() || !std::ranges::all_of(step, isNameLetter))
      throw std::runtime_error(fmt::format("'{}' is no path", path));
  }
  return steps;
}

BoundValue::Piece ReadPiece(std::string text) {
  BoundValue::Piece piece;
  text = Trimmed(text);
  if (text.starts_with('!')) {
    piece.IsNegated = true;
    text.erase(0, 1);
  }
  // The order of this list decides, not the place in the text. The two-letter signs come first, or
  // "Level>=3" would be split at ">" and compared with "=3".
  for (auto comparison : {"==", "!=", ">=", "<=", ">", "<"}) {
    auto at = text.find(comparison);
    if (at == std::string::npos) continue;
    piece.Comparison = comparison;
    piece.Constant = Trimmed(text.substr(at + piece.Comparison.size()));
    text.resize(at);
    break;
  }
  piece.Path = SplitPath(Trimmed(text));
  return piece;
}

BoundValue ReadBoundValue(const std::string& text) {
  BoundValue value;
  for (size_t at = 0; at < text.size();) {
    auto open = std::min(text.find('{', at), text.size());
    if (open > at) value.Pieces.push_back({.Text = text.substr(at, open - at)});
    if (open == text.size()) break;
    auto close = text.find('}', open);
    if (close == std::string::npos) throw std::runtime_error("a brace is not closed");
    value.Pieces.push_back(ReadPiece(text.substr(open + 1, close - open - 1)));
    at = close + 1;
  }
  return value;
}

CommandPlan::Command ReadCommand(std::string text) {
  CommandPlan::Command command;
  text = Trimmed(text);
  // The bracket is cut off before the colon is sought, so a constant may contain colons. In
  // "Door:Open(true)" the bracket is at 9 of 15 letters, so the constant takes 4 and "Door:Open"
  // is left. Empty brackets give an empty constant, which still counts as one.
  if (auto open = text.find('('); open != std::string::npos) {
    if (!text.ends_with(')')) throw std::runtime_error(fmt::format("'{}' does not close its bracket", text));
    command.Constant = Trimmed(text.substr(open + 1, text.size() - open - 2));
    text.resize(open);
  }
  if (auto colon = text.find(':'); colon != std::string::npos) {
    command.Object = text.substr(0, colon);
    text.erase(0, colon + 1);
  }
  command.Path = SplitPath(text);
  return command;
}

struct PathEnd {
  const Field* Member = nullptr;            // none: not known until the view-model exists
  const std::type_info* Context = nullptr;  // the class of the view-models that it holds
};

// Follows a path through the classes, as far as they are known.
PathEnd CheckPath(const std::vector<std::string>& path, const BindingScope& scope) {
  auto& components = scope.Components;
  PathEnd end{.Context = scope.Context};
  for (size_t i = 0; i < path.size(); i++) {
    auto& step = path[i];
    if (end.Member && end.Member->Kind == FieldKind::Collection && std::isdigit(static_cast<unsigned char>(step[0]))) {
      end.Member = nullptr;  // an item, of the same class
      continue;
    }
    if (i > 0 && !end.Context)
      throw std::runtime_error(fmt::format("'{}' is no view-model and has no member '{}'", path[i - 1], step));
    // A member of the view-model hides a component of the same name, and only the first step can
    // name a component.
    auto member = end.Context ? Classes::FindField(*end.Context, step) : nullptr;
    auto component = i > 0 || member ? components.end() : std::ranges::find(components, step, &ClassInfo::Name);
    if (component != components.end()) {
      end.Context = (*component)->Type;
      if (path.size() == 1) throw std::runtime_error(fmt::format("'{}' names no field of the component", step));
      continue;
    }
    if (!member) {
      // The view-model may turn out to be of a derived class, so a member found only there leaves
      // the path unchecked instead of failing.
      if (end.Context && !Classes::AnyDerivedHas(*end.Context, step))
        throw std::runtime_error(fmt::format("{} has no member '{}'", Classes::NameOf(*end.Context), step));
      return {};
    }
    end = {member, member->Access->ContextClass};
  }
  return end;
}

void CheckCommand(const CommandPlan::Command& command, const Field& event, const BindingScope& scope) {
  auto method = CheckPath(command.Path, scope).Member;
  if (!method) return;
  if (method->Kind != FieldKind::Method) throw std::runtime_error(fmt::format("'{}' is no method", method->Name));
  if (command.Constant && method->Access->Values)
    method->Access->Values->Read(method->Access->Values->Make().get(), *command.Constant);
  // Events of type void or Pointer bring no value to pass on, so a method that takes a number
  // needs a constant such as "(3)" there.
  bool getsValue = command.Constant || (event.Type != typeid(void) && event.Type != typeid(Pointer));
  if (!getsValue && method->Type != typeid(void) && method->Type != typeid(SceneObject) && method->Type != event.Type)
    throw std::runtime_error(fmt::format("'{}' needs a value", method->Name));
}

}  // namespace

BindingPlan BindingScope::ReadBinding(const Field& target, const std::string& text) const {
  if (!target.Access->Assign && !target.Access->CallTyped && target.Kind != FieldKind::Dictionary)
    throw std::runtime_error("it cannot follow a view-model");
  BindingPlan plan{.Target = &target, .Source = ReadBoundValue(text)};
  // SetActive must be followed while the object is inactive, or its binding could not turn the
  // object on again.
  plan.IsAlways = target.Name == "SetActive" || target.Type == typeid(ListItems) ||
                  target.Type == typeid(std::shared_ptr<engine::Context>);
  for (auto& piece : plan.Source.Pieces) {
    if (piece.Path.empty()) continue;
    auto [member, held] = CheckPath(piece.Path, *this);
    plan.Holds = held;
    if (member && member->Kind == FieldKind::Method)
      throw std::runtime_error(fmt::format("'{}' is a method and has no value", member->Name));
    auto values = member ? member->Access->Values : nullptr;
    if (!values || piece.Comparison.empty()) continue;
    // Reading and writing back turns the constant from text into the form that the member's type
    // writes. If the member is unknown, it stays the trimmed text.
    auto constant = values->Make();
    values->Read(constant.get(), piece.Constant);
    piece.Constant = values->Write(constant.get());
  }
  return plan;
}

std::vector<CommandPlan::Command> BindingScope::ReadCommands(const Field& event, const std::string& text) const {
  std::vector<CommandPlan::Command> commands;
  std::istringstream parts(text);
  for (std::string part; std::getline(parts, part, ';');) {
    auto& command = commands.emplace_back(ReadCommand(part));
    // The scope describes only this object, so a command for another, named object is not checked
    // here.
    if (command.Object.empty()) CheckCommand(command, event, *this);
  }
  return commands;
}

}  // namespace engine
