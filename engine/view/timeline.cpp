/*
 * Reads timelines from tags and answers what happens at which moment. TimelineReader sorts the
 * children of a tag into lines of steps, cues that run once when time passes them, and tracks of
 * clips, and then links the steps of each line. The result is shared by the copies of a Timeline,
 * so it holds no state of a player: the time and the player are handed in with each call. Pass
 * moves the time on and runs the cues in between, while ValueAt only reads.
 */
#include "engine/view/timeline_data.h"

#include "engine/assets/asset_tag.h"
#include "engine/scene/object_tree.h"

namespace engine {

FIELDS(TimelineClip, At, Seconds, FadeIn, FadeOut)

namespace {

// A tag such as <move object="Body" seconds="0.3" to="0 0.2 0"/>.
struct StepTag {
  double At = 0, Seconds = 0;
  std::optional<vec3> To;
  engine::Ease Ease = engine::Ease::OutQuad;
  std::string Object, Method, State;
  SoundClip Clip;
  float Volume = 1;
};
FIELDS(StepTag, At, Seconds, To, Ease, Object, Method, State, Clip, Volume)

const std::map<std::string, Movement, std::less<>> Movements{{"move", Movement::Move},
                                                             {"turn", Movement::Turn},
                                                             {"scale", Movement::Scale},
                                                             {"fade", Movement::Fade},
                                                             {"show", Movement::Show}};

// The value at rest: full size and full opacity for scale and fade, zero for the others.
vec3 Unmoved(Movement what) { return vec3(what == Movement::Scale || what == Movement::Fade ? 1 : 0); }

void LogOnce(const std::string& text) {
  static Static<std::set<std::string>> known;
  // `second` is true only for a text that was not known yet, so a problem met in each frame is
  // logged once.
  if (known->insert(text).second) Log::Warning("{}", text);
}

class TimelineReader {
 public:
  explicit TimelineReader(const FileElement& tag) {
    for (auto& child : tag.Children) Add(child);
    // Has to wait until all children are added, because a later tag may add an earlier step to the
    // same line.
    for (auto& line : _data->Lines) Finish(line);
    // A given length wins over the one found from the steps and clips, even if it is shorter.
    if (auto seconds = tag.Find("seconds")) _data->Length = ReadNumber(seconds->Value);
  }
  Timeline Made() const { return Timeline(_data); }

 private:
  void Add(const FileElement& tag) {
    if (tag.IsComponent()) {
      AddTrack(tag);
      return;
    }
    StepTag step;
    ReadRecord(tag, &step, typeid(step));
    _data->Length = std::max(_data->Length, step.At + step.Seconds);
    if (auto movement = Movements.find(tag.Tag); movement != Movements.end())
      AddStep(movement->second, step);
    else if (tag.Tag == "call")
      AddCall(step);
    else if (tag.Tag == "play")
      AddCue(step, [state = step.State](SceneObject& object) {
        if (auto animator = object.Get<Animator>()) animator->Play(state);
      });
    else if (tag.Tag == "sound")
      AddCue(step, [clip = step.Clip, volume = step.Volume](SceneObject& object) {
        auto speaker = object.Get<Speaker>();
        if (!speaker) throw std::runtime_error(fmt::format("{} has no speaker for a sound", object.Name));
        speaker->PlayOnce(clip, volume);
      });
    else
      tag.At.Refuse(fmt::format("<{}> is no step", tag.Tag));
  }

  void AddStep(Movement what, const StepTag& step) {
    // There is one line for each pair of object and movement, so steps from separate tags end up
    // in one sequence.
    auto line = std::ranges::find_if(_data->Lines,
                                     [&](auto& known) { return known.Object == step.Object && known.What == what; });
    if (line == _data->Lines.end()) line = _data->Lines.insert(line, {step.Object, what, {}});
    if (what != Movement::Show) {
      // Without a target, the step leads back to the value at rest.
      line->Steps.push_back({step.At, step.Seconds, {}, step.To.value_or(Unmoved(what)), step.Ease});
      return;
    }
    // Showing switches on at the start. Only with a duration is there a second step at its end;
    // otherwise the object stays shown.
    line->Steps.push_back({.At = step.At, .To = vec3(1)});
    if (step.Seconds > 0) line->Steps.push_back({.At = step.At + step.Seconds});
  }

  // Each step begins where the one before it ended.
  static void Finish(TimelineLine& line) {
    // Being stable, the sort keeps steps that begin at the same time in the order of the file.
    std::ranges::stable_sort(line.Steps, {}, &TimelineLine::Step::At);
    auto value = Unmoved(line.What);
    // Goes in ascending order, as ValueAt of the step before needs its From. A step that begins
    // while another is still under way starts from the value reached by then, without a jump.
    for (size_t i = 0; i < line.Steps.size(); i++)
      line.Steps[i].From = i == 0 ? value : line.Steps[i - 1].ValueAt(line.Steps[i].At);
  }

  void AddCue(const StepTag& step, std::function<void(SceneObject&)> run) {
    _data->Cues.push_back({step.At, step.Object, std::move(run)});
  }

  void AddCall(const StepTag& step) {
    auto open = step.Method.find('(');
    Json argument;
    // "Open(3)" gives the method "Open" and the argument "3". The last bracket ends the argument,
    // so it may contain brackets itself.
    if (open != std::string::npos) argument = step.Method.substr(open + 1, step.Method.rfind(')') - open - 1);
    AddCue(step,
           [method = step.Method.substr(0, open), argument](SceneObject& object) { object.Call(method, argument); });
  }

