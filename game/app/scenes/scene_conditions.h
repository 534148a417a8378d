#pragma once

#include "game/foundation/condition_so.h"

// The start has come to its end.
class ConditionSO_IsGameInitialized : public ConditionSO {
 protected:
  bool IsMetInternal(const Arguments& args) override;
};

// These two are asked with a SceneTransitionDefinition.
class ConditionSO_IsSceneLoading : public ConditionSO {
 public:
  std::string SceneName;  // how the name of the destination begins

 protected:
  bool IsMetInternal(const Arguments& args) override;
};

class ConditionSO_IsSceneUnloading : public ConditionSO {
 public:
  std::string SceneName;  // how the name of the source begins

 protected:
  bool IsMetInternal(const Arguments& args) override;
};
