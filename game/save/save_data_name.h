#pragma once

// The names of the save tables, on the device and on the server. The tables are kept in this order.
ENUM(SaveDataName, CafeData, ResourceData, TowerData, ShowcaseData, MasteryData, RecipeData, ManagerData, BeanCardData,
     QuestData, StoryData, TimeData, UserData, ShopData, PostData, AttendanceData, MentoringData, PassData,
     SeasonalEventData, AchievementData)
