#pragma once

// For Program::Start: with the real content, the first frame would else open the whole game.
inline constexpr auto BlankScene = "test_compression";
