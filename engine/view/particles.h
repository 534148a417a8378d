#pragma once

namespace engine {

// Small pieces that fly off and fade.
struct Particles : Visual {
  bool IsEmitting = true, IsLoop = true, PlaysAtOnce = true;
  Picture Sprite;
  float Seconds = 1;           // how long it emits, unless it loops
  float Rate = 10, Burst = 0;  // pieces a second; pieces at the start
  float Life = 1, Speed = 1, Spread = 30, Gravity = 0;
  vec2 Size{0.3f, 0};  // at the start and the end of a life
  vec3 Area{0};        // pieces start inside this box
  Event<> OnStopped;

  void Play();
  void Stop();           // pieces in the air keep flying
  bool IsAlive() const;  // whether it is emitting, or has pieces in the air

  void Enabled() override;
  void Disabled() override;
  void Animate() override;
  void Paint(Painter& painter) override;
  Rect Bounds() const override;

  struct Piece {
    vec3 Position, Way;  // in metres, from the object
    float Age = 0, Life = 1;
  };
  const std::vector<Piece>& Pieces() const { return _pieces; }

 private:
  void Emit(float seconds);
  Piece MakePiece();
  float Chance();
  std::vector<Piece> _pieces;
  uint32_t _chance = 1;
  double _time = 0;
  float _due = 0;
  bool _isPlaying = false;
};

}  // namespace engine
