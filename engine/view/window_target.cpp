/*
 * Gathers triangles into one batch and hands it to SDL when the texture or the clip changes or End
 * is called, which keeps the draw calls few. Begin has to come first in a frame, because Fill and
 * Clip turn y over with its size: callers count upwards, SDL downwards.
 */
#include "engine/view/window_target.h"

#include "engine/device/pixels.h"

namespace engine {

void WindowTarget::Begin(vec2 size) {
  _size = size;
  SDL_RenderSetClipRect(_renderer, nullptr);  // the last frame may have been smaller
  SDL_SetRenderDrawBlendMode(_renderer, SDL_BLENDMODE_BLEND);
}

void WindowTarget::End() {
  if (!_triangles.empty())
    SDL_RenderGeometry(_renderer, _texture, _corners.data(), static_cast<int>(_corners.size()), _triangles.data(),
                       static_cast<int>(_triangles.size()));
  _corners.clear();
  _triangles.clear();
}

void WindowTarget::Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) {
  auto texture = picture ? TextureOf(picture) : nullptr;
  // The waiting triangles belong to the old texture, so they are drawn before it is replaced.
  if (texture != _texture) End();
  _texture = texture;
  int first = static_cast<int>(_corners.size());
  for (auto& corner : corners) {
    auto& colour = corner.Colour;
    _corners.push_back({{corner.Place.x, _size.y - corner.Place.y},
                        {colour.R, colour.G, colour.B, colour.A},
                        {corner.OnPicture.x, 1 - corner.OnPicture.y}});
  }
  // Indices count from the first corner of this call, so they are moved behind the corners already
  // waiting.
  for (int corner : triangles) _triangles.push_back(first + corner);
}

void WindowTarget::Clip(const Rect& part) {
  End();
  // Rounds the edges rather than the size, so areas that share an edge meet without a gap: 0 to
  // 10.4 and 10.4 to 20 both use 10.
  auto low = glm::round(vec2(part.X, part.Y)), high = glm::round(vec2(part.X + part.Width, part.Y + part.Height));
  SDL_Rect clip{int(low.x), int(_size.y - high.y), int(high.x - low.x), int(high.y - low.y)};
  SDL_RenderSetClipRect(_renderer, &clip);
}

SDL_Texture* WindowTarget::TextureOf(const Picture& picture) {
  return _textures
      .Get(picture.Data().get(),
           [&] {
             auto texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC,
                                              picture.Width(), picture.Height());
             auto pixels = Pixels::TurnOver(picture.Data()->Pixels, picture.Width());
             Pixels::SpreadColours(pixels, picture.Width());
             SDL_UpdateTexture(texture, nullptr, pixels.data(), picture.Width() * 4);
             SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
             SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
             return Texture{picture, std::unique_ptr<SDL_Texture, FreeTexture>(texture)};
           })
      .Pixels.get();
}

}  // namespace engine
