#pragma once

// Finds an element on the screen: an active one, unless `all` is set. If it is missing, only this test fails.
inline SceneObject& OnScreen(const std::string& path, bool all = false) {
  if (auto element = PlayScript::Find(path, all)) return *element;
  throw std::runtime_error("there is no element " + path);
}
