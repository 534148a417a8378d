/*
 * Runs a cloud of short-lived pieces around its object. Play starts a round; Animate then moves
 * the pieces, drops the old ones and lets Emit add new ones, and Paint shows them facing the
 * viewer. Stop only ends the emitting, so pieces in the air live on, and OnStopped follows the
 * last of them.
 */
#include "engine/view/painter.h"

namespace engine {

FIELDS(Particles, IsEmitting, IsLoop, PlaysAtOnce, Sprite, Seconds, Rate, Burst, Life, Speed, Spread, Gravity, Size,
       Area, OnStopped, Play, Stop)

void Particles::Enabled() {
  if (PlaysAtOnce) Play();
}

void Particles::Disabled() {
  _isPlaying = false;
  _pieces.clear();
}

void Particles::Play() {
  _isPlaying = true;
  _time = 0;
  _due = Burst;
}

void Particles::Stop() { _isPlaying = false; }
bool Particles::IsAlive() const { return _isPlaying || !_pieces.empty(); }

void Particles::Animate() {
  if (!IsAlive()) return;
  float seconds = Clock::Delta();
  for (auto& piece : _pieces) {
    piece.Age += seconds;
    piece.Position += piece.Way * seconds;
    piece.Way.y -= Gravity * seconds;
  }
  std::erase_if(_pieces, [](auto& piece) { return piece.Age >= piece.Life; });
  if (_isPlaying) Emit(seconds);
  // Comes last, so that nothing in this frame undoes a handler's call to Play. The test at the top
  // keeps it from being raised again.
  if (!IsAlive()) OnStopped.Raise();
}

void Particles::Emit(float seconds) {
  // Fractions carry over: at a rate of 20, frames of 0.03 seconds add 0.6 each, so the second one
  // emits a piece.
  _due += Rate * seconds;
  _time += seconds;
  if (_time >= Seconds) {
    _isPlaying = IsLoop;
    _time = 0;
    if (IsLoop) _due += Burst;
  }
  // Even after a long frame, emits no more than can be in the air at once.
  _due = std::min(_due, Rate * Life + 2 * Burst + 1);
  // Uses up what is due even while IsEmitting is off, so that no backlog bursts out later.
  for (; _due >= 1; _due--)
    if (IsEmitting) _pieces.push_back(MakePiece());
}

Particles::Piece Particles::MakePiece() {
  vec3 place(Chance() - 0.5f, Chance() - 0.5f, Chance() - 0.5f);
  // The root keeps the pieces from crowding around the upward axis.
  float lean = glm::radians(Spread) * std::sqrt(Chance()), turn = 2 * std::numbers::pi_v<float> * Chance();
  vec3 way(std::sin(lean) * std::cos(turn), std::cos(lean), std::sin(lean) * std::sin(turn));
  constexpr float least = 0.7f;  // of the speed and the lifetime
  return {place * Area, way * Speed * std::lerp(least, 1.f, Chance()), 0, Life * std::lerp(least, 1.f, Chance())};
}

// Its own random numbers, so that drawing a frame does not use up any of the game's.
float Particles::Chance() {
  _chance = _chance * 1664525 + 1013904223;
  return static_cast<float>(_chance >> 8) / static_cast<float>(1 << 24);
}

Rect Particles::Bounds() const {
  // Starting at 0 includes the object's own place; without pieces the area is empty.
  vec2 low(0), high(0);
  for (auto& piece : _pieces) {
    float reach = std::max(Size.x, Size.y) / 2;
    low = glm::min(low, vec2(piece.Position) - reach);
    high = glm::max(high, vec2(piece.Position) + reach);
  }
  return {low.x * Painter::UnitsPerMetre, low.y * Painter::UnitsPerMetre, (high.x - low.x) * Painter::UnitsPerMetre,
          (high.y - low.y) * Painter::UnitsPerMetre};
}

void Particles::Paint(Painter& painter) {
  auto colour = Tint();
  for (auto& piece : _pieces) {
    float age = piece.Life > 0 ? std::clamp(piece.Age / piece.Life, 0.f, 1.f) : 1;
    auto faded = colour;
    // Fades slowly at first: halfway through its life, a piece keeps 0.75 of its alpha.
    faded.A *= 1 - age * age;
    painter.ShowPiece(Sprite, piece.Position * Painter::UnitsPerMetre,
                      std::lerp(Size.x, Size.y, age) * Painter::UnitsPerMetre, faded);
  }
}

}  // namespace engine
