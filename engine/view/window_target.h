#pragma once

#include <SDL.h>

#include "engine/view/paint_target.h"
#include "engine/view/recent.h"

namespace engine {

// Paints with the graphics card.
class WindowTarget : public PaintTarget {
 public:
  explicit WindowTarget(SDL_Renderer* renderer) : _renderer(renderer) {}
  void Begin(vec2 size);
  void End();  // passes everything painted to the card
  void Fill(std::span<const PaintCorner> corners, std::span<const int> triangles, const Picture& picture) override;
  void Clip(const Rect& part) override;

 private:
  struct FreeTexture {
    void operator()(SDL_Texture* texture) const { SDL_DestroyTexture(texture); }
  };
  struct Texture {
    Picture Source;  // kept alive, so that no other picture gets its address
    std::unique_ptr<SDL_Texture, FreeTexture> Pixels;
  };
  SDL_Texture* TextureOf(const Picture& picture);

  SDL_Renderer* _renderer;
  Recent<const PictureData*, Texture> _textures{1024};
  SDL_Texture* _texture = nullptr;  // the texture of the triangles that wait to be passed on
  std::vector<SDL_Vertex> _corners;
  std::vector<int> _triangles;
};

}  // namespace engine
