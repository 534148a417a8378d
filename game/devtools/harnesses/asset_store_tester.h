#pragma once

// Logs for each table that the asset store delivers whether it equals the packaged one. It stands in the scene
// asset_store_tester.
class AssetStoreTester : public Component {
 public:
  void Started() override;

 private:
  Task<> Compare();
};
