/*
 * Keeps two preferences, the account that owns the save on this device and the person who may
 * inherit it, and clears the player's preferences on request. The deletion depends on both: the
 * owner names the prefix under which marks are set aside, and the heir tells whether the account
 * was deleted. NoteDeletion therefore has to come before DeletePlayerData, which resets the heir.
 */
#include "game/server/save_owner.h"

#include "engine/device/stored_preferences.h"

#include "game/foundation/hashed_preferences.h"
#include "game/save/photo_util.h"

namespace SaveOwner {
namespace {

constexpr auto OwnerKey = "SAVE_OWNER", HeirKey = "SAVE_HEIR";
// Stored in place of a person. Neither equals Guest, so IsGuest is false while one of them is
// noted.
constexpr auto Nobody = "Nobody", Deleted = "Deleted";

// These belong to the device, whoever plays on it.
const std::set<std::string> DeviceKeys{"OPENING_VIDEO_WATCHED",
                                       "BGM_TOGGLE",
                                       "BGM_VOL",
                                       "SFX_TOGGLE",
                                       "SFX_VOL",
                                       "PUSH_NOTIFICATION",
                                       "HAPTIC_TOGGLE",
                                       "QUALITY_LEVEL",
                                       "Language",
                                       "DeviceId",
                                       "Permission/android.permission.POST_NOTIFICATIONS",
                                       "Permission/android.permission.WRITE_EXTERNAL_STORAGE",
                                       "WRITE_EXTERNAL_STORAGE_PERMISSION_REQUEST_COUNT"};

// Prefixes of the keys that note what a player has seen or ticked. No save holds these values, so they stay on the
// device until the player signs in again.
constexpr std::array MarkPrefixes{"WATCHED_", "SHOWN_",  "READ_",  "RED_DOT_",   "EXPLAINED_",
                                  "SKIP_",    "IGNORE_", "CHECK_", "IS_CHANGED_"};
constexpr auto AsidePrefix = "ASIDE/";

bool IsMark(const std::string& key) {
  return std::ranges::any_of(MarkPrefixes, [&](auto prefix) { return key.starts_with(prefix); });
}
// For the account "42", the mark "READ_5" becomes "ASIDE/42/READ_5". The closing slash keeps the
// account "4" from matching it.
std::string AsideFor(const std::string& account) { return AsidePrefix + account + "/"; }

}  // namespace

void Set(const std::string& account, const std::string& person) {
  HashedPreferences::SetString(OwnerKey, account);
  HashedPreferences::SetString(HeirKey, person);
}

std::string Account() { return HashedPreferences::GetString(OwnerKey); }
bool IsAnotherThan(const std::string& account) { return !Account().empty() && Account() != account; }
// If no heir is noted, the guest counts as the heir.
bool IsHeir(const std::string& person) { return HashedPreferences::GetString(HeirKey, Guest) == person; }
bool IsGuest() { return IsHeir(Guest); }
void AllowNoHeir() { HashedPreferences::SetString(HeirKey, Nobody); }
void NoteDeletion() { HashedPreferences::SetString(HeirKey, Deleted); }

void HandPhotosTo(const std::string& account) {
  // With an error code, a failed rename does not throw: the photos stay where they are and the
  // caller goes on.
  std::error_code hasOwnPhotos;
  std::filesystem::rename(PhotoUtil::PlayerFolder(Account()), PhotoUtil::PlayerFolder(account), hasOwnPhotos);
}

// The owner is kept, because anything that the running game still writes belongs to that player, too.
void DeletePlayerData() {
  auto owner = Account(), aside = AsideFor(owner);
  // Read before the loop, which may delete the entry behind it.
  bool isGone = IsHeir(Deleted);
  if (isGone) PhotoUtil::DeletePlayerFolder(owner);
  for (auto& key : Preferences::Keys()) {
    // What was set aside for other accounts stays. What was set aside for this one goes only if
    // the account was deleted.
    bool isAside = key.starts_with(AsidePrefix) && !(isGone && key.starts_with(aside));
    if (DeviceKeys.contains(key) || isAside) continue;
    if (IsMark(key) && !isGone)
      Preferences::Rename(key, aside + key);
    else
      Preferences::Delete(key);
  }
  Set(owner, Nobody);
  Preferences::Save();
}

void BringBackMarks() {
  auto aside = AsideFor(Account());
  for (auto& key : Preferences::Keys())
    if (key.starts_with(aside)) Preferences::Rename(key, key.substr(aside.size()));
}

}  // namespace SaveOwner
