/*
 * Gives each test a freshly started engine, an emptied folder and a record of the log. Time moves
 * on only when a test steps it, which keeps frame counts exact.
 */
#pragma once

#include <gtest/gtest.h>

// Runs the engine without a window on an empty content folder.
struct FoundationTest : testing::Test {
  std::filesystem::path Folder = std::filesystem::path(testing::TempDir()) / "mugwell-foundation";
  std::vector<std::string> Lines;  // what was logged
  Listener Log;

  FoundationTest() {
    std::filesystem::remove_all(Folder);
    std::filesystem::create_directories(Folder / "content");
    Program::Start(Folder / "content", Folder / "save");
    Log.Listen(engine::Log::OnWritten, [this](LogLevel, const std::string& line) { Lines.push_back(line); });
  }
  ~FoundationTest() override {
    // Listening ends first, so lines written during shutdown are not recorded. The empty script
    // keeps scripted draws from reaching the next test.
    Log.EndAll();
    Program::End();
    Random::Script({});
    std::filesystem::remove_all(Folder);
  }

  static void Step(int frames = 1, double seconds = 0.1) {
    for (int i = 0; i < frames; i++) Program::Step(seconds);
  }
  template <class T>
  static T Finished(const Answer<T>& answer) {  // steps until it comes
    // Gives up after 1000 frames; the short sleep leaves other threads real time to answer.
    for (int i = 0; i < 1000 && !answer.IsDone(); i++) {
      Step();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return answer.Get();
  }
  template <class T>
  static T& AddObject() {
    return SceneObject::Create("Object").Add<T>();
  }
};
