#pragma once

// Lets tests disturb the services and the assets. A call is named like its function: "GameServer.Write".
namespace engine::Faults {

void Fail(const std::string& call, const Json& answer = {}, bool isDone = false);  // isDone: only the answer fails
void Lose(const std::string& call);                                                // its answer never comes
void Delay(double seconds);                                                        // of every answer
void Clear();

// For the services.
struct Disturbance {
  bool IsFailing = false, IsDone = true, IsLost = false;
  Json Answer;
  double Delay = 0;
};
Disturbance Of(const std::string& call);

}  // namespace engine::Faults
