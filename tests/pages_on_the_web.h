#pragma once

#include <filesystem>

// Gives a copy of the content the pages that are still to be written.
inline void WritePages(const std::filesystem::path& content) {
  auto file = content / "settings/links.json";
  auto pages = Json::parse(Files::Read(file).value());
  for (auto& [name, url] : pages.items()) url = "https://example.com/" + name;
  Files::Write(file, pages.dump());
}
