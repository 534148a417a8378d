#pragma once

// Describes one outfit of mice for designers, by the addresses of its meshes and materials. What mice actually wear is
// in their SkinDefinitionCollection.
class WorkerSkinInfoObject : public Component {
 public:
  std::string HatMesh, HatMaterial;
  std::string ChestMesh, ChestMaterial;
  std::string TailMesh, TailMaterial;
  std::string ClothMaterial;
  float EarSize = 1, TailSize = 1;
};
