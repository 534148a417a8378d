#pragma once

namespace SceneName {

inline const std::string Splash = "Splash", Main = "Main", UI = "UI", OpeningVideo = "OpeningVideo",
                         SceneLoader = "SceneLoader", WorldMap = "WorldMap", Gacha = "Gacha", Roastery = "Roastery",
                         Cafe = "Cafe", SeasonalEvent = "SeasonalEvent";

inline std::string GetCafe(int cafeIndex) { return Cafe + std::to_string(cafeIndex); }
inline std::string GetSeasonalEvent(int seasonIndex) { return SeasonalEvent + std::to_string(seasonIndex); }

}  // namespace SceneName
