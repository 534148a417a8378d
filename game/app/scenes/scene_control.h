#pragma once

ENUM(ScenePlace, Cafe, Roastery, SeasonalEvent)

// Moves the player between the cafes, the roastery and the events, shows the world map, and restarts the game. Each
// answer comes when the player can continue there. It is false if the move was not possible.
namespace SceneControl {

extern Event<> OnCafeSceneChanged;  // the new cafe's save and windows are ready

int CurrentCafeIndex();
ScenePlace CurrentPlace();
inline bool IsCafeSceneUnloaded() { return CurrentPlace() != ScenePlace::Cafe; }
int CurrentPlayingSceneBuildIndex();  // of SceneIndex; the same for every season
bool IsSceneMoving();

// `onDestinationSceneLoaded` runs before the player sees the place. If a place has to be downloaded, the player is
// asked first. A move to the current place is refused.
Answer<bool> ChangeToCafeScene(int cafeIndex, Action onDestinationSceneLoaded = {});
Answer<bool> ChangeToRoasteryScene(Action onDestinationSceneLoaded = {});
Answer<bool> ChangeToSeasonalEventScene(int seasonIndex, Action onDestinationSceneLoaded = {});
Answer<bool> ChangeToSceneInternal(const std::string& sceneName, int index, Action onDestinationSceneLoaded = {});
Answer<bool> ReloadCurrentCafeScene();  // after a renovation
Answer<bool> LoadWorldMapScene();
Answer<bool> UnloadWorldMapScene();

void GoToSplash();  // writes the save and restarts the game, at any moment

}  // namespace SceneControl
