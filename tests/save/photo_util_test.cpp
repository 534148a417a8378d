#include "game/save/photo_util.h"

#include "services/game_server.h"
#include "tests/foundation/foundation_test.h"

namespace {

struct PhotoUtilTest : FoundationTest {
  std::filesystem::path Path = PhotoUtil::PlayerFolder("player-1") / "Raw_5.bytes";
  std::string MetaPath = Path.string() + ".meta";

  std::string Pixels = {'\x01', '\x02', '\x03', '\xFF', '\x11', '\x12', '\x13', '\xFF'};
  Picture Photo{2, 1, Pixels};
};

TEST_F(PhotoUtilTest, LoadsWhatWasSaved) {
  ASSERT_TRUE(PhotoUtil::SavePhoto(Photo, Path));
  EXPECT_EQ(Files::Read(Path), std::string("\x01\x02\x03\x11\x12\x13"));
  EXPECT_EQ(Files::Read(MetaPath), std::string("\0\0\0\x02\0\0\0\x01", 8));
  auto loaded = Finished(PhotoUtil::LoadPhoto(Path));
  EXPECT_EQ(loaded.Width(), 2);
  EXPECT_EQ(loaded.Height(), 1);
  EXPECT_EQ(loaded.Pixels(), Pixels);
}

TEST_F(PhotoUtilTest, RefusesImpossibleSizes) {
  PhotoUtil::SavePhoto(Photo, Path);
  std::string sizes[] = {
      {"\0\0\0\x03\0\0\0\x01", 8}, {"\xFF\xFF\xFF\xFF\0\0\0\x01", 8}, {"\x7F\xFF\xFF\xFF\x7F\xFF\xFF\xFF", 8}};
  for (auto& size : sizes) {
    Files::Write(MetaPath, size);
    EXPECT_FALSE(Finished(PhotoUtil::LoadPhoto(Path)));
  }
  EXPECT_FALSE(Finished(PhotoUtil::LoadPhoto(Folder / "Raw_6.bytes")));
}

TEST_F(PhotoUtilTest, PhotoWithoutSizeMustFitThisDevice) {
  int side = PhotoUtil::PhotoSize();
  Files::Write(MetaPath, "short");
  Files::Write(Path, std::string(side * side * 3, 'x'));
  EXPECT_EQ(Finished(PhotoUtil::LoadPhoto(Path)).Width(), side);
  Files::Write(Path, "another size");
  EXPECT_FALSE(Finished(PhotoUtil::LoadPhoto(Path)));
}

TEST_F(PhotoUtilTest, FoldersAreNamedByPlainIdsOnly) {
  for (auto id : {"", "..", "a/b", "a b"}) EXPECT_THROW(PhotoUtil::PlayerFolder(id), std::invalid_argument) << id;
}

TEST_F(PhotoUtilTest, EachPlayerHasTheirOwnPhotos) {
  GameServer::SetFolder(Folder / "server");
  EXPECT_FALSE(PhotoUtil::SavePhotoTexture(Photo, 1)) << "nobody is signed in";
  GameServer::SignInAsGuest().Wait();
  for (int index : {1, 2, 3}) EXPECT_TRUE(PhotoUtil::SavePhotoTexture(Photo, index));
  auto first = PhotoUtil::PhotoRawDataPath(1);
  EXPECT_TRUE(Finished(PhotoUtil::LoadPhotoTexture(1)));
  PhotoUtil::DeletePhotoTexture(3);
  PhotoUtil::DeletePhotoTexture(3);

  GameServer::SignOut().Wait();
  GameServer::ForgetGuest();
  GameServer::SignInAsGuest().Wait();
  EXPECT_NE(PhotoUtil::PhotoRawDataPath(1), first);
  PhotoUtil::SavePhotoTexture(Photo, 1);
  PhotoUtil::DeleteAllPhotoRawData();
  EXPECT_FALSE(Finished(PhotoUtil::LoadPhotoTexture(1)));
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(first.parent_path()), {}), 4);
}

}  // namespace
