/*
 * Lists the features that can unlock; the struct holds no data and only gives the list the name
 * Content::Type.
 */
#pragma once

ENUM(ContentType, Facility, Staffing, Recipe, CatBook, Upgrade, WorldMap, SmartPhone, TipBox, Cheese, SpeedBoostBox,
     Roasting, BeanCard, Mastery, OfflineReward, MakeOrder, HandDrip, Shop, Manager, RecipeUpgrade, Notice, Post,
     PhotoApp, PhotoAppFeed, Logo, Photo, Attendance, Mentoring, Skin, SeasonalEvent, Achievement, SuddenQuest,
     Showcase, OnboardingQuest, Interior)

// A feature that unlocks during play.
struct Content {
  using Type = ContentType;
};
