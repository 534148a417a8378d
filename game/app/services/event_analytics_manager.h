#pragma once

// The service that learns from events how the game is played. Properties are the members of a JSON object.
class EventAnalyticsManager {
 public:
  static void Initialize();
  static void Login(const std::string& memberId);  // once the save is there
  static void TrackEvent(const std::string& event, const Json& properties = Json::object());

  // What is known of the player. Without properties: the figures of the save.
  static void SetUserData();
  static void SetUserData(const Json& properties);

  // What goes along with every later event; likewise.
  static void SetSuperProperty();
  static void SetSuperProperty(const Json& properties);

  static void SetPlayerProperty(const std::string& name, const Json& value);  // one figure that has changed, as both
};
