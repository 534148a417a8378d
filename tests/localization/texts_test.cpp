/*
 * Compares the texts that the game ships with against everything that asks for them: layouts, data
 * tables, keys composed in code, and the commands inside stories. Missing texts and placeholders
 * that nobody fills show up here instead of on the screen. The fixture collects the keys from the
 * .tsv files and starts the program, and the tests then look texts up by key and language. English
 * is the reference for the placeholders of the other languages.
 */
#include "game/foundation/localize_extensions.h"
#include "texts/Tower.h"
#include "texts/UI.h"

#include <gtest/gtest.h>

#include <regex>

namespace {
constexpr char Unwritten[] = "…";  // for things that no table has yet

// Keys that the code composes from a category and an enumerator or a number, and that are in no table.
const std::pair<const char*, const char*> Composed[] = {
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
    {"UI/PhotoApp/Profile/Statistic", "10000 10001 10002 10003 10004 10005"},
    {"UI/Setting/Account/Description", "Apple Google"},
    {"UI/Shortcut/Coin", "Title Msg Ad/Title Ad/Msg Purchase/Title Purchase/Msg Tipbox/Title Tipbox/Msg"},
    {"UI/Shortcut/MouseCoin", "Title Msg Ad/Title Ad/Msg Purchase/Title Purchase/Msg CheeseBox/Title CheeseBox/Msg"},
    {"UI/WorldMap/CafeId", "0 1"}};

// Collects the names between "{[" and "]}". The result is a set, so a translation may reorder or
// repeat them: "{[A]} of {[B]}, {[A]}" gives A and B.
std::set<std::string> PlaceholdersOf(const std::string& text) {
  std::set<std::string> names;
  for (size_t start = 0; (start = text.find("{[", start)) != std::string::npos;) {
    // Without a closing "]}", find returns npos and the name runs to the end of the text. The next
    // search then starts there and ends the loop.
    const size_t end = std::min(text.find("]}", start), text.size());
    names.insert(text.substr(start + 2, end - start - 2));
    start = end;
  }
  return names;
}

// The placeholders that the code fills by name.
std::set<std::string> KnownPlaceholders() {
  // Reads the names from the source text of the header, where each is a quoted word after an
  // equals sign. A parameter added there in that form is known here without a change to the test.
  const std::regex name("= \"(\\w+)\"");
  const auto header = Files::Read(CONTENT_FOLDER "/../game/localization/localize_params.h").value();
  std::set<std::string> names;
  for (std::sregex_iterator found(header.begin(), header.end(), name), end; found != end; ++found)
    names.insert(found->str(1));
  return names;
}

// "Product/{Index}" becomes "Product/20200" for the row of that index.
std::string KeyOf(const Json& row, std::string pattern) {
  // Replaces the first braces and searches again from the front until none are left. A column that
  // the row lacks makes at() throw.
  for (size_t start; (start = pattern.find('{')) != std::string::npos;) {
    const size_t end = pattern.find('}', start);
    const Json& cell = row.at(pattern.substr(start + 1, end - start - 1));
    // A string goes in as it is, because dump() would put quotes around it. Numbers are dumped, so
    // 20200 becomes the text "20200".
    pattern.replace(start, end + 1 - start, cell.is_string() ? cell.get<std::string>() : cell.dump());
  }
  return pattern;
}

// The tables hold a Comment column beside the languages. It is no translation, so it must not be
// held to the placeholder rules.
std::vector<std::string> Languages() {
  auto columns = Localization::Languages();
  std::erase(columns, "Comment");
  return columns;
}

// The texts that the game comes with.
struct Texts : testing::Test {
  // Members are initialised before this body runs, so Keys is read from the files while the
  // program has not started. Its initialiser must not rely on anything that Start sets up. Each
  // test has a fixture of its own, and with it a start and an end of the program.
  Texts() { Program::Start(CONTENT_FOLDER, testing::TempDir() + "texts"); }
  ~Texts() { Program::End(); }

