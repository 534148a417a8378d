#pragma once

#include "game/data/tables/row.h"

// Entries of the game server's directory of charts. The game itself loads no table of them.
namespace DataTable {

struct Chart : Row {
  bool IsChartUpload = true;
  std::string ChartName, ChartExplain;
  int SelectedChartFileId = 0;
  std::string Old;

  std::string GetKey() { return ChartName; }
};

struct ProbabilityChart : Row {
  bool IsChartUpload = true;
  std::string ProbabilityName, ProbabilityExplain;
  int SelectedProbabilityFileId = 0;
  std::string Old;

  std::string GetKey() { return ProbabilityName; }
  std::string ToString() const;
};

}  // namespace DataTable
