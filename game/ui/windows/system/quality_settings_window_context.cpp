/*
 * Applies a quality level to the screen, saves it and keeps the list of choices in step. A tapped
 * cell hands over its key, the name of a level, which is parsed back and given to ModifyQuality;
 * setting the property there refreshes the cells. The saved level takes the same way at the start.
 */
#include "game/ui/windows/system/quality_settings_window_context.h"

#include "texts/UI.h"

FIELDS(QualitySettingsWindowContext, QualityName, QualityCells)

namespace {
constexpr auto QualityKey = "QUALITY_LEVEL";

struct Quality {
  int FrameRate;
  float Fineness;
  const char* Term;
};
// The cells are made from this map, in the order of its keys. RefreshCells looks levels up with
// at, which throws for one that has no entry.
const std::map<QualityLevel, Quality> Qualities = {
    {QualityLevel::Low, {30, 0.67f, ScriptTerms::UI_Setting_Quality::Low}},
    {QualityLevel::Mid, {45, 0.85f, ScriptTerms::UI_Setting_Quality::Middle}},
    {QualityLevel::High, {60, 1, ScriptTerms::UI_Setting_Quality::High}}};
}  // namespace

void QualitySettingsWindowContext::Initialize() {
  for (auto& [level, quality] : Qualities) {
    auto cell = Make<SelectableCellContext>(EnumName(level), "");
    Listen(cell->OnSelected, &QualitySettingsWindowContext::OnQualitySelected);
    QualityCells.Add(cell);
  }
  // Gives the property a valid level first, because ModifyQuality leaves it alone if the saved
  // number matches no entry.
  QualityLevel.Set(::QualityLevel::High);
  ModifyQuality(static_cast<::QualityLevel>(Preferences::GetInt(QualityKey, static_cast<int>(::QualityLevel::High))));
  // The listeners are added only below, so the new cells get their first names and selection here.
  RefreshCells();
  Listen(QualityLevel.OnChanged, &QualitySettingsWindowContext::RefreshCells);
  Listen(Localization::OnChanged, &QualitySettingsWindowContext::RefreshCells);
}

void QualitySettingsWindowContext::OnQualitySelected(const std::string& key) {
  ModifyQuality(ParseEnum<::QualityLevel>(key).value());
}

void QualitySettingsWindowContext::ModifyQuality(::QualityLevel level) {
  auto quality = Qualities.find(level);
  if (quality == Qualities.end()) {
    Log::Warning("QualityLevel({}) not valid.", static_cast<int>(level));
    return;
  }
  Screen::SetFrameRate(quality->second.FrameRate);
  Screen::SetFineness(quality->second.Fineness);
  Preferences::SetInt(QualityKey, static_cast<int>(level));
  Preferences::Save();
  // Set last, so that listeners find the screen and the saved choice already changed.
  QualityLevel.Set(level);
}

void QualitySettingsWindowContext::RefreshCells() {
  for (auto& cell : QualityCells) {
    auto level = ParseEnum<::QualityLevel>(cell->Key).value();
    cell->Name.Set(Localization::Text(Qualities.at(level).Term));
    cell->IsSelected.Set(level == QualityLevel.Get());
    if (cell->IsSelected.Get()) QualityName.Set(cell->Name.Get());
  }
}
