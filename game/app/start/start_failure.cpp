/*
 * Keeps the latest cause noted until it is cleared, and takes no more once the Initializer has
 * finished.
 */
#include "game/app/start/start_failure.h"

#include "game/app/start/initializer.h"

namespace StartFailure {
namespace {
Static<std::string> s_cause;
}

void Note(const std::string& cause) {
  if (!Initializer::HasInstance() || !Initializer::Instance()->IsInitialized) *s_cause = cause;
}
void Clear() { s_cause->clear(); }
std::string Cause() { return *s_cause; }

}  // namespace StartFailure
