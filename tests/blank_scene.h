#pragma once

// Start the program with this scene: otherwise, the first frame on the real content opens the whole game.
inline constexpr auto BlankScene = "test_compression";
