#pragma once

#include "game/save/cafe_summary.h"
#include "game/save/save_data_model.h"

// A run of the game, told by its device and its start, and what it left to the next one.
struct RunEnd {
  std::string Run;
  CafeSummary Cafe;
};

// What belongs to the player and to no cafe.
class UserDataModel : public SaveDataModel {
 public:
  struct ConfigFlag {  // set once
    static constexpr auto DeprecatedPreOrderRewardGranted = "po_rwd_grtd";
    static constexpr auto NewPreOrderRewardGranted = "nw_po_rwd_grtd";
    static constexpr auto SignInBegun = "si_bgn";
    static constexpr auto SignInRewardGranted = "si_rwd_grtd";
    static constexpr auto WatchedBaristaFreeAd = "wbf_ad";
  };

  std::string Language;  // a code
  std::string Version;   // of the game that last ran with this save; empty for a new player
  // The run that saved all tables, and the one whose rows on the server it went on from, with what these had.
  std::string Run, RunBefore;
  CafeSummary CafeBefore;
  std::map<std::string, CafeSummary> RunEnds;  // the last one of each device that this save has gone on from
  int SecondsPlayed = 0;
  int LogoBackColor = 0, LogoSymbolColor = 0, LogoSymbol = 0;

  UserDataModel();
  SaveDataName TableName() const override { return SaveDataName::UserData; }
  void Store(SaveFields& save) override;

  bool ContainsConfigFlag(const std::string& flag) const { return _configFlags.contains(flag); }
  int Statistic(int key) const;  // keys of the `Stat` table
  void SetLanguage(const std::string& code);
  void SetVersion(const std::string& version);
  void AddConfigFlag(const std::string& flag);
  void RemoveConfigFlag(const std::string& flag);
  void SetLogo(int backColorIndex, int symbolColorIndex, int symbolIndex);
  void AddStatistic(int key, int value);
  void AddSecondsPlayed(int seconds);
  void BeginRun(const RunEnd& onDevice, const RunEnd& onServer);

 private:
  void NoteEnd(const RunEnd& end);

  std::set<std::string> _configFlags;
  OrderedMap<int, int> _statistic;
};
