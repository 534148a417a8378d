/*
 * Holds one sample row for each save table and checks that the models read it and write it back
 * with the same keys and values. Other tests take keys away, put in wrong shapes or damage single
 * records, to fix which errors are forgiven and which throw. Rows go through ReadAndWrite, which
 * builds a model by name, fills it with Construct and returns what ToParam gives. A key renamed in
 * a model therefore fails here before it can make stored saves unreadable.
 */
#include "tests/rule_test.h"

// Each table as stored in the saves of players. This format must stay readable forever.

namespace {

// Tests walk through the names of SaveDataName and look them up here with at(), which throws for a
// missing one. A new table needs a row, and a new key belongs in the sample too, or its reading
// stays unchecked. Values should differ from the initial ones, since a key that is ignored would
// otherwise go unnoticed.
const std::map<SaveDataName, const char*> Rows{
    {SaveDataName::CafeData, R"({"c_idx": 1, "cf_mdls": [
      {"idx": 0, "fm": 40, "c": "1.5_4", "mc": "2_0", "t_stg": 1, "ch_rwd": [1001, 1001], "w_skn_idx": 10001,
       "prst_cnt": 2, "ispot_mdls": [{"idx": 3, "skn_idx": 20000}], "mgr_ch_rwd": [2001]},
      {"idx": 1, "fm": 0, "c": "0_0", "mc": "0_0", "t_stg": 0, "ch_rwd": [], "w_skn_idx": 0, "prst_cnt": 0,
       "ispot_mdls": [], "mgr_ch_rwd": []}]})"},
    {SaveDataName::ResourceData, R"({"csh": 1, "c_gem": 2, "uc_gem": 3, "m_tkn": 4, "r_tck": 5, "ad_pnt": 6,
      "bp_pnt": 7, "ng_tck": 8, "sg_tck": 9, "cs_ad_cnt": 10, "mcs_ad_cnt": 11, "ts_ad_cnt": 12, "tck_c": {"tck_c3": 2},
      "tck_mc": {"tck_mc12": 1}, "tck_ts": {"tck_ts720": 4}, "rr_lv": 13, "lgs": [10001, 20002], "skin": {"10014": 2},
      "tph": {"12000": 12003}, "lg_fcl": 14, "c_d_tck": 15, "p_tkn": 16, "i_tkn": 17})"},
    {SaveDataName::TowerData, R"({"pct_lvl": 3, "tw_mdls": [{"cf_idx": 1, "tw_idx": 10001, "tw_s_idx": 1,
      "tg_idx": 20001, "lvl": 12, "st": 1004, "w_cnt": 2, "skn_idx": 5, "wskn_idx": -1, "unc_sec": 90,
      "w_free": true}]})"},
    {SaveDataName::ShowcaseData, R"({"swc": [{"swcs_id": 1, "lvl": 2,
      "mn_mdls": [{"mu_idx": 20001, "st_idx": 3, "sngy_idx": 4, "prc": "12.5_2"}]}]})"},
    {SaveDataName::MasteryData, R"({"mst_mdls": [{"idx": 10002, "lvl": 3, "exp": 70}]})"},
    {SaveDataName::RecipeData, R"({"rcp_mdls": [{"idx": 20001, "lvl": 2, "exp_tidx": {"10001": 5, "20001": 7}}]})"},
    {SaveDataName::ManagerData, R"({"mgr_mdls": [{"idx": 10001, "lvl": 3, "exp": 7, "sk_idxs": [1, 2],
      "is_sk_cd": true}], "p_mgrs": {"0": [0, 10001, 0, 0, 0]}, "mgr_sk_ct": {"1": [40, 0]}})"},
    {SaveDataName::BeanCardData, R"({"bc_mdls": [{"idx": 13000, "amt": 4}], "b_cnts": {"13000": 7},
      "p_beans": [13000, 13000], "p_e_flavor": [1, 2, 3],
      "r_batch": {"rrt": 2, "s_cnt": 1, "stg": 2, "idx": 11006, "b_idx": 10008, "is_rsd": true}})"},
    {SaveDataName::QuestData, R"({"mq_idxs": {"0": 1016}, "mq_vals": {"0": 3}, "mq_cltd": {"0": true},
      "sq_idxs": {"0": [101, 102]}, "sq_vals": {"101": {"20001": 2}}, "obq_s_dt": "202405010930", "obq_cltd": {"1": true},
      "sdnq_mdls": [{"end_dt": "29990101000000", "t_mn_idx": 20001, "t_mn_cnt": 9, "r_mn_cnt": 2, "loc_idx": 1,
      "r_sk_idx": 3, "is_cmpl": false}], "obq_d": [{"t_mn_idx": 1001, "t_mn_cnt": 3, "r_mn_cnt": true}]})"},
    {SaveDataName::StoryData, R"({"u_m_str_idxs": {"0": [100, 200]}, "w_m_str_idxs": {"0": [100]}, "wi_m_str_idx": 200,
      "u_c_str_idxs": {"1": [100]}, "w_c_str_idxs": {"1": [100]}, "cb_fds": [101, 102], "cb_lks": [101],
      "uw_cb_fds": [102]})"},
    {SaveDataName::TimeData, R"({"tm_dict": {"lst_dly_rst": "20240501000000", "off_0": "20240501093015"}, "cdt_mdls": [
      {"key": "mstr_upg", "s_tm": "20240501090000", "e_tm": "20240501100000", "i_prm": [10002, 3], "is_e": false}]})"},
    {SaveDataName::UserData, R"({"lang": "en", "vsn": "1.5", "c_flgs": ["si_rwd_grtd"], "l_bcol": 1, "l_scol": 2,
      "l_sym": 3, "stat": {"1": 50}})"},
    {SaveDataName::ShopData, R"({"pr_mdls": [{"idx": 400000, "pd": "202405010930", "sgd": "202405020930", "cnt": 2}],
      "pm_mdls": [{"key": "promo", "s_tm": "20240501090000", "e_tm": "20240502090000", "i_prm": [200210, 1],
      "is_e": false}], "st_prds": [400000], "m_vi": 10001, "m_vd": "202405010930", "m_vadwd": "202405010931"})"},
    {SaveDataName::PostData, R"({"ig_posts": [
      {"idx": 0, "id": "DAILY_GEM_20240501093015123", "title": "Gems", "ctnt": "Enjoy", "s_tm": "20240501093015",
       "exp_tm": "20240601093015", "t_term": "UI/DailyGem/Title", "t_cnt": 1, "rwds": [{"typ": "Gem", "idx": 0, "amt": 30}, {"typ": "Cash", "idx": 0, "amt": 5}]},
      {"idx": 1, "s_tm": "20240501093015", "exp_tm": "20250501093015", "w_cnt": 2}],
      "rcv_ids": ["2024-05-01T09:30:15.123Z"]})"},
    {SaveDataName::AttendanceData, R"({"att_s_tm": "20240501093015", "lst_lg_tm": "20240503093015",
      "lst_cs_rwd_gtd_tm": "20240502093015", "rt_usr": true, "cs_c_cnt": 1, "cs_cnt": 2, "css_c_cnt": 3, "css_cnt": 4,
      "rwd_cht_vsn": 5, "f_rwd_gtd": "110", "p_rwd_gtd": "100"})"},
    {SaveDataName::MentoringData, R"({"pnt": 1, "rg_mt_cnt": 2, "rg_as_mt_cnt": 3, "mt_idt": "2024-05-01T09:30:15.123Z",
      "mt_lst_ad_cnt": 4, "mt_lst_pchs_cnt": 5, "my_ad_cnt": 6, "my_pchs_cnt": 7, "mt_lv": 8, "urg_tm": "20240501093015",
      "mt_lst_lg_tm": "20240502093015", "h_rwd_gtd": "100100"})"},
    {SaveDataName::PassData, R"({"cf_ps_mdls": [{"idx": 1, "exp": 250, "ps_s_dt": "202405010930",
      "ps_mssn_val": {"10005": 7}, "ps_mssn_grnt": {"10005": true}, "pch_exp_cnt": 2, "f_rwd_glvl": 3,
      "p_rwd_glvl": 1}]})"},
    {SaveDataName::SeasonalEventData, R"({"s_e_mdl": [{"e_idx": 2, "ps_lvl": 4, "s_tck": 30, "st_lst": [11, 23],
      "dt_cnt": 2, "l_rwd": {"301": true}, "p_mval": {"10001": 4}, "p_mgrnt": {"10001": false}, "fr_grnt": 0,
      "pr_grnt": 2}]})"},
    {SaveDataName::AchievementData, R"({"am_mdls": [{"am_idx": 11002, "am_val": 30, "tp_grnt_dt": "202405010930"}]})"},
};

