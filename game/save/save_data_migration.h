#pragma once

// Updates saves of older versions, right after they are loaded. Each step is named after the version that needs it.
namespace SaveDataMigrationUtil {

// Returns false if a step failed. Then nothing may be saved, neither the tables nor the new version, so that the next
// start tries again.
bool MigrateIfNeeded(const std::string& savedVersion);

// Whether a save is so old that it refers to towers and levels that no longer exist, until it is migrated.
bool HasRetiredIds(const std::string& savedVersion);
bool IsOfNewerGame(const std::string& savedVersion);  // newer than this one, which may not know everything in it

}  // namespace SaveDataMigrationUtil
