/*
 * Connects events of the game's logic and save to what the player gets to see: phone toasts,
 * popups, system messages and collect effects. OnAwake registers the listeners, and most of the
 * work is in the helpers above it, which decide whether a message is worth showing and where a tap
 * leads. Many toasts carry a condition that is checked again when their turn comes, because they
 * may have waited in the queue for a while. Two messages wait for a suitable moment instead:
 * unpacked gifts and the warning about a full device.
 */
#include "game/ui/progress_messages.h"

#include "game/app/assets/pictures.h"
#include "game/app/start/initializer.h"
#include "game/data/data_container.h"
#include "game/data/names.h"
#include "game/logic/achievement_logic.h"
#include "game/logic/boxes/collectable_content_logic.h"
#include "game/logic/content_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/item_grants.h"
#include "game/logic/shop_logic.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/models/resource_data_model.h"
#include "game/save/models/story_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_controller.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/ui/collect_effect.h"
#include "game/ui/context_control.h"
#include "game/ui/time_texts.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/cats/cat_book_window_context.h"
#include "game/ui/windows/cats/regular.h"
#include "game/ui/windows/home/home_window_context.h"
#include "game/ui/windows/home/level_up_window_context.h"
#include "game/ui/windows/home/main_quest_context.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/looks/skin_window_context.h"
#include "game/ui/windows/mastery/mastery_upgrade_context.h"
#include "game/ui/windows/recipes/recipe_info_window_context.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "texts/Backend.h"
#include "texts/Item.h"
#include "texts/UI.h"

