#pragma once

#include "game/ui/windows/system/language_settings_window_context.h"

ENUM(QualityLevel, Low, Mid, High)

// How often and how finely the picture is painted. The choice belongs to the device, and holds from each start on.
class QualitySettingsWindowContext : public Context {
 public:
  Property<::QualityLevel> QualityLevel;
  Property<std::string> QualityName;
  Collection<SelectableCellContext> QualityCells;

  void Initialize() override;
  void ModifyQuality(::QualityLevel level);

 private:
  void OnQualitySelected(const std::string& key);
  void RefreshCells();
};
