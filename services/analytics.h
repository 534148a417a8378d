#pragma once

// Analytics and attribution, written to a log in the player's folder.
namespace engine::Analytics {

void Record(const std::string& service, const std::string& event, const Json& data = {});

}  // namespace engine::Analytics
