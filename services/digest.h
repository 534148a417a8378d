#pragma once

namespace engine {

std::string Sha256(std::string_view bytes);     // 64 digits in lower case
std::string AsGuid(const std::string& digits);  // the first 32 in groups of 8, 4, 4, 4 and 12

}  // namespace engine
