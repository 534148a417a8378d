#include "game/foundation/localize_extensions.h"
#include "texts/Tower.h"
#include "texts/UI.h"

#include <gtest/gtest.h>

#include <regex>

namespace {
constexpr char Unwritten[] = "…";  // of what no table holds yet

// What the readers of the texts fill in. All other texts have no placeholder.
const std::pair<const char*, const char*> Filled[] = {
    {"COLOR VALUE",
     "Achievement/AchievementType/CollectBeanCard Achievement/AchievementType/CollectCheeseBox "
     "Achievement/AchievementType/CollectDutch Achievement/AchievementType/CollectManager "
     "Achievement/AchievementType/CollectTip Achievement/AchievementType/HireWorker "
     "Achievement/AchievementType/ReachMaxFame Achievement/AchievementType/Roasting "
     "Achievement/AchievementType/SellProduct Achievement/AchievementType/UseGachaTicket"},
    {"VALUE", "Chapter/ChapterNumber"},
    {"VALUE",
     "Item/Boost Item/CafePassExp Item/Lacking Item/Barista/Buff/Day Item/Barista/Buff/Minute Item/RemoveAd/Buff/Day"},
    {"VALUE",
     "MainQuest/BuildTower_Title MainQuest/ClearSuddenQuest_Title MainQuest/Elsewhere MainQuest/DoResearch_Title "
     "MainQuest/GetMagician_Title MainQuest/GetMouseCoin_Title MainQuest/GetTipBox_Title MainQuest/GetTipbox_Title "
     "MainQuest/HireWorker_Title MainQuest/MakeDrip_Title MainQuest/OpenCafe_Title MainQuest/SeeCoinAd_Title "
     "MainQuest/SellShowcase_Title MainQuest/UpgradeAny_Title MainQuest/WakeUpWorker_Title "
     "MainQuest/SuddenQuest/Change/Desc0 MainQuest/OnboardingQuest/Promotion MainQuest/OnboardingQuest/Title/Sub "
     "MainQuest/OnboardingQuest/MissionType/CatbookLike MainQuest/OnboardingQuest/MissionType/ChangeSignBoard "
     "MainQuest/OnboardingQuest/MissionType/ClearSuddenQuest MainQuest/OnboardingQuest/MissionType/DoBeanPackaging "
     "MainQuest/OnboardingQuest/MissionType/DoLogin MainQuest/OnboardingQuest/MissionType/DoRoasting "
     "MainQuest/OnboardingQuest/MissionType/DoSpecialOrder MainQuest/OnboardingQuest/MissionType/GetDutch "
     "MainQuest/OnboardingQuest/MissionType/GetFreeGem MainQuest/OnboardingQuest/MissionType/GetFreePresent "
     "MainQuest/OnboardingQuest/MissionType/GetMagician MainQuest/OnboardingQuest/MissionType/GetMouseCoin "
     "MainQuest/OnboardingQuest/MissionType/GetTipBox MainQuest/OnboardingQuest/MissionType/HireWorker "
     "MainQuest/OnboardingQuest/MissionType/InteriorGacha MainQuest/OnboardingQuest/MissionType/MakeDrip "
     "MainQuest/OnboardingQuest/MissionType/ManagerGacha MainQuest/OnboardingQuest/MissionType/PhotoAppLike "
     "MainQuest/OnboardingQuest/MissionType/OpenNewCafe MainQuest/OnboardingQuest/MissionType/PlayManager "
     "MainQuest/OnboardingQuest/MissionType/PlayWorker MainQuest/OnboardingQuest/MissionType/PutManager "
     "MainQuest/OnboardingQuest/MissionType/SetShowcase MainQuest/OnboardingQuest/MissionType/SharePhoto "
     "MainQuest/OnboardingQuest/MissionType/TakePhotoAny MainQuest/OnboardingQuest/MissionType/TouchManagerButton "
     "MainQuest/OnboardingQuest/MissionType/UpgradeManyTower MainQuest/OnboardingQuest/MissionType/UpgradeRecipe "
     "MainQuest/OnboardingQuest/MissionType/UploadPhotoAppFeed MainQuest/OnboardingQuest/MissionType/WakeUpWorker "
     "MainQuest/OnboardingQuest/MissionType/WatchSpecialStory MainQuest/OnboardingQuest/MissionType/GetManager/Gold "
     "MainQuest/OnboardingQuest/MissionType/GetManager/Platinum MainQuest/OnboardingQuest/MissionType/GetMedal/Gold "
     "MainQuest/OnboardingQuest/MissionType/GetMedal/Platinum MainQuest/OnboardingQuest/MissionType/GetMedal/Ruby"},
    {"COUNT TARGET",
     "MainQuest/BuildTower_Description MainQuest/ClearSuddenQuest_Description MainQuest/GetMagician_Description "
     "MainQuest/GetMouseCoin_Description MainQuest/GetTipBox_Description MainQuest/HireWorker_Description "
     "MainQuest/MakeDrip_Description MainQuest/OpenCafe_Description MainQuest/SeeCoinAd_Description "
     "MainQuest/SellShowcase_Description MainQuest/TakePhoto_Description MainQuest/UpgradeAny_Description "
     "MainQuest/UpgradeTower_Description MainQuest/WakeUpWorker_Description"},
    {"COUNT MENU", "MainQuest/SpecialOrder_Title"},
    {"TOWER VALUE",
     "MainQuest/TakePhoto_Title MainQuest/UpgradeTower_Title "
     "MainQuest/OnboardingQuest/MissionType/UpgradeManyTower/Sub"},
    {"MENU",
     "MainQuest/SuddenQuest/TermIndex/0 MainQuest/SuddenQuest/TermIndex/1 MainQuest/SuddenQuest/TermIndex/2 "
     "MainQuest/SuddenQuest/TermIndex/3 MainQuest/SuddenQuest/TermIndex/4"},
    {"COUNT VALUE", "MainQuest/OnboardingQuest/MissionType/UpgradeManager"},
    {"NAME", "MainQuest/OnboardingQuest/MissionType/GetManager"},
    {"ITEM VALUE", "Shop/Confirm/Message/Purchase"},
    {"ITEM", "Shop/Confirm/Message/Use"},
    {"VALUE",
     "Shop/CoreReward/1002 Shop/CoreReward/1003 Shop/CoreReward/2001 Shop/CoreReward/3001 Shop/CoreReward/3002 "
     "Shop/Product/Item/Gacha/Button"},
    {"MANAGER", "Shop/Product/Item/VisitManager/RefreshWarning"},
    {"TARGET VALUE",
     "Skill/AddTowerSellPrice_Description Skill/MultiplyTowerSellPrice_Description Skill/AddMenuSellPrice_Description "
     "Skill/MultiplyMenuSellPrice_Description Skill/IncreaseMenuTowerSpeed_Description "
     "Skill/AddRestTowerIncome_Description Skill/AddMenuCategorySellPrice_Description "
     "Skill/MultiplyMenuCategorySellPrice_Description"},
    {"VALUE",
     "Skill/AddTowerSellPrice_Description_All Skill/MultiplyTowerSellPrice_Description_All "
     "Skill/AddMenuSellPrice_Description_All Skill/MultiplyMenuSellPrice_Description_All "
     "Skill/IncreaseMenuTowerSpeed_Description_All Skill/AddWorkerEfficiency_Description "
     "Skill/AddWorkerEfficiency_Description_All Skill/AddRestTowerIncome_Description_All "
     "Skill/ReduceManagerSkillCoolTime_Description Skill/DutchRefill_Description "
     "Skill/AddDutchTowerEfficiency_Description Skill/AddDutchTowerCapacity_Description "
     "Skill/AddTipBoxReward_Description Skill/AddCheeseBoxReward_Description Skill/AddSpeedBoostBoxReward_Description "
     "Skill/ReduceMasteryUpgradeTime_Description Skill/ReduceCoinTicketPrice_Description "
     "Skill/ReduceMouseCoinTicketPrice_Description"},
    {"TARGET", "Skill/ChestReward_Description"},
    {"TOWER", "Skin/Type/Worker/Tower"},
    {"VALUE", "Skin/Sale/Once"},
    {"VALUE",
     "UI/CafeId UI/CatBookPopUp UI/CatStory_Exp UI/FavoriteMenu UI/GetReward_ADTriple UI/LogoutRewardFullPopup_Exp_0 "
     "UI/OnesStory UI/PlayStory UI/RequireLevel_WorldMap UI/Require_Exp UI/SpecialOrderClear_Exp UI/Time_Min "
     "UI/Tower_Income_Exp UI/Tower_Price_Exp UI/Achievement/GetAdReward UI/Barista/Promotion/Button/10m "
     "UI/ContentLockCondition/ManagerCount UI/IAPPromotion/DiscountMsg UI/LevelUp/ConfirmTitle "
     "UI/PhotoApp/Feed/FavoriteMsg4 UI/Invite/Refusal/DrawCount UI/Invite/Refusal/Honor "
     "UI/Invite/Mentee/MyMentor/Register/Warning UI/Logo/FreeChangeLimit UI/Logo/FreeChangeLimit/Warn/Description "
     "UI/Logo/AcquisitionType/Attendance UI/Logo/AcquisitionType/CafePassBonus UI/Logo/AcquisitionType/InviteFriend "
     "UI/Logo/AcquisitionType/LevelUp UI/Logo/AcquisitionType/ManagerCount UI/Logo/AcquisitionType/MaxFame "
     "UI/Logo/AcquisitionType/PurchasePassBonus UI/Logo/AcquisitionType/Shop UI/Manager/Placement/Warning_Placed "
     "UI/Manager/Management/Warning_Level UI/Manager/Management/Level/UpgradeFixedPassiveSkill/Description "
     "UI/Mastery/Alert/Description0 UI/Mastery/Alert/Description1 UI/Mastery/Category/10000/Mission "
     "UI/Mastery/Category/10001/Mission UI/Mastery/Category/10002/Mission UI/Mastery/Category/10003/Mission "
     "UI/Mastery/Category/10004/Mission UI/Mastery/Category/10006/Mission UI/Mastery/Category/10008/Mission "
     "UI/Mastery/Category/10009/Mission UI/Mastery/DetailUI/Process "
     "UI/PaidCheeseTower/Alert/GrantInPreviousCafe/Description1 "
     "UI/PaidCheeseTower/Alert/GrantInPreviousCafe/Description2 UI/Pass/Cafe UI/Pass/CafePass/PassReward/Desc0 "
     "UI/Pass/MissionType/WatchCatStory UI/Remodeling/Tutorial/8 UI/SeasonEvent/UntilNextReward "
     "UI/SeasonEvent/MissionType/BeanPackaging UI/SeasonEvent/MissionType/CollectTipOrDutch "
     "UI/SeasonEvent/MissionType/Gacha UI/SeasonEvent/MissionType/GetPhotoReward UI/SeasonEvent/MissionType/Login "
     "UI/SeasonEvent/MissionType/MakeDrip UI/SeasonEvent/MissionType/Roasting UI/SeasonEvent/MissionType/SellProduct "
     "UI/SeasonEvent/MissionType/SharePhoto UI/SeasonEvent/MissionType/WatchAd UI/Shortcut/TicketCount "
     "UI/Shortcut/Coin/UseTickets/Msg UI/Shortcut/MouseCoin/UseTickets/Msg UI/Shortcut/Time/UseTickets/Warning "
     "UI/Showcase/Space UI/Skin/AcquisitionType/CafePass UI/Skin/AcquisitionType/CheeseTruck "
     "UI/Skin/AcquisitionType/Remodeling UI/WorldMap/Warning1 UI/WorldMap/Warning4 UI/WorldMap/CafeOpenCondition/1 "
     "UI/WorldMap/SpeechBubble/Fame UI/WorldMap/SpeechBubble/Tower"},
    {"TOWER", "UI/LevelUp UI/Team UI/Skin/Warning/NoTower"},
    {"COUNT VALUE", "UI/MouseCount"},
    {"PRICE", "UI/Barista/Promotion/Button/ShowPrice"},
    {"NAME", "UI/Collection/Message/Title"},
    {"PRODUCT VALUE", "UI/ContentLockCondition/RecipeLevel"},
    {"COUNT", "UI/DailyGem/Title"},
    {"VALUE1 VALUE2",
     "UI/HandDrip/UnlockBean UI/PhotoApp/Warning_ManagerUnlock/01 UI/Logo/Notice/UnlockShop UI/Mail/Ad/Title "
     "UI/Manager/Placement/Warning_MasteryUnlock"},
    {"MANAGER VALUE", "UI/PhotoApp/Feed/FavoriteMsg2"},
    {"MANAGER1 MANAGER2 VALUE", "UI/PhotoApp/Feed/FavoriteMsg3"},
    {"NICKNAME", "UI/Invite/Mentor/InviteMsg"},
    {"CAFE", "UI/Manager/Placement/Warning_AnotherBranchChoice"},
    {"MASTERY VALUE", "UI/Manager/Placement/Warning_Mastery"},
    {"VALUE1", "UI/Remodeling/Benefit/0 UI/Remodeling/Benefit/Most"},
    {"VALUE2", "UI/Remodeling/Tutorial/7"},
    {"MENU", "UI/SeasonEvent/MenuMakeMission/Title UI/UpgradeRecipe/Alert/Unlock/Description"},
    {"MINUTE", "UI/Shortcut/Coin/Dutch/Msg_Charge UI/Shortcut/Time/UseTickets/Msg"},
    {"PACKAGE", "UI/Skin/AcquisitionType/Package"},
    {"SEASON YEAR", "UI/Skin/AcquisitionType/SeasonalEvent"},
    {"SECOND VALUE", "UI/SpeedBoostBox/Desc1"},
    {"TOWER VALUE", "UI/UpgradeRecipe/Mission"},
    {"CAFE VALUE", "UI/WorldMap/CafeOpenCondition/0"},
    {"DAY HOUR MINUTE SECOND", "Utilities/BreifTimer_DHMS"},
    {"HOUR MINUTE SECOND", "Utilities/BreifTimer_HMS"},
    {"MINUTE SECOND", "Utilities/BreifTimer_MS Utilities/TimerFormat_MS"},
    {"VALUE",
     "Backend/Folder_Closed_Exp Utilities/Count Utilities/Count_Mouse Utilities/Count_User Utilities/Minute_Param "
     "Utilities/Percentage"},
    {"VALUE VALUE1", "Utilities/Range"},
    {"DAY", "Utilities/TimerFormat_D Utilities/TimerFormat_DAY Utilities/TimerFormat_DDAY"},
    {"DAY HOUR", "Utilities/TimerFormat_DH"},
    {"HOUR MINUTE", "Utilities/TimerFormat_HM"},
    {"HOUR", "Utilities/TimerFormat_HOUR"},
};

// What the code asks for by a category and the name of an enumerator or a number, which no table holds.
const std::pair<const char*, const char*> Composed[] = {
    {"Chapter",
     "Chapter_0 Chapter_1 Chapter_2 Chapter_3 Chapter_4 Chapter_Title_0 Chapter_Title_1 Chapter_Title_2 "
     "Chapter_Title_3 "
     "Chapter_Title_4"},
    {"Item",
     "AdPoint BeanPackPoint Cash Coin CoinDiscountTicket Fame Gem InteriorToken ManagerToken MouseCoin None "
     "NormalGachaTicket PrestigeToken RandomManager RoasteryTicket SkillChangeTicket SpecialGachaTicket Trophy Worker"},
    {"Item/Description",
     "Cash Coin Gem InteriorToken ManagerToken MouseCoin NormalGachaTicket PrestigeToken RoasteryTicket "
     "SkillChangeTicket SpecialGachaTicket"},
    {"Item/CoinTicket", "1H 3H 6H 12H"},
    {"Item/MouseCoinTicket", "1H 3H 6H 12H"},
    {"Item/TimeSkipTicket", "1M 10M 30M 60M 720M"},
    {"Shop/Title", "Currency Event Item Package"},
    {"Shop/Title/Event", "AdPoint BeanPackPoint InteriorToken ManagerToken Skin"},
    {"Shop/Title/Item", "Coin CoinDiscountTicket DailyGift DeliveryService MouseCoin VisitManager"},
    {"Shop/Title/ResetType", "Account AfterMonth Daily Monthly Weekly"},
    {"Skin/Type", "CheeseTruck CoffeeTable Floor SubTable Tile TipBox Wallpaper Window"},
    {"Skin/Interior", "CoffeeTable Floor SubTable Tile Wallpaper Window"},
    {"UI", "BronzeMedal SilverMedal GoldMedal PlatinumMedal RubyMedal Owner Partner Sister Rarity"},
    {"UI/Invite/Question/Point", "Ad Login Purchase"},
    {"UI/PhotoApp/Fetch/Running", "hall_of_fame promotion"},
    {"UI/PhotoApp/Profile/Branch", "Desc1 Desc2 Desc3 Desc4"},
    {"UI/PhotoApp/Profile/Statistic", "10000 10001 10002 10003 10004 10005"},
    {"UI/Setting/Account/Description", "Apple Google"},
    {"UI/Shortcut/Coin", "Title Msg Ad/Title Ad/Msg Purchase/Title Purchase/Msg Tipbox/Title Tipbox/Msg"},
    {"UI/Shortcut/MouseCoin", "Title Msg Ad/Title Ad/Msg Purchase/Title Purchase/Msg CheeseBox/Title CheeseBox/Msg"},
    {"UI/WorldMap/CafeId", "0 1"}};

std::string PlaceholdersOf(const std::string& text) {
  std::set<std::string> names;
  for (size_t start = 0; (start = text.find("{[", start)) != std::string::npos;) {
    const size_t end = std::min(text.find("]}", start), text.size());
    names.insert(text.substr(start + 2, end - start - 2));
    start = end;
  }
  return fmt::format("{}", fmt::join(names, " "));
}

// "Product/{Index}" becomes "Product/20200" for the row of that index.
std::string KeyOf(const Json& row, std::string pattern) {
  for (size_t start; (start = pattern.find('{')) != std::string::npos;) {
    const size_t end = pattern.find('}', start);
    const Json& cell = row.at(pattern.substr(start + 1, end - start - 1));
    pattern.replace(start, end + 1 - start, cell.is_string() ? cell.get<std::string>() : cell.dump());
  }
  return pattern;
}

std::vector<std::string> Languages() {
  auto columns = Localization::Languages();
  std::erase(columns, "Comment");
  return columns;
}

// The words that the game comes with.
struct Texts : testing::Test {
  Texts() { Program::Start(CONTENT_FOLDER, testing::TempDir() + "texts"); }
  ~Texts() { Program::End(); }

