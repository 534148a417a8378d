/*
 * Reads the window layouts from their files and tells whether a window belongs to a loaded scene.
 * The layouts are gathered in a map by window name, which reveals duplicates and also sets the
 * order of the result.
 */
#include "game/ui/window_layout.h"

#include "engine/scene/file_element.h"

namespace {

std::optional<WindowLayout> Read(const std::string& path) {
  auto& root = ObjectFiles::RootOf(path);
  // Other kinds of files and the shared style file are skipped without an error.
  if (root.Tag != "window" || path == "windows/style.xml") return {};
  auto name = ParseEnum<WindowName>(root.Text("name"));
  if (!name) root.At.Refuse(fmt::format("there is no window '{}'", root.Text("name")));
  WindowLayout layout{*name, ObjectFiles::AddressOf(path)};
  if (auto scenes = root.Find("scenes")) layout.SceneNames = ReadWords(scenes->Value);
  return layout;
}

// "Cafe12" becomes "Cafe"; a name of digits alone becomes empty, because npos + 1 is 0.
std::string WithoutNumber(const std::string& scene) {
  return scene.substr(0, scene.find_last_not_of("0123456789") + 1);
}

}  // namespace

// An invalid file is reported, and only its own window is missing.
std::vector<WindowLayout> WindowLayout::ReadAll() {
  std::map<WindowName, WindowLayout> layouts;
  for (auto& path : ObjectFiles::PathsIn("windows"))
    Log::Guard("WindowLayout", [&] {
      auto layout = Read(path);
      // The first file with a name keeps it; a later one is reported and left out.
      if (layout && !layouts.emplace(layout->Name, *layout).second)
        throw std::runtime_error(fmt::format("{}: another file has the window {}", path, EnumName(layout->Name)));
    });
  auto ordered = std::views::values(layouts);
  return {ordered.begin(), ordered.end()};
}

bool WindowLayout::BelongsToLoadedScene() const {
  if (!SceneNames) return true;
  // A listed "Cafe1" matches that scene alone, while "Cafe" matches it through the name without
  // its number.
  for (auto scene : Scenes::Open())
    for (auto& name : *SceneNames)
      if (name == scene->Name || name == WithoutNumber(scene->Name)) return true;
  return false;
}
