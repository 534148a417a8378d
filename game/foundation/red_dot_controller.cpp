#include "game/foundation/red_dot_controller.h"

FIELDS(RedDotController)

RedDotSOBase* RedDotController::Find(const std::string& className) {
  for (auto source : Object().GetAll<RedDotSOBase>())
    if (TypeName(typeid(*source)) == className) return source;
  LogMissing(className);
  return nullptr;
}

void RedDotController::LogMissing(const std::string& className) {
  Log::Error("[RedDotController] RedDotSO of type '{}' not found.", className);
}
