#pragma once

// Lets tests disturb the services, the assets and the device. Calls are named after their functions, such as
// "GameServer.Write"; "GameServer" alone means all of its calls. A fault lasts until Clear.
namespace engine::Faults {

void Fail(const std::string& call, const Json& answer = {}, bool isDone = false);  // isDone: only the answer fails
void Lose(const std::string& call);                                                // its answer never comes
void Delay(double seconds);                                                        // delays every answer
void Clear();

// For the services.
struct Disturbance {
  bool IsFailing = false, IsDone = true, IsLost = false;
  Json Answer;
  double Delay = 0;
};
Disturbance Of(const std::string& call);
// Replies to a call with this fault: in the next frame, after the delay, or after 10 s if the answer is lost.
void ReplyLater(const Disturbance& disturbance, Action reply);
template <class F>
auto Reply(const Disturbance& disturbance, F result) -> Answer<std::invoke_result_t<F>> {
  Answer<std::invoke_result_t<F>> answer;
  answer.GiveOnWait(std::move(result));
  ReplyLater(disturbance, [answer] { answer.Shared().Finish(); });
  return answer;
}

}  // namespace engine::Faults
