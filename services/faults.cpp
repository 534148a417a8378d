/*
 * Keeps the faults that tests set, by call name, and plays them back when a service asks. Of picks
 * the fault for a call, and ReplyLater decides from it when the reply runs.
 */
#include "services/faults.h"

namespace engine::Faults {
namespace {

struct Disturbances {
  std::map<std::string, Disturbance> Calls;
  double Delay = 0;
};
Static<Disturbances> s_disturbances;

Task<> RunAfter(double seconds, Action action) {
  co_await RealSeconds(seconds);
  action();
}

}  // namespace

void Fail(const std::string& call, const Json& answer, bool isDone) {
  s_disturbances->Calls[call] = {.IsFailing = true, .IsDone = isDone, .Answer = answer};
}
void Lose(const std::string& call) {
  s_disturbances->Calls[call] = {.IsFailing = true, .IsDone = false, .IsLost = true};
}
void Delay(double seconds) { s_disturbances->Delay = seconds; }
void Clear() { *s_disturbances = {}; }

Disturbance Of(const std::string& call) {
  auto& calls = s_disturbances->Calls;
  auto found = calls.find(call);
  // Without a fault of its own, "GameServer.Write" falls back to "GameServer", the part before the
  // dot.
  if (found == calls.end()) found = calls.find(call.substr(0, call.find('.')));
  auto disturbance = found == calls.end() ? Disturbance() : found->second;
  // The delay is common to all calls, so a call without a fault gets it too.
  disturbance.Delay = s_disturbances->Delay;
  return disturbance;
}

void ReplyLater(const Disturbance& disturbance, Action reply) {
  constexpr double patience = 10;  // seconds until a caller gives up on a lost answer
  // A lost answer takes these 10 seconds whatever the delay is.
  double seconds = disturbance.IsLost ? patience : disturbance.Delay;
  if (seconds > 0)
    Begin(RunAfter(seconds, std::move(reply)));
  else
    OnMain(std::move(reply));
}

}  // namespace engine::Faults
