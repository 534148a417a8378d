/*
 * Plays timelines on a small tree of objects and checks where the objects stand afterwards. The
 * fixture writes an asset file, starts the program on it and creates Root, Body and Hat; a test
 * then adds a player, an animator or a similar component and moves the time on in steps, usually
 * tenths of a second. What it finds is compared with values worked out from the asset file. The
 * last test spawns templates of the real content instead and gathers what the log says about their
 * timelines.
 */
#include <gtest/gtest.h>

namespace {

struct LoudClip : TimelineClip {
  float Level = 0;
};
FIELDS(LoudClip, Level)

// Stores the weighted sum of its clips in the object's tag.
struct LoudTrack : TimelineTrack {
  std::string Unit;
  void Mix(SceneObject* object) override {
    float sum = 0;
    // The cast is unchecked: it relies on a LoudTrack holding nothing but LoudClips, as in the
    // asset file below.
    for (auto& clip : Clips) sum += clip->Weight * static_cast<LoudClip&>(*clip).Level;
    object->Tag = fmt::format("{:.2f}{}", sum, Unit);
  }
};
FIELDS(LoudTrack, Unit)

struct Ears : Component {
  std::string Heard;
  void Hear(const std::string& text) { Heard += text; }
};
FIELDS(Ears, Hear)

// Makes the timeline's player play another timeline as soon as this object is shown.
struct Disturber : Component {
  // Runs in the middle of the player's own step, when Jump shows the hat. A player must stand
  // above the object, since the pointer is used unchecked.
  void Enabled() override {
    Object().GetAbove<TimelinePlayer>()->Play(Assets::Get<Timeline>("Lean"), TimelineEnd::Hold);
  }
};

struct OwnTimelines {
  OwnTimelines() {
    auto folder = testing::TempDir() + "motion";
    std::filesystem::create_directories(folder);
    // A move's target is an offset from where the object stands: Body rests at x 5, so Lean takes
    // it to 6. Entries without seconds take effect at once, as Jump's first scale does before the
    // second leads back to 1. The animator test counts on Mouse/Asleep not being here.
    Files::Write(folder + "/motion.xml", R"xml(<assets>
      <timeline name="Jump" seconds="1">
        <move object="Body" seconds="0.5" to="0 2 0" ease="Linear"/>
        <move object="Body" at="0.5" seconds="0.5" to="0 0 0" ease="Linear"/>
        <turn object="Body" to="0 90 0"/><scale object="Body" to="2"/>
        <scale object="Body" seconds="1" to="1" ease="Linear"/>
        <show object="Body/Hat" at="0.2" seconds="0.3"/><call at="0.5" method="Hear(hop )"/>
      </timeline>
      <timeline name="Lean" seconds="1"><move object="Body" to="1 0 0"/><turn object="Body" to="0 0 30"/></timeline>
      <timeline name="Loud" seconds="2">
        <LoudTrack object="Body" unit=" dB">
          <LoudClip seconds="1" level="2"/><LoudClip at="0.5" seconds="1" level="4"/>
        </LoudTrack>
      </timeline>
      <timeline name="Mouse/Idle" seconds="1"/>
      <timeline name="Mouse/Angry" seconds="0.5"><move object="Body" to="0 1 0"/></timeline>
      <timeline name="Mouse/Doze" seconds="0.4"/>
    </assets>)xml");
    Program::Start(folder, folder);
  }
};

// OwnTimelines is a base class and not a member because bases are built first: the program must be
// running before the member initialisers create the objects.
struct Motion : testing::Test, OwnTimelines {
  Motion() {
    // Before :: the compiler looks up only types and namespaces, so Log::OnWritten is still found
    // although the member Log hides that name.
    Log.Listen(Log::OnWritten, [this](LogLevel, const std::string& text) { Logged.push_back(text); });
    Body.LocalPosition = {5, 0, 0};
    Hat.SetActive(false);
    Program::Step(0.1);
  }
  ~Motion() override { Program::Reset(); }