namespace {

void ToastRecipe(int recipe) {
  // The condition looks up the recipe again when the toast is due, so the recipe must have a model
  // in the save.
  ContextControl::ToastPhoneMessage({
      .App = AppType::Recipe,
      .TitleTerm = ScriptTerms::UI_UpgradeRecipe::Title,
      .MessageTerm = ScriptTerms::UI_UpgradeRecipe_Alert_Unlock::Description,
      .Parameters = {{LocalizeParams::Menu, ProductNameOf(recipe)}},
      .OnClick =
          [recipe] {
            // The app is opened first and the recipe's own window after it.
            PhoneApp::OpenWithPhone(AppType::Recipe);
            RecipeInfoWindowContext::Open(recipe);
          },
      .IsNews = [recipe] { return Saved::Recipes()->RecipeModelDict.Find(recipe)->IsReachedCondition(); },
  });
}

// The common part of both mastery toasts. They differ in their texts and in what makes them stale.
void ToastMastery(int mastery, const std::string& titleTerm, const std::string& messageTerm,
                  std::function<bool()> isNews) {
  ContextControl::ToastPhoneMessage({
      .App = AppType::Mastery,
      .TitleTerm = titleTerm,
      .MessageTerm = messageTerm,
      .Parameters = {{LocalizeParams::Value, MasteryText::Title(mastery)}},
      .OnClick = [] { PhoneApp::OpenWithPhone(AppType::Mastery); },
      .IsNews = std::move(isNews),
  });
}

void ToastMasteryToLearn(int mastery) {
  ToastMastery(mastery, ScriptTerms::UI_Mastery_Alert::Title, ScriptTerms::UI_Mastery_Alert::Description0, [mastery] {
    // Stale once the level can no longer be learned, or once the player has started this very
    // upgrade before the toast was shown.
    return Saved::Masteries()->MasteryModelDict.Find(mastery)->IsLevelUpAvailable() &&
           MasteryUpgradeContext::UpgradingMasteryIndex() != mastery;
  });
}

// The mastery windows show the new level at once. Elsewhere a toast announces it, and the countdown stays until one of
// those windows finds it.
void ShowMasteryUpgrade(int mastery, int levelBefore) {
  if (!UINavigation::IsCurrent(WindowName::Mastery) && !UINavigation::IsCurrent(WindowName::MasteryInfo)) {
    ToastMastery(mastery, ScriptTerms::UI::Mastery, ScriptTerms::UI_Mastery_Alert::Description1,
                 [mastery] { return MasteryUpgradeContext::UpgradingMasteryIndex() == mastery; });
    // Leaves before the timer is removed. The toast is dropped if this mastery is no longer the
    // one being upgraded when its turn comes.
    return;
  }
  LevelUpWindowContext::OpenMastery(mastery, levelBefore);
  // Reached only with one of the mastery windows in front, where the new level has just been
  // shown.
  Saved::Times()->RemoveCountDownTimer(TimeDataModel::TimerKey::MasteryUpgrade);
}

// Index of the last post handed to a toast. It is kept in memory, not in the save, so it does not
// survive a restart.
const Static<int> s_lastPostTold;

// The toast of an unread post leads to its story, too. But a post that came before the cat book had no toast.
void ToastCatStory(int cat, int story) {
  auto post = DataContainer::Instance()->GetCatBook(cat, story);
  // If post 7 was the last one told and is still unread, its story gets no toast of its own. Once
  // post 7 is read, or post 8 has been told, the story is announced.
  if (post && post->Index == *s_lastPostTold && Saved::Stories()->UnwatchedCatBookFeeds.contains(post->Index)) return;
  // A story without a post passes 0 as its post.
  CatBookWindowContext::ToastPost(cat, post ? post->Index : 0, ScriptTerms::UI::CatStory_T,
                                  ScriptTerms::UI::CatStory_Exp);
}

void ToastCatPost(int post) {
  // Leaves s_lastPostTold as it was, so a story that belongs to this post can still be announced
  // later.
  if (!GameLogic::Content().IsContentUnlocked(ContentType::CatBook)) return;
  *s_lastPostTold = post;
  // The cat is derived from the post, because the event carries just the post's index.
  CatBookWindowContext::ToastPost(Regular::OfPost(post).CatIndex, post, ScriptTerms::UI::CatBook,
                                  ScriptTerms::UI::CatBookPopUp);
}

void ShowUnpacked(std::vector<int> coreRewards, const std::vector<Item>& items, bool hasGivenWay) {
  // The list was taken by value so that it can be filtered here. Rewards without an icon are left
  // out of the popup, which does not affect whether they were granted.
  std::erase_if(coreRewards, std::not_fn(ObjectFactory::HasShopCoreRewardIconSprite));
  auto popup = ContextOf<ReceiveItemWindowContext>();
  // Starts the popup with its title and no items. The permanent benefits are then added before the
  // ordinary items.
  popup->SetReceiveItems(ScriptLocalization::UI_ReceiveItem_Title::Storage(), {});
  popup->AddShopCoreReceiveItems(coreRewards);
  popup->AddReceiveItems(items);
  if (hasGivenWay) popup->Note.Set(ScriptLocalization::UI_ReceiveItem::Owned());
  // Pushed last, when the popup's contents are complete.
  UINavigation::Push(WindowName::ReceiveItem);
}

void ToastAchievement(int step) {
  // As long as achievements are locked, a step that is reached passes without a toast, and it is
  // not announced later from here.
  if (!GameLogic::Content().IsContentUnlocked(ContentType::Achievement)) return;
  if (UINavigation::ContainsWindow(WindowName::Achievement)) return;  // which shows it
  auto isUnclaimed = [step] {
    auto& logic = GameLogic::Achievement();
    // The step must still be the one that the logic returns for it, and its reward must still be
    // claimable. A step claimed while the toast waited is thus not announced.
    return logic.GetAchievementIndex(step) == step && logic.IsAchievementGrantable(step);
  };
  ContextControl::ToastPhoneMessage(
      ObjectFactory::GetAppTypeSprite(AppType::Achievement), ScriptLocalization::UI_Achievement::Title(),
      ScriptLocalization::UI_Achievement_Alert::Title() + "\n" +
          GameLogic::Achievement().GetMissionTextWithDefaultColor(step),
      [] { PhoneApp::OpenWithPhone(AppType::Achievement); }, isUnclaimed);
}

// Amounts from 10,000 up end in a letter. Players usually see the first one in a quest.
bool IsLetterInSight() {
  // The space keeps the last digit of the coins from touching the first letter of the quest's
  // text.
  auto amounts = Saved::CurrentCafe()->Coin.ToString() + " " + MainQuestContext::Shared()->Description.Get();
  // Looks for a digit directly followed by a letter: "12.3K" matches at "3K", while "9500 coins"
  // does not. The bytes are taken as unsigned because isdigit and isalpha must not be given
  // negative values, which bytes of non-English text could be.
  return std::ranges::adjacent_find(amounts, [](unsigned char one, unsigned char next) {
           return std::isdigit(one) && std::isalpha(next);
         }) != amounts.end();
}

// Shown once, and only to players who are still in their first cafe.
void ExplainLetters() {
  constexpr auto explained = "EXPLAINED_LETTERS_OF_AMOUNTS";
  bool isBeginner = Saved::Cafes()->CafeModelDict.Count() == 1 && Preferences::GetInt(explained) == 0;
  // The cheap checks come first, since this runs on each change of coins. Leaving here does not
  // set the preference, so the next change tries again.
  if (!isBeginner || !UINavigation::IsCurrent(WindowName::Home) || !IsLetterInSight()) return;
  // Stored as soon as the toast is queued. The toast has no condition and no action, so it waits
  // as long as it must and a tap on it does nothing.
  Preferences::SetInt(explained, 1);
  ContextControl::ToastPhoneMessage(ObjectFactory::GetItemTypeSprite(ItemType::Coin), ScriptLocalization::Item::Coin(),
                                    ScriptLocalization::Item::Letters(), {});
}

void TellGalleryResult(GalleryResult result) {
  switch (result) {
    case GalleryResult::Saved:
      ContextControl::ToastSystemMessage(ScriptLocalization::UI_PhotoApp_Feed::SaveSuccess());
      break;
    case GalleryResult::Failed:
      ContextControl::ToastSystemMessage(ScriptLocalization::UI_PhotoApp_Feed::SaveFailed());
      break;
    case GalleryResult::NotAllowed:
      // A missing permission gets a popup that has to be closed, whereas the other two results are
      // passing messages.
      ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::UI_DenyMsg::Title(),
                                        .Text = ScriptLocalization::UI_DenyMsg::Photo(),
                                        .TitleColor = ConfirmPopup::WarningColor,
                                        .ConfirmColor = ConfirmPopup::WarningColor});
  }
}
}  // namespace

