#pragma once

#include "game/save/change_event_type.h"
#include "game/ui/window_context.h"

// Base of view-models that show what the player owns. They follow changes only while one of their windows is visible.
class AssetContext : public WindowContext {
 public:
  void Dispose() override;

 protected:
  void InitializeAssetContext(const std::vector<WindowName>& windows);  // for parts and cells of these windows

  // Overrides must call these, too.
  void OnShowing() override;
  void OnHiding() override;

  virtual void OnAssetChanged(ChangeEventType type, const std::any& details) = 0;
  virtual void RefreshAsset() = 0;

 private:
  bool _isDisposed = false;
};