  // A track or a clip with the values of its attributes. Each player gets a new one.
  struct PartPlan {
    const ClassInfo* Class;
    // Kept as text and written into each new part, so players do not share parts.
    std::vector<std::pair<const Field*, std::string>> Values;

    template <class T>
    std::shared_ptr<T> Make() const {
      // The cast yields null for a clip in the place of a track, or the reverse.
      auto part = std::dynamic_pointer_cast<T>(Class->MakeTimelinePart());
      if (!part) throw std::runtime_error(fmt::format("{} does not belong there", Class->Name));
      for (auto& [field, value] : Values) field->Write(Classes::Whole(*part), value);
      return part;
    }
  };

  static PartPlan ReadPart(const FileElement& tag) {
    PartPlan plan{Classes::Find(tag.Tag)};
    if (!plan.Class || !plan.Class->MakeTimelinePart)
      tag.At.Refuse(fmt::format("there is no track or clip named {}", tag.Tag));
    for (auto& [name, value, place] : tag.Attributes) {
      if (name == "object") continue;  // this one belongs to the track
      auto member = name;
      // Attributes begin with a small letter and fields with a capital one: fadeIn sets FadeIn.
      member[0] = static_cast<char>(std::toupper(member[0]));
      auto field = Classes::FindField(*plan.Class->Type, member);
      if (!field) place.Refuse(fmt::format("{} has no {}", tag.Tag, member));
      plan.Values.emplace_back(field, value);
    }
    return plan;
  }

  void AddTrack(const FileElement& tag) {
    auto track = ReadPart(tag);
    std::vector<PartPlan> clips;
    for (auto& child : tag.Children) clips.push_back(ReadPart(child));
    // Captures copies, because the function is kept in the data and outlives this call.
    auto make = [track, clips] {
      auto made = track.Make<TimelineTrack>();
      for (auto& clip : clips) made->Clips.push_back(clip.Make<TimelineClip>());
      return made;
    };
    // One track is made right away to learn when its clips end. This also brings up a misplaced
    // part while loading instead of while playing.
    auto first = make();
    for (auto& clip : first->Clips) _data->Length = std::max(_data->Length, clip->At + clip->Seconds);
    _data->Tracks.push_back({tag.Text("object"), make});
  }

  std::shared_ptr<TimelineData> _data = std::make_shared<TimelineData>();
};

Asset ReadTimeline(const FileElement& tag) { return TimelineReader(tag).Made(); }
ASSET_TAG("timeline", Timeline, ReadTimeline)

}  // namespace

vec3 TimelineLine::Step::ValueAt(double time) const {
  // Also covers steps without a duration, which would otherwise divide by zero below.
  if (time >= At + Seconds) return To;
  return glm::mix(From, To, Eased(Curve, static_cast<float>((time - At) / Seconds)));
}

vec3 TimelineLine::ValueAt(double time) const {
  // Finds the first step that begins after this time; the one before it applies. Needs sorted
  // steps and at least one of them.
  auto next = std::ranges::upper_bound(Steps, time, {}, &Step::At);
  return next == Steps.begin() ? Steps.front().From : std::prev(next)->ValueAt(time);
}

SceneObject* TimelineData::Find(SceneObject& player, const std::string& path) const {
  // An empty path means the player itself. A path that leads nowhere gives null, which callers
  // must check.
  if (path.empty()) return &player;
  auto object = ObjectFiles::FindBelow(player.Children(), path);
  if (!object) LogOnce(fmt::format("[Timeline] {}: there is no '{}' below '{}'", Address, path, player.Name));
  return object;
}

Timeline Timeline::Of(const std::string& set, const std::string& name) {
  auto address = set.empty() ? name : set + "/" + name;
  auto timeline = Assets::Get<Timeline>(address);
  if (!timeline) LogOnce(fmt::format("[Timeline] there is no timeline '{}'", address));
  return timeline;
}

double Timeline::Seconds() const { return _data ? _data->Length : 0; }
// Never 0, because Moment and Pass divide by it.
double Timeline::Length() const { return Seconds() > 0 ? Seconds() : 1; }
// With a length of 2, the time 5 becomes 1 in a loop and 2 otherwise.
double Timeline::Moment(double time, bool isLoop) const {
  return isLoop ? std::fmod(time, Length()) : std::min(time, Length());
}

// Advances `time` and returns how many times a loop started over or, without a loop, 1 in the call
// that reaches the end and 0 in others.
int Timeline::Pass(double& time, double seconds, bool isLoop, SceneObject& player) const {
  double length = Length(), from = time, to = time += seconds;
  if (!isLoop && from >= length) return 0;
  auto first = static_cast<int64_t>(from / length), last = isLoop ? static_cast<int64_t>(to / length) : 0;
  auto data = _data;  // the player may switch to another timeline meanwhile
  // A cue may remove the player, so this is checked before each one.
  Ref<SceneObject> living(player);
  for (auto pass = first; data && !data->Cues.empty() && pass <= last; pass++) {
    // The span as seen from the start of this pass. With a length of 2, going from 1.5 to 2.5 is
    // 1.5 to 2.5 in pass 0 and -0.5 to 0.5 in pass 1.
    double start = from - static_cast<double>(pass) * length, end = to - static_cast<double>(pass) * length;
    for (auto& cue : data->Cues)
      if (living && cue.At >= start && (cue.At < end || end >= length))
        Log::Guard(data->Address, [&] {
          if (auto object = data->Find(player, cue.Object)) cue.Run(*object);
        });
  }
  return isLoop ? static_cast<int>(last - first) : to >= length;
}

}  // namespace engine
