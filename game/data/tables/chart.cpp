/*
 * Lists the fields of the two kinds of directory entry and renders a probability entry as text.
 */
#include "game/data/tables/chart.h"

namespace DataTable {

FIELDS(Chart, IsChartUpload, ChartName, ChartExplain, SelectedChartFileId, Old)
FIELDS(ProbabilityChart, IsChartUpload, ProbabilityName, ProbabilityExplain, SelectedProbabilityFileId, Old)

std::string ProbabilityChart::ToString() const {
  // The flag is spelled out because fmt would print a bool in lower case.
  return fmt::format(
      "probabilityName: {}\nprobabilityExplain: {}\nisChartUpload: {}\nselectedProbabilityFileId: {}\nold: {}",
      ProbabilityName, ProbabilityExplain, IsChartUpload ? "True" : "False", SelectedProbabilityFileId, Old);
}

}  // namespace DataTable
