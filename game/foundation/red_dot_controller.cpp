/*
 * Finds a source of red dots by its class name, and creates it on the controller's object if it is
 * not there yet.
 */
#include "game/foundation/red_dot_controller.h"

RedDotSOBase* RedDotController::Find(const std::string& className) {
  auto info = Classes::Find(className);
  if (!info || !info->MakeComponent || !Classes::IsA(*info->Type, typeid(RedDotSOBase))) {
    Log::Error("[RedDotController] RedDotSO of type '{}' not found.", className);
    return nullptr;
  }
  for (auto source : Object().GetAll<RedDotSOBase>())
    if (typeid(*source) == *info->Type) return source;
  auto made = info->MakeComponent();
  // The pointer is taken before `made` gives up the object.
  auto source = dynamic_cast<RedDotSOBase*>(made.get());
  Object().Adopt(std::move(made));
  return source;
}
