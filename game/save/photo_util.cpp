/*
 * Captures the screen and keeps photos in a folder for each player. A photo is a file of raw RGB
 * bytes, with its width and height in a second file beside it. Saving drops the alpha channel, and
 * loading puts an opaque one back, with the file work and conversion done on a worker. Failures
 * while saving or deleting are reported and swallowed; a failed load gives an empty picture.
 */
#include "game/save/photo_util.h"

#include "game/foundation/crash_log.h"
#include "game/foundation/text_util.h"
#include "game/server/backend_manager.h"

namespace {

const std::string RawFileNamePrefix = "Raw_", RawFileExtension = ".bytes", MetaFileExtension = ".meta";
constexpr int MaxSide = 16384;

struct PhotoFile {
  std::string Pixels;
  int Width = 0, Height = 0;
};

// Failures are reported, never thrown at the caller.
template <class F>
bool Succeeds(F work) {
  try {
    work();
    return true;
  } catch (const std::exception& error) {
    CrashLog::LogCrashReportException(error);
    return false;
  }
}

std::string SizeText(int width, int height) {
  std::string text;
  // Each side takes four bytes, highest first: 1080 is written as 00 00 04 38. ReadSide relies on
  // this order.
  for (int side : {width, height})
    for (int shift = 24; shift >= 0; shift -= 8) text += static_cast<char>(side >> shift);
  return text;
}

int ReadSide(const std::string& text, int offset) {
  uint32_t side = 0;
  // Without the cast to an unsigned byte, a value from 80 hex up could be sign-extended and
  // overwrite the higher bits. The caller makes sure that four bytes follow the offset.
  for (int i = 0; i < 4; i++) side = side << 8 | static_cast<uint8_t>(text[offset + i]);
  return static_cast<int>(side);
}

PhotoFile ReadPhoto(const std::filesystem::path& path) {
  auto pixels = Files::Read(path);
  if (!pixels) throw std::runtime_error("NullReference:LoadPhoto:loadedBytes");
  PhotoFile photo{std::move(*pixels)};
  auto size = Files::Read(path.string() + MetaFileExtension);
  // A missing or short size file is no error: both sides stay 0, and Load then tries the size of
  // this device.
  if (size && size->size() >= 8) {
    photo.Width = ReadSide(*size, 0);
    photo.Height = ReadSide(*size, 4);
  }
  return photo;
}

Picture MakePicture(const PhotoFile& photo) {
  auto isSide = [](int side) { return side > 0 && side <= MaxSide; };
  // The sides are checked before they are multiplied, so a damaged size cannot lead to a huge
  // allocation. A photo of 100 x 50 needs at least 15000 bytes; bytes beyond that are ignored.
  size_t pixelCount = isSide(photo.Width) && isSide(photo.Height) ? size_t(photo.Width) * photo.Height : 0;
  if (pixelCount == 0 || pixelCount * 3 > photo.Pixels.size())
    throw std::runtime_error(
        fmt::format("A photo of {} bytes cannot measure {} x {}", photo.Pixels.size(), photo.Width, photo.Height));
  // Filling with FF makes each pixel opaque, since the loop copies only three of its four bytes:
  // pixel 2 goes from bytes 6-8 to bytes 8-10.
  std::string rgba(pixelCount * 4, '\xFF');
  for (size_t i = 0; i < pixelCount; i++) std::copy_n(&photo.Pixels[i * 3], 3, &rgba[i * 4]);
  return Picture(photo.Width, photo.Height, std::move(rgba));
}

Task<Picture> Load(std::filesystem::path path) {
  if (!std::filesystem::is_regular_file(path)) {
    Log::Error("Photo file not found at path({})!", path.string());
    co_return Picture();
  }
  try {
    PhotoFile photo = co_await OnWorker([path] { return ReadPhoto(path); });
    if (photo.Width == 0 || photo.Height == 0) {
      // A photo without its size can only be one of this device.
      photo.Width = photo.Height = PhotoUtil::PhotoSize();
      // The photo is taken for a square as wide as the screen, and the length must match exactly:
      // 1080 x 1080 needs 3499200 bytes.
      if (photo.Pixels.size() != size_t(photo.Width) * photo.Height * 3) {
        Log::Warning("Size of photo file({}) is different with the current device!", path.string());
        co_return Picture();
      }
    }
    co_return co_await OnWorker([photo = std::move(photo)] { return MakePicture(photo); });
  } catch (const std::exception& error) {
    CrashLog::LogCrashReportException(error);
    co_return Picture();
  }
}

}  // namespace

