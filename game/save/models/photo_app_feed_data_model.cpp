/*
 * Keeps the player's photo posts and the liked hall of fame posts in a file of their own on the
 * device. A change to the feed passes through PhotoAppFeedDataModel::Changed, which writes the
 * whole file and then raises OnDirty. Photos are stored apart from the posts and are found by the
 * post's index, so the two must be added and deleted together. The likes shown on a post are
 * computed from its age and from limits drawn once when it is added.
 */
#include "game/save/models/photo_app_feed_data_model.h"

#include "game/data/names.h"
#include "services/game_server.h"

#include "game/foundation/permission_util.h"
#include "game/foundation/server_clock.h"
#include "game/save/backend_facade.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/photo_util.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"
#include "game/server/backend_manager.h"
#include "game/server/save_owner.h"
#include "texts/Content.h"
#include "texts/UI.h"

namespace {
auto& Managers() { return Saved::Managers()->ManagerModelDict; }

}  // namespace

// ---- a post

void PhotoAppFeedModel::Store(SaveFields& save) {
  auto type = EnumName(TargetType);
  auto localTime = SavedAt.ToLocal();  // older posts have only this
  save("idx", Index, "lkd", IsLiked, "l_cnt", LikeCount, "s_at", localTime, "t_typ", type, "t_idx", TargetIndex);
  save("s_utc", SavedAt);
  save("adj", AdjectiveIndex, "lkd_mgrs", LikedManagers, "m_l_cnt", MaxLikeCount, "ran_l_cnt", RandomLikeRiseCount);
  if (!save.IsReading()) return;
  // The type is stored by name. If the name cannot be parsed, value() throws, and LocalLoad then
  // sets the file aside.
  TargetType = ParseEnum<Type>(type).value();
  if (save.Has("s_utc")) return;
  // The time has to be marked as local before ToUtc converts it.
  localTime.Kind = DateTime::Local;
  SavedAt = localTime.ToUtc();
}

void PhotoAppFeedModel::SetDataOnFeedAdded() {
  int managers = Managers().Count();
  // The upper limit grows with the managers: 4 of them and a factor of 1000 give 4000, while a
  // player without managers has 50.
  MaxLikeCount = Random::Int(10, managers ? managers * Random::Int(500, 5000) : 50);
  RandomLikeRiseCount = Random::Int(10, 60);
}

void PhotoAppFeedModel::SetLiked(bool isLiked) {
  IsLiked = isLiked;
  Changed();
}

// The share of the final likes reached by now. A rise count of 10 gives 3600 seconds times 10, so
// all likes after 10 hours; 5 hours give 0.5, and with a maximum of 4000 GetLikeCount returns
// 2000. The rise count must stay below 70, or the divisor would not be positive. A clock behind
// SavedAt gives 0.
float PhotoAppFeedModel::GetLikedPercentage() const {
  if (RandomLikeRiseCount == 0) return 0;
  using Seconds = std::chrono::duration<float>;
  float passed = Seconds(ServerClock::TimeSince(SavedAt)).count();
  return std::clamp(passed / (4200 - 60 * RandomLikeRiseCount) / RandomLikeRiseCount, 0.f, 1.f);
}

int PhotoAppFeedModel::GetLikeCount() const { return std::lrint(MaxLikeCount * GetLikedPercentage()); }

std::string PhotoAppFeedModel::GetLikeDescription() {
  namespace Texts = ScriptLocalization::UI_PhotoApp_Feed;
  constexpr int ManyManagers = 10, SomeLikes = 500, ManyLikes = 2000;
  int likes = GetLikeCount(), managers = Managers().Count();
  if (likes == 0) return "";
  // Names appear only from a number of likes that depends on the managers. With 1500 likes, 4
  // managers give the text without a name, and 10 managers give one name; from 2000 likes, 10
  // managers give two. Without managers there is nobody to name.
  if (likes < (managers < ManyManagers ? ManyLikes : SomeLikes) || managers == 0) return Texts::FavoriteMsg4();
  auto first = ManagerNameOf(GetLikedManager(0));
  if (managers < ManyManagers || likes < ManyLikes)
    return Localization::Fill(Texts::FavoriteMsg2(), {{LocalizeParams::Manager, first}});
  return Localization::Fill(Texts::FavoriteMsg3(), {{LocalizeParams::Manager1, first},
                                                    {LocalizeParams::Manager2, ManagerNameOf(GetLikedManager(1))}});
}

