#pragma once

// What the makers want to know of how the game goes: events without personal data.
namespace CloudServicesManager {

// How players come in and go on, by category: "FAME", "START", "Cafe1_250".
inline void LogInflowEvent(const std::string& category, const std::string& value, const std::string& detail) {}
inline void LogDesignEvent(const std::string& event) {}  // "Fame:Overall:250"

}  // namespace CloudServicesManager
