#pragma once

#include "game/save/models/clock_history.h"
#include "game/save/models/count_down_time_model.h"
#include "game/save/save_data_model.h"

// Most saved moments; the others are in the records that they belong to. Plain timers store when something last
// happened; countdowns end on their own.
class TimeDataModel : public SaveDataModel {
 public:
  // Keys with a star are completed with the index of a cafe.
  struct TimerKey {
    static constexpr auto Offline = "off_";            // * the cafe was left
    static constexpr auto OfflineReward = "off_rwd_";  // * the cold brew tower's rewards
    static constexpr auto TipBox = "c_box_";           // * filling since
    static constexpr auto CheeseBox = "mc_box";        // *
    static constexpr auto SpeedBoostBox = "sp_box";    // *
    static constexpr auto LastDailyReset = "lst_dly_rst";
    static constexpr auto MasteryUpgrade = "mstr_upg";     // countdown: mastery, level before
    static constexpr auto ManagerUniqueAct = "mng_uni_";   // unused
    static constexpr auto ManagerSkill = "mgr_sk_";        // countdown, completed with the index of a manager
    static constexpr auto RemoveAd = "rmv_ad";             // countdown
    static constexpr auto Barista = "brst";                // countdown
    static constexpr auto LastRoastedTime = "lst_rst_tm";  // the last roastery ticket was refilled
    static constexpr auto PhotoReward = "pht_rwd";         // * countdown
    static constexpr auto DailyGemLastGrantedTime = "d_gem_l_grt";
    static constexpr auto SpeedBoostBoxActivated = "sp_box_act";  // * countdown
    static constexpr auto BoostBuffActivated = "bf_bst";          // countdown
    static constexpr auto LastSnsLikeTime = "lst_sns_lk";
    static constexpr auto WorkerSkinPromotion = "wkr_skn_prm";
    static constexpr auto BaristaPromotion = "brst_prm";
    static constexpr auto PaidCheeseTower = "pd_chs_tw";
    static constexpr auto PaidCheeseTowerPromotion = "pd_chs_tw_pm";
    static constexpr auto LastAchievementAdWatchedTime = "lst_am_ad_wth_tm";
    static constexpr auto LastBaristaAdWatchedTime = "lst_brst_ad_tm";
    static constexpr auto BeanPackagingTime = "bn_pkg_tm";              // countdown
    static constexpr auto LastCashierRewardGetTime = "lst_csr_rg_tm_";  // *
    static constexpr auto MainStory = "mn_str_";                        // completed with a story: when it was watched
    static constexpr auto CatNews = "ct_nws";                           // when some cats last told theirs
    static constexpr auto CafePassEarned = "CafePassEarned";            // * when the pass earned its special package

    static constexpr std::array All{Offline,
                                    OfflineReward,
                                    TipBox,
                                    CheeseBox,
                                    SpeedBoostBox,
                                    LastDailyReset,
                                    MasteryUpgrade,
                                    ManagerUniqueAct,
                                    ManagerSkill,
                                    RemoveAd,
                                    Barista,
                                    LastRoastedTime,
                                    PhotoReward,
                                    DailyGemLastGrantedTime,
                                    SpeedBoostBoxActivated,
                                    BoostBuffActivated,
                                    LastSnsLikeTime,
                                    WorkerSkinPromotion,
                                    BaristaPromotion,
                                    PaidCheeseTower,
                                    PaidCheeseTowerPromotion,
                                    LastAchievementAdWatchedTime,
                                    LastBaristaAdWatchedTime,
                                    BeanPackagingTime,
                                    LastCashierRewardGetTime,
                                    MainStory,
                                    CatNews,
                                    CafePassEarned};
  };

  Records<CountDownTimeModel, std::string> CountDownTimeModelDict{this, &CountDownTimeModel::Key, DamagedRecords::Skip};
  OrderedMap<std::string, DateTime> TimerDict;
  ClockHistory Clock;

  SaveDataName TableName() const override { return SaveDataName::TimeData; }
  void Store(SaveFields& save) override;

  // ---- plain timers
  bool HasTimer(const std::string& key) const { return TimerDict.contains(key); }
  void SaveTimerNow(const std::string& key);
  DateTime GetTimer(const std::string& key, DateTime defaultTime = {});  // stores the default, or now, if it is absent
  int GetTimerPassedSeconds(const std::string& key) const;               // 0 if it is absent
  int GetTimerPassedSecondsAndSetIfNotExist(const std::string& key);     // then it begins now
  void SetTimerPassedSeconds(const std::string& key, int64_t sec);
  void AddTimerPassedSeconds(const std::string& key, int64_t sec);
  void AddTimerPassedSecondsAll(int64_t sec);
  void RemoveTimer(const std::string& key);

  // ---- countdowns
  bool HasCountDownTimer(const std::string& key) const { return CountDownTimeModelDict.Has(key); }
  // A running one stays as it is. `onExecuted` is lost when the game restarts.
  void AddCountDownTimer(const std::string& key, DateTime startTime, DateTime endTime, std::vector<int> intParams = {},
                         Action onExecuted = {});
  // One that is missing or has run out begins now.
  void ExtendCountDownTimer(const std::string& key, std::chrono::seconds time, Action onExecuted = {});
  void RemoveCountDownTimer(const std::string& key);
  void SpendTimeAllCountDownTimer(int64_t sec);
};
