#pragma once

struct SceneTransitionDefinition {
  std::string SourceSceneName, DestinationSceneName;  // empty: nothing to leave, nothing to enter
};

// Covers the screen while the scene below it changes. This one fades.
class SceneTransitionDecorator : public Component {
 public:
  float FadeInDurationSec = 0.4f, FadeOutDurationSec = 0.4f;

  virtual Task<> Show();
  virtual Task<> Hide();

 private:
  Task<> Fade(float alpha, float seconds);
};

// The loading screen of the cafes, with the window's own view-model.
class SceneTransitionDecorator_CafeLoad : public SceneTransitionDecorator {
 public:
  Task<> Show() override;
  Task<> Hide() override;
};

// Tells which decorators cover which change: the first definition that fits.
class SceneTransitionDecoratorLoader : public Component {
 public:
  struct DecoratorType {
    std::string Key;
    engine::Template Template;
  };
  struct DecoratorDefinition {
    std::string From, To;  // how the names of the scenes begin
    std::vector<std::string> DecoratorKeys;
  };
  std::vector<DecoratorType> DecoratorTypes;
  std::vector<DecoratorDefinition> DecoratorDefinitions;

  std::vector<std::string> KeysFor(const SceneTransitionDefinition& change) const;
  std::vector<Ref<SceneTransitionDecorator>> Create(const std::vector<std::string>& keys);
};
