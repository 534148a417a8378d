#pragma once

namespace engine {

// A flat figure with tracks that play over each other, the higher one on top.
struct Skeleton : Visual {
  std::string Set;  // its animations are the timelines `Set/Name`

  void Play(int track, const std::string& animation, bool isLoop = false);
  void Rest(int track);                           // back to the pose at rest
  void RestAfter(int track, double seconds = 0);  // when its animation has ended and these seconds have passed
  void Clear();
  std::string Current(int track) const;
  Event<int> OnCompleted;  // the track
  void Wear(const std::vector<std::string>& skins), SetSlot(const std::string& slot, const Picture& picture);

  void Animate() override;
  Rect Bounds() const override { return {}; }  // the images below it are painted, not it

 private:
  struct Track {
    std::string Animation;
    Timeline Clip;
    double Time = 0, RestAt = -1;
    bool IsLoop = false, IsCompleted = false;
  };
  std::map<int, Track> _tracks;
};

}  // namespace engine
