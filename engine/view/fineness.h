#pragma once

// The share of the window's pixels, each way, that is painted; the picture is stretched to the rest. 1 unless told.
namespace engine::Screen {

void SetFineness(float fineness);
float Fineness();

}  // namespace engine::Screen
