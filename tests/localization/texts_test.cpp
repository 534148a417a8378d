#include "game/foundation/localize_extensions.h"
#include "game/localization/catalogue.h"

#include <gtest/gtest.h>
#include <openssl/sha.h>

#include <regex>

namespace {
const std::string Terms = CONTENT_FOLDER "/../game/localization/terms.txt";

constexpr char Unwritten[] = "…";  // of what no table holds yet

// Read by the game, but without an accessor.
const char* MoreTerms[] = {
    "UI/: Mail/Repeating Notice/Empty Remodeling/Loss Setting/{FinanceNotice,SignInPresent}",
    "UI/Setting/Account/: SignIn/Again NoBackup{,/SignIn,/SignOut} TwoCafes{,/Description,/Keep}",
    "UI/PhotoApp/: Camera/{Effect,Frame,Hint,Share} HallOfFame/{LikeFailed,Missing}",
    "UI/Invite/: Mentee/MyMentor/Search/{Choose,Hint} Question/Point/{Ad,Login,Purchase}",
    "UI/: {Attendance,Pass}/Button",
    "Item/: Fame Description/SpecialGachaTicket",
    "MainQuest/: Elsewhere OnboardingQuest/MissionType/GetManager",
    "UI/OnboardingQuest/: Day/{1+3}",
    "MainStory/: {1301+3}",
    "Product/: 20206_Description",
    "UI/: TapToOpen",
    "UI/Manager/: Warning/NotMet Management/Button/UseSkill",
    "UI/Mastery/Button/: Unlock Hurry Stop",
    "UI/Gacha/: Chances Interior Normal Special InteriorInfo",
    "Shop/Product/: {200102,200202,200205,200302}/PromotionText",
    "UI/: SpeedBoostBox/{Next,Playing} TipBox/Filling",
    "UI/: Logo/BuyPiece Skin/{Decorate,TryOne}",
    "Skin/FunctionalObject/: 300001",
    "Skin/Interior/: Wallpaper Tile Floor Window CoffeeTable SubTable",
    "UI/: CatBookNoStory CatBookStranger RecipeCookTime SpecialOrderShort"};

// What the readers of the texts fill in. All other texts have no placeholder.
const std::pair<const char*, const char*> Filled[] = {
    {"COLOR VALUE",
     "Achievement/AchievementType/: "
     "Collect{BeanCard,CheeseBox,Dutch,Manager,Tip} HireWorker ReachMaxFame Roasting SellProduct UseGachaTicket"},
    {"VALUE", "Chapter/: ChapterNumber"},

    {"VALUE", "Item/: Boost CafePassExp RemoveAd/Buff/Day Barista/Buff/{Day,Minute}"},

    {"VALUE",
     "MainQuest/: {BuildTower,ClearSuddenQuest,DoResearch,GetMagician,GetMouseCoin,GetTipBox,GetTipbox,HireWorker,"
     "MakeDrip,OpenCafe,SeeCoinAd,SellShowcase,UpgradeAny,WakeUpWorker}_Title SuddenQuest/Change/Desc0"},
    {"TOWER VALUE", "MainQuest/: {TakePhoto,UpgradeTower}_Title OnboardingQuest/MissionType/UpgradeManyTower/Sub"},
    {"COUNT TARGET",
     "MainQuest/: "
     "{BuildTower,ClearSuddenQuest,GetMagician,GetMouseCoin,GetTipBox,HireWorker,MakeDrip,OpenCafe,SeeCoinAd,"
     "SellShowcase,TakePhoto,UpgradeAny,UpgradeTower,WakeUpWorker}_Description"},
    {"COUNT MENU", "MainQuest/: SpecialOrder_Title"},
    {"VALUE", "MainQuest/: Elsewhere"},
    {"MENU", "MainQuest/SuddenQuest/: TermIndex*5"},
    {"VALUE", "MainQuest/OnboardingQuest/: Promotion Title/Sub"},
    {"VALUE",
     "MainQuest/OnboardingQuest/MissionType/: CatbookLike ChangeSignBoard ClearSuddenQuest DoBeanPackaging DoLogin "
     "DoRoasting DoSpecialOrder GetDutch GetFreeGem GetFreePresent GetMagician GetMouseCoin GetTipBox HireWorker "
     "InteriorGacha MakeDrip ManagerGacha PhotoAppLike OpenNewCafe PlayManager PlayWorker PutManager SetShowcase "
     "SharePhoto TakePhotoAny TouchManagerButton UpgradeManyTower UpgradeRecipe UploadPhotoAppFeed WakeUpWorker "
     "WatchSpecialStory GetManager/{Gold,Platinum} GetMedal/{Gold,Platinum,Ruby}"},
    {"NAME", "MainQuest/OnboardingQuest/MissionType/: GetManager"},
    {"COUNT VALUE", "MainQuest/OnboardingQuest/MissionType/: UpgradeManager"},

    {"ITEM VALUE", "Shop/Confirm/Message/: Purchase"},
    {"ITEM", "Shop/Confirm/Message/: Use"},
    {"VALUE", "Shop/: CoreReward/{1002,1003,2001,3001,3002} Product/Item/Gacha/Button"},
    {"MANAGER", "Shop/Product/Item/VisitManager/: RefreshWarning"},

    {"TARGET VALUE",
     "Skill/: {AddTowerSellPrice,MultiplyTowerSellPrice,AddMenuSellPrice,MultiplyMenuSellPrice,IncreaseMenuTowerSpeed,"
     "AddRestTowerIncome,AddMenuCategorySellPrice,MultiplyMenuCategorySellPrice}_Description"},
    {"TARGET", "Skill/: ChestReward_Description"},
    {"VALUE",
     "Skill/: {AddTowerSellPrice,MultiplyTowerSellPrice,AddMenuSellPrice,MultiplyMenuSellPrice,IncreaseMenuTowerSpeed,"
     "AddRestTowerIncome,AddWorkerEfficiency}_Description_All {AddWorkerEfficiency,ReduceManagerSkillCoolTime,"
     "DutchRefill,AddDutchTowerEfficiency,AddDutchTowerCapacity,AddTipBoxReward,AddCheeseBoxReward,"
     "AddSpeedBoostBoxReward,ReduceMasteryUpgradeTime,ReduceCoinTicketPrice,ReduceMouseCoinTicketPrice}_Description"},
    {"TOWER", "Skin/Type/Worker/: Tower"},

    {"VALUE", "Utilities/: Count{,_Mouse,_User} Minute_Param Percentage"},
    {"VALUE VALUE1", "Utilities/: Range"},
    {"DAY HOUR MINUTE SECOND", "Utilities/: BreifTimer_DHMS"},
    {"HOUR MINUTE SECOND", "Utilities/: BreifTimer_HMS"},
    {"MINUTE SECOND", "Utilities/: {BreifTimer,TimerFormat}_MS"},
    {"DAY", "Utilities/: TimerFormat_{D,DAY,DDAY}"},
    {"DAY HOUR", "Utilities/: TimerFormat_DH"},
    {"HOUR MINUTE", "Utilities/: TimerFormat_HM"},
    {"HOUR", "Utilities/: TimerFormat_HOUR"},

    {"VALUE",
     "UI/: CafeId CatBookPopUp CatStory_Exp FavoriteMenu GetReward_ADTriple LogoutRewardFullPopup_Exp_0 OnesStory "
     "PlayStory RequireLevel_WorldMap Require_Exp SpecialOrderClear_Exp Time_Min Tower_{Income,Price}_Exp"},
    {"TOWER", "UI/: LevelUp Team Skin/Warning/NoTower"},
    {"COUNT VALUE", "UI/: MouseCount"},
    {"PRICE", "UI/: Barista/Promotion/Button/ShowPrice"},
    {"NAME", "UI/: Collection/Message/Title"},
    {"COUNT", "UI/: DailyGem/Title"},
    {"PRODUCT VALUE", "UI/: ContentLockCondition/RecipeLevel"},
    {"VALUE", "UI/Invite/Refusal/: DrawCount Honor"},
    {"NICKNAME", "UI/: Invite/Mentor/InviteMsg"},
    {"VALUE1 VALUE2",
     "UI/: HandDrip/UnlockBean Logo/Notice/UnlockShop Mail/Ad/Title Manager/Placement/Warning_MasteryUnlock "
     "PhotoApp/Warning_ManagerUnlock/01"},
    {"VALUE",
     "UI/: Achievement/GetAdReward Barista/Promotion/Button/10m ContentLockCondition/ManagerCount "
     "IAPPromotion/DiscountMsg LevelUp/ConfirmTitle Invite/Mentee/MyMentor/Register/Warning "
     "Logo/{FreeChangeLimit{,/Warn/Description},AcquisitionType/{Attendance,CafePassBonus,InviteFriend,LevelUp,"
     "ManagerCount,MaxFame,PurchasePassBonus,Shop}}"},
    {"CAFE", "UI/Manager/Placement/: Warning_AnotherBranchChoice"},
    {"MASTERY VALUE", "UI/Manager/Placement/: Warning_Mastery"},
    {"VALUE",
     "UI/: Manager/{Placement/Warning_Placed,Management/{Warning_Level,Level/UpgradeFixedPassiveSkill/Description}} "
     "Mastery/{Alert/Description{0,1},DetailUI/Process,Category/{10000+5,10006,10008,10009}/Mission}"},
    {"VALUE", "UI/: PaidCheeseTower/Alert/GrantInPreviousCafe/Description{1,2} PhotoApp/Feed/FavoriteMsg4"},
    {"MANAGER VALUE", "UI/PhotoApp/Feed/: FavoriteMsg2"},
    {"MANAGER1 MANAGER2 VALUE", "UI/PhotoApp/Feed/: FavoriteMsg3"},
    {"VALUE", "UI/Pass/: Cafe CafePass/PassReward/Desc0 MissionType/WatchCatStory"},
    {"VALUE1", "UI/Remodeling/Benefit/: 0"},
    {"VALUE2", "UI/Remodeling/Tutorial/: 7"},
    {"VALUE", "UI/Remodeling/Tutorial/: 8"},
    {"MENU", "UI/: SeasonEvent/MenuMakeMission/Title UpgradeRecipe/Alert/Unlock/Description"},
    {"VALUE",
     "UI/SeasonEvent/: UntilNextReward MissionType/{BeanPackaging,CollectTipOrDutch,Gacha,GetPhotoReward,Login,"
     "MakeDrip,Roasting,SellProduct,SharePhoto,WatchAd}"},
    {"VALUE", "UI/Shortcut/: TicketCount {Coin,MouseCoin}/UseTickets/Msg Time/UseTickets/Warning"},
    {"MINUTE", "UI/Shortcut/: Coin/Dutch/Msg_Charge Time/UseTickets/Msg"},
    {"VALUE", "UI/: Showcase/Space Skin/AcquisitionType/{CafePass,CheeseTruck,Remodeling}"},
    {"PACKAGE", "UI/Skin/AcquisitionType/: Package"},
    {"SEASON YEAR", "UI/Skin/AcquisitionType/: SeasonalEvent"},
    {"SECOND VALUE", "UI/SpeedBoostBox/: Desc1"},
    {"TOWER VALUE", "UI/UpgradeRecipe/: Mission"},
    {"VALUE", "UI/WorldMap/: Warning{1,4} CafeOpenCondition/1"},
    {"CAFE VALUE", "UI/WorldMap/CafeOpenCondition/: 0"},
};

std::string PlaceholdersOf(const std::string& text) {
  std::set<std::string> names;
  for (size_t start = 0; (start = text.find("{[", start)) != std::string::npos;) {
    const size_t end = std::min(text.find("]}", start), text.size());
    names.insert(text.substr(start + 2, end - start - 2));
    start = end;
  }
  return fmt::format("{}", fmt::join(names, " "));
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

  Catalogue::Keys Keys = [] {
    Catalogue::Keys keys = Catalogue::ReadFile(Terms);
    for (const char* line : MoreTerms)
      for (const std::string& key : Catalogue::ReadLine(line)) keys.push_back(key);
    return keys;
  }();
};
}  // namespace