  // A key is the part of a line before the first tab, or the whole line if it has none.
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
  // The same accessor has to give another text after each switch, so it may not hold on to the
  // first result. The decimal sign follows the language as well.
  Localization::SetLanguage("German");
  EXPECT_EQ(ScriptLocalization::UI::Cancel(), "Abbrechen");
  EXPECT_EQ(LocalizeExtensions::WithDecimalSign("5.5%"), "5,5%");
  Localization::SetLanguage("English");
  EXPECT_EQ(ScriptLocalization::UI::Cancel(), "Cancel");
  EXPECT_EQ(ScriptLocalization::UI_Mastery_Category_10008::Title(), "Bigger office");
  // ScriptTerms gives the key itself, where ScriptLocalization gives the text behind it.
  EXPECT_STREQ(ScriptTerms::Tower::_10000, "Tower/10000");
}

TEST_F(Texts, AreCompleteInEnglish) {
  const std::regex lineOfStory("(Main|Cat)Story/[0-9]+");  // the tables have more lines than the stories use
  for (const std::string& key : Keys)
    if (!std::regex_match(key, lineOfStory)) EXPECT_NE(Localization::TextIn(key, "English"), "") << key;
}

// English has to use names that the code fills, or the names that stand in the key itself. Every
// other language is then compared with English, so a translated or misspelt name fails even if its
// text reads well.
TEST_F(Texts, HaveTheSamePlaceholdersInEachLanguage) {
  const auto known = KnownPlaceholders();
  for (const std::string& key : Keys) {
    const auto names = PlaceholdersOf(Localization::TextIn(key, "English"));
    // std::ranges::includes needs both ranges sorted, which std::set guarantees. A text without
    // placeholders passes, as the empty set is part of any other.
    EXPECT_TRUE(std::ranges::includes(known, names) || names == PlaceholdersOf(key))  // some keys are whole sentences
        << key << " has a placeholder that the code does not fill";
    for (const std::string& language : Languages())
      EXPECT_EQ(PlaceholdersOf(Localization::TextIn(key, language)), names) << key << " in " << language;
  }
}

TEST_F(Texts, ExistForEachLayoutWhichFillsTheirPlaceholders) {
  // Finds terms that are written out in full, since one with a brace is put together at run time.
  // The second group holds what follows up to the next tag, so a parameters attribute is seen if
  // it stands after the term.
  const std::regex named(" term=\"([^\"{]+)\"([^<]*)");
  for (auto& [path, time] : Files::List(CONTENT_FOLDER, ".xml")) {
    auto layout = Files::Read(path).value_or("");
    for (std::sregex_iterator found(layout.begin(), layout.end(), named), end; found != end; ++found) {
      const std::string key = found->str(1);
      EXPECT_TRUE(Localization::Find(key)) << path << " needs " << key;
      const bool isFilled = found->str(2).find(" parameters=") != std::string::npos;
      // Works in both directions: a text with placeholders needs parameters, and parameters need a
      // text with placeholders.
      EXPECT_EQ(isFilled, !PlaceholdersOf(Localization::TextIn(key, "English")).empty()) << path << " shows " << key;
    }
  }
}

TEST_F(Texts, ExistForEachRowOfTheTables) {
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
  // Each row fills the columns named in the patterns of its table. A CatBook row with CatIndex
  // 20000 asks for "Cat/20000" and "Cat/20000_Status", among others. The Mastery pattern
  // "{CountLocalKey}" takes the whole key from the cell.
  for (auto& [table, patterns] : named) {
    std::ifstream file(fmt::format("{}/tables/{}.json", CONTENT_FOLDER, table));
    for (auto& row : Json::parse(file)) {
      // Tables without a SpeakerType column get the empty default and keep all their rows.
      if (row.value("SpeakerType", "") == "None") continue;  // a line that only runs its event
      for (const std::string pattern : patterns) {
        const std::string key = KeyOf(row, pattern);
        const std::string text = Localization::TextIn(key, "English");
        EXPECT_TRUE(!text.empty() && text != Unwritten) << table << " needs " << key;
      }
    }
  }
}

TEST_F(Texts, ExistForKeysThatTheCodeComposes) {
  for (auto& [category, names] : Composed) {
    // Names are split at white space and may contain slashes, so "UI/Shortcut/Coin" with
    // "Ad/Title" gives "UI/Shortcut/Coin/Ad/Title".
    std::istringstream list(names);
    for (std::string name; list >> name;)
      EXPECT_TRUE(Localization::Find(fmt::format("{}/{}", category, name))) << category << " needs " << name;
  }
}

TEST_F(Texts, StoriesUseKnownCommandsAndMoodsHaveColours) {
  // Known commands are cut out before the search, so a bracket or an opening brace that remains
  // belongs to a misspelt command or a placeholder. "<pause=0.5>Hi" leaves "Hi", while
  // "<pause=>Hi" stays whole and fails.
  const std::regex command(
      "<(pause=[0-9.]+|speed=[0-9.]+%?|emotion=(Smile|Surprise|Sad|Thinking|Embarrass|Confident|"
      "Depress|Taste|Upset|Angry)|(carry|eat)=[0-9]+|sound=\\w+)>");
  for (auto stories : {"MainStory", "CatStory"})
    for (const std::string& key : Localization::TermsUnder(stories))
      for (const std::string& language : Languages())
        EXPECT_EQ(std::regex_replace(Localization::TextIn(key, language), command, "").find_first_of("<>{"),
                  std::string::npos)
            << key;
  // The last entry found for a mood has to parse as a colour.
  for (const std::string& mood : Localization::TermsUnder("UI/PhotoApp/SetPicture/Mood"))
    EXPECT_TRUE(Rgba::Parse(Localization::Find(mood)->back())) << mood;
}
