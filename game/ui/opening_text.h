#pragma once

#include "game/data/items/content.h"

std::string FameIn(int cafeIndex, int fame);  // "2400 fame in" that cafe
std::string OpeningOf(ContentType feature);   // its cafe, with the fame required there, if any

// Fills in the cafe in which a feature opens as VALUE1, and the fame required there as VALUE2.
std::string WithOpening(const std::string& text, ContentType feature);
