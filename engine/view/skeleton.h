#pragma once

namespace engine {

// A figure made of parts. Its tracks play at the same time; a higher track overrides a lower one.
struct Skeleton : Visual {
  std::string Set;  // its animations are the timelines `Set/Name`

  void Play(int track, const std::string& animation, bool isLoop = false);
  void Rest(int track);                           // back to the pose at rest
  void RestAfter(int track, double seconds = 0);  // this many seconds after its animation began, or when it has ended
  void Clear();
  std::string Current(int track) const;
  Event<int> OnCompleted;  // the track, at each end of a pass

  // Shows the parts that are tagged with one of these skins, and hides the parts of other skins.
  void Wear(const std::vector<std::string>& skins);

  void Animate() override;
  Rect Bounds() const override { return {}; }  // only the parts below it are painted

 private:
  struct Track {
    std::string Animation;
    Timeline Clip;
    bool IsLoop = false;
    int64_t Number = 0, Begin = 0;  // of all that have played; the frame in which it began
    double Time = 0, RestAt = std::numeric_limits<double>::infinity();
  };
  Track* Find(int track, int64_t number);
  void Step(int track, int64_t number);
  void Pose();
  std::map<int, Track> _tracks;
  int64_t _played = 0;
  Poser _poser{*this};
};

}  // namespace engine
