#pragma once

#include <filesystem>

// Adds addresses of web pages to a copy of the content, because the real pages do not exist yet.
inline void WritePages(const std::filesystem::path& content) {
  auto file = content / "settings/links.json";
  auto pages = Json::parse(Files::Read(file).value());
  for (auto& [name, url] : pages.items()) url = "https://example.com/" + name;
  Files::Write(file, pages.dump());
}
