/*
 * Makes pictures from raw bytes, PNG or JPEG files and sprite tags, and gives them back as pixels,
 * PNG files or scaled cuttings. Pixels are kept with the bottom row first while SDL's surfaces
 * begin at the top, so rows are turned over on the way in and on the way out. A sprite holds only
 * its description and is drawn anew whenever its pixels are asked for.
 */
#include <SDL_image.h>

#include "engine/assets/asset_tag.h"
#include "engine/device/pixels.h"
#include "engine/view/memory_target.h"
#include "engine/view/painter.h"

namespace engine {
namespace {
struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

Asset ReadSprite(const FileElement& tag) {
  auto data = std::make_shared<PictureData>();
  ReadRecord(tag, &data->Sprite.emplace(), typeid(SpriteData));
  return Picture(data);
}
ASSET_TAG("sprite", Picture, ReadSprite)

std::string Draw(const Picture& sprite) {
  // The bytes returned have to form a square of SpriteSize, because Width and Height report that
  // size and Cut steps through the rows by it.
  constexpr int size = PictureData::SpriteSize, fineness = 2;
  MemoryTarget target;
  target.Begin(size * fineness, size * fineness);
  Painter painter(target, glm::scale(glm::mat4(1), vec3(fineness)), {0, 0, size, size});
  painter.Show(sprite, painter.Area, {});
  return target.Take(fineness).Pixels();
}
}  // namespace

FIELDS(SpriteData, Shape, Color, Glyph, Radius, Line, Width, Lip, Shadow, Shine)

Picture::Picture(int width, int height, std::string rgba) {
  // A negative side counts as 0. An empty size leaves the picture as none, before the number of
  // bytes is checked.
  size_t size = static_cast<size_t>(std::max(width, 0)) * std::max(height, 0) * 4;
  if (size == 0) return;
  if (rgba.empty()) rgba.resize(size);
  if (rgba.size() != size)
    throw std::invalid_argument(fmt::format("{} bytes make no picture of {} x {}", rgba.size(), width, height));
  _data = std::make_shared<PictureData>();
  _data->Width = width;
  _data->Height = height;
  _data->Pixels = std::move(rgba);
}

Picture Picture::Decode(const std::string& file) {
  auto bytes = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
  if (!bytes) return {};
  // Both tests put the stream back where it was, so loading starts at the first byte. The 0 leaves
  // the stream open, and it is closed below whether or not loading worked.
  Surface read(IMG_isPNG(bytes) || IMG_isJPG(bytes) ? IMG_Load_RW(bytes, 0) : nullptr);
  SDL_RWclose(bytes);
  Surface surface(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
  if (!surface) return {};
  std::string pixels;
  pixels.reserve(static_cast<size_t>(surface->w) * surface->h * 4);
  // Rows are copied one by one, since the pitch of a surface may be wider than its pixels.
  for (int y = surface->h - 1; y >= 0; y--)
    pixels.append(static_cast<const char*>(surface->pixels) + y * surface->pitch, surface->w * 4);
  return Picture(surface->w, surface->h, std::move(pixels));
}

std::string Picture::Png() const {
  if (!_data) return "";
  auto pixels = Pixels::TurnOver(Pixels(), Width());
  // The surface borrows these pixels without copying them, so they must outlive it.
  Surface surface(
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), Width(), Height(), 32, Width() * 4, SDL_PIXELFORMAT_RGBA32));
  std::string png(pixels.size() + 4096, '\0');  // larger than the result can be
  auto file = SDL_RWFromMem(png.data(), static_cast<int>(png.size()));
  bool isWritten = surface && IMG_SavePNG_RW(surface.get(), file, 0) == 0;
  // The position in the stream is the length of the PNG, and can be read only before the stream is
  // closed.
  png.resize(isWritten ? SDL_RWtell(file) : 0);
  SDL_RWclose(file);
  if (!isWritten) throw std::runtime_error(fmt::format("cannot write a PNG: {}", SDL_GetError()));
  return png;
}

std::string Picture::Pixels() const { return !_data ? "" : _data->Sprite ? Draw(*this) : _data->Pixels; }
int Picture::Width() const { return !_data ? 0 : _data->Sprite ? PictureData::SpriteSize : _data->Width; }
int Picture::Height() const { return !_data ? 0 : _data->Sprite ? PictureData::SpriteSize : _data->Height; }

Picture Picture::Cut(Rect part, int width, int height) const {
  if (!_data || width <= 0 || height <= 0) return {};
  // Keeps a drawn sprite alive for the reference below. Plain pixels are scaled without a copy.
  auto drawn = _data->Sprite ? Draw(*this) : "";
  auto& pixels = _data->Sprite ? drawn : _data->Pixels;
  return Picture(width, height, Pixels::Scale(pixels, Width(), Height(), part, width, height));
}

}  // namespace engine
