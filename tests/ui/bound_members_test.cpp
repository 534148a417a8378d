#include <gtest/gtest.h>

#include "engine/scene/object_tree.h"
#include "tests/test_game.h"
#include "tests/ui/unbound_members.h"

namespace {

using Member = std::pair<std::string, std::string>;  // the class that lists it, its name

// Only those of the game's sources, as tests have view-models too.
std::vector<const ClassInfo*> ViewModelClasses(const std::string& sources) {
  const std::string begin = "\nFIELDS(";
  std::vector<const ClassInfo*> classes;
  for (auto& [path, time] : Files::List(sources, ".cpp")) {
    auto text = Files::Read(path).value();
    for (auto at = text.find(begin); at != std::string::npos; at = text.find(begin, at)) {
      at += begin.size();
      auto info = Classes::Find(text.substr(at, text.find_first_of(",)", at) - at));
      if (info && Classes::IsA(*info->Type, typeid(Context))) classes.push_back(info);
    }
  }
  return classes;
}

// Collects the members that layouts bind and call, wherever the class of the view-model is known.
class UsedMembers {
 public:
  std::set<Member> Found;

  explicit UsedMembers(std::vector<const ClassInfo*> classes) : _classes(std::move(classes)) {}

  void Read(const ObjectPlan& plan, const std::type_info* above = nullptr) {
    if (!_read.emplace(&plan, above).second) return;
    const BindingPlans none;
    auto& bindings = plan.Bindings ? *plan.Bindings : none;
    auto own = plan.ContextClass ? plan.ContextClass : above;
    for (auto& binding : bindings.Fields)
      if (binding.IsFromAbove) own = Follow(binding.Source, above);

    auto items = own;
    for (auto& binding : bindings.Fields) {
      if (binding.IsFromAbove) continue;
      auto held = Follow(binding.Source, own);
      if (binding.Target->Type == typeid(ListItems)) items = held;
    }
    for (auto& event : bindings.Events)
      for (auto& command : event.Commands)
        if (command.Object.empty()) Follow(command.Path, own);

    for (auto& part : plan.Parts) ReadSettings(part.Values, items);
    for (auto& child : plan.Children) Read(child, own);
  }

 private:
  void ReadSettings(const FieldValues& settings, const std::type_info* items) {
    for (auto& [field, data] : settings.Values) {
      if (field->Name == "TemplateBy") Follow({*static_cast<const std::string*>(data.get())}, items);
      if (field->Type == typeid(std::vector<Template>))
        for (auto& cell : *static_cast<const std::vector<Template>*>(data.get())) Read(cell.Data()->Root, items);
    }
  }

  // Both return the class of the view-models at the end of the path.
  const std::type_info* Follow(const BoundValue& value, const std::type_info* context) {
    const std::type_info* held = nullptr;
    for (auto& piece : value.Pieces) held = Follow(piece.Path, context);
    return held;
  }
  const std::type_info* Follow(const std::vector<std::string>& path, const std::type_info* context) {
    for (auto& step : path)
      if (context && !std::isdigit(static_cast<unsigned char>(step[0]))) context = Use(*context, step);
    return context;
  }

  // The view-model may be one of a derived class.
  const std::type_info* Use(const std::type_info& context, const std::string& name) {
    const std::type_info* held = nullptr;
    for (auto info : _classes) {
      auto field = Classes::IsA(*info->Type, context) ? Classes::FindField(*info->Type, name) : nullptr;
      if (!field) continue;
      Found.emplace(field->ClassName, name);
      held = field->Access->ContextClass;
    }
    return held;
  }

  std::vector<const ClassInfo*> _classes;
  std::set<std::pair<const ObjectPlan*, const std::type_info*>> _read;
};

TEST(BoundMembersTest, EachMemberOfAViewModelIsUsedByALayout) {
  TestGame game;
  game.Boot();
  auto classes = ViewModelClasses(game.Content + "/../game");
  ASSERT_FALSE(classes.empty());
  UsedMembers used(classes);
  for (auto folder : {"windows", "models"})
    for (auto& path : ObjectFiles::PathsIn(folder))
      if (auto file = Assets::Get<Template>(ObjectFiles::AddressOf(path))) used.Read(file.Data()->Root);

  for (auto& [className, members, reason] : UnboundMembers::All())
    for (auto& name : ReadWords(members)) {
      auto info = Classes::Find(className);
      EXPECT_TRUE(info && Classes::FindField(*info->Type, name)) << className << " has no " << name << " to excuse";
      EXPECT_NE(reason, "") << className << "." << name;
      EXPECT_TRUE(used.Found.emplace(className, name).second) << className << "." << name << " needs no excuse";
    }

  for (auto info : classes) {
    std::string unused;
    for (auto& field : info->Fields)
      if (!used.Found.contains({info->Name, field.Name})) unused += " " + field.Name;
    if (!unused.empty()) ADD_FAILURE() << "No layout uses of " << info->Name << ":" << unused;
  }
}

}  // namespace
