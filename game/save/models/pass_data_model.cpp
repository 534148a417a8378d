/*
 * Keeps one pass for each cafe, with its experience, missions and rewards. Experience for a cafe
 * without a pass waits in EarlyExp and moves into the pass when AddCafePassModel creates it. The
 * daily reset reaches each pass through the listener set up in CalculateOnInitialize. Calls for a
 * cafe without a pass are harmless: getters give 0 or false, and mission changes are dropped.
 */
#include "game/save/models/pass_data_model.h"

#include "game/foundation/server_clock.h"
#include "game/logic/time_manager.h"

PassModel::PassModel(int cafeIndex) : Index(cafeIndex), PassStartDate(ServerClock::DateTimeUtcNow()) {}

void PassModel::Store(SaveFields& save) {
  save.Required("idx", Index);
  save("exp", Exp, "ps_s_dt", ToMinute{PassStartDate}, "pch_exp_cnt", PurchaseExpCount);
  save("ps_mssn_val", MissionValueDict, "ps_mssn_grnt", MissionGrantedDict);
  StorePassRewards(save, "f_rwd_glvl", "p_rwd_glvl");
}

void PassModel::AddExp(int exp) {
  Exp += exp;
  Changed();
}

void PassModel::AddPurchaseExpCount(int count) {
  PurchaseExpCount += count;
  Changed();
}

void PassModel::OnDailyReset() {
  // Reset first, so that the Changed in the base method also covers this counter.
  PurchaseExpCount = 0;
  PassTrackModel::OnDailyReset();
}

void PassDataModel::Store(SaveFields& save) { save("cf_ps_mdls", CafePassModelDict, "early_exp", EarlyExp); }

void PassDataModel::CalculateOnInitialize() {
  Listen(TimeManager::Instance()->OnDailyReset, &PassDataModel::OnDailyReset);
}

void PassDataModel::OnDailyReset() {
  for (auto& pass : CafePassModelDict) pass.OnDailyReset();
}

void PassDataModel::AddCafePassModel(int cafeIndex) {
  // A second call must not replace a pass in progress.
  if (CafePassModelDict.Has(cafeIndex)) return;
  auto pass = std::make_shared<PassModel>(cafeIndex);
  if (auto early = EarlyExp.Find(cafeIndex)) pass->Exp = *early;
  // The experience now lives in the pass. With 40 gathered early, GetExp gives 40 both before and
  // after this method.
  EarlyExp.erase(cafeIndex);
  CafePassModelDict.Add(pass);
  Changed();
}

void PassDataModel::AddCafePassExp(int cafeIndex, int exp) {
  if (auto pass = CafePassModelDict.Find(cafeIndex)) {
    pass->AddExp(exp);
    return;
  }
  // The first gain creates the entry, starting from 0.
  EarlyExp[cafeIndex] += exp;
  Changed();
}

int PassDataModel::GetExp(int cafeIndex) const {
  if (auto pass = CafePassModelDict.Find(cafeIndex)) return pass->Exp;
  auto early = EarlyExp.Find(cafeIndex);
  return early ? *early : 0;
}

int PassDataModel::GetPassMissionValue(int cafeIndex, int missionIndex) const {
  auto pass = CafePassModelDict.Find(cafeIndex);
  return pass ? pass->GetMissionValue(missionIndex) : 0;
}

void PassDataModel::AddPassMissionValue(int cafeIndex, int missionIndex, int missionValue) {
  auto pass = CafePassModelDict.Find(cafeIndex);
  // AddMissionValue would create a missing entry, so the check here keeps missions that have not
  // begun from collecting progress.
  if (pass && pass->MissionValueDict.contains(missionIndex)) pass->AddMissionValue(missionIndex, missionValue);
}

bool PassDataModel::GetPassMissionGranted(int cafeIndex, int missionIndex) const {
  auto pass = CafePassModelDict.Find(cafeIndex);
  return pass && pass->GetMissionGranted(missionIndex);
}

void PassDataModel::SetPassMissionGranted(int cafeIndex, int missionIndex, bool isGranted) {
  if (auto pass = CafePassModelDict.Find(cafeIndex)) pass->SetMissionGranted(missionIndex, isGranted);
}
