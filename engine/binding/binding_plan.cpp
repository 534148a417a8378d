#include "engine/binding/binding_plan.h"

namespace engine {
namespace {

std::string Trimmed(const std::string& text) {
  auto from = text.find_first_not_of(" \t\n");
  return from == std::string::npos ? "" : text.substr(from, text.find_last_not_of(" \t\n") + 1 - from);
}

std::vector<std::string> SplitPath(const std::string& path) {
  std::vector<std::string> steps;
  std::istringstream text(path);
  for (std::string step; std::getline(text, step, '.');) {
    auto isNameLetter = [](unsigned char letter) { return std::isalnum(letter) || letter == '_'; };
    if (step.empty() || !std::ranges::all_of(step, isNameLetter))
      throw std::runtime_error(fmt::format("'{}' is no path", path));
    steps.push_back(step);
  }
  if (steps.empty() || path.ends_with('.')) throw std::runtime_error(fmt::format("'{}' is no path", path));
  return steps;
}

BoundValue::Piece ReadPiece(std::string text) {
  BoundValue::Piece piece;
  text = Trimmed(text);
  if (text.starts_with('!')) piece.IsNegated = true, text.erase(0, 1);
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

}  // namespace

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

std::vector<CommandPlan::Command> ReadCommands(const std::string& text) {
  std::vector<CommandPlan::Command> commands;
  std::istringstream parts(text);
  for (std::string part; std::getline(parts, part, ';');) {
    auto& command = commands.emplace_back();
    part = Trimmed(part);
    if (auto open = part.find('('); open != std::string::npos) {
      if (!part.ends_with(')')) throw std::runtime_error(fmt::format("'{}' does not close its bracket", part));
      command.Constant = Trimmed(part.substr(open + 1, part.size() - open - 2));
      part.resize(open);
    }
    if (auto colon = part.find(':'); colon != std::string::npos) {
      command.Object = part.substr(0, colon);
      part.erase(0, colon + 1);
    }
    command.Path = SplitPath(part);
  }
  return commands;
}

PathEnd CheckPath(const std::vector<std::string>& path, const std::type_info* context,
                  const std::vector<const ClassInfo*>& components) {
  PathEnd end{.Context = context};
  for (size_t i = 0; i < path.size(); i++) {
    auto& step = path[i];
    if (end.Member && end.Member->Kind == FieldKind::Collection && std::isdigit(static_cast<unsigned char>(step[0]))) {
      end.Member = nullptr;  // an item, of the same class
      continue;
    }
    if (i > 0 && !end.Context)
      throw std::runtime_error(fmt::format("'{}' is no view-model and has no member '{}'", path[i - 1], step));
    auto member = end.Context ? Classes::FindField(*end.Context, step) : nullptr;
    auto component = i > 0 || member ? components.end() : std::ranges::find(components, step, &ClassInfo::Name);
    if (component != components.end()) {
      end.Context = (*component)->Type;
      if (path.size() == 1) throw std::runtime_error(fmt::format("'{}' names no field of the component", step));
      continue;
    }
    if (!member) {
      if (end.Context && !Classes::AnyDerivedHas(*end.Context, step))
        throw std::runtime_error(fmt::format("{} has no member '{}'", Classes::NameOf(*end.Context), step));
      return {};
    }
    end = {member, member->Access->ContextClass};
  }
  return end;
}

}  // namespace engine