using SortedJson = nlohmann::json;  // the order of keys does not matter

struct StoredRows : RuleTest {
  static SortedJson Stamped(SaveDataName name) {
    // Parses anew for each call, so a test may change its row without touching the samples.
    auto row = SortedJson::parse(Rows.at(name));
    row["savedAt"] = "2024-05-01T09:30:15.123Z";
    return row;
  }
  static SortedJson ReadAndWrite(SaveDataName name, const SortedJson& row) {
    auto model = MakeSaveDataModel(name);
    // The models use another JSON type than the comparisons, so rows pass through text on the way
    // in and on the way out.
    model->Construct(Json::parse(row.dump()));
    return SortedJson::parse(model->ToParam().dump());
  }

  // The paths of all keys in the row, including those of its records.
  static std::vector<SortedJson::json_pointer> Keys(const SortedJson& row) {
    std::vector<SortedJson::json_pointer> keys;
    // The flattened row needs a name of its own, because items() only refers to it and would
    // outlive a temporary.
    auto leaves = row.flatten();
    // Each leaf is followed up to the root: "/cf_mdls/0/idx" also gives "/cf_mdls/0" and
    // "/cf_mdls". Records share their parents, so paths already found are skipped.
    for (auto& [path, value] : leaves.items())
      for (SortedJson::json_pointer place(path); !place.empty(); place = place.parent_pointer())
        if (std::ranges::find(keys, place) == keys.end()) keys.push_back(place);
    return keys;
  }
  static SortedJson Without(SortedJson row, const SortedJson::json_pointer& key) {
    auto& holder = row[key.parent_pointer()];
    // Elements of a list have no key that could be missing. For a path such as "/cf_mdls/0" the
    // row therefore comes back unchanged.
    if (holder.is_object()) holder.erase(key.back());
    return row;
  }
};

