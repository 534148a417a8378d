#pragma once

// A designer's sheet of one outfit of mice, by the addresses of its meshes and materials. What mice really wear stands
// in their SkinDefinitionCollection.
class WorkerSkinInfoObject : public Component {
 public:
  std::string HatMesh, HatMaterial;
  std::string ChestMesh, ChestMaterial;
  std::string TailMesh, TailMaterial;
  std::string ClothMaterial;
  float EarSize = 1, TailSize = 1;
};
