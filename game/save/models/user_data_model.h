#pragma once

#include "game/save/save_data_model.h"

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
  // The run of the game that saved all tables, told by its start, and the one whose rows on the server it went on from.
  std::string Run, RunBefore;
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

 private:
  std::set<std::string> _configFlags;
  OrderedMap<int, int> _statistic;
};
