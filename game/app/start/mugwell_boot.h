#pragma once

// The first thing that runs. After the first run it shows the logo while the game gets ready behind it.
class MugwellBoot : public Component {
 public:
  void Started() override { StartRoutine("Boot", RunTasks()); }

 private:
  Task<> RunTasks();
  Task<> ShowSplash();
  static Task<bool> PrepareAssets();
};

// The logo: it comes, stays and goes.
class Splash : public Component {
 public:
  float FadeInDurationSec = 0.4f, DisplayDurationSec = 1.25f, FadeOutDurationSec = 0.4f;
  Ref<SceneObject> Logo;

  Task<> Play();
};
