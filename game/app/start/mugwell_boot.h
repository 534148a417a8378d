#pragma once

#include "game/app/start/boot.h"

// Starts the services and opens the main scene. After the first run, it shows the logo while the game gets ready. If
// something fails, the player can try again.
class MugwellBoot : public Boot {
 public:
  struct AssetStoreFailure : std::runtime_error {
    AssetStoreFailure() : runtime_error("Failed to initialize the asset store.") {}
  };

  // After the first run, the splash runs these steps.
  static Task<bool> StartAssetStore();  // reports its failure
  static Task<bool> LoadMainScene(std::string sceneName);

  void Created() override;

 protected:
  std::vector<BootTask> GetOrderlessTasks() override;
  std::vector<BootTask> GetSequentialTasks() override;
  void OnBootFailed(const std::exception& error) override;
};
