/*
 * Photographs models in a temporary studio and keeps the pictures for later calls. The PortraitOf
 * functions look into a cache first; on a miss, TakePortrait spawns the studio, poses the model in
 * it, shoots it and destroys the studio again, and CutRound makes the corners transparent.
 * TakeAllPortraits fills the caches ahead of time.
 */
#include "game/cafe/looks/portraits.h"

#include "game/app/assets/reference_containers.h"
#include "game/data/data_container.h"
#include "game/progression/story/story_actors.h"

using DataTable::StorySpeakerType;

FIELDS(PortraitWall, Color)
FIELDS(ManagerFace, Index)

namespace {
constexpr int Pixels = 192;

using Portraits = std::map<int, Picture>;
Static<Portraits> s_managers, s_cats;
Static<Picture> s_truck;
Static<std::map<std::pair<StorySpeakerType, std::string>, Picture>> s_speakers;

// How a model stands, so that its face fills the picture.
struct Pose {
  float Height = 0, Turn = 0, Scale = 1;
  float Corner = Pixels / 2.f;  // its radius; faces are round
};
// The default corner of 96 is half the width and gives a full circle, while the 35 of the truck
// leaves a square with rounded corners.
constexpr Pose OfManager{.Turn = 172}, OfCat{.Height = -0.5f, .Turn = -8, .Scale = 0.6f},
    OfSpeaker{.Height = -0.9f, .Turn = 172, .Scale = 0.95f},
    OfTruck{.Height = 2.9f, .Turn = -20, .Scale = 0.4f, .Corner = 35};

Picture CutRound(const Picture& square, float radius) {
  constexpr float half = Pixels / 2.f;
  constexpr int channels = 4, alpha = 3;
  auto rgba = square.Pixels();
  for (int i = 0; i < Pixels * Pixels; i++) {
    auto place = glm::abs(vec2(i % Pixels, i / Pixels) + 0.5f - half);
    // With a radius of 96, the centre of a corner pixel is 95.5 from the middle on both axes, a
    // length of about 135, so inside is about -39 and alpha 0. Near the middle inside is about 95,
    // which is clamped to 1 and gives 255. Values between 0 and 1 make the edge soft.
    float inside = radius - glm::length(glm::max(place - half + radius, 0.f));
    rgba[i * channels + alpha] = static_cast<char>(static_cast<int>(std::clamp(inside, 0.f, 1.f) * 255));
  }
  return {Pixels, Pixels, rgba};
}

// The picture is taken before another frame passes, so the whole mood is run through at once
// instead of being waited for.
void ShowMood(SceneObject& figure, const Timeline& mood) {
  figure.Add<TimelinePlayer>().Play(mood);
  double begin = 0;
  mood.Pass(begin, mood.Length(), false, figure);  // for the functions that it calls
}

Picture TakePortrait(const Template& model, const Pose& pose, const Timeline& mood = {}) {
  auto& studio = Assets::Get<Template>("portrait_studio").Spawn();
  studio.Keep();  // away from the light of the cafe
  auto& figure = model.Spawn(&studio);
  if (auto walker = figure.Get<Walker>()) walker->SetEnabled(false);
  figure.LocalPosition = vec3(0, pose.Height, 0);
  figure.LocalRotation = FromDegrees({0, pose.Turn, 0});
  // Multiplied, not set, so that the size defined by the model itself still counts.
  figure.LocalScale *= pose.Scale;
  if (mood) ShowMood(figure, mood);
  // Needs a solid on the studio's "Wall" and a PortraitWall on the root of the model.
  studio.Find("Wall")->Get<Solid>()->Color = figure.Get<PortraitWall>()->Color;
  auto square = studio.GetBelow<Camera>(true)->Shoot(Pixels, Pixels);
  studio.SetActive(false);
  studio.Destroy();
  return CutRound(square, pose.Corner);
}

Picture PortraitOf(int index, const Template& model, Portraits& taken, const Pose& pose) {
  // The first request creates an empty entry. Without a model it stays empty, and a later call
  // tries again.
  auto& portrait = taken[index];
  if (!portrait && model) portrait = TakePortrait(model, pose);
  return portrait;
}
}  // namespace

Picture PortraitOfManager(int managerIndex) {
  return PortraitOf(managerIndex, GameReferenceContainer::Instance().PrefabManagerDict.Get(managerIndex), *s_managers,
                    OfManager);
}
Picture PortraitOfCat(int catIndex) {
  return PortraitOf(catIndex, CafeReferenceContainer::Instance().PrefabCatDict.Get(std::to_string(catIndex)), *s_cats,
                    OfCat);
}
Picture PortraitOfSpeaker(StorySpeakerType speaker, const std::string& mood) {
  // The mood is part of the key, so a speaker has a separate picture for each one.
  auto& portrait = (*s_speakers)[{speaker, mood}];
  auto model = StoryActors::ModelOf(speaker);
  if (!portrait && model) portrait = TakePortrait(model, OfSpeaker, Assets::Get<Timeline>("Mood/" + mood));
  return portrait;
}
Picture PortraitOfCheeseTruck() {
  if (!*s_truck) *s_truck = TakePortrait(Assets::Get<Template>("cheese_truck"), OfTruck);
  return *s_truck;
}

// A portrait that is already in its cache needs no new shot, but still takes up a frame here.
Task<> TakeAllPortraits() {
  for (auto speaker : {StorySpeakerType::Owner, StorySpeakerType::Partner, StorySpeakerType::Sister}) {
    PortraitOfSpeaker(speaker, "None");
    co_await NextFrame();
  }
  for (auto& [index, manager] : DataContainer::Instance()->ManagerDict) {
    PortraitOfManager(index);
    co_await NextFrame();
  }
  for (auto& [index, cat] : DataContainer::Instance()->CatDict) {
    PortraitOfCat(index);
    co_await NextFrame();
  }
  PortraitOfCheeseTruck();
}

void ManagerFace::Started() { Object().Get<Image>()->Sprite = PortraitOfManager(Index); }