int PhotoUtil::PhotoSize() { return static_cast<int>(Screen::Size().x); }

Picture PhotoUtil::CaptureScreen() { return Screen::Capture(); }

Picture PhotoUtil::CaptureScreen(Rect part) {
  vec2 screen = Screen::Size();
  // The corner stays at least one pixel inside the screen, so the size below always has a valid
  // range. On a screen 1080 wide, X 1070 with width 100 is cut to 10, while X -20 moves to 0 and
  // keeps its width of 100.
  vec2 low = glm::clamp(vec2(part.X, part.Y), vec2(0), screen - 1.f);
  vec2 size = glm::clamp(vec2(part.Width, part.Height), vec2(1), screen - low);
  return Screen::Capture({low.x, low.y, size.x, size.y});
}

bool PhotoUtil::SavePhotoTexture(const Picture& photo, int photoIndex) {
  std::filesystem::path path;
  // Building the path can throw, for instance on an unusable user id, so it runs inside Succeeds
  // and the caller just gets false.
  return Succeeds([&] { path = PhotoRawDataPath(photoIndex); }) && SavePhoto(photo, path);
}

bool PhotoUtil::SavePhoto(const Picture& photo, const std::filesystem::path& path) {
  if (!photo) {
    Log::Error("Photo texture is null!");
    return false;
  }
  std::string rgba = photo.Pixels(), rgb;
  rgb.reserve(rgba.size() / 4 * 3);
  // Steps over RGBA pixels and keeps the first three bytes of each, so transparency is lost in the
  // file.
  for (size_t i = 0; i < rgba.size(); i += 4) rgb.append(rgba, i, 3);
  if (rgb.empty()) {
    Log::Error("Photo texture bytes is null or empty!");
    return false;
  }
  // Only this write decides the result.
  if (!Succeeds([&] { Files::Write(path, rgb); })) return false;
  // Without its size, the photo can still be read on this device.
  Succeeds([&] { Files::Write(path.string() + MetaFileExtension, SizeText(photo.Width(), photo.Height())); });
  Log::Info("Photo saved at {}.", path.string());
  return true;
}

Answer<Picture> PhotoUtil::LoadPhotoTexture(int photoIndex) {
  std::filesystem::path path;
  return Succeeds([&] { path = PhotoRawDataPath(photoIndex); }) ? LoadPhoto(path) : Given(Picture());
}

Answer<Picture> PhotoUtil::LoadPhoto(std::filesystem::path path) { return Begin(Load(std::move(path))); }

void PhotoUtil::DeletePhotoTexture(int photoIndex) {
  Succeeds([&] {
    auto path = PhotoRawDataPath(photoIndex);
    // Removing a file that does not exist is no error, so a photo without a size file is deleted
    // the same way.
    std::filesystem::remove(path);
    std::filesystem::remove(path.string() + MetaFileExtension);
  });
}

void PhotoUtil::DeleteAllPhotoRawData() {
  Succeeds([&] {
    // PlayerFolder creates the folder if needed, so the iterator also works for a player who has
    // none yet.
    for (auto& file : std::filesystem::directory_iterator(PlayerFolder(BackendManager::UID()))) {
      auto name = file.path().filename().string();
      if (name.starts_with(RawFileNamePrefix) && name.ends_with(RawFileExtension)) std::filesystem::remove(file);
    }
  });
}

std::filesystem::path PhotoUtil::PlayerFolder(const std::string& userId) {
  // The id becomes part of a path, so it is checked before any folder is created. Callers have to
  // expect the exception.
  if (!TextUtil::IsPlainName(userId))
    throw std::invalid_argument(fmt::format("\"{}\" is no user id that can name a folder", userId));
  auto folder = std::filesystem::path(Files::Folder()) / userId;
  std::filesystem::create_directories(folder);
  return folder;
}

void PhotoUtil::DeletePlayerFolder(const std::string& userId) {
  // An unusable id throws inside PlayerFolder, before anything is removed.
  Succeeds([&] { std::filesystem::remove_all(PlayerFolder(userId)); });
}

std::filesystem::path PhotoUtil::PhotoRawDataPath(int photoIndex) {
  // Photo 3 becomes "Raw_3.bytes", with its size in "Raw_3.bytes.meta". DeleteAllPhotoRawData
  // recognizes photos by this prefix and extension, so they must change together.
  return PlayerFolder(BackendManager::UID()) / fmt::format("{}{}{}", RawFileNamePrefix, photoIndex, RawFileExtension);
}
