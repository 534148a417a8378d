#pragma once

namespace engine {

// What a timeline changes in an object, counted from how the object stands without it.
enum class Movement { Move, Turn, Scale, Fade, Show };

// Moves the objects at and below a player as timelines say, and puts them back when these no longer do.
class Poser {
 public:
  explicit Poser(const Component& player);
  ~Poser();
  Poser(const Poser&) = delete;

  // In each frame Begin, then what plays, then End. Of two that do the same to an object the first wins.
  void Begin();
  void End();
  void Show(const Timeline& timeline, double moment);
  void Change(SceneObject& object, Movement what, vec3 value);

  void Soften();   // parts go over to what is shown next within a moment
  void Release();  // puts everything back
  void Restart();  // own tracks begin anew

 private:
  struct Limb;
  struct Score;
  Limb* LimbOf(SceneObject* object, Movement what);
  Score& ScoreOf(const TimelineData& timeline);
  void Change(Limb& limb, vec3 value);
  float Softness() const;  // 1 is where things stood before, 0 what is shown

  const Component& _player;
  std::vector<std::unique_ptr<Limb>> _limbs;
  std::map<const TimelineData*, std::unique_ptr<Score>> _scores;
  int64_t _revision = -1, _round = 0;
  bool _isShowing = false;
  double _softenedAt = -1;
};

}  // namespace engine
