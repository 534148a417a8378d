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

// Shows the debug options over the game, after F1 or a tap on the lower left corner. It is not on the window stack and
// does not depend on game time, so it also works while the game is stopped.
class DebugOverlay : public Singleton<DebugOverlay> {
 public:
  static void Install();  // does nothing in builds for players

  void Frame() override;

 protected:
  void OnAwake() override;

 private:
  std::shared_ptr<DebugOverlayContext> _context;
};
