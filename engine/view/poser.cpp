/*
 * Lays the values of timelines over scene objects and takes them off again. Begin opens a round,
 * Show sends each line of a timeline through Change to a Limb, which writes to the object through
 * its Stance, and End lets go of what the round did not reach. Round numbers on limbs and scores
 * carry this from step to step, so the order matters. Limbs and scores belong to one player, while
 * the Stance hangs on the object and is shared by the players that move it.
 */
#include "engine/view/timeline_data.h"

namespace engine {
namespace {

// A value that timelines change. If other code has set it, they go on from there.
template <class T>
struct Changed {
  // Own is the value without timelines, Now the one last written here. With Own 2 and an offset of
  // 3, Now is 5; if other code then sets 10, the next Change takes 10 as Own and writes 13.
  T Own{}, Now{};
  bool IsChanged = false;

  template <class F>
  void Change(T& value, F&& change) {
    if (!std::exchange(IsChanged, true) || value != Now) Own = value;
    value = Now = change(Own);
  }
  void PutBack(T& value) {
    // A value that differs from Now was set by other code, and stays.
    if (std::exchange(IsChanged, false) && value == Now) value = Own;
  }
};

struct FadingVisual {
  Ref<Visual> Target;
  Changed<float> Alpha;
};

}  // namespace

struct Stance {
  Changed<vec3> Place, Scale;
  Changed<quat> Turn;
  quat OwnTurn{0, 0, 0, 0};  // the rotation to which the known degrees belong
  vec3 OwnDegrees{0};
  Changed<bool> Active;
  std::vector<FadingVisual> Visuals;

  void Change(SceneObject& object, Movement what, vec3 value) {
    switch (what) {
      case Movement::Move:
        return Place.Change(object.LocalPosition, [&](vec3 own) { return own + value; });
      case Movement::Turn:  // as angles, since it may turn more than once
        return Turn.Change(object.LocalRotation, [&](quat own) {
          // Converted only when the own rotation changes. OwnTurn starts as all zeros, which is no
          // rotation, so the first turn converts too.
          if (std::exchange(OwnTurn, own) != own) OwnDegrees = ToDegrees(own);
          return FromDegrees(OwnDegrees + value);
        });
      case Movement::Scale:
        return Scale.Change(object.LocalScale, [&](vec3 own) { return own * value; });
      case Movement::Fade:
        // Gathered at the first fade and kept until PutBack, since each visual needs its own alpha
        // remembered.
        if (Visuals.empty())
          for (auto visual : object.GetAll<Visual>(true)) Visuals.push_back({visual, {}});
        for (auto& [target, alpha] : Visuals)
          if (target) alpha.Change(target->Color.A, [&](float own) { return own * value.x; });
        return;
      case Movement::Show:
        bool isActive = object.IsActiveSelf();
        Active.Change(isActive, [&](bool) { return value.x > 0; });
        object.SetActive(isActive);
        return;
    }
  }

  void PutBack(SceneObject& object, Movement what) {
    switch (what) {
      case Movement::Move:
        return Place.PutBack(object.LocalPosition);
      case Movement::Turn:
        return Turn.PutBack(object.LocalRotation);
      case Movement::Scale:
        return Scale.PutBack(object.LocalScale);
      case Movement::Fade:
        for (auto& [target, alpha] : std::exchange(Visuals, {}))
          if (target) alpha.PutBack(target->Color.A);
        return;
      case Movement::Show:
        bool isActive = object.IsActiveSelf();
        Active.PutBack(isActive);
        object.SetActive(isActive);
        return;
    }
  }
};

// One thing that this player changes in an object.
struct Poser::Limb {
  Ref<SceneObject> Object;
  Movement What;
  int64_t Round = -1;  // the round in which it was last changed
  bool IsChanged = false;
  vec3 Value{0}, Before{0};  // Value: as shown now; Before: as it was when the transition began

  bool IsSoft() const { return What == Movement::Move || What == Movement::Turn; }  // the others make things appear
  vec3 Softened(vec3 value, float softness) const {
    if (softness <= 0 || !IsSoft()) return value;
    auto way = Before - value;
    // Takes the short way round: from 350 to 10 degrees, 340 becomes -20, so half the softness
    // gives 0 instead of 180.
    if (What == Movement::Turn)
      for (int i = 0; i < 3; i++) way[i] = std::remainder(way[i], 360.f);
    return value + way * softness;
  }
  void PutBack() {
    auto object = Object.Get();
    if (std::exchange(IsChanged, false) && object) object->Stance->PutBack(*object, What);
  }
};

// A timeline with the objects that it changes.
struct Poser::Score {
  struct Track {
    std::shared_ptr<TimelineTrack> Made;
    Ref<SceneObject> Object;
  };
  Timeline Played;           // kept alive, so that no other timeline gets its address
  std::vector<Limb*> Limbs;  // one for each line; null if its object is missing
  std::vector<Track> Tracks;
  int64_t Round = -1;

  void Mix(double moment, double length) {
    for (auto& [track, object] : std::vector(Tracks)) {
      for (auto& clip : track->Clips) {
        clip->Time = std::clamp(moment - clip->At, 0.0, clip->Seconds);
        clip->Weight = WeightOf(*clip, *track, moment, length);
      }
      if (object) Log::Guard("TimelineTrack", [&] { track->Mix(object.Get()); });
    }
  }
  void EndTracks() {
    // The list is emptied first, then each track with an object gets a last Mix with its weights
    // at 0. ScoreOf makes new tracks if the timeline is shown again.
    for (auto& [track, object] : std::exchange(Tracks, {})) {
      for (auto& clip : track->Clips) clip->Weight = 0;
      if (object) Log::Guard("TimelineTrack", [&] { track->Mix(object.Get()); });
    }
  }