TEST_F(StoredRows, AreWrittenAsTheyWereRead) {
  for (auto name : EnumValues<SaveDataName>()) {
    auto written = ReadAndWrite(name, Stamped(name));
    // Goes through the leaves of the stored row, so the model may write more keys than it read but
    // may not lose or change any. A key that is not written reads as null here and fails the
    // comparison.
    for (auto leaves = Stamped(name).flatten(); auto& [place, value] : leaves.items())
      if (!value.is_null())  // an empty list
        EXPECT_EQ(written.value(SortedJson::json_pointer(place), SortedJson()), value) << EnumName(name) << place;
  }
}

// Rows of older versions may lack any key. Only records without their own index cannot be read.
TEST_F(StoredRows, MayLackKeysThatNewerVersionsAdded) {
  const std::set<std::string> needed{"/cf_mdls/0/idx", "/cf_mdls/1/idx", "/cf_ps_mdls/0/idx", "/ig_posts/0/idx",
                                     "/ig_posts/1/idx"};
  for (auto name : EnumValues<SaveDataName>()) {
    // Takes away one key at a time, including whole lists and the savedAt stamp.
    for (auto& key : Keys(Stamped(name))) {
      auto older = Without(Stamped(name), key);
      if (needed.contains(key.to_string()))
        EXPECT_ANY_THROW(ReadAndWrite(name, older)) << EnumName(name) << key;
      else
        EXPECT_NO_THROW(ReadAndWrite(name, older)) << EnumName(name) << key;
    }
  }
}

TEST_F(StoredRows, HaveTheirOwnInitialValues) {
  TowerModel tower;
  // An empty object must leave the initial values of the members alone. A skin of -1 would
  // otherwise turn into 0, which is a different value.
  SaveFields::Read(tower, Json::object());
  EXPECT_EQ(tower.Level, 1);
  EXPECT_EQ(tower.WorkerSkinIndex, -1);
  ResourceDataModel resources;
  // The trophy is stored under key 12345 but is found under 12000, while its value stays 12345.
  // The limit for free logo changes is absent and keeps its initial 1.
  resources.Construct({{"tph", {{"12345", 12345}}}, {"csh", "7"}});  // numbers may be stored as texts
  EXPECT_EQ(resources.LogoFreeChangeLimit, 1);
  EXPECT_EQ(resources.TrophyDict.at(12000), 12345);
  EXPECT_EQ(resources.Cash, 7);
}

