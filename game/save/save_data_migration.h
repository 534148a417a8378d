#pragma once

// Repairs the saves of older versions, once, right after they were loaded. Each step is named after the version that
// brought it.
namespace SaveDataMigrationUtil {

// False when a step failed. Nothing may be saved then, neither the tables nor the new version: the next start tries
// again.
bool MigrateIfNeeded(const std::string& savedVersion);

// Saves that old name towers and levels that are gone, until they are migrated.
bool HasRetiredIds(const std::string& savedVersion);
bool IsOfNewerGame(const std::string& savedVersion);  // than this one, which cannot know all that is in it

}  // namespace SaveDataMigrationUtil
