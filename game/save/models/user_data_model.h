#pragma once

#include "game/save/cafe_summary.h"
#include "game/save/save_data_model.h"

// A run of the game, identified by its device and start time, with the cafe as it was at the end.
struct RunEnd {
  std::string Run;
  CafeSummary Cafe;
};

// Data of the player that does not belong to a single cafe.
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
  // The run that saved all tables, and the run whose rows on the server it continued from, with their cafe.
  std::string Run, RunBefore;
  CafeSummary CafeBefore;
  std::map<std::string, CafeSummary> RunEnds;  // the last run of each device that this save has continued from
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