  std::vector<std::string> Keys = [] {
    std::vector<std::string> keys;
    for (auto& [path, time] : Files::List(CONTENT_FOLDER "/texts", ".tsv")) {
      std::ifstream file(path);
      std::string line;
      std::getline(file, line);  // the names of the columns
      while (std::getline(file, line)) keys.push_back(line.substr(0, line.find('\t')));
    }
    return keys;
  }();
};
}  // namespace

TEST_F(Texts, FollowTheLanguage) {
  Localization::SetLanguage("German");
  EXPECT_EQ(ScriptLocalization::UI::Cancel(), "Abbrechen");
  EXPECT_EQ(LocalizeExtensions::WithDecimalSign("5.5%"), "5,5%");
  Localization::SetLanguage("English");
  EXPECT_EQ(ScriptLocalization::UI::Cancel(), "Cancel");
  EXPECT_EQ(ScriptLocalization::UI_Mastery_Category_10008::Title(), "Bigger office");
  EXPECT_STREQ(ScriptTerms::Tower::_10000, "Tower/10000");
}

TEST_F(Texts, AreCompleteInEnglish) {
  const std::regex lineOfStory("(Main|Cat)Story/[0-9]+");  // more than are told
  for (const std::string& key : Keys)
    if (!std::regex_match(key, lineOfStory)) EXPECT_NE(Localization::TextIn(key, "English"), "") << key;
}

