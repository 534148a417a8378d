/*
 * Checks what Device keeps in its folder and across a second Program::Start, and which addresses
 * it opens.
 */
#include "services/faults.h"

#include <gtest/gtest.h>

TEST(Device, KeepsWhatAPhoneWouldShare) {
  auto folder = testing::TempDir() + "device";
  // Files of an earlier run would change the names and the permission found below.
  std::filesystem::remove_all(folder);
  Program::Start(folder, folder);
  auto id = Device::Id();
  EXPECT_EQ(id.size(), 32);
  EXPECT_EQ(Device::Language(), "en");

  // Only the last part of the name is used, so the picture lands in the gallery folder.
  EXPECT_TRUE(Device::SaveToGallery(Picture(2, 3), "../../Photo").Wait());
  EXPECT_EQ(Picture::Decode(*Files::Read(folder + "/gallery/Photo.png")).Height(), 3);
  EXPECT_TRUE(Device::Share({}, "Come in!").Wait());
  EXPECT_EQ(Device::Clipboard(), "Come in!");
  auto shares = [](int height) { return Device::Share(Picture(1, height), "").Wait(); };
  auto heightOf = [&](const char* shared) { return Picture::Decode(*Files::Read(folder + shared)).Height(); };
  // The height marks each picture. With Image_2 gone, the fourth share must overwrite neither
  // Image nor Image_3.
  for (int height : {1, 2, 3}) EXPECT_TRUE(shares(height));
  std::filesystem::remove(folder + "/shared/Image_2.png");

  EXPECT_FALSE(Device::Has("camera"));
  Faults::Fail("Device.Ask", "DeniedForGood");
  EXPECT_EQ(Device::Ask("camera").Wait(), Permission::DeniedForGood);
  Faults::Clear();
  EXPECT_EQ(Device::Ask("camera").Wait(), Permission::Granted);

  Program::Start(folder, folder);
  EXPECT_TRUE(Device::Has("camera"));
  EXPECT_EQ(Device::Id(), id);
  EXPECT_TRUE(shares(4));
  EXPECT_EQ(heightOf("/shared/Image.png"), 1);
  EXPECT_EQ(heightOf("/shared/Image_3.png"), 3);
  Program::End();
}

TEST(Device, OpensWebPagesOnly) {
  std::vector<std::string> opened;
  Listener listener;
  listener.Listen(Log::OnWritten, [&](LogLevel level, const std::string& text) {
    if (level == LogLevel::Info) opened.push_back(text);
  });
  // The scheme may be in capitals; the other four are not web pages with a host and leave no line
  // at this level.
  for (auto url : {"HTTPS://a.b/?c=$(d)", "file:///etc/passwd", "--help", "http:/a", "javascript:1"})
    Device::OpenUrl(url);
  EXPECT_EQ(opened, std::vector<std::string>{"[Device] Opens HTTPS://a.b/?c=$(d)"});
}
