#pragma once

// Logs for each table from the asset store whether it equals the packaged one. Used in the scene asset_store_tester.
class AssetStoreTester : public Component {
 public:
  void Started() override;

 private:
  Task<> Compare();
};
