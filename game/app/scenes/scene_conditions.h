#pragma once

#include "game/foundation/condition_so.h"

// Met once the start-up is over.
class ConditionSO_IsGameInitialized : public ConditionSO {
 protected:
  bool IsMetInternal(const Arguments& args) override;
};

// These two take a SceneTransitionDefinition as their argument.
class ConditionSO_IsSceneLoading : public ConditionSO {
 public:
  std::string SceneName;  // how the destination's name begins

 protected:
  bool IsMetInternal(const Arguments& args) override;
};

class ConditionSO_IsSceneUnloading : public ConditionSO {
 public:
  std::string SceneName;  // how the source's name begins

 protected:
  bool IsMetInternal(const Arguments& args) override;
};
