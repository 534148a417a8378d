#pragma once

std::string TypeName(const std::type_info& type);  // as the source text writes it
