/*
 * Checks that a picture survives being written as PNG and read again, and that cutting a part out
 * of it scales that part. Pixels are strings of four bytes each, row after row from the bottom.
 */
#include <gtest/gtest.h>

namespace {
// The length 4 is given because a literal alone would end at its first zero byte. The invisible
// pixel is green, so that its colour would show if it leaked into a mixture.
const std::string red("\xFF\0\0\xFF", 4), blue("\0\0\xFF\xFF", 4), clear("\0\xFF\0\0", 4);
}

TEST(Picture, KeepsItsPixelsAsPng) {
  Picture picture(2, 2, red + blue + clear + red);
  auto again = Picture::Decode(picture.Png());
  EXPECT_EQ(again.Width(), 2);
  EXPECT_EQ(again.Pixels(), picture.Pixels());
  EXPECT_FALSE(Picture::Decode("no picture"));
  EXPECT_FALSE(Picture::Decode(""));
  EXPECT_FALSE(Picture());
  EXPECT_THROW(Picture(2, 2, red), std::invalid_argument);
}

TEST(Picture, CutsAndScales) {
  Picture picture(2, 2, red + blue + red + clear);  // the bottom row is red and blue
  EXPECT_EQ(picture.Cut({1, 0, 1, 1}, 1, 1).Pixels(), blue);
  EXPECT_EQ(picture.Cut({0, 0, 1, 2}, 3, 5).Pixels().substr(0, 4), red);
  auto rim = picture.Cut({0, 1, 2, 1}, 1, 1).Pixels();  // transparent pixels add no colour
  EXPECT_EQ(rim.substr(0, 3), red.substr(0, 3));
  // Half of the rim is opaque and half transparent: (255 + 0) / 2 is 127.5, hence 128 with a
  // tolerance of 1.
  EXPECT_NEAR(static_cast<uint8_t>(rim[3]), 128, 1);
}
