#pragma once

#include "engine/assets/catalog.h"

namespace engine {

std::string AsGuid(const std::string& digits);  // the first 32 digits of a DigestOf, in groups of 8, 4, 4, 4 and 12

}  // namespace engine
