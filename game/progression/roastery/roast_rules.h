#pragma once

struct RoastBatch;

ENUM(RoastResult, GreatSuccess, Success, Fail)

// The chances of the next roast, in percent.
struct RoastChances {
  int RoastGreatSuccessProbability = 0;
  int RoastSuccessProbability = 0;
  int RoastFailProbability = 0;  // only for display: a roast fails if it does not succeed

  int Together() const { return RoastGreatSuccessProbability + RoastSuccessProbability; }
};

// The draws of the roastery. They do not change the save.
namespace RoastRules {

constexpr int MostRoasts = 3;  // of one batch

int GetBeanRarity(int beforeRarity);  // of the next scoop; `beforeRarity` is 0 for the first one
bool CanRoast(const RoastBatch& batch);
RoastChances ChancesOf(const RoastBatch& batch);
RoastResult GetRoastResult(const RoastBatch& batch);
int GetRoastedBean(RoastResult result, const RoastBatch& batch);

}  // namespace RoastRules