TEST_F(Texts, HaveThePlaceholdersThatTheirReadersFill) {
  std::map<std::string, std::string> filled;
  for (auto& [names, keys] : Filled) {
    std::istringstream list(keys);
    for (std::string key; list >> key;) {
      EXPECT_TRUE(filled.emplace(key, names).second) << "told twice: " << key;
      EXPECT_TRUE(Localization::Find(key)) << key;
    }
  }
  for (const std::string& key : Keys) {
    auto names = filled.contains(key) ? filled[key] : PlaceholdersOf(key);  // some keys are whole sentences
    for (const std::string& language : Languages())
      EXPECT_EQ(PlaceholdersOf(Localization::TextIn(key, language)), names) << key << " in " << language;
  }
}

TEST_F(Texts, AreThereForEachLayout) {
  const std::regex named(" term=\"([^\"{]+)\"");
  for (auto& [path, time] : Files::List(CONTENT_FOLDER, ".xml")) {
    auto layout = Files::Read(path).value_or("");
    for (std::sregex_iterator found(layout.begin(), layout.end(), named), end; found != end; ++found)
      EXPECT_TRUE(Localization::Find(found->str(1))) << path << " needs " << found->str(1);
  }
}

TEST_F(Texts, AreThereForEachRowOfTheTables) {
  const std::pair<const char*, std::vector<const char*>> named[] = {
      {"Achievement", {"Achievement/AchievementType/{AchievementType}"}},
      {"CafePassMission1", {"UI/Pass/MissionType/{PassMissionType}"}},
      {"CatBook", {"Cat/{CatIndex}", "Cat/{CatIndex}_Status", "CatBookText/{Index}", "CatBookFlavorText/{Index}"}},
      {"CatStory", {"CatStory/{LocalKey}"}},
      {"CoffeeBean", {"CoffeeBean/{Index}"}},
      {"CoffeeBeanCollectionSkill", {"CoffeeBean/Collection/{Index}", "Skill/{Type}_Description"}},
      {"CoffeeFlavor", {"CoffeeBean/Flavor/{Index}"}},
      {"InteriorCollectionSkill", {"Skin/Collection/{Index}", "Skill/{Type}_Description"}},
      {"Logo", {"Logo/{Index}/Name"}},
      {"MainQuest", {"MainQuest/{QuestType}_Title", "MainQuest/{QuestType}_Description"}},
      {"MainStory", {"MainStory/{StoryIndex}"}},
      {"Manager", {"Manager/{Index}/Name", "Manager/{Index}/FlavorText", "Manager/{Index}/Description"}},
      {"ManagerActiveSkill", {"Skill/{Type}_Description"}},
      {"ManagerCollectionSkill", {"Manager/Collection/{Index}", "Skill/{Type}_Description"}},
      {"ManagerPassiveSkill", {"Skill/{Type}_Description"}},
      {"Mastery",
       {"UI/Mastery/Category/{Index}/Title", "UI/Mastery/Category/{Index}/Ability", "Content/{RequireContent}",
        "{CountLocalKey}"}},
      {"Product", {"Product/{Index}"}},
      {"Recipe", {"Product/{Index}_Description", "Product/{Category}"}},
      {"SeasonalMission", {"UI/SeasonEvent/MissionType/{MissionType}"}},
      {"ShopCoreReward", {"Shop/CoreReward/{Index}"}},
      {"Tower", {"Tower/{Index}"}}};
  for (auto& [table, patterns] : named) {
    std::ifstream file(fmt::format("{}/tables/{}.json", CONTENT_FOLDER, table));
    for (auto& row : Json::parse(file)) {
      if (row.value("SpeakerType", "") == "None") continue;  // a line of a story that only runs its event
      for (const std::string pattern : patterns) {
        const std::string key = KeyOf(row, pattern);
        const std::string text = Localization::TextIn(key, "English");
        EXPECT_TRUE(!text.empty() && text != Unwritten) << table << " needs " << key;
      }
    }
  }
}

TEST_F(Texts, AreThereForWhatTheCodeComposes) {
  for (auto& [category, names] : Composed) {
    std::istringstream list(names);
    for (std::string name; list >> name;)
      EXPECT_TRUE(Localization::Find(fmt::format("{}/{}", category, name))) << category << " needs " << name;
  }
}

TEST_F(Texts, StoriesUseKnownCommandsAndMoodsHaveColours) {
  const std::regex command(
      "<(pause=[0-9.]+|speed=[0-9.]+%?|emotion=(Smile|Surprise|Sad|Thinking|Embarrass|Confident|"
      "Depress|Taste|Upset|Angry)|(carry|eat)=[0-9]+|sound=\\w+)>");
  for (auto stories : {"MainStory", "CatStory"})
    for (const std::string& key : Localization::TermsUnder(stories))
      for (const std::string& language : Languages())
        EXPECT_EQ(std::regex_replace(Localization::TextIn(key, language), command, "").find_first_of("<>{"),
                  std::string::npos)
            << key;
  for (const std::string& mood : Localization::TermsUnder("UI/PhotoApp/SetPicture/Mood"))
    EXPECT_TRUE(Rgba::Parse(Localization::Find(mood)->back())) << mood;
}
