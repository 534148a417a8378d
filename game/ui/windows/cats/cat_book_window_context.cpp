/*
 * Builds the cat book, with one cell for each cat that has a post in the table. Each time the
 * window gets focus, Refresh rebuilds the cells from the save: first the cats that have posted,
 * sorted, then the locked ones. Pressing a cell hands its post to the profile window and opens it.
 * OpenPost takes the same way through a cell, so it finds nothing until the cells are filled.
 */
#include "game/ui/windows/cats/cat_book_window_context.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/data/data_container.h"
#include "game/foundation/collection_extensions.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/story_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/cats/cat_book_profile_window_context.h"
#include "game/ui/windows/cats/regular.h"
#include "game/ui/windows/home/phone_app.h"

FIELDS(CatBookCellContext, Name, FlavorText, ProfileImage, IsLocked, IsUnwatched, PressButton)
FIELDS(CatBookWindowContext, Cells)

namespace {
// Looks at the table and not at the save, so a story that is still locked counts too.
bool HasStoryHere(int catIndex) {
  auto stories = DataContainer::Instance()->StoryInfoDict.Find(StoryType::CatStory);
  return stories && std::ranges::any_of(*stories, [=](auto& entry) {
           return entry.second.StoryTypeParam == catIndex && entry.second.CafeId == SceneControl::CurrentCafeIndex();
         });
}
}  // namespace

// ---- a cat

CatBookCellContext::CatBookCellContext(const DataTable::CatBook* post) : IsLocked(!post), _post(post) {
  // A locked cell gets no texts or picture, and its CatIndex answers 0.
  if (!post) return;
  Regular cat{post->CatIndex};
  Name.Set(cat.IsKnownByName() ? "<color=\"black\">" + cat.Name() + "</color>" : "<color=#B7B7B7>???");
  FlavorText.Set(Localization::Text(fmt::format("CatBookFlavorText/{}", post->Index)));
  ProfileImage.Set(ObjectFactory::GetCatBookProfile(post->CatIndex, 0));
  IsUnwatched.Set(cat.HasNews());
}

void CatBookCellContext::PressButton() {
  if (!_post) return;
  // The profile is filled before its window is pushed, so it opens with this cat and not with the
  // one shown before.
  ContextOf<CatBookProfileWindowContext>()->SetProfile(*_post);
  UINavigation::Push(WindowName::CatBookProfile, {.HidesBefore = true});
  if (_post->QuestIndex) StoryManager::Instance()->PlayHint(StoryId::CatBook);  // it points at the wish
}

// ---- the book

void CatBookWindowContext::OpenPost(int catIndex, int catBookIndex) {
  PhoneApp::OpenWithPhone(AppType::CatBook);
  auto cell = ContextOf<CatBookWindowContext>()->GetCell(catIndex);
  if (!cell) return;
  cell->PressButton();
  // Has to follow PressButton, which fills the list of posts that is searched here.
  ContextOf<CatBookProfileWindowContext>()->ScrollToFeed(catBookIndex);
}

void CatBookWindowContext::ToastPost(int catIndex, int catBookIndex, const std::string& titleTerm,
                                     const std::string& messageTerm) {
  // The callbacks hold copies of the indices, because they run after this method has returned.
  // IsNews reads the save when it is called, so it notices a post that was seen in the meantime.
  ContextControl::ToastPhoneMessage({
      .App = AppType::CatBook,
      .TitleTerm = titleTerm,
      .MessageTerm = messageTerm,
      .Parameters = {{LocalizeParams::Value, Regular{catIndex}.Name()}},
      .OnClick = [=] { OpenPost(catIndex, catBookIndex); },
      .IsNews = [=] { return Regular{catIndex}.HasNews(); },
  });
}

void CatBookWindowContext::Refresh() {
  auto& posts = DataContainer::Instance()->CatBookDict;
  std::map<int, const DataTable::CatBook*> latestByCat;
  // A later entry replaces an earlier one of the same cat: 101, 201, 102 leave post 102 for cat 1
  // and 201 for cat 2.
  for (int index : Saved::Stories()->CatBookFeeds)
    if (auto post = posts.Find(index)) latestByCat[post->CatIndex] = post;

  DisposeAll(Cells);
  for (auto& [cat, post] : latestByCat) Cells.Add(Make<CatBookCellContext>(post));
  // Pairs compare their first value first: a cat with news and no story here still comes before a
  // cat with a story here and no news.
  auto rank = [](auto& cell) { return std::pair(cell->IsUnwatched.Get(), HasStoryHere(cell->CatIndex())); };
  Sort(Cells, [=](auto& one, auto& other) { return rank(one) > rank(other); });
  // emplace succeeds only for a cat that is not in the map yet, so several posts of a silent cat
  // give one locked cell. Adding these after the sort keeps them at the end.
  for (auto& [index, post] : posts)
    if (latestByCat.emplace(post.CatIndex, nullptr).second) Cells.Add(Make<CatBookCellContext>(nullptr));
}

CatBookCellContext* CatBookWindowContext::GetCell(int catIndex) const {
  // The lock is checked first, since a locked cell's index of 0 could be taken for a real cat.
  for (auto& cell : Cells)
    if (!cell->IsLocked.Get() && cell->CatIndex() == catIndex) return cell.get();
  return nullptr;
}

void CatBookWindowContext::OpenCatBookProfile(int catIndex) {
  if (auto cell = GetCell(catIndex)) cell->PressButton();
}

void CatBookWindowContext::Dispose() {
  WindowContext::Dispose();
  DisposeAll(Cells);
}
