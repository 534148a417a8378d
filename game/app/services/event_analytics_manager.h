#pragma once

// The service that learns from events how the game is played. Properties are the members of a JSON object.
class EventAnalyticsManager {
 public:
  static void Initialize();
  static void Login(const std::string& memberId);  // after the save has been loaded
  static void TrackEvent(const std::string& event, const Json& properties = Json::object());

  // Facts about the player. Without properties: the figures of the save.
  static void SetUserData();
  static void SetUserData(const Json& properties);

  // Properties sent with every later event; likewise.
  static void SetSuperProperty();
  static void SetSuperProperty(const Json& properties);

  static void SetPlayerProperty(const std::string& name, const Json& value);  // sets one changed figure as both
};
