#pragma once

ENUM(ScenePlace, Cafe, Roastery, SeasonalEvent)

// Moves the player between the cafes, the roastery and the events, shows the world map, and starts the game anew.
// Each answer comes when the player can go on there; false: it was not possible now.
namespace SceneControl {

extern Event<> OnCafeSceneChanged;  // its save and its windows are ready

int CurrentCafeIndex();
ScenePlace CurrentPlace();
inline bool IsCafeSceneUnloaded() { return CurrentPlace() != ScenePlace::Cafe; }
int CurrentPlayingSceneBuildIndex();  // of SceneIndex; the same for every season
bool IsSceneMoving();

// `onDestinationSceneLoaded` runs before the player sees the place. A place that must be fetched is asked about first;
// the one where the player is already is refused.
Answer<bool> ChangeToCafeScene(int cafeIndex, Action onDestinationSceneLoaded = {});
Answer<bool> ChangeToRoasteryScene(Action onDestinationSceneLoaded = {});
Answer<bool> ChangeToSeasonalEventScene(int seasonIndex, Action onDestinationSceneLoaded = {});
Answer<bool> ChangeToSceneInternal(const std::string& sceneName, int index, Action onDestinationSceneLoaded = {});
Answer<bool> ReloadCurrentCafeScene();  // after a new beginning
Answer<bool> LoadWorldMapScene();
Answer<bool> UnloadWorldMapScene();

void GoToSplash();  // writes the save and begins anew, at any moment

}  // namespace SceneControl
