#pragma once

// The names of the save tables: on the device, on the server, and in this order wherever tables are counted up.
ENUM(SaveDataName, CafeData, ResourceData, TowerData, ShowcaseData, MasteryData, RecipeData, ManagerData, BeanCardData,
     QuestData, StoryData, TimeData, UserData, ShopData, PostData, AttendanceData, MentoringData, PassData,
     SeasonalEventData, AchievementData)
