/*
 * Writes two tables of texts, starts the engine on them and checks which text is shown for a
 * language. A table has one term in each row and one column for each language, whose heading gives
 * name and code, as in "German:de". The chosen language is stored in the home folder and so
 * outlasts a new start.
 */
#include <gtest/gtest.h>

TEST(Localization, ShowsTheFirstLanguageWhereTheChosenOneHasNoText) {
  auto folder = testing::TempDir() + "localization";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder + "/texts");
  // This table ends its lines with a carriage return and the other without, so both ways must be
  // read.
  Files::Write(folder + "/texts/Root.tsv", "Key\tEnglish:en\tGerman:de\tComment\r\nLocalize\tEnglish\tDeutsch\r\n");
  // The rows differ on purpose: "UI/Mood" has an empty German cell, "UI/Mood/Deep" no text at all,
  // and "UI/Bye" ends before its German column.
  Files::Write(folder + "/texts/UI.tsv",
               "Key\tEnglish:en\tGerman:de\tComment\nUI/Hi\tHi {[NAME]}, {[COUNT]}\tHallo\nUI/Mood\tRed\t\t#FF0000\n"
               "UI/Mood/Deep\t\nUI/Bye\tBye\n");
  Program::Start(folder, folder);
  Localization::SetLanguage("english");

  int changes = 0;
  Listener listener;
  listener.Listen(Localization::OnChanged, [&] { changes++; });
  EXPECT_EQ(Localization::Text("UI/Hi"), "Hi {[NAME]}, {[COUNT]}");
  Localization::SetLanguage("German");
  EXPECT_EQ(changes, 1);
  // Name and code are joined, so that one comparison checks both.
  EXPECT_EQ(Localization::Language() + Localization::LanguageCode(), "Germande");
  EXPECT_EQ(Localization::Text("UI/Hi"), "Hallo");
  EXPECT_EQ(Localization::Text("UI/Mood"), "Red");
  // A term without text and an unknown term both give an empty text. Find tells them apart, as it
  // returns null for an unknown one.
  EXPECT_EQ(Localization::Text("UI/Mood/Deep"), "");
  EXPECT_EQ(Localization::Text("UI/None"), "");
  EXPECT_EQ(Localization::Find("UI/None"), nullptr);
  // Find returns the cells of the row, and the comment is the last of them.
  EXPECT_EQ(Localization::Find("UI/Mood")->back(), "#FF0000");
  EXPECT_EQ(Localization::TextIn("Localize", "English"), "English");
  // The terms come in the order of the file, and "UI/Mood/Deep" is not among them.
  EXPECT_EQ(Localization::TermsUnder("UI"), (std::vector<std::string>{"UI/Hi", "UI/Mood", "UI/Bye"}));

  Program::Start(folder, folder);
  EXPECT_EQ(Localization::Language(), "German") << "the choice stays";
  Program::End();
  EXPECT_EQ(Localization::Language(), "English") << "without a player nobody has chosen";
}

TEST(Localization, FillsPlaceholdersOnce) {
  TextMap values{{"NAME", "{[COUNT]}"}, {"COUNT", "3"}};
  // The value of NAME looks like a placeholder itself and must stay as it is. Names are compared
  // with their case, and unknown or unclosed placeholders are left alone.
  EXPECT_EQ(Localization::Fill("{[NAME]} has {[COUNT]} {[count]} {[", values), "{[COUNT]} has 3 {[count]} {[");
}
