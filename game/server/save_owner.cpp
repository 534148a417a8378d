#include "game/server/save_owner.h"

#include "game/foundation/hashed_preferences.h"
#include "game/save/photo_util.h"

namespace SaveOwner {
namespace {

constexpr auto OwnerKey = "SAVE_OWNER", HeirKey = "SAVE_HEIR";
constexpr auto Nobody = "Nobody", Deleted = "Deleted";

// These belong to the device, whoever plays on it.
constexpr std::array DeviceNumbers{"OPENING_VIDEO_WATCHED",
                                   "BGM_TOGGLE",
                                   "SFX_TOGGLE",
                                   "PUSH_NOTIFICATION",
                                   "HAPTIC_TOGGLE",
                                   "QUALITY_LEVEL",
                                   "WRITE_EXTERNAL_STORAGE_PERMISSION_REQUEST_COUNT"};
constexpr std::array DeviceVolumes{"BGM_VOL", "SFX_VOL"};
constexpr std::array DeviceTexts{"Language", "DeviceId", "Permission/android.permission.POST_NOTIFICATIONS",
                                 "Permission/android.permission.WRITE_EXTERNAL_STORAGE"};

// What sets those of the keys that exist back to their values of now.
template <class Get, class Set>
void Keep(std::span<const char* const> keys, Get get, Set set, std::vector<Action>& restorers) {
  for (auto key : keys)
    if (Preferences::Has(key)) restorers.push_back([=, value = get(key, {})] { set(key, value); });
}

}  // namespace

void Set(const std::string& account, const std::string& person) {
  HashedPreferences::SetString(OwnerKey, account);
  HashedPreferences::SetString(HeirKey, person);
}

std::string Account() { return HashedPreferences::GetString(OwnerKey); }
bool IsAnotherThan(const std::string& account) { return !Account().empty() && Account() != account; }
bool IsHeir(const std::string& person) { return HashedPreferences::GetString(HeirKey, Guest) == person; }
bool IsGuest() { return IsHeir(Guest); }
void AllowNoHeir() { HashedPreferences::SetString(HeirKey, Nobody); }
void NoteDeletion() { HashedPreferences::SetString(HeirKey, Deleted); }

void HandPhotosTo(const std::string& account) {
  std::error_code hasOwnPhotos;
  std::filesystem::rename(PhotoUtil::PlayerFolder(Account()), PhotoUtil::PlayerFolder(account), hasOwnPhotos);
}

// The owner stays: what the running game may still write is that player's, too.
void DeletePlayerData() {
  std::vector<Action> restorers;
  Keep(DeviceNumbers, Preferences::GetInt, Preferences::SetInt, restorers);
  Keep(DeviceVolumes, Preferences::GetFloat, Preferences::SetFloat, restorers);
  Keep(DeviceTexts, Preferences::GetText, Preferences::SetText, restorers);
  auto owner = Account();
  if (IsHeir(Deleted)) PhotoUtil::DeletePlayerFolder(owner);
  Preferences::DeleteAll();
  for (auto& restore : restorers) restore();
  Set(owner, Nobody);
  Preferences::Save();
}

}  // namespace SaveOwner
