#pragma once

// The service that learns from events how the game is played.
class EventAnalyticsManager {
 public:
  static void Login();  // the player's figures go along with every later event
  static void TrackEvent(const std::string& event, const Json& properties = Json::object());
  static void SetPlayerProperty(const std::string& name, const Json& value);  // what the player has now
  static void SetSuperProperty(const std::string& name, const Json& value);
};
