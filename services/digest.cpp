/*
 * Cuts a digest into dashed groups, ignoring digits past the 32nd; fewer than 20 throw.
 */
#include "services/digest.h"

namespace engine {

std::string AsGuid(const std::string& digits) {
  return fmt::format("{}-{}-{}-{}-{}", digits.substr(0, 8), digits.substr(8, 4), digits.substr(12, 4),
                     digits.substr(16, 4), digits.substr(20, 12));
}

}  // namespace engine