// Draws managers at random only when a place in the list is first asked for, then keeps them, so
// the same names show each time. A call can therefore change and save the post. Returns -1 for a
// negative index or if there are too few managers.
int PhotoAppFeedModel::GetLikedManager(int listIndex) {
  if (listIndex < 0) return -1;
  std::vector<int> others;
  for (auto& manager : Managers())
    if (std::ranges::find(LikedManagers, manager.Index) == LikedManagers.end()) others.push_back(manager.Index);
  // Also ensures that the loop below does not run out of managers to draw.
  if (std::ssize(LikedManagers) + std::ssize(others) <= listIndex) return -1;
  bool isNew = std::ssize(LikedManagers) <= listIndex;
  while (std::ssize(LikedManagers) <= listIndex) {
    auto drawn = others.begin() + Random::Int(0, others.size());
    LikedManagers.push_back(*drawn);
    // Removed after the draw, so that nobody is listed twice.
    others.erase(drawn);
  }
  if (isNew) Changed();
  return LikedManagers[listIndex];
}

std::string PhotoAppFeedModel::GetFeedText() const {
  auto mood = Localization::Text(fmt::format("UI/PhotoApp/SetPicture/Mood/{}", AdjectiveIndex));
  auto name = GetTargetName();
  // If one part is empty, the other is returned without a stray space; it also makes name[0] valid
  // below.
  if (mood.empty() || name.empty()) return mood + name;
  bool isSmallWithinALine = Localization::LanguageCode() == "en" && TargetType != Type::Manager;
  // Manager names keep their capital. The cast matters because tolower is undefined for negative
  // char values.
  if (isSmallWithinALine) name[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(name[0])));
  return mood + " " + name;
}

std::string PhotoAppFeedModel::GetTargetName() const {
  switch (TargetType) {
    case Type::Cafe:
      return ScriptLocalization::UI::Cafe();
    case Type::Worker:
      return ScriptLocalization::UI::Staff();
    case Type::Tower:
      return TowerNameOf(TargetIndex);
    case Type::Manager:
      return ManagerNameOf(TargetIndex);
    case Type::CheeseBox:
      return ScriptLocalization::Content::Cheese();
    case Type::SpeedBoostBox:
      return ScriptLocalization::UI_SpeedBoostBox::Title();
  }
  return "";
}

// ---- its photo

namespace {
Task<Picture> Load(int index) {
  auto photo = co_await PhotoUtil::LoadPhotoTexture(index);
  // Looks the post up again, because it may have been deleted while the photo was loading. The
  // photo is kept in the post only if ReleasePhoto has not been called meanwhile, but the caller
  // gets it in either case.
  auto post = Saved::PhotoFeed().PhotoAppFeeds.Find(index);
  if (post && post->IsPhotoWanted) post->LoadedPhotoTexture = photo;
  co_return photo;
}

constexpr auto RefusalCountKey = "WRITE_EXTERNAL_STORAGE_PERMISSION_REQUEST_COUNT";

// After two refusals, the phone no longer asks.
GalleryResult CountRefusal() {
  constexpr int askedRefusals = 2;
  int refusals = Preferences::GetInt(RefusalCountKey);
  // The first two refusals return Failed and raise the stored count to 1 and 2; from the third on
  // the answer is NotAllowed.
  if (refusals >= askedRefusals) return GalleryResult::NotAllowed;
  Preferences::SetInt(RefusalCountKey, refusals + 1);
  Preferences::Save();
  return GalleryResult::Failed;
}

// Takes the photo by value, so the task has its own Picture even if ReleasePhoto clears the post's
// during a wait. Listeners learn the result through OnSavedOnDevice, not from the task.
Task<> SaveToGallery(Picture photo, int index) {
  auto result = GalleryResult::Failed;
  if (!co_await PermissionUtil::RequestPermissionForWriteExternalStorageIfNeeded())
    result = CountRefusal();
  else if (co_await Device::SaveToGallery(photo, fmt::format("Mugwell/Photo_{}.png", index)))
    result = GalleryResult::Saved;
  PhotoAppFeedModel::OnSavedOnDevice->Raise(result);
}
}  // namespace

Answer<Picture> PhotoAppFeedModel::LoadPhoto() {
  // Set before loading starts, because Load checks it when the photo arrives.
  IsPhotoWanted = true;
  return LoadedPhotoTexture ? Given(LoadedPhotoTexture) : Begin(Load(Index));
}

void PhotoAppFeedModel::ReleasePhoto() {
  // Also makes a load that is still running leave its photo out of the post.
  IsPhotoWanted = false;
  LoadedPhotoTexture = {};
}

// Needs a photo that LoadPhoto has already put into the post; without one it only logs.
Answer<> PhotoAppFeedModel::SavePhotoOnDevice() const {
  if (LoadedPhotoTexture) return Begin(SaveToGallery(LoadedPhotoTexture, Index));
  Log::Error("LoadedPhotoTexture is null.");
  return Given();
}

// ---- the feed

void PhotoAppHallOfFameFeedModel::Store(SaveFields& save) { save("id", Id, "lkd", IsLiked); }

void PhotoAppHallOfFameFeedModel::SetLiked(bool isLiked) {
  if (IsLiked == isLiked) return;
  IsLiked = isLiked;
  Changed();
}

