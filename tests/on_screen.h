#pragma once

// What a test reads or touches on the screen: an active one, unless all count. Where it is missing, that test fails,
// and the others go on.
inline SceneObject& OnScreen(const std::string& path, bool all = false) {
  if (auto element = PlayScript::Find(path, all)) return *element;
  throw std::runtime_error("there is no element " + path);
}
