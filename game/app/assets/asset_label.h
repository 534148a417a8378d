#pragma once

// The labels that say when an asset is loaded.
namespace AssetLabel {

constexpr auto Default = "DEFAULT";
constexpr auto Predownload = "PREDOWNLOAD";
constexpr auto Persistent = "PERSISTENT";    // at the start, for the whole run
constexpr auto AutoLoad = "AUTOLOAD";        // by an AssetAutoSpawner
constexpr auto Instantiate = "INSTANTIATE";  // which also puts a copy into the scene
constexpr auto DataTable = "DataTable";
constexpr auto EveryCafe = "EveryCafe";  // with any cafe; an asset of a single cafe has that cafe's name: "Cafe3"

}  // namespace AssetLabel