  static void Run(int tenths) {
    for (int i = 0; i < tenths; i++) Program::Step(0.1);
  }
  static Timeline Get(const char* name) { return Assets::Get<Timeline>(name); }

  Listener Log;
  std::vector<std::string> Logged;
  SceneObject &Root = SceneObject::Create("Root"), &Body = SceneObject::Create("Body", &Root),
              &Hat = SceneObject::Create("Hat", &Body);
};

}  // namespace

TEST_F(Motion, TimelinesMoveFromWhereThingsStand) {
  auto& player = Root.Add<TimelinePlayer>();
  auto& ears = Root.Add<Ears>();
  int stops = 0;
  Log.Listen(player.OnStopped, [&] { stops++; });
  Program::Step(0.1);
  player.Play(Get("Jump"));
  EXPECT_EQ(Body.LocalScale, vec3(2)) << "what takes no time is done at once";
  Run(4);
  EXPECT_NEAR(Body.LocalPosition.y, 1.6, 1e-4);
  EXPECT_NEAR(ToDegrees(Body.LocalRotation).y, 90, 1e-3);
  EXPECT_TRUE(Hat.IsActiveSelf());
  Body.LocalPosition = {7, 0, 0};  // something else moves it
  Run(3);
  // At 0.7 seconds the way down is 0.2 / 0.5 done, so 2 * 0.6 = 1.2 of the height is left. It
  // counts from the new place, which also becomes the one to return to.
  EXPECT_NEAR(glm::distance(Body.LocalPosition, {7, 1.2, 0}), 0, 1e-4);
  EXPECT_FALSE(Hat.IsActiveSelf());
  EXPECT_EQ(ears.Heard, "hop ");
  Run(2);
  EXPECT_EQ(stops, 0);
  Run(1);
  EXPECT_EQ(stops, 1);
  EXPECT_EQ(Body.LocalPosition, vec3(7, 0, 0));
  EXPECT_EQ(Body.LocalScale, vec3(1));

  player.Play(Get("Jump"), TimelineEnd::Loop);
  // The call comes round at 0.5, 1.5 and 2.5 seconds, which adds three hops to the first.
  Run(26);
  EXPECT_EQ(ears.Heard, "hop hop hop hop ");
  player.Play(Get("Lean"), TimelineEnd::Hold);
  Run(30);
  EXPECT_TRUE(player.IsPlaying());
  EXPECT_EQ(Body.LocalPosition, vec3(8, 0, 0));
  Root.SetActive(false);
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_EQ(Body.LocalPosition, vec3(7, 0, 0));
}

TEST_F(Motion, PlayersOfTheSameObjectDoNotAddUp) {
  auto &one = Root.Add<TimelinePlayer>(), &other = SceneObject::Create("Other").Add<TimelinePlayer>();
  Root.SetParent(&other.Object());
  one.Play(Get("Lean"), TimelineEnd::Loop);
  other.Play(Get("Jump"), TimelineEnd::Loop);
  // Ends both in mid-play: Jump is 0.7 seconds into its fourth round, so Body is off its place and
  // scale. If one player took the other's offset for the resting place, some of it would remain.
  Run(37);
  one.Stop();
  other.Stop();
  EXPECT_EQ(Body.LocalPosition, vec3(5, 0, 0));
  EXPECT_EQ(Body.LocalScale, vec3(1));
}

TEST_F(Motion, AnObjectShownByATimelineMayPlayAnother) {
  Hat.Add<Disturber>();
  auto& player = Root.Add<TimelinePlayer>();
  player.Play(Get("Jump"));
  Run(5);
  EXPECT_EQ(player.Current, Get("Lean"));
  EXPECT_EQ(Body.LocalPosition, vec3(6, 0, 0));
  EXPECT_FALSE(Hat.IsActiveSelf());
}

