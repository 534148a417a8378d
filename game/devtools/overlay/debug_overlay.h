#pragma once

#include "game/devtools/overlay/options_panel_context.h"
#include "game/foundation/singleton.h"

class DebugOverlayContext : public Context {
 public:
  Property<bool> IsOpen;
  Property<bool> IsGameReady;  // the options need a loaded save
  Property<std::string> LastError;
  std::shared_ptr<OptionsPanelContext> Panel;

  void Initialize() override;
  void Toggle();
};

// Shows the debug options over the game, at the key F1 or a tap on the lower left corner. It stands outside the stack
// of windows and moves nothing by game time, so it also answers while the game stands still.
class DebugOverlay : public Singleton<DebugOverlay> {
 public:
  static void Install();  // nothing where the game is made for players

  void Frame() override;

 protected:
  void OnAwake() override;

 private:
  std::shared_ptr<DebugOverlayContext> _context;
};
