/*
 * Conditions that ask whether the start-up is over, and whether a scene change leads to or from a
 * scene whose name begins in a given way.
 */
#include "game/app/scenes/scene_conditions.h"

#include "game/app/scenes/scene_util.h"
#include "game/app/start/initializer.h"

FIELDS(ConditionSO_IsGameInitialized)
FIELDS(ConditionSO_IsSceneLoading, SceneName)
FIELDS(ConditionSO_IsSceneUnloading, SceneName)

namespace {

bool Begins(const ConditionSO::Arguments& args, std::string SceneTransitionDefinition::* name,
            const std::string& start) {
  // The pointer form of any_cast gives null for another type instead of throwing, so wrong
  // arguments just leave the condition unmet. An empty name means that the change has no such
  // side.
  auto change = args.size() == 1 ? std::any_cast<SceneTransitionDefinition>(&args[0]) : nullptr;
  return change && !(change->*name).empty() && (change->*name).starts_with(start);
}

}  // namespace

bool ConditionSO_IsGameInitialized::IsMetInternal(const Arguments& args) {
  return Initializer::HasInstance() && Initializer::Instance()->IsInitialized;
}

bool ConditionSO_IsSceneLoading::IsMetInternal(const Arguments& args) {
  return Begins(args, &SceneTransitionDefinition::DestinationSceneName, SceneName);
}

bool ConditionSO_IsSceneUnloading::IsMetInternal(const Arguments& args) {
  return Begins(args, &SceneTransitionDefinition::SourceSceneName, SceneName);
}
