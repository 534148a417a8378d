#pragma once

namespace engine {

// Before a run of the game, which then starts sooner and holds no more memory than it needs.
void ArrangeHeap();

}  // namespace engine
