/*
 * Holds the registry of classes and their fields, which the static objects of FIELDS lines fill
 * through Classes::Add. Lookups walk a class and its bases through the compiler's type
 * information, and keep the answers by type address. Since those answers are never renewed, a
 * class and its bases must be registered before the first query about its fields.
 */
#include <cxxabi.h>

namespace engine {
namespace {

struct Known {
  std::unordered_map<std::type_index, ClassInfo> ByType;
  std::unordered_map<std::string, const ClassInfo*> ByName;
  // Caches earlier answers. Keyed by address, which is faster than by name; a class with two addresses is just cached
  // twice.
  std::unordered_map<const std::type_info*, std::vector<Field>> AllFields;
  std::unordered_map<const std::type_info*, std::vector<const std::type_info*>> Lineages;
};
// Created at first use, because static objects in other source files may register before this
// file's own are initialised. It is never destroyed, so it also outlasts them at exit.
Known& TheKnown() {
  static auto& known = *new Known();
  return known;
}

// Calls visit(base, offset) for the class itself, then for its bases.
template <class F>
void VisitBases(const std::type_info& type, std::ptrdiff_t offset, F& visit) {
  visit(type, offset);
  // This kind of type has a single base at offset 0, so the offset passes through unchanged.
  if (auto single = dynamic_cast<const abi::__si_class_type_info*>(&type))
    VisitBases(*single->__base_type, offset, visit);
  if (auto several = dynamic_cast<const abi::__vmi_class_type_info*>(&type))
    for (unsigned i = 0; i < several->__base_count; i++) {
      auto& base = several->__base_info[i];
      // A virtual base has no fixed offset: its place depends on the complete object. Its fields
      // are therefore not found.
      if (!(base.__offset_flags & abi::__base_class_type_info::__virtual_mask))
        VisitBases(*base.__base_type, offset + base.__offset(), visit);
    }
}

}  // namespace

void Field::Write(void* object, const Json& value) const {
  if (!Access->Write) throw std::runtime_error(fmt::format("{}.{} takes no value", ClassName, Name));
  try {
    Access->Write(In(object), value);
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("{}.{}: {}", ClassName, Name, error.what()));
  }
}

void Classes::Add(ClassInfo info) {
  // Drops the namespace. Without a colon, rfind gives npos, and adding 1 wraps to 0, which keeps
  // the whole name.
  info.Name = info.Name.substr(info.Name.rfind(':') + 1);
  auto& known = TheKnown();
  auto& added = known.ByType[*info.Type] = std::move(info);
  // Must follow the move into the map, since the pointer goes to the stored name. Entries of an
  // unordered_map stay in place as it grows, so this pointer and the one in ByName stay valid.
  for (auto& field : added.Fields) field.ClassName = added.Name.c_str();
  if ((added.IsNamed || added.MakeTimelinePart) && !known.ByName.emplace(added.Name, &added).second) {
    fmt::print(stderr, "Two classes are named {}\n", added.Name);
    std::abort();
  }
}

const ClassInfo* Classes::Find(const std::string& name) {
  auto place = TheKnown().ByName.find(name);
  return place == TheKnown().ByName.end() ? nullptr : place->second;
}

const std::vector<Field>& Classes::FieldsOf(const std::type_info& type) {
  auto& known = TheKnown();
  if (auto place = known.AllFields.find(&type); place != known.AllFields.end()) return place->second;
  std::vector<Field> fields;
  auto visit = [&](const std::type_info& base, std::ptrdiff_t offset) {
    auto info = known.ByType.find(base);
    // An unregistered class adds no fields, but its bases are still visited.
    if (info == known.ByType.end()) return;
    for (auto field : info->second.Fields) {
      // The class itself is visited before its bases, so its field hides one of the same name in a
      // base.
      if (std::ranges::find(fields, field.Name, &Field::Name) != fields.end()) continue;
      field.Offset = offset;
      fields.push_back(field);
    }
  };
  VisitBases(type, 0, visit);
  return known.AllFields[&type] = std::move(fields);
}

const Field* Classes::FindField(const std::type_info& type, std::string_view name) {
  auto& fields = FieldsOf(type);
  auto field = std::ranges::find(fields, name, &Field::Name);
  return field == fields.end() ? nullptr : &*field;
}

bool Classes::AnyDerivedHas(const std::type_info& base, std::string_view field) {
  // Goes through ByName, so records, which are not entered there, are not considered.
  return std::ranges::any_of(TheKnown().ByName, [&](auto& known) {
    auto& type = *known.second->Type;
    return IsA(type, base) && FindField(type, field);
  });
}

std::string Classes::NameOf(const std::type_info& type) {
  auto known = TheKnown().ByType.find(type);
  return known == TheKnown().ByType.end() ? type.name() : known->second.Name;
}

bool Classes::IsA(const std::type_info& type, const std::type_info& base) {
  auto& lineage = TheKnown().Lineages[&type];
  auto visit = [&](const std::type_info& visited, std::ptrdiff_t) { lineage.push_back(&visited); };
  // A finished lineage holds at least the class itself, so an empty one has not been filled yet.
  if (lineage.empty()) VisitBases(type, 0, visit);
  // Compares the types, not their addresses, as one class may have two.
  return std::ranges::any_of(lineage, [&](auto known) { return *known == base; });
}

}  // namespace engine
