#pragma once

ENUM(AppType, Facility, Staffing, Recipe, CatBook, PhotoApp, BeanCard, Mastery, Manager, Interior, Mail, Mentoring,
     Photo, Achievement, Setting, Reset, OfflineReward)

// An app of the phone in the game.
struct App {
  using Type = AppType;
};
