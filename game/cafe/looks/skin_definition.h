#pragma once

// What a skin puts into the slots of one name. The kind of the slot tells what stands at the addresses.
struct SkinPart {
  std::string PartName;
  std::vector<std::string> Addresses;  // a mesh, a template, or one or more materials
};

// One look of a thing. That with the id 0 is the thing as it came.
struct SkinDefinition {
  int Id = 0;
  std::string Description;
  std::vector<SkinPart> SkinParts;
  float EarSize = 1, TailSize = 1;  // of mice

  bool HasPart(const std::string& partName) const;
};

// All looks of one kind of thing. They stand in content/models/skins_*.xml, which the models `use`.
class SkinDefinitionCollection : public Component {
 public:
  std::vector<SkinDefinition> SkinDefinitions;

  const SkinDefinition* Find(int id) const;  // or none
};
