/*
 * Joins the answers of child conditions, passing the same arguments to those it asks.
 */
#include "game/foundation/condition_so.h"

#include "game/foundation/component_extension.h"

FIELDS(ConditionSO, InvertedEvaluation)
FIELDS(ConditionSOCollection, CheckConditionType)

bool ConditionSOCollection::IsMetInternal(const Arguments& args) {
  auto conditions = ComponentExtension::GetComponentsOnlyInChildren_NonRecursive<ConditionSO>(Object());
  auto isMet = [&](ConditionSO* condition) { return condition->IsMet(args); };
  // Stops at the first condition that decides. Without children, And is met and Or is not, before
  // InvertedEvaluation applies.
  return CheckConditionType == ::CheckConditionType::And ? std::ranges::all_of(conditions, isMet)
                                                         : std::ranges::any_of(conditions, isMet);
}
