/*
 * Appends events to a log, one JSON object per line, and remembers the player's answer about
 * tracking in a text file. That file is the sole record of the answer, so the status is read from
 * it each time.
 */
#include "services/analytics.h"

#include "services/card.h"

namespace engine::Analytics {
namespace {

std::string ConsentFile() { return Files::Folder() + "/tracking_consent.txt"; }

Task<ATTAuthorizationStatus> AskPlayer() {
  using enum ATTAuthorizationStatus;
  int button = co_await Card::Ask("Tracking", "May this app follow you across other apps?", {"Allow", "Deny"});
  // Without a pressed button nothing is written, so the status stays NotDetermined and the next
  // request asks again.
  if (button >= 0) Files::Write(ConsentFile(), EnumName(button == 0 ? Authorized : Denied));
  co_return TrackingStatus();
}

}  // namespace

void Record(const std::string& service, const std::string& event, const Json& data) {
  Json line = {{"time", Clock::UtcNow().Text("yyyy-MM-ddTHH:mm:ss")}, {"service", service}, {"event", event}};
  if (!data.empty()) line["data"] = data;
  // Invalid UTF-8 is replaced, as dump would otherwise throw and the event would be lost.
  std::ofstream(Files::Folder() + "/analytics.log", std::ios::app)
      << line.dump(-1, ' ', false, Json::error_handler_t::replace) << '\n';
}

ATTAuthorizationStatus TrackingStatus() {
  auto status = ParseEnum<ATTAuthorizationStatus>(Files::Read(ConsentFile()).value_or(""));
  return status.value_or(ATTAuthorizationStatus::NotDetermined);
}

Answer<ATTAuthorizationStatus> AskForTracking() {
  auto status = TrackingStatus();
  return status == ATTAuthorizationStatus::NotDetermined ? Begin(AskPlayer()) : Given(status);
}

}  // namespace engine::Analytics
