#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/assets/asset_store.h"

// As if the player had agreed to the download earlier. The game must have booted.
inline void FetchBundle(const std::string& label) {
  AssetStore::DownloadDependencies({label}, MergeMode::None).Done.Wait();
}

// The names of the files in the player's bundle cache.
inline std::vector<std::string> CachedBundleFiles() {
  std::vector<std::string> names;
  std::error_code missing;
  for (auto& file : std::filesystem::directory_iterator(Files::Folder() + "/assets/bundles", missing))
    names.push_back(file.path().filename());
  return names;
}

// A small game whose bundles "North" and "South" must be downloaded. They share a file.
struct BundledContent {
  const std::string Folder = fmt::format("{}bundled-{}", testing::TempDir(), getpid());
  std::vector<std::string> Logged;

  BundledContent() {
    Write("server/bundles.json", R"({"Bundles": ["North", "South"], "Shipped": ["Home"]})");
    Write("models/hut.xml", "<template labels='North Home'/>");
    Write("models/igloo.xml", "<template labels='North' tag='old'>" + std::string(9000, ' ') + "</template>");
    Write("models/palm.xml", "<template labels='South'/>");
    Write("sprites/sun.xml", "<assets labels='North South'><sprite name='Sun'/></assets>");
    Write("scenes/Pole.xml", "<scene labels='North'><use template='igloo'/></scene>");
    _log.Listen(Log::OnWritten, [this](LogLevel, const std::string& text) { Logged.push_back(text); });
  }
  ~BundledContent() {
    Program::End();
    std::filesystem::remove_all(Folder);
  }

  void Write(const std::string& path, const std::string& text) { Files::Write(Folder + "/content/" + path, text); }
  void Start() { Program::Start(Folder + "/content", Folder + "/home"); }
  static void Run(int frames = 2) {
    while (frames-- > 0) Program::Step(0.1);
  }
  template <class T>
  static T Awaited(Answer<T> answer) {
    for (int frame = 0; frame < 500 && !answer.IsDone(); frame++) Run(1);
    return answer.Get();
  }
  bool HasLogged(const std::string& part) const {
    return std::ranges::any_of(Logged, [&](auto& text) { return text.find(part) != text.npos; });
  }

 private:
  Listener _log;
};