void PhotoAppFeedDataModel::Store(SaveFields& save) {
  save("fd_mdls", PhotoAppFeeds, "hof_fd_mdls", PhotoAppHallOfFameFeeds, "fd_p_cnt", FeedPostCount);
}

// The folder depends on the current UID, so loading and saving need the owner of the feed to be
// signed in.
std::filesystem::path PhotoAppFeedDataModel::FilePath() {
  return PhotoUtil::PlayerFolder(BackendManager::UID()) / "J_PhotoAppFeedDataModel.bytes";
}

// Renames a file that cannot be read, so that it is not overwritten.
void PhotoAppFeedDataModel::LocalLoad() {
  // Empties the feed first, so nothing of an earlier one stays if the file is missing or empty.
  // This also drops the listeners of OnDirty, so they have to be added after loading.
  Dispose();
  auto path = FilePath();
  auto text = Files::Read(path);
  if (!text || text->empty()) return;
  try {
    SaveFields::Read(*this, Json::parse(*text));
  } catch (const std::exception& error) {
    Log::Error("[PhotoAppFeedDataModel] {}: {}", path.string(), error.what());
    std::filesystem::rename(path, path.string() + ".damaged");
    // Reading may have filled part of the feed before it failed.
    Clear();
  }
}

// Once another player has signed in, this feed is not written into theirs.
void PhotoAppFeedDataModel::LocalSave() const {
  if (SaveOwner::IsAnotherThan(BackendManager::UID())) return;
  Json written{{"savedAt", BackendFacade::GetServerTimeString()}};
  written.update(SaveFields::Write(*this));
  try {
    Files::Write(FilePath(), written.dump());
  } catch (const std::system_error& error) {  // the next change writes all of it again
    Log::Warning("[PhotoAppFeedDataModel] {}", error.what());
    SaveDataController::OnDeviceFull->Raise();
  }
}

// Neither this nor Clear calls Changed, so the file keeps its content.
void PhotoAppFeedDataModel::Dispose() {
  Clear();
  OnDirty.Clear();
}

void PhotoAppFeedDataModel::Clear() {
  PhotoAppFeeds.Clear();
  PhotoAppHallOfFameFeeds.Clear();
  FeedPostCount = 0;
}

// Writes at once whether or not the change is critical; that flag only goes on to the listeners.
// The other two arguments are not used.
void PhotoAppFeedDataModel::Changed(bool isCritical, std::optional<ChangeEventType> property, std::any details) {
  LocalSave();
  OnDirty.Raise(isCritical);
}

bool PhotoAppFeedDataModel::AddFeed(const Picture& photo, int adjectiveIndex, PhotoAppFeedTargetType targetType,
                                    int targetIndex) {
  // The photo comes first, under the number that the post will get: with a count of 7 both become
  // 8. If saving fails, the count stays at 7 and no post without a photo appears.
  if (!PhotoUtil::SavePhotoTexture(photo, FeedPostCount + 1)) return false;
  auto post = std::make_shared<PhotoAppFeedModel>();
  post->Index = ++FeedPostCount;
  post->SavedAt = ServerClock::DateTimeUtcNow();
  post->TargetType = targetType;
  post->TargetIndex = targetIndex;
  post->AdjectiveIndex = adjectiveIndex;
  post->SetDataOnFeedAdded();
  PhotoAppFeeds.Add(std::move(post));
  Changed(true);
  return true;
}

// FeedPostCount stays as it is, so the number is not given out again: after deleting post 8 of 8,
// the next is 9.
void PhotoAppFeedDataModel::DeleteFeed(int feedIndex) {
  if (!PhotoAppFeeds.Remove(feedIndex)) return;
  PhotoUtil::DeletePhotoTexture(feedIndex);
  Changed(true);
}

void PhotoAppFeedDataModel::DeleteAllFeed() {
  // Must run before Clear, which drops the indexes needed to find the photos. Clear also removes
  // the hall of fame likes and restarts the numbering at 1.
  for (auto& post : PhotoAppFeeds) PhotoUtil::DeletePhotoTexture(post.Index);
  Clear();
  Changed(true);
}

void PhotoAppFeedDataModel::AddHallOfFameFeed(const std::string& id, bool isLiked) {
  // An existing entry keeps its liked state; SetLiked is the way to change it.
  if (PhotoAppHallOfFameFeeds.Has(id)) {
    Log::Error("Hall of fame feed id({}) already exists.", id);
    return;
  }
  auto like = std::make_shared<PhotoAppHallOfFameFeedModel>();
  like->Id = id;
  like->IsLiked = isLiked;
  PhotoAppHallOfFameFeeds.Add(std::move(like));
  Changed(true);
}

void PhotoAppFeedDataModel::DeleteHallOfFameFeed(const std::string& id) {
  // An unknown id is logged and causes no write.
  if (!PhotoAppHallOfFameFeeds.Remove(id)) {
    Log::Error("Hall of fame feed id({}) not found.", id);
    return;
  }
  Changed(true);
}
