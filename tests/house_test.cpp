/*
 * Reads the project's own sources and content as text and checks the rules of its structure: which
 * folders may include which, where gallery components may be used, and whether each deed is
 * reported and counted. Includes gathers the lines that break a rule, so a failed comparison with
 * None prints them. Since text is matched and not code, the spelling and spacing of the sources
 * matter.
 */
#include <gtest/gtest.h>

#include <regex>

#include "game/data/deeds.h"

namespace {

const std::filesystem::path Root = std::filesystem::path(CONTENT_FOLDER).parent_path();

// "file: line" for each #include in a folder's sources that matches the pattern.
std::vector<std::string> Includes(const std::string& folder, const std::string& pattern) {
  // The pattern begins right after the quote or bracket, so it is matched against the start of the
  // path.
  const std::regex include("#include [\"<]" + pattern);
  std::vector<std::string> found;
  int sources = 0;
  for (auto ending : {".h", ".cpp"}) {
    for (auto& [path, time] : Files::List(Root / folder, ending)) {
      sources++;
      std::ifstream file(path);
      for (std::string line; std::getline(file, line);)
        if (line.starts_with("#include") && std::regex_search(line, include)) found.push_back(path + ": " + line);
    }
  }
  // A misspelt or moved folder would have no includes at all and pass each rule, so it has to fail
  // here.
  EXPECT_GT(sources, 0) << folder;
  return found;
}

const std::vector<std::string> None;

TEST(House, TheLowestFloorsIncludeNothingAboveThem) {
  // The lookahead exempts the folder itself: "game/data/x.h" is found, but "game/localization/x.h"
  // is not.
  EXPECT_EQ(Includes("game/localization", "game/(?!localization/)"), None);
  EXPECT_EQ(Includes("game/foundation", "game/(?!localization/|foundation/)"), None);
  for (auto library : {"engine", "services"}) EXPECT_EQ(Includes(library, "game/"), None);
}

TEST(House, DataSaveServerAndLogicIncludeNoUserInterface) {
  for (auto folder : {"game/data", "game/save", "game/server", "game/logic"})
    EXPECT_EQ(Includes(folder, "game/(ui|cafe)/"), None)
        << "return what has happened or raise an event, and let a window or the floor show it";
}

TEST(House, GalleryComponentsAreUsedOnlyInTheGallery) {
  std::string tags;
  for (auto folder : {"content/models", "content/scenes", "content/timelines", "content/windows"})
    for (auto& [path, time] : Files::List(Root / folder, ".xml"))
      if (path.find("gallery") == std::string::npos) tags += Files::Read(path).value_or("");
  const std::regex listed("FIELDS\\((\\w+)");
  for (auto& [path, time] : Files::List(Root / "game/devtools/gallery", ".cpp")) {
    // The iterators point into this text, so it needs a name and must outlive the loop.
    auto source = Files::Read(path).value_or("");
    for (std::sregex_iterator found(source.begin(), source.end(), listed), end; found != end; ++found) {
      auto tag = "<" + found->str(1);
      // The character after the name keeps longer names apart: "<Lamp " and "<Lamp/" count as uses
      // of Lamp, but "<LampShade " doesn't.
      bool isElsewhere = tags.find(tag + " ") != std::string::npos || tags.find(tag + "/") != std::string::npos;
      EXPECT_FALSE(isElsewhere) << "the game shows it, too: move it out of " << path << ": " << found->str(1);
    }
  }
}

TEST(House, EachDeedIsReportedAndCounted) {
  std::string sources;
  for (auto& [path, time] : Files::List(Root / "game", ".cpp")) sources += Files::Read(path).value_or("");
  auto has = [&](const std::string& text) { return sources.find(text) != std::string::npos; };
  for (auto& [deed, number] : EnumEntriesOf<Deed>()) {
    // The bracket or comma belongs to the search, so that a deed isn't taken as reported when a
    // longer name begins with its own.
    EXPECT_TRUE(has("Tell(Deed::" + deed + ")") || has("Tell(Deed::" + deed + ",")) << "no code reports " << deed;
    EXPECT_TRUE(has("{Deed::" + deed + ",")) << "no code counts " << deed;
  }
}

TEST(House, FewIncludesPointUpwards) {
  constexpr int most = 220;  // slightly above the current count, to allow for good reasons
  // Windows and the cafe both display the game, so they are one floor of the house.
  const std::vector<std::vector<std::string>> fromTheTop = {{"cafe", "ui"}, {"progression"}, {"logic"}, {"app"},
                                                            {"server"},     {"save"},        {"data"}};
  int count = 0;
  std::map<std::string, int> wanted;  // headers, and how many files of lower floors include them
  // Grows from floor to floor. When the logic folder is searched, it holds devtools, cafe, ui and
  // progression, and an include of any of these counts as pointing upwards.
  std::vector<std::string> above = {"devtools"};
  for (auto& floor : fromTheTop) {
    for (auto& folder : floor) {
      for (auto& line : Includes("game/" + folder, fmt::format("game/({})/", fmt::join(above, "|")))) {
        // Cuts off the file's path, so that the same header adds up over all files that include
        // it.
        wanted[line.substr(line.find('"'))]++;
        count++;
      }
    }
    // The folders join after their whole floor has been searched, which lets cafe and ui include
    // each other freely.
    above.insert(above.end(), floor.begin(), floor.end());
  }
  std::string worst;
  for (auto& [header, times] : wanted)
    if (times >= 10) worst += fmt::format("\n{} {}", times, header);
  EXPECT_LE(count, most) << "Include a lower header, raise an event, or move the thing to the floor where it belongs. "
                            "Most wanted from below:"
                         << worst;
}

}  // namespace
