#pragma once

namespace engine::Mixer {

// The next samples of all that sounds, from -1 to 1. With a window the loudspeaker takes them.
std::vector<float> Mix(size_t count);

}  // namespace engine::Mixer
