#pragma once

// The parts of the player's progress whose changes are announced. Each is a property of one save table.
ENUM(ChangeEventType, Coin, Cash, MouseCoin, Gem, Menu, TowerAdded, TowerLevelUp, Manager, Recipe, CatBookFeed,
     UnlockedStory, WatchedStory, Fame, BeanCard, SpecialOrderQuest, CoffeeBean, Mastery, RoasteryTicket, Worker,
     NormalGachaTicket, SpecialGachaTicket, AdPoint, ManagerToken, SeasonalTicket, ShowcaseLevel, BeanPackPoint, Logo,
     StorageProduct, PrestigeToken, InteriorToken)

// Details that come with some of these changes.
struct MenuEventArgs {
  int ShowcaseId = 0, SeatId = 0;
  bool IsClear = false;  // the whole showcase was emptied
};
struct SpecialOrderQuestArgs {
  int QuestIndex = 0;
};
class TowerModel;
struct TowerEventArgs {
  std::shared_ptr<TowerModel> TowerCore;
};
