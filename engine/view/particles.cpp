#include "engine/view/painter.h"

namespace engine {

FIELDS(Particles, IsEmitting, IsLoop, PlaysAtOnce, Sprite, Seconds, Rate, Burst, Life, Speed, Spread, Gravity, Size,
       Area, OnStopped, Play, Stop)

void Particles::Play() {}
void Particles::Stop() {}
bool Particles::IsAlive() const { return !_pieces.empty(); }
void Particles::Enabled() {}
void Particles::Animate() {}

Rect Particles::Bounds() const {
  vec2 low(0), high(0);
  for (auto& piece : _pieces) {
    float reach = std::max(Size.x, Size.y) / 2;
    low = glm::min(low, vec2(piece.Position) - reach), high = glm::max(high, vec2(piece.Position) + reach);
  }
  return {low.x * Painter::UnitsPerMetre, low.y * Painter::UnitsPerMetre, (high.x - low.x) * Painter::UnitsPerMetre,
          (high.y - low.y) * Painter::UnitsPerMetre};
}

void Particles::Paint(Painter& painter) {
  auto colour = Tint();
  for (auto& piece : _pieces) {
    float age = piece.Life > 0 ? std::clamp(piece.Age / piece.Life, 0.f, 1.f) : 1;
    auto faded = colour;
    faded.A *= 1 - age * age;
    painter.ShowPiece(Sprite, piece.Position * Painter::UnitsPerMetre,
                      std::lerp(Size.x, Size.y, age) * Painter::UnitsPerMetre, faded);
  }
}

}  // namespace engine
