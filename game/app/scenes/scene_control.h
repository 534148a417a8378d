#pragma once

// Moves between the cafes and back to the start.
namespace SceneControl {

inline int CurrentCafeIndex() { return 0; }
inline bool IsCafeSceneLoaded() { return false; }
inline void GoToSplash() { Program::Reset(); }  // the soft restart

}  // namespace SceneControl
