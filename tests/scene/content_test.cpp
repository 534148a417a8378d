/*
 * Spawns each template and loads each scene in the content folder, to show that none of them
 * throws.
 */
#include <gtest/gtest.h>

namespace {

// Stands for the component that the game gives to windows.
struct TestWindow : Component {
  bool Escapable = false;
};
FIELDS(TestWindow, Escapable)
const bool s_hasTag = (Scenes::AddTag("window", {"Canvas", "Group", "ContextHolder", "TestWindow"}), true);

}  // namespace

TEST(Content, EveryObjectCanBeBuilt) {
  Program::Start(CONTENT_FOLDER, testing::TempDir() + "objects");
  // The try block is the loop's body, so an asset that throws is reported by its address and the
  // loop goes on.
  for (auto& asset : Assets::Find({})) try {
      if (asset.Type == "Template") ReadTemplate(asset.Address).Spawn();
      if (asset.Type != "Scene") continue;
      auto loaded = Scenes::Load(asset.Address);
      Program::Step(0.1);
      loaded.Get();
    } catch (const std::exception& error) {
      ADD_FAILURE() << asset.Address << ": " << error.what();
    }
  Program::Reset();
}
