#pragma once

#include "game/data/tables/manager.h"
#include "game/data/tables/skill.h"
#include "game/data/tables/skin.h"

// Something that can be drawn, with its chance as written in the table. Layout: probability_row.
class ProbabilityCellContext : public Context {
 public:
  Property<std::string> Name, Value;
  Property<Picture> Icon;
  Property<Rgba> RarityColor;
  Property<bool> IsPlatinum;

  ProbabilityCellContext(std::string name, std::string value);
  explicit ProbabilityCellContext(const DataTable::ManagerPassiveSkill& row);
  ProbabilityCellContext(const DataTable::ManagerPercentage& row, bool isNormal);
  explicit ProbabilityCellContext(const DataTable::InteriorPercentage& row);

 private:
  void SetRarity(int rarity);
};
