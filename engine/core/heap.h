#pragma once

namespace engine {

// Call this before the game runs. It then starts faster, and holds no more memory than it needs.
void ArrangeHeap();

}  // namespace engine
