#pragma once

#include "game/data/tables/row.h"

// Where the camera stands for a line of a story.
ENUM(CameraAnchorType, None = -1, Owner, Cat, OwnerAndCat, Showcase, WorkerDoor, Cafe, DripCoffee, ShotMachine,
     Interior, DutchCoffee, Logo, Cashier)

// A story is told in lines. Its index is a multiple of 100; the lines of main stories count on from there.
namespace DataTable {
ENUM(StoryType, MainStory, CatStory)
ENUM(StorySpeakerType, None, System, Owner, Partner, Sister, Cat, OnlyChatBubble)
ENUM(StoryTextAnchor, Default, Top, Center, Bottom)
// Renovation: how many the cafe has had. LaterDay: how many days ago a main story was watched.
ENUM(StoryConditionType, FirstVisit, ReachFame, BuildTower, MainQuestStart, MainQuestClear, MainStoryEnd, CatStoryEnd,
     FocusTower, HardCoded, Renovation, LaterDay)

// The key of a story among those of its type.
inline int StoryKey(int storyTypeParam, int storyIndex) { return storyIndex + storyTypeParam * 10000; }

// A line.
struct Story : Row {
  int StoryIndex = 0;
  StorySpeakerType SpeakerType{};
  int SpeakerIndex = 0;                              // which cat speaks
  int EnteredCatIndex_0 = 0, EnteredCatIndex_1 = 0;  // cats that take their seat before the line shows
  bool IsCatLeave_0 = false, IsCatLeave_1 = false;   // after the line
  std::string Event;
  CameraAnchorType CameraType{};
  StoryTextAnchor TextAnchor{};  // the default depends on the speaker
  float Delay = 0;               // seconds
  std::string Things;            // what appears with the line, or disappears ("-Letter"); see StoryStage

  int GetKey();
};

struct MainStory : Story {
  std::string ClickGuide, HighlightGuide;  // what the guide points at, to be tapped or only seen
  bool IsCheckpoint = false;               // an interrupted story resumes here
  std::string CheckpointEvent;             // runs first then

  bool HasGuide() const { return !ClickGuide.empty() || !HighlightGuide.empty(); }
};

struct CatStory : Story {
  int CatIndex = 0;
  int LocalKey = 0;  // the number of the line, unique over all cats

  int GetKey();
};

struct StoryInfo : Row {
  DataTable::StoryType StoryType{};
  int StoryTypeParam = 0;  // the cat of a cat story
  int StoryIndex = 0;
  int StoryNumber = 0;  // unused
  int LocalKey = 0;     // of the first line
  int CafeId = 0;
  bool IsCoreStory = false;  // unused
  std::string SkinName;      // what its cats wear
  int Weather = -1;          // the cafe's weather until the story ends; -1: any
  bool IsForceWatch = false;
  int ForceWatchMinimumCafeId = 0;
  ItemType RewardType_0{};
  int RewardAmount_0 = 0, RewardIndex_0 = 0;

  std::optional<::Item> Reward;
  DataTable::StoryType GetKey();
  int GetSecondKey() { return StoryKey(StoryTypeParam, StoryIndex); }
};

struct StoryUnlockCondition : Row {
  DataTable::StoryType StoryType{};
  int StoryTypeParam = 0;
  int StoryIndex = 0;    // 0: it unlocks a card of the cat book
  int CatBookIndex = 0;  // that card
  int CafeId = 0;
  StoryConditionType ConditionType{};
  int ConditionParam_0 = 0, ConditionParam_1 = 0;
  int After_0 = 0, After_1 = 0;  // what has to be seen first: a main story, or the cat's story of this card

  DataTable::StoryType GetKey() { return StoryType; }
  int GetSecondKey() { return StoryIndex ? StoryKey(StoryTypeParam, StoryIndex) : CatBookIndex; }
};
}  // namespace DataTable

// The main stories that the rules refer to. Most explain a feature when the player first opens it.
namespace StoryId {
constexpr int Opening = 100;
constexpr int SecondCafe = 700;
constexpr int Mail = 900;
constexpr int NewRecipe = 1000;
constexpr int MakeOrder = 1100;
constexpr int TipBox = 1200;
constexpr int Manager = 1300;
constexpr int Cheese = 1400;
constexpr int Shop = 1600;
constexpr int Roasting = 1700;
constexpr int RecipeUpgrade = 1800;
constexpr int Mastery = 1900;
constexpr int Skin = 2300;
constexpr int WorldMap = 2900;
constexpr int SpeedBoost = 3000;
constexpr int HallOfFame = 3200;
constexpr int CheeseBox = 3300;
constexpr int UserLevel = 3400;
constexpr int CatBook = 3500;
constexpr int StoredProduct = 3600;
constexpr int Showcase = 5100;
constexpr int BeanPackaging = 5200;
constexpr int Remodeling = 5300;
constexpr int Interior = 5400;
constexpr int FittingRoom = 5500;
constexpr int TowerSkin = 5600;
constexpr int Cashier = 5700;
}  // namespace StoryId

constexpr int StoryOfLine(int lineIndex) { return lineIndex / 100 * 100; }
constexpr int PlaceOfLine(int lineIndex) { return lineIndex % 100; }
