/*
 * Gives the scenes their names and the places their numbers. Cafes and seasons are families: a
 * base name or base number is combined with an index.
 */
#pragma once

namespace SceneName {

inline const std::string Boot = "Boot", Splash = "Splash", Main = "Main", UI = "UI", OpeningVideo = "OpeningVideo",
                         SceneLoader = "SceneLoader", WorldMap = "WorldMap", Gacha = "Gacha", Roastery = "Roastery",
                         Cafe = "Cafe", SeasonalEvent = "SeasonalEvent";

inline std::string GetCafe(int cafeIndex) { return Cafe + std::to_string(cafeIndex); }
inline std::string GetSeasonalEvent(int seasonIndex) { return SeasonalEvent + std::to_string(seasonIndex); }

}  // namespace SceneName

// The numbers by which places are told apart.
namespace SceneIndex {

constexpr int Splash = 0, Main = 1, Roastery = 2, Gacha = 3, UI = 4, SeasonalEvent = 5, Cafe = 7;

// Cafe 0 gives 7 and cafe 3 gives 10.
constexpr int GetSceneIndexFromCafeIndex(int cafeIndex) { return Cafe + cafeIndex; }
// Season 1 gives the base number 5 itself, hence the subtraction.
constexpr int GetSceneIndexFromSeasonalEventIndex(int seasonIndex) { return SeasonalEvent + seasonIndex - 1; }
int GetSceneIndexFromCurrentCafeIndex();

}  // namespace SceneIndex
