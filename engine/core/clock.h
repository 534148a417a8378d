#pragma once

namespace engine::Clock {

DateTime UtcNow(), LocalNow();  // the device's clock
double Time(), RealTime();      // seconds since the start; game time and real time
float Delta(), RealDelta(), Scale();
int64_t Frame();
void SetScale(float scale);             // 0 stops game time
void Set(DateTime utc, TimeSpan zone);  // sets the device's clock
TimeSpan Zone();                        // local time minus UTC

void Advance(double seconds);  // for Program::Step
void Pass(double seconds);     // time in which no frame ran: the device alone carries on
void Restart();                // for Program::Start

}  // namespace engine::Clock
