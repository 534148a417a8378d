#pragma once

// The labels that tell when an asset is loaded.
namespace AssetLabel {

constexpr auto Default = "DEFAULT";
constexpr auto Predownload = "PREDOWNLOAD";
constexpr auto Persistent = "PERSISTENT";    // by the start, for the whole run
constexpr auto AutoLoad = "AUTOLOAD";        // by an AssetAutoSpawner
constexpr auto Instantiate = "INSTANTIATE";  // which also puts a copy into the scene
constexpr auto DataTable = "DataTable";
constexpr auto EveryCafe = "EveryCafe";  // with any cafe; what only one has bears its name: "Cafe3"

}  // namespace AssetLabel
