#pragma once

// The red dots on buttons and apps, in the order in which they are refreshed.
ENUM(BadgeType, Worker, Facility, OfflineReward, CatBook, SpecialOrder, Mastery, Manager, Shop, BeanCard, Post, Photo,
     PhotoApp, Attendance, CafePass, Mentoring, Achievement, WorldMap, Recipe)