TEST_F(Motion, OwnTracksMixTheirClips) {
  auto& player = Root.Add<TimelinePlayer>();
  player.Play(Get("Loud"));
  // The tenths add up to 0.1, 0.8, 1.1 and 1.7 seconds. The clips overlap from 0.5 to 1, where the
  // second fades in: at 0.8 its weight is 0.3 / 0.5 = 0.6, and 2 * 0.4 + 4 * 0.6 = 3.2.
  const std::pair<int, const char*> seen[] = {{1, "2.00 dB"}, {7, "3.20 dB"}, {3, "4.00 dB"}, {6, "0.00 dB"}};
  for (auto [tenths, tag] : seen) {
    Run(tenths);
    EXPECT_EQ(Body.Tag, tag) << player.Time;
  }
}

TEST_F(Motion, AnimatorsGoFromStateToState) {
  auto& animator = Root.Add<Animator>();
  // The base class has to be named because Animator's method Set hides the field.
  animator.AnimatorTimelines::Set = "Mouse";
  animator.States = {{"Idle", "", "", true}, {"Angry", "MoveNext", "Idle"}, {"Doze", "", "Asleep"}, {"Asleep"}};
  animator.Changes = {{"Asleep", "Angry", "Param=2"}, {"", "Doze", "Tired"}};
  std::string states;
  Log.Listen(animator.OnState, [&](const std::string& state) { states += state + " "; });
  Run(2);
  animator.Play("Angry");
  Run(4);
  EXPECT_EQ(animator.Get("MoveNext"), 0);
  EXPECT_EQ(Body.LocalPosition, vec3(5, 1, 0));
  Run(1);
  EXPECT_EQ(animator.Get("MoveNext"), 1);
  Run(1);
  // Angry ended a tenth of a second ago and a third of its height is left; the next tenth takes
  // the rest.
  EXPECT_NEAR(Body.LocalPosition.y, 1 / 3.0, 1e-3) << "it blends between the states";
  Run(1);
  EXPECT_EQ(Body.LocalPosition, vec3(5, 0, 0));

  animator.Set("Param", 2);
  animator.Trigger("Tired");
  Program::Step(0.1);
  // Doze takes 0.4 seconds and Asleep 1, so Angry begins within the 1.5 seconds of both steps but
  // does not reach its end, or Idle would follow once more.
  Program::Step(1.4);  // a long frame passes through several states
  EXPECT_EQ(states, "Angry Idle Doze Asleep Angry ");
  // A failed find gives the largest size_t, so < 99 holds just for texts that name the timeline
  // near their start.
  EXPECT_EQ(std::ranges::count_if(Logged, [](auto& text) { return text.find("Mouse/Asleep") < 99; }), 1);
  EXPECT_EQ(animator.Length("Asleep"), 1);

  Root.SetActive(false);
  EXPECT_EQ(animator.State(), "Idle");
  EXPECT_EQ(animator.Get("MoveNext"), 0);
}

TEST_F(Motion, TracksOfASkeletonPlayOverEachOther) {
  auto& skeleton = Root.Add<Skeleton>();
  std::vector<int> completed;
  Log.Listen(skeleton.OnCompleted, [&](int track) { completed.push_back(track); });
  Run(1);
  skeleton.Play(0, "Jump", true);
  skeleton.Play(5, "Lean");
  skeleton.RestAfter(5);
  Run(6);
  // Track 5 lies over track 0 and decides the position alone: Jump's height of 1.6 does not show.
  // The scale is still Jump's, 2 - 0.6 = 1.4.
  EXPECT_EQ(Body.LocalPosition, vec3(6, 0, 0));
  EXPECT_NEAR(Body.LocalScale.x, 1.4, 1e-4) << "which only the lower one changes";
  Run(5);
  EXPECT_EQ(completed, (std::vector{0, 5}));
  EXPECT_EQ(skeleton.Current(5), "");
  Run(2);
  EXPECT_EQ(Body.LocalPosition.x, 5);

  skeleton.Play(4, "Lean");
  skeleton.RestAfter(4, 0.3);
  Run(4);
  EXPECT_EQ(skeleton.Current(4), "");
  auto place = Body.LocalPosition;
  // Jump is 1.7 seconds in, so its second round is cut off before it could complete.
  skeleton.Clear();
  EXPECT_EQ(Body.LocalPosition, place) << "it goes back smoothly";
  Run(20);
  EXPECT_EQ(completed.size(), 2) << "nothing completes that was cut short";
  EXPECT_EQ(Body.LocalPosition, vec3(5, 0, 0));

  Hat.Tag = "Clothes/1";
  skeleton.Wear({"Clothes/1"});
  EXPECT_TRUE(Hat.IsActiveSelf());
  skeleton.Wear({"Clothes/2"});
  EXPECT_FALSE(Hat.IsActiveSelf());
  EXPECT_TRUE(Body.IsActiveSelf());
}