TEST(Catalogue, HoldsTheKeysThatTheGameKnows) {
  Catalogue::Keys keys = Catalogue::ReadFile(Terms);
  constexpr size_t released = 4980;  // tables and saves may name these; new keys come after them
  ASSERT_GE(keys.size(), released);
  keys.resize(released);
  std::sort(keys.begin(), keys.end());
  const std::string all = fmt::format("{}\n", fmt::join(keys, "\n"));
  unsigned char digest[SHA256_DIGEST_LENGTH];
  SHA256(reinterpret_cast<const unsigned char*>(all.data()), all.size(), digest);
  EXPECT_EQ(fmt::format("{:02x}", fmt::join(digest, "")),
            "eed9ee6694d85f82b2503c5de13aa41fcbf90de201302f229618501e4ad560f1");
}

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
  for (auto& [names, line] : Filled)
    for (const std::string& key : Catalogue::ReadLine(line))
      EXPECT_TRUE(filled.emplace(key, names).second) << "told twice: " << key;
  for (const std::string& key : Keys)
    for (const std::string& language : Languages())
      EXPECT_EQ(PlaceholdersOf(Localization::TextIn(key, language)), filled[key]) << key << " in " << language;
}

TEST_F(Texts, NameWhatTheTablesHold) {
  const struct {
    const char *Table, *Column, *Key;
  } named[] = {{"Tower", "Index", "Tower/{}"},
               {"Product", "Index", "Product/{}"},
               {"Recipe", "Index", "Product/{}_Description"},
               {"Manager", "Index", "Manager/{}/Name"},
               {"Manager", "Index", "Manager/{}/FlavorText"},
               {"Manager", "Index", "Manager/{}/Description"},
               {"CoffeeBean", "Index", "CoffeeBean/{}"},
               {"CoffeeFlavor", "Index", "CoffeeBean/Flavor/{}"},
               {"Logo", "Index", "Logo/{}/Name"},
               {"Mastery", "Index", "UI/Mastery/Category/{}/Title"},
               {"Mastery", "CountLocalKey", "{}"},
               {"MainStory", "StoryIndex", "MainStory/{}"},
               {"CatStory", "LocalKey", "CatStory/{}"},
               {"CatBook", "CatIndex", "Cat/{}_Status"},
               {"CatBook", "Index", "CatBookText/{}"},
               {"CatBook", "Index", "CatBookFlavorText/{}"}};
  for (auto& [table, column, pattern] : named) {
    std::ifstream file(fmt::format("{}/tables/{}.json", CONTENT_FOLDER, table));
    for (auto& row : Json::parse(file)) {
      if (row.value("SpeakerType", "") == "None") continue;  // a line of a story that only runs its event
      const Json& id = row[column];
      const std::string key = fmt::format(fmt::runtime(pattern), id.is_string() ? id.get<std::string>() : id.dump());
      const std::string text = Localization::TextIn(key, "English");
      EXPECT_TRUE(!text.empty() && text != Unwritten) << table << " needs " << key;
    }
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