// Each event needs one registration here. A second call would register the listeners again and
// show messages twice.
void ProgressMessages::OnAwake() {
  FollowRecipes();
  FollowMasteries();
  FollowCatBook();
  FollowAchievements();
  FollowCoins();
  FollowResources();
  FollowRewards();
  Listen(*PhotoAppFeedModel::OnSavedOnDevice, TellGalleryResult);
  Listen(*SaveDataController::OnDeviceFull, &ProgressMessages::TellOfUnsavedGame);
}

void ProgressMessages::FollowRecipes() { Listen(*RecipeModel::OnLevelUpAvailable, ToastRecipe); }

void ProgressMessages::FollowMasteries() {
  Listen(*MasteryModel::OnLevelUpAvailable, ToastMasteryToLearn);
  Listen(*MasteryModel::OnUpgradeCompleted, ShowMasteryUpgrade);
}

void ProgressMessages::FollowCatBook() {
  Listen(*StoryDataModel::OnCatStoryUnlocked, ToastCatStory);
  Listen(*StoryDataModel::OnCatBookFeedAdded, ToastCatPost);
}

void ProgressMessages::FollowAchievements() { Listen(*AchievementLogic::OnStepReached, ToastAchievement); }

void ProgressMessages::FollowCoins() {
  Listen(SaveDataModelChangeTracker::Instance()->OnChanged, [](ChangeEventType type, const std::any&) {
    // The tracker reports other kinds of change as well, and only coins can bring a letter into
    // sight here.
    if (type == ChangeEventType::Coin) ExplainLetters();
  });
}

