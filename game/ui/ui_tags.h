#pragma once

// Defines <window> and <button> for the game's layouts. Call it before any layout is read.
void AddUITags();
