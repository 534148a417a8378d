/*
 * Writes a small content folder, starts the program on it and checks how assets are found, read
 * and loaded. Assets::Get answers at once and gives an empty result where the type or the data is
 * wrong, while Assets::Load needs a frame and ends in success or failure. The last test starts on
 * the real content and reads its assets.
 */
#include "services/faults.h"

#include <gtest/gtest.h>

namespace {

struct AssetsTest : testing::Test {
  std::string Folder = testing::TempDir() + "assets";
  AssetsTest() {
    // The folder outlives a test, so what an earlier one left is cleared first.
    std::filesystem::remove_all(Folder);
    for (auto folder : {"/looks", "/tables"}) std::filesystem::create_directories(Folder + folder);
    Files::Write(Folder + "/looks/a.xml",
                 "<assets labels='Look PERSISTENT'>\n"
                 "  <material name='Gold' color='Honey' _FillAmount='2'/>\n"
                 "  <material name='Logo/1' labels='Logo' color='Missing'/>\n"
                 "  <color name='Honey' value='#FFCC00'/>\n"
                 "  <template name='Set'><material name='$(Metal)Cup'/><material name='$(Metal)Ring'/></template>\n"
                 "  <use template='Set' with='Metal=Tin'/>\n"
                 "</assets>");
    Files::Write(Folder + "/tables/Shop.json", "[1]");
    Program::Start(Folder, Folder);
  }
  ~AssetsTest() { Program::End(); }

  static std::string Names(const std::vector<std::string>& keys, bool isAnyEnough = false) {
    std::string names;
    for (auto& asset : Assets::Find(keys, isAnyEnough)) names += asset.Type + ":" + asset.Address + " ";
    return names;
  }
};

}  // namespace

TEST_F(AssetsTest, AreFoundByNameAndLabel) {
  // The use element fills Metal with Tin, so '$(Metal)Cup' becomes TinCup; the materials get the
  // label Look from the root element.
  EXPECT_EQ(Names({"Look"}), "Material:Gold Material:Logo/1 Material:TinCup Material:TinRing ");
  EXPECT_EQ(Names({"Look", "Logo"}), "Material:Logo/1 ");
  // With isAnyEnough one matching name or label will do; without it an asset must match them all,
  // as Logo/1 does above.
  EXPECT_EQ(Names({"Gold", "DataTable"}, true), "Material:Gold TextFile:Shop ");
  EXPECT_EQ(Assets::Get<TextFile>("Shop").Text(), "[1]");
  // CC is 204, and 204 / 255 gives 0.8 for green.
  EXPECT_EQ(Assets::Get<Material>("Gold").Color, (Rgba{1, 0.8f, 0, 1}));
  EXPECT_FALSE(Assets::Get<TextFile>("Gold"));
}

TEST_F(AssetsTest, ErrorsNameFileAndLine) {
  std::string told;
  Listener listener;
  listener.Listen(Log::OnWritten, [&](LogLevel, const std::string& text) { told = text; });
  EXPECT_FALSE(Assets::Get<Material>("Logo/1"));
  // Logo/1 stands on the third line of a.xml and names a color that does not exist.
  EXPECT_NE(told.find("looks/a.xml:3: Logo/1"), std::string::npos) << told;
}

TEST_F(AssetsTest, ALoadTakesAFrameAndMayFail) {
  auto shop = Assets::Load<TextFile>("Shop"), none = Assets::Load<TextFile>("None");
  EXPECT_FALSE(shop.IsDone());
  Program::Step(0.1);
  EXPECT_EQ(shop.Get().Name(), "Shop");
  EXPECT_TRUE(none.HasFailed());
  EXPECT_EQ(std::get<TextFile>(Assets::LoadAny("Shop").Wait()).Text(), "[1]");

  // Makes the next load fail although the file is there and was read a moment ago.
  Faults::Fail("Assets.Load");
  EXPECT_THROW(Assets::Load<TextFile>("Shop").Wait(), std::runtime_error);
}

// All assets except object files, which need the game's own tags.
TEST(Content, EveryAssetCanBeRead) {
  auto folder = testing::TempDir() + "every_asset";
  std::vector<std::string> errors;
  Listener listener;
  listener.Listen(Log::OnWritten, [&](LogLevel level, const std::string& text) {
    if (level == LogLevel::Error) errors.push_back(text);
  });
  Program::Start(CONTENT_FOLDER, folder);
  for (auto& asset : Assets::Find({}))
    if (asset.Type != "Scene" && asset.Type != "Template")
      Log::Guard(asset.Address, [&] { Assets::LoadAny(asset.Address).Wait(); });
  EXPECT_EQ(errors, std::vector<std::string>());
  Program::End();
}
