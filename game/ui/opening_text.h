#pragma once

#include "game/data/items/content.h"

// The text with the cafe in which a feature opens as VALUE1, and the fame that it asks for there as VALUE2.
std::string WithOpening(const std::string& text, ContentType feature);
