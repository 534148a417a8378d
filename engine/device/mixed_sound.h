#pragma once

namespace engine::Mixer {

// The next samples of everything that is playing, from -1 to 1. If there is a window, the loudspeaker takes them.
std::vector<float> Mix(size_t count);

}  // namespace engine::Mixer