 private:
  static float WeightOf(const TimelineClip& clip, const TimelineTrack& track, double moment, double length) {
    double end = clip.At + clip.Seconds;
    // A clip stops counting at its end unless the timeline ends there too: one that ends at 3
    // still counts at moment 3 if the length is 3, but not if it is 5.
    if (moment < clip.At || moment > end || (moment == end && end < length)) return 0;
    double weight = 1;
    auto fade = [&](double share) { weight = std::min(weight, share); };
    if (clip.FadeIn > 0) fade((moment - clip.At) / clip.FadeIn);
    if (clip.FadeOut > 0) fade((end - moment) / clip.FadeOut);
    // Overlapping clips cross-fade: with one from 0 to 4 and another from 3 to 6, both weigh 0.5
    // at 3.5.
    for (auto& other : track.Clips) {
      double otherEnd = other->At + other->Seconds;
      if (other->At > clip.At && other->At < end && moment >= other->At) fade((end - moment) / (end - other->At));
      if (clip.At > other->At && clip.At < otherEnd && moment < otherEnd)
        fade((moment - clip.At) / (otherEnd - clip.At));
    }
    return static_cast<float>(weight);
  }
};

Poser::Poser(const Component& player) : _player(player) {}
Poser::~Poser() = default;

void Poser::Begin() {
  _round++;
  if (std::exchange(_revision, _player.Object().Revision()) == _revision) return;
  // The scores point into _limbs, so their lists must go before limbs are erased. ScoreOf fills
  // them again.
  for (auto& [timeline, score] : _scores) score->Limbs.clear();  // objects have been added or removed
  std::erase_if(_limbs, [](auto& limb) { return !limb->Object; });
}

void Poser::Show(const Timeline& timeline, double moment) {
  auto data = timeline.Data();
  if (!data) return;
  auto& score = ScoreOf(*data);
  score.Played = timeline;
  score.Round = _round;
  for (size_t i = 0; i < score.Limbs.size(); i++)  // showing an object wakes it up, and it may play something else here
    if (auto limb = score.Limbs[i]) Change(*limb, data->Lines[i].ValueAt(moment));
  score.Mix(moment, timeline.Length());
}

void Poser::Change(SceneObject& object, Movement what, vec3 value) { Change(*LimbOf(&object, what), value); }

void Poser::Change(Limb& limb, vec3 value) {
  auto object = limb.Object.Get();
  // The stamp makes later changes in the same round drop out, and tells End which limbs were
  // reached.
  if (!object || std::exchange(limb.Round, _round) == _round) return;
  if (!object->Stance) object->Stance = std::make_shared<Stance>();
  limb.IsChanged = true;
  limb.Value = limb.Softened(value, Softness());
  object->Stance->Change(*object, limb.What, limb.Value);
}

float Poser::Softness() const {
  constexpr double moment = 0.15;
  // Falls from 1 to 0 within 0.15, so after 0.06 it is 0.6. A negative _softenedAt means that
  // there is no transition.
  return _softenedAt < 0 ? 0 : static_cast<float>(std::max(1 - (Clock::Time() - _softenedAt) / moment, 0.0));
}

void Poser::Soften() {
  if (!_isShowing) return;
  _softenedAt = Clock::Time();
  // Value is already softened, so a transition that starts during another goes on from what is
  // seen. A limb at rest starts from no offset.
  for (auto& limb : _limbs) limb->Before = limb->IsChanged ? limb->Value : vec3(0);
}

void Poser::End() {
  _isShowing = true;
  // By index, since putting back may show an object, and what wakes up may add limbs.
  for (size_t i = 0; i < _limbs.size(); i++) {
    auto& limb = *_limbs[i];
    if (!limb.IsChanged || limb.Round == _round) continue;
    // Places and rotations glide to a zero offset first, and are put back once the softness has
    // run out.
    if (limb.IsSoft() && Softness() > 0)
      Change(limb, vec3(0));
    else
      limb.PutBack();
  }
  for (auto& [timeline, score] : _scores)
    if (score->Round != _round && !score->Tracks.empty()) score->EndTracks();
}

void Poser::Release() {
  for (size_t i = 0; i < _limbs.size(); i++) _limbs[i]->PutBack();
  Restart();
  _isShowing = false;
  _softenedAt = -1;
}

void Poser::Restart() {
  for (auto& [timeline, score] : _scores) score->EndTracks();
}

Poser::Limb* Poser::LimbOf(SceneObject* object, Movement what) {
  if (!object) return nullptr;
  auto known = std::ranges::find_if(_limbs, [&](auto& limb) { return limb->Object == object && limb->What == what; });
  if (known != _limbs.end()) return known->get();
  return _limbs.emplace_back(new Limb{object, what}).get();
}

Poser::Score& Poser::ScoreOf(const TimelineData& timeline) {
  auto& score = _scores[&timeline];
  if (!score) score = std::make_unique<Score>();
  // Each list is either empty or complete, so its size tells whether to fill it. A missing object
  // still gets a null entry, which keeps the count equal.
  if (score->Limbs.size() != timeline.Lines.size())
    for (auto& line : timeline.Lines)
      score->Limbs.push_back(LimbOf(timeline.Find(_player.Object(), line.Object), line.What));
  if (score->Tracks.size() != timeline.Tracks.size())
    for (auto& track : timeline.Tracks)
      score->Tracks.push_back({track.Make(), timeline.Find(_player.Object(), track.Object)});
  return *score;
}

}  // namespace engine
