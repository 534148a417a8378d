#pragma once

#include "game/app/scenes/scene_transition_decorator.h"
#include "game/app/scenes/scene_util.h"

// Chooses, shows and removes the decorators of one scene change. Its settings are in scenes/SceneLoader.xml.
class SceneTransitionDecoratorLoader : public Component {
 public:
  using Keys = std::vector<std::string>;
  static constexpr auto EmptyMainDecoratorKey = "Empty";

  struct DecoratorType {
    std::string Key;
    bool IsMainDecorator = false;  // the loading screen itself; each change has one
    std::string Template;          // its address
  };
  struct DecoratorDefinition {
    Keys DecoratorKeys;
    AssetKeys AssetLabels;  // fetched along with the destination
    Ref<ConditionSO> Condition;

    bool IsValidFor(const SceneTransitionDefinition& change) const { return Condition && Condition->IsMet({change}); }
  };
  std::vector<DecoratorType> DecoratorTypes;
  std::vector<DecoratorDefinition> DecoratorDefinitions;  // the first match is used
  Ref<SceneTransitionDecorator_ProgressBased> PreProcessDecorator;

  // Choosing.
  DecoratorDefinition FindDecoratorDefinitionFor(const SceneTransitionDefinition& change) const;
  Keys FilterDecoratorKeys(const Keys& keys) const;  // those that have a type
  Keys MergeDecoratorKeys(const Keys& originalKeys, const Keys& overridingKeys) const;
  bool IsMainDecorator(const std::string& key) const;

  // The steps of a change. They throw if something goes wrong.
  void Select(const SceneTransitionDefinition& change, const Keys& overridingKeys);
  bool NeedsPreProcess(const SceneTransitionDefinition& change);
  Task<> LoadAndShowCoroutine();
  Task<> PreProcessCoroutine();
  Task<> HideAndUnloadCoroutine();
  void Dispose();

  void Destroyed() override { Dispose(); }

 private:
  const DecoratorType* TypeOf(const std::string& key) const;
  Task<> AddDecorator(std::string address);
  Task<> UntilAllAre(bool isShown);

  DecoratorDefinition _selectedDefinition;
  std::vector<Ref<SceneTransitionDecorator>> _decorators;
};
