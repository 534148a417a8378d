#pragma once

#include "game/data/items/item.h"
#include "game/data/tables/logo.h"
#include "game/save/save_data_model.h"

enum class SkippableContent;

// What the player owns across all cafes. A negative amount spends; callers test with `Item::HasEnough` first.
class ResourceDataModel : public SaveDataModel {
 public:
  using ChangeReason = ItemChangeReason;
  using TicketDict = OrderedMap<std::string, int>;  // by duration, such as "tck_c3"

  static inline const Static<Event<Item>> OnTicketCashed;    // with the income that it brought
  static inline const Static<Event<int, bool>> OnSkinAdded;  // the skin; true: the first of its kind
  // Asks the player whether this many seconds of time skip tickets may be wasted.
  static inline const Static<Event<int64_t, Answer<bool>>> OnAskToWaste;

  int Level = 0;  // of the player; follows from fame and is not stored
  int Cash = 0;
  int ChargedGem = 0, UnchargedGem = 0;  // bought, and received for free
  int Gem() const { return ChargedGem + UnchargedGem; }
  int ManagerToken = 0, PrestigeToken = 0, InteriorToken = 0;
  int RoasteryTicket = 0, NormalGachaTicket = 0, SpecialGachaTicket = 0, CoinDiscountTicket = 0;
  int AdPoint = 0, BeanPackPoint = 0;
  TicketDict CoinTicketDict, MouseCoinTicketDict, TimeSkipTicketDict;
  std::set<int> Logos;
  int LogoFreeChangeLimit = 1;           // free changes left
  OrderedMap<int, int> SkinDict;         // how many of each
  OrderedMap<int, int> TrophyDict;       // by group, such as 12000: the latest one
  int UserLevelRewardReceivedLevel = 0;  // the highest level whose reward was taken
  // Ads watched today in the shortcut offers
  int CoinShortcutAdWatchedCount = 0, MouseCoinShortcutAdWatchedCount = 0, TimeSkipShortcutAdWatchedCount = 0;

  SaveDataName TableName() const override { return SaveDataName::ResourceData; }
  void Store(SaveFields& save) override;
  void CalculateOnInitialize() override;

  // ---- the player's level
  static int ConvertExpToLevel(int fame);
  void RecalculateUserLevel();
  float GetUserLevelRatio() const;   // progress to the next level, from 0 to 1
  std::string GetUserLevel() const;  // "120 / 500", empty at the last level
  bool HasLevelReward() const { return UserLevelRewardReceivedLevel < Level; }  // a reward is waiting
  void SetUserLevelRewardReceivedLevel(int level);

  // ---- counters
  void AddCash(int amount, ChangeReason reason, const std::string& detail);
  void AddGem(int index, int amount, ChangeReason reason, const std::string& detail);  // index 1: bought ones
  void SubtractGem(int amount, ChangeReason reason, const std::string& detail);        // bought ones first
  void AddChargedGem(int amount);
  void AddUnchargedGem(int amount);
  void AddManagerToken(int amount);
  void AddPrestigeToken(int amount);
  void AddInteriorToken(int amount);
  void AddAdPoint(int amount);
  void AddBeanPackPoint(int amount);
  void AddNormalGachaTicket(int count);
  void AddSpecialGachaTicket(int count);
  void AddCoinDiscountTicket(int amount);  // never below 0
  void AddCoinShortcutAdWatchedCount(int count);
  void AddMouseCoinShortcutAdWatchedCount(int count);
  void AddTimeSkipShortcutAdWatchedCount(int count);

  // ---- roastery tickets refill over time, up to a cap
  void AddRoasteryTicket(int count);
  void SetRoasteryTicket(int count);
  bool IsRoasteryTicketMax() const;
  void CalculateRoasteryTicketCount();
  std::string GetRemainRoasteryTicketCoolTime() const;  // 01:02:03, empty at the cap

  // ---- tickets for the income of 1, 3, 6 or 12 hours, or for skipping 1, 10, 30, 60 or 720 minutes
  void AddCoinTicket(int hours, int amount, ChangeReason reason, const std::string& detail);
  void AddMouseCoinTicket(int hours, int amount, ChangeReason reason, const std::string& detail);
  void AddTimeSkipTicket(int minutes, int amount);
  void UseCoinTicket(int hours, int amount, ChangeReason reason, const std::string& detail);
  void UseMouseCoinTicket(int hours, int amount, ChangeReason reason, const std::string& detail);
  // Returns true if time was skipped. Asks the player first if much of it would be wasted.
  Answer<bool> UseTimeSkipTicket(SkippableContent content, int minutes, int amount);
  int GetCoinTicketAmount(int hours) const;
  int GetMouseCoinTicketAmount(int hours) const;
  int GetTimeSkipTicketAmount(int minutes) const;

  // ---- collections
  void AddLogo(DataTable::LogoAcquisitionType type, int typeParam);  // the one that is earned in this way, if any
  void AddLogo(int logoIndex);
  void AddLogoFreeChangeLimit(int amount);
  void AddSkin(int skinIndex, int amount);
  static std::string NewSkinKey(int skinIndex);  // in the preferences: 1 until the player has looked at it
  void AddTrophy(int trophyIndex);

 private:
  void AddTo(int& counter, int amount, std::optional<ChangeEventType> property = {});
  void OnDailyReset();
};
