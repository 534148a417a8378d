#pragma once

// What the player knows of one of the cats that come again and again.
struct Regular {
  int CatIndex;

  static Regular OfPost(int catBookIndex) { return {catBookIndex / 100}; }

  std::string Name() const;
  bool IsKnownByName() const;  // from its first story on
  std::string KnownName() const { return IsKnownByName() ? Name() : "???"; }

  std::set<int> UnlockedStories() const;
  bool HasWatched(int storyIndex) const;
  bool HasNews() const;  // a post or a story that was not seen yet
};
