#pragma once

// The service that learns from events how the game is played.
class EventAnalyticsManager {
 public:
  static void TrackEvent(const std::string& event, const Json& properties) {}
};
