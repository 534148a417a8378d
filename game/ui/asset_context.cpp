/*
 * Keeps a view-model in step with the save data while its window is visible. Each showing redraws
 * before it listens, so changes missed while hidden are caught up; after disposal a showing does
 * nothing.
 */
#include "game/ui/asset_context.h"

#include "game/save/save_data_model_change_tracker.h"

void AssetContext::InitializeAssetContext(const std::vector<WindowName>& windows) {
  _isDisposed = false;
  for (auto name : windows) FollowWindow(name);
}

void AssetContext::OnShowing() {
  if (_isDisposed) return;
  RefreshAsset();
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, &AssetContext::OnAssetChanged);
}

void AssetContext::OnHiding() {
  if (SaveDataModelChangeTracker::HasInstance()) StopListening(SaveDataModelChangeTracker::Instance()->OnChanged);
}

void AssetContext::Dispose() {
  // A repeated call skips the hiding step.
  if (!std::exchange(_isDisposed, true)) OnHiding();
  Context::Dispose();
}
