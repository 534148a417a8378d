#pragma once

// What the player knows about one of the regular cats.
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
