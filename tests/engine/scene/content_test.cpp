#include <gtest/gtest.h>

#include "game/ui/ui_tags.h"

// The files of windows and models must refer only to things that exist.
TEST(Content, EveryTemplateCanBeRead) {
  Program::Start(CONTENT_FOLDER, testing::TempDir() + "objects", "gallery");
  AddUITags();
  for (auto& asset : Assets::Find({})) try {
      if (asset.Type == "Template") ReadTemplate(asset.Address);
    } catch (const std::exception& error) {
      ADD_FAILURE() << asset.Address << ": " << error.what();
    }
  Program::End();
}
