#pragma once

#include "game/app/scenes/scene_control.h"
#include "game/data/tables/tower.h"
#include "game/logic/floor/grown_floor.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/tower_data_model.h"
#include "game/save/save_data_container.h"
#include "tests/simulated_player.h"
#include "tests/month/schedule.h"
#include "tests/month/watcher.h"

// No amount is ever negative or undefined, and no currency piles up without a use.
class PurseWatcher : public Watcher {
 public:
  using Watcher::Watcher;

  void Glance() override {
    if (!IsInGame()) return;
    auto save = SaveDataContainer::Instance();
    auto purse = save->ResourceDataModel();
    using enum ItemType;
    Note(Cash, purse->Cash);
    Note(Gem, purse->Gem());
    Note(ManagerToken, purse->ManagerToken);
    Note(PrestigeToken, purse->PrestigeToken);
    Note(InteriorToken, purse->InteriorToken);
    Note(AdPoint, purse->AdPoint);
    Note(BeanPackPoint, purse->BeanPackPoint);
    Note(RoasteryTicket, purse->RoasteryTicket);
    Note(NormalGachaTicket, purse->NormalGachaTicket);
    Note(SpecialGachaTicket, purse->SpecialGachaTicket);
    Note(CoinDiscountTicket, purse->CoinDiscountTicket);
    NoteTickets(CoinTicket, purse->CoinTicketDict);
    NoteTickets(MouseCoinTicket, purse->MouseCoinTicketDict);
    NoteTickets(TimeSkipTicket, purse->TimeSkipTicketDict);
    for (auto& cafe : save->CafeDataModel()->CafeModelDict) {
      Note(Coin, SimulatedPlayer::Number(cafe.Coin), cafe.Index);
      Note(MouseCoin, SimulatedPlayer::Number(cafe.MouseCoin), cafe.Index);
    }
    if (AreAllCrewsFull()) _secondsOfFullCrews++;
    _secondsIn[Now.Day][SceneControl::CurrentCafeIndex()]++;
  }

  // In the last week the player spent at least half of what it earned of each currency, except for small change.
  // Today's earnings do not count, as they may still be spent.
  void AfterLastDay() override {
    for (auto& [currency, account] : _accounts) {
      if (currency.second && Now.IsYoung(*currency.second)) continue;
      if (currency.first == ItemType::MouseCoin) continue;  // it grows so fast that its last hour outweighs the week
      if (currency.first == ItemType::Coin && !IsSpareIn(*currency.second, account.Held)) continue;
      auto [earned, spent] = LastWeek(account);
      earned -= account.Days[Now.Day].Earned;
      EXPECT_TRUE(account.Held <= SmallChange || spent >= earned / 2) << NameOf(currency) << " piles up";
    }
    EXPECT_LE(_secondsOfFullCrews, Now.Seconds / 3) << "all crews are full for too long, so cheese has no use";
  }

  std::vector<std::string> Findings() const override {
    std::vector lines = {fmt::format("all crews were full for {} minutes", _secondsOfFullCrews / 60)};
    for (auto& [currency, account] : _accounts) {
      auto [earned, spent] = LastWeek(account);
      lines.push_back(fmt::format("{}: earned {:.4g} in a week, spent {:.4g}, left {:.4g}", NameOf(currency), earned,
                                  spent, account.Held));
    }
    return lines;
  }

 private:
  static constexpr int SmallChange = 60;  // the price of the most expensive thing that points can buy

  using Currency = std::pair<ItemType, std::optional<int>>;  // coins and cheese belong to a cafe

  struct Turnover {
    double Earned = 0, Spent = 0;
  };

  struct Account {
    double Held = 0;
    std::map<int, Turnover> Days;
  };

  Turnover LastWeek(const Account& account) const {
    Turnover week;
    for (auto [day, turnover] : account.Days) {
      if (!IsInLastWeek(day)) continue;
      week.Earned += turnover.Earned;
      week.Spent += turnover.Spent;
    }
    return week;
  }

  static std::string NameOf(const Currency& currency) {
    auto [type, cafe] = currency;
    return cafe ? fmt::format("{} of cafe {}", EnumName(type), *cafe) : EnumName(type);
  }

  // Not while the player saves for a tower, nor in a cafe that is complete and only visited for a story.
  bool IsSpareIn(int cafe, double coins) const {
    if (auto next = GrownFloor::NextTower(cafe)) return coins >= SimulatedPlayer::Number(next->BuildCost());
    return cafe == CafeOfLastWeek();
  }

  // The cafe where the player spent most of the last week.
  int CafeOfLastWeek() const {
    std::map<int, int> week;
    for (auto& [day, seconds] : _secondsIn)
      if (IsInLastWeek(day))
        for (auto [cafe, count] : seconds) week[cafe] += count;
    return std::ranges::max_element(week, {}, &std::pair<const int, int>::second)->first;
  }

  bool IsInLastWeek(int day) const { return day > Now.Day - WeekSchedule::Days; }

  static bool AreAllCrewsFull() {
    int most = Saved::Masteries()->GetMasteryValue(MasteryId::Crew);
    auto towers = Tower::GetAll<IngredientTower>();
    return !towers.empty() &&
           std::ranges::all_of(towers, [=](auto tower) { return tower->Model()->WorkerCount >= most; });
  }

  void Note(ItemType type, double amount, std::optional<int> cafe = {}) {
    if (!std::isfinite(amount) || amount < 0) Complain(fmt::format("{} is {}", NameOf({type, cafe}), amount));
    auto& account = _accounts[{type, cafe}];
    auto& today = account.Days[Now.Day];
    today.Earned += std::max(0., amount - account.Held);
    today.Spent += std::max(0., account.Held - amount);
    account.Held = amount;
  }

  void NoteTickets(ItemType type, const ResourceDataModel::TicketDict& tickets) {
    int all = 0;
    for (auto& [kind, count] : tickets) {
      if (count < 0) Complain(fmt::format("{} is {}", kind, count));
      all += count;
    }
    Note(type, all);
  }

  std::map<Currency, Account> _accounts;
  std::map<int, std::map<int, int>> _secondsIn;  // by day and cafe
  int _secondsOfFullCrews = 0;
};
