#pragma once

namespace engine::Clock {

// The device's clock.
DateTime UtcNow();
DateTime LocalNow();
TimeSpan Zone();  // local time minus UTC
void Set(DateTime utc, TimeSpan zone);

// Game time, in seconds since the start and since the last frame.
double Time();
float Delta();
float Scale();
void SetScale(float scale);  // 0 stops game time

// Real time, which no scale changes.
double RealTime();
float RealDelta();
int64_t Frame();

// For Program.
void Advance(double seconds);
void Restart();

// For tests: the device slept so long, or was put right. The next frame finds its clock there.
void Pass(double seconds);

}  // namespace engine::Clock
