#pragma once

namespace engine {

ENUM(ATTAuthorizationStatus, NotDetermined, Restricted, Denied, Authorized)

// Analytics and attribution, written to a log in the player's folder.
namespace Analytics {
void Record(const std::string& service, const std::string& event, const Json& data = {});

// Whether the player allows tracking across apps. The phone asks only once.
ATTAuthorizationStatus TrackingStatus();
Answer<ATTAuthorizationStatus> AskForTracking();
}  // namespace Analytics

}  // namespace engine
