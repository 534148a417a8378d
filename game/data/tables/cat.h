#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(CatType, Extra, Special)
ENUM(GenderType, None, Male, Female)

struct Cat : Row {
  int Index = 0;
  CatType Type{};
  GenderType GenderVoice{};
  int FavoriteMenuIndex = 0;
  float SpeedMin = 0, SpeedMax = 0;
  int StorySoundCount = 0;

  int GetKey() { return Index; }
};

// A card about a cat: its post in the photo app, the story behind it and the order that it places.
struct CatBook : Row {
  int Index = 0;
  int CatIndex = 0, StoryIndex = 0, QuestIndex = 0;
  std::string ImageName;
  int LikeCount = 0;

  int GetKey() { return Index; }
};
}  // namespace DataTable

// The cats that the rules refer to.
namespace CatId {
constexpr int Guest = 10000;  // any visitor or passer-by
constexpr int Drizzle = 20000;
constexpr int Pumpkin = 20001;
constexpr int Stranger = 20008;  // sounds like Pumpkin
}  // namespace CatId
