#pragma once

struct RoastBatch;

ENUM(RoastResult, GreatSuccess, Success, Fail)

// Of the next roast, in percent.
struct RoastChances {
  int RoastGreatSuccessProbability = 0;
  int RoastSuccessProbability = 0;
  int RoastFailProbability = 0;  // only told: a roast fails when it does not succeed

  int Together() const { return RoastGreatSuccessProbability + RoastSuccessProbability; }
};

// The draws of the roastery. They change nothing.
namespace RoastRules {

constexpr int MostRoasts = 3;  // of one batch

int GetBeanRarity(int beforeRarity);  // of a scoop; 0 before the first one
bool CanRoast(const RoastBatch& batch);
RoastChances ChancesOf(const RoastBatch& batch);
RoastResult GetRoastResult(const RoastBatch& batch);
int GetRoastedBean(RoastResult result, const RoastBatch& batch);

}  // namespace RoastRules