TEST_F(Motion, FeedbacksStayWhereTheyEnd) {
  auto& feedback = Body.Add<Feedback>();
  feedback.Destination = {0, 3, 0};
  Run(1);
  feedback.Play();
  Run(12);
  EXPECT_FALSE(feedback.IsPlaying());
  // Destination is an offset like a timeline's, but the object stays there until the reversed run
  // brings it back.
  EXPECT_EQ(Body.LocalPosition, vec3(5, 3, 0));
  feedback.IsReversed = true;
  feedback.Play();
  Run(12);
  EXPECT_EQ(Body.LocalPosition, vec3(5, 0, 0));
}

TEST_F(Motion, ParticlesEndWhenTheLastPieceIsGone) {
  auto& particles = Root.Add<Particles>();
  particles.IsLoop = false;
  particles.Rate = 0;
  particles.Burst = 9;
  int stops = 0;
  Log.Listen(particles.OnStopped, [&] { stops++; });
  particles.Play();
  Run(3);
  EXPECT_EQ(particles.Pieces().size(), 9);
  Run(20);
  EXPECT_FALSE(particles.IsAlive());
  EXPECT_EQ(stops, 1);
}

// 10000_Work belongs to all ingredient towers.
static bool IsOfTower(const std::string& timeline, const std::string& tower) {
  // atoi stops at the first character that is no digit, so 10000_Work gives 10000. The
  // whole-number division gives 1 for 10000 to 19999, which makes these the ingredient towers.
  int own = std::atoi(tower.c_str()), first = std::atoi(timeline.c_str());
  return own == first || (first == 10000 && own / 10000 == 1);
}

// Plays all timelines of each model: none may look for a part that is missing.
TEST(Content, ModelsHaveThePartsThatTheirTimelinesMove) {
  Program::Start(CONTENT_FOLDER, testing::TempDir() + "movements");
  Listener log;
  std::set<std::string> missing;
  log.Listen(Log::OnWritten, [&](LogLevel, const std::string& text) {
    if (text.starts_with("[Timeline]")) missing.insert(text);
  });
  auto timelines = Assets::Find({});
  std::erase_if(timelines, [](auto& asset) { return asset.Type != "Timeline"; });
  for (auto& asset : Assets::Find({})) {
    if (asset.Type != "Template") continue;
    SceneObject* model = nullptr;
    Log::Guard(asset.Address, [&] { model = &ReadTemplate(asset.Address).Spawn(); });
    if (!model) continue;
    // No frame passes here, so the check relies on Play itself looking up the parts.
    for (auto animator : model->GetAll<Animator>())
      for (auto& state : animator->States) animator->Play(state.Name);
    for (auto skeleton : model->GetAll<Skeleton>())
      for (auto& timeline : timelines)
        if (timeline.Address.starts_with(skeleton->Set + "/")) skeleton->Play(0, timeline.Name);
    for (auto& timeline : timelines)
      if (std::ranges::count(asset.Labels, "Tower") && std::ranges::count(timeline.Labels, "TowerPlayableAsset") &&
          IsOfTower(timeline.Name, asset.Name))
        model->Add<TimelinePlayer>().Play(Assets::Get<Timeline>(timeline.Address));
    model->Destroy();
  }
  Program::Reset();
  EXPECT_EQ(missing, std::set<std::string>());
}
