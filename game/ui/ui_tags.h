#pragma once

// What the game's layouts mean by <window> and <button>. Call it before a layout is read.
void AddUITags();
