#pragma once

#include "game/data/items/content.h"

std::string FameIn(int cafeIndex, int fame);  // "2400 fame in" that cafe
std::string OpeningOf(ContentType feature);   // its cafe, with the fame that it asks for there, if any

// The text with the cafe in which a feature opens as VALUE1, and the fame that it asks for there as VALUE2.
std::string WithOpening(const std::string& text, ContentType feature);
