#pragma once

// What a skin puts into all slots with this name. The kind of slot determines what the addresses refer to.
struct SkinPart {
  std::string PartName;
  std::vector<std::string> Addresses;  // a mesh, a template, or one or more materials
};

// One look of an object. The one with the id 0 is its original look.
struct SkinDefinition {
  int Id = 0;
  std::string Description;
  std::vector<SkinPart> SkinParts;
  float EarSize = 1, TailSize = 1;  // of mice

  bool HasPart(const std::string& partName) const;
};

// All looks of one kind of object, defined in content/models/skins_*.xml, which the models `use`.
class SkinDefinitionCollection : public Component {
 public:
  std::vector<SkinDefinition> SkinDefinitions;

  const SkinDefinition* Find(int id) const;  // or null
};
