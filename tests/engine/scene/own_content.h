/*
 * Writes a test's files into a folder of their own, starts the engine on it and resets the engine
 * at the end. The counter gives each instance another folder, so files of an earlier test are not
 * found.
 */
#pragma once

// Starts the engine on the test's own files.
struct OwnContent {
  using File = std::pair<std::string, std::string>;
  explicit OwnContent(const std::vector<File>& files) {
    for (auto& [path, text] : files) {
      auto full = std::filesystem::path(Folder) / path;
      std::filesystem::create_directories(full.parent_path());
      // The stream is a temporary, so the file is closed at the end of this statement and complete
      // before the engine reads it.
      std::ofstream(full) << text;
    }
    Program::Start(Folder, Folder + "/home");
  }
  ~OwnContent() { Program::Reset(); }
  static inline int s_count = 0;
  std::string Folder = fmt::format("{}own_content{}", testing::TempDir(), s_count++);
};
