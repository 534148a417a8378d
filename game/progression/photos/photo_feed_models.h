#pragma once

// A picture of the hall of fame: who took it, and how many like it.
class HallOfFameFeedModel {
 public:
  std::string Id;  // the name of its file
  Picture Image;
  bool IsLiked = false;
  int64_t LikeCount = 0;
  std::string NickName;
  int LogoIndex = 0, LogoColorIndex = 0, LogoBackgroundColorIndex = 0;
  Event<std::string, bool> OnLikeStatusChanged;

  void SetLiked(bool isLiked);  // also raises OnLikeStatusChanged
  void ShowLiked(bool isLiked);

  static int64_t CountAfter(int64_t likeCount, bool isLiked);  // one more or less, without going out of range
};

// An announcement: a picture with a caption and a link.
class PromotionFeedModel {
 public:
  std::string Id;  // the name of its file
  std::string Url;
  Picture Image;
  TextMap HeaderDict;  // by language code

  bool IsIncludedInHallOfFame() const;
};
