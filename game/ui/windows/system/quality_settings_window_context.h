#pragma once

#include "game/ui/windows/system/language_settings_window_context.h"

ENUM(QualityLevel, Low, Mid, High)

// The frame rate and the resolution. The choice is saved on the device, and applied at each start.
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
