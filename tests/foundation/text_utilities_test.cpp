/*
 * Checks the helpers that turn text into other text or values: placeholders, file sizes, Korean
 * particles, CSV tables and colours, with integer powers besides. They are called directly,
 * without a scene. Many of the cases are edges, such as missing words, short rows and unreadable
 * input.
 */
#include "game/foundation/csv_reader.h"
#include "game/foundation/file_size_util.h"
#include "game/foundation/korean_utils.h"
#include "game/foundation/localize_extensions.h"
#include "game/foundation/utilities.h"

#include <gtest/gtest.h>

namespace {

TEST(TextUtilities, ReplaceLocalizeFillsEachPlace) {
  // The value contains the placeholder itself. Searching the inserted text again would not come to
  // an end.
  EXPECT_EQ(LocalizeExtensions::ReplaceLocalize("{[N]} of {[N]}, {[M]}", "N", "{[N]}"), "{[N]} of {[N]}, {[M]}");
  EXPECT_EQ(LocalizeExtensions::ReplaceLocalize("{[N]} and {[N]}", "N", "2"), "2 and 2");
}

TEST(TextUtilities, FileSizesHaveAUnit) {
  // Units change at powers of 1024, so 1536 is 1.5KB. Bytes have no decimals, KB and MB one, GB
  // two.
  std::pair<int64_t, const char*> cases[] = {{1023, "1023B"}, {1536, "1.5KB"}, {5 << 20, "5.0MB"}, {1 << 30, "1.00GB"}};
  for (auto& [size, text] : cases) EXPECT_EQ(FileSizeUtil::FormatFileSize(size), text);
}

TEST(TextUtilities, KoreanParticlesFollowTheWord) {
  // The particle depends on whether the word ends in a consonant. 서울 ends in ㄹ, which takes 로 like
  // a vowel. Latin letters get the form after a vowel, and a missing word the form after a
  // consonant.
  std::pair<const char*, const char*> cases[] = {{"사과(을)를", "사과를"},
                                                 {"책(을)를", "책을"},
                                                 {"서울(으)로", "서울로"},
                                                 {"집(으)로", "집으로"},
                                                 {"(이)가", "이"},
                                                 {"Latte(은)는", "Latte는"},
                                                 {"책(이)가 사과(와)과", "책이 사과와"}};
  for (auto& [text, expected] : cases) EXPECT_EQ(KoreanUtils::ValidateJosa(text), expected);
  // The plain version looks at the character right before the particle, here the end of a tag. The
  // rich text version looks past tags to the word.
  EXPECT_EQ(KoreanUtils::ValidateJosa("책</b>(을)를"), "책</b>를");
  EXPECT_EQ(KoreanUtils::ValidateJosaForRichText("<b>책</b>(을)를"), "<b>책</b>을");
  EXPECT_EQ(KoreanUtils::ValidateJosaForRichText("<b>(을)를"), "<b>을");
}

TEST(TextUtilities, CsvFieldsBecomeValues) {
  using Record = CSVReader::Record;
  // A quoted comma stays in its field, a row with an empty first field is skipped, and a backslash
  // is dropped. A short row lacks the missing keys, and fields beyond the header are ignored.
  auto records = CSVReader::Read("id,name,size\r\n12,\"a,b\",1.5\n,skipped,1\n\\7,word\n3,x,y,extra");
  ASSERT_EQ(records.size(), 3u);
  EXPECT_EQ(records[0], (Record{{"id", 12}, {"name", "a,b"}, {"size", 1.5f}}));
  EXPECT_EQ(records[1], (Record{{"id", 7}, {"name", "word"}}));
  EXPECT_EQ(records[2], (Record{{"id", 3}, {"name", "x"}, {"size", "y"}}));
  EXPECT_TRUE(CSVReader::Read("id,name").empty());
}

TEST(Utilities, ColorsAndPowers) {
  EXPECT_EQ(Utilities::ColorFromHex("#FF0000", 0.5), (Rgba{1, 0, 0, 0.5}));
  // Unreadable text gives opaque black.
  EXPECT_EQ(Utilities::ColorFromHex("no colour"), (Rgba{0, 0, 0, 1}));
  EXPECT_EQ(Utilities::Pow(2, 10), 1024);
  // A negative exponent gives 1, as 0 does, not a fraction.
  EXPECT_EQ(Utilities::Pow(2, -3), 1);
}

}  // namespace
