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

// Real time, not affected by the scale.
double RealTime();
float RealDelta();
int64_t Frame();

// For Program.
void Advance(double seconds);
void Restart();

// For tests: moves the device's clock, as sleep or a correction would. The next frame sees the new time.
void Pass(double seconds);

}  // namespace engine::Clock
