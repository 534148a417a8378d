namespace engine {

FIELDS(Particles, IsEmitting, IsLoop, PlaysAtOnce, Sprite, Seconds, Rate, Burst, Life, Speed, Spread, Gravity, Size,
       Area, Play, Stop, OnStopped)

void Particles::Play() {}
void Particles::Stop() {}
void Particles::Enabled() {}
void Particles::Animate() {}
void Particles::Paint(Painter& painter) {}

}  // namespace engine