TEST_F(StoredRows, ReadFlagsOfReceivedDays) {
  struct Case {
    const char *Free, *Paid, *ReadFree, *ReadPaid;
  };
  // The free flags are brought to the length of the paid ones: "1" beside "101" becomes "111", and
  // "1111" beside "10" becomes "11". If either text is empty, both stay as they are.
  for (auto& [free, paid, readFree, readPaid] : std::vector<Case>{{"1", "101", "111", "101"},
                                                                  {"1111", "10", "11", "10"},
                                                                  {"", "01", "", "01"},
                                                                  {"110", "", "110", ""},
                                                                  {"", "", "", ""}}) {
    auto read = ReadAndWrite(SaveDataName::AttendanceData, {{"f_rwd_gtd", free}, {"p_rwd_gtd", paid}});
    EXPECT_EQ(read["f_rwd_gtd"], readFree);
    EXPECT_EQ(read["p_rwd_gtd"], readPaid);
  }
}

TEST_F(StoredRows, OfTheWrongShapeAreRejected) {
  // A key that is absent is forgiven, but one that holds null or the wrong kind of value is not.
  // Reading such a row as empty would hide that the data of the player is gone.
  std::pair<SaveDataName, const char*> cases[] = {
      {SaveDataName::TowerData, R"({"tw_mdls": null})"},   {SaveDataName::TowerData, R"({"tw_mdls": {}})"},
      {SaveDataName::ShopData, R"({"st_prds": 7})"},       {SaveDataName::ShopData, R"({"pr_mdls": null})"},
      {SaveDataName::QuestData, R"({"mq_idxs": [1016]})"}, {SaveDataName::PostData, R"({"ig_posts": null})"}};
  for (auto [name, row] : cases) EXPECT_ANY_THROW(MakeSaveDataModel(name)->Construct(Json::parse(row))) << row;
}

TEST_F(StoredRows, LeaveOutDamagedPurchasesAndSuddenQuests) {
  ShopDataModel shop;
  // The second purchase repeats index 1 and is dropped, so the count stays 2 and does not become 3
  // or 5. The third has a date that cannot be read and is dropped as well.
  shop.Construct(Json::parse(R"({"pr_mdls": [{"idx": 1, "cnt": 2}, {"idx": 1, "cnt": 3}, {"idx": 2, "pd": "x"}],
                                 "pm_mdls": [{"i_prm": [200210]}]})"));
  EXPECT_EQ(shop.PurchaseModelDict.Count(), 1);
  EXPECT_EQ(shop.GetPurchaseCount(1), 2);
  // The promotion is found under the first of its parameters.
  EXPECT_TRUE(shop.PromotionModelDict.Has(200210)) << "a promotion needs no key";
  QuestDataModel quests;
  // The 7 is no record. The two others name no menu and so are the same quest, of which one is
  // kept. The onboarding missions come as an object here instead of a list, and both forms are
  // read.
  quests.Construct(Json::parse(R"({"sdnq_mdls": [{"end_dt": "29990101000000"}, 7, {"end_dt": "29990101000000"}],
                                   "obq_d": {"1001": {"t_mn_idx": 1001, "t_mn_cnt": 3}}})"));
  EXPECT_EQ(quests.SuddenQuestModels.size(), 1);
  EXPECT_EQ(quests.GetOnboardingQuestMissionValue(1001), 3);
}

TEST_F(StoredRows, TreatAnAdPostWithoutADateAsOld) {
  PostDataModel posts;
  // Three ads watched would use up a day. Without a date they cannot belong to today, so the
  // update makes the post available again.
  posts.Construct(Json::parse(R"({"ig_posts": [{"idx": 1, "w_cnt": 3}]})"));
  posts.UpdateRewardedAdPost();
  EXPECT_TRUE(posts.HasPost<RewardedAdPostPayload>(&RewardedAdPostPayload::IsAvailable));
}

// One bad timer must not cost the player all others.
TEST_F(StoredRows, LeaveOutDamagedTimers) {
  auto row = Stamped(SaveDataName::TimeData);
  // Three kinds of damage: a timer whose key is already there, one without a key, and a time that
  // is no date.
  row["cdt_mdls"].push_back(row["cdt_mdls"][0]);
  row["cdt_mdls"].push_back({{"s_tm", "20240501090000"}});
  row["tm_dict"]["c_box_0"] = "yesterday";
  // Compares with what the undamaged row gives after the same round trip, so the good timers must
  // survive and nothing of the bad ones may be written.
  EXPECT_EQ(ReadAndWrite(SaveDataName::TimeData, row),
            ReadAndWrite(SaveDataName::TimeData, Stamped(SaveDataName::TimeData)));
}

}  // namespace