void ProgressMessages::FollowResources() {
  Listen(*ResourceDataModel::OnTicketCashed, [](const Item& income) { CollectEffect::ExecuteEffect(income); });
  Listen(*ResourceDataModel::OnSkinAdded, [] {
    // Cells need refreshing only while the skin window is open somewhere in the stack, even if
    // another window covers it.
    if (UINavigation::ContainsWindow(WindowName::Skin)) ContextOf<SkinWindowContext>()->RefreshSkinCells();
  });
  Listen(*ResourceDataModel::OnAskToWaste, &ProgressMessages::AskToWaste);
}

void ProgressMessages::FollowRewards() {
  Listen(*ShopLogic::OnUnpacked, &ProgressMessages::TellOfUnpacked);
  // Uses the effect with text, unlike the plain one for cashed tickets above.
  Listen(*OnAlternateRewardGranted, [](const Item& reward) { CollectEffect::ExecuteEffectWithText(reward); });
  Listen(*CollectableContentLogic::OnTooEarly, [](int minutes) {
    ContextControl::ToastSystemMessage(WithValue(ScriptLocalization::UI::No_Logoutreward(), minutes));
  });
}

// Gifts for an old save, and what was unpacked in a save that was given up, are granted while the game loads. They are
// shown once the player is at home.
void ProgressMessages::TellOfUnpacked(const std::vector<int>& coreRewards, const std::vector<Item>& items,
                                      bool hasGivenWay) {
  // Once the game is initialised, the popup opens at once, whatever window is in front.
  if (Initializer::Instance()->IsInitialized)
    ShowUnpacked(coreRewards, items, hasGivenWay);
  else
    After(Until(HomeWindowContext::IsAtLeisure), [=] { ShowUnpacked(coreRewards, items, hasGivenWay); });
}

void ProgressMessages::AskToWaste(int64_t seconds, Answer<bool> isWanted) {
  auto time = TwoUnitsOf(std::chrono::seconds(seconds));
  auto warning = ScriptLocalization::UI_Shortcut_Time_UseTickets::Warning();
  // The popup has a cancel button, and either choice is passed on through isWanted, so the one who
  // asked learns of a refusal, too.
  Listen(ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::UI_DenyMsg::Title(),
                                           .Text = WithValue(warning, time),
                                           .HasCancel = true,
                                           .TitleColor = ConfirmPopup::WarningColor}),
         [isWanted](bool isConfirmed) { isWanted.Give(isConfirmed); });
}

void ProgressMessages::TellOfFullDevice() {
  // Set here as well, for callers that come directly, so that a later failed save does not repeat
  // the message.
  _hasToldOfFullDevice = true;
  ContextControl::OpenConfirmPopup({.Title = ScriptLocalization::Backend::Device_Full(),
                                    .Text = ScriptLocalization::Backend::Device_Full_Exp(),
                                    .TitleColor = ConfirmPopup::WarningColor});
}

// Only if the player does not know yet, and never over another question, which would then count as answered.
void ProgressMessages::TellOfUnsavedGame() {
  // The flag is set before the wait begins. Further failed saves during the wait return here and
  // do not queue a second popup.
  if (std::exchange(_hasToldOfFullDevice, true)) return;
  auto canTell = [] {
    // Home may be covered by other windows, but no confirm popup may be open.
    return UINavigation::ContainsWindow(WindowName::Home) && !UINavigation::ContainsWindow(WindowName::Confirm);
  };
  After(Until(canTell), [this] { TellOfFullDevice(); });
}
