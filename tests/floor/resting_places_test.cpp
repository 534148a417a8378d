/*
 * Spawns the resting places with all their guests shown and counts pixels through a camera to
 * judge what a player would see. One test demands that no foot shows above the bathtub from five
 * directions, the other that heads are hardly covered by furniture or neighbours. Both take a Step
 * after spawning, before they count.
 */
#include "engine/assets/catalog.h"
#include "tests/pixels_of.h"
#include "tests/rule_test.h"

namespace {

struct RestingPlaces : RuleTest {
  static std::vector<SceneObject*> SpawnAll() {
    constexpr float apart = 100;
    std::vector<SceneObject*> places;
    for (auto& asset : Assets::All()) {
      auto& name = asset.Info.Address;
      if (asset.Type != AssetIndex<Template> || !name.starts_with("3000")) continue;
      auto& place = *places.emplace_back(&Assets::Get<Template>(name).Spawn());
      place.Name = name;
      // The new place is already in the list, so the first stands at 100 and the second at 200. A
      // view of 8 degrees from about 102 away is some 14 wide, so neighbours stay out of it.
      place.LocalPosition.x = apart * static_cast<float>(places.size());
      for (int seat = 0; auto& guest : place.Find("Figures")->Children()) {
        guest->SetActive(true);
        guest->Get<Animator>()->Play(fmt::format("Lazy_{}", seat++ % 2));
      }
    }
    return places;
  }
};

TEST_F(RestingPlaces, HideTheFeetOfGuestsInTheBathtub) {
  auto places = SpawnAll();
  Step();
  auto& tub = **std::ranges::find(places, "30002_Bathtub", &SceneObject::Name);
  auto& camera = SceneObject::Create("Camera").Add<Camera>();
  camera.FieldOfView = 10;
  for (float turn : {-45, -25, 0, 25, 45}) {
    auto rotation = FromDegrees({20, turn, 0});
    camera.Object().LocalRotation = rotation;
    // Steps back 90 against the view direction from a point 4 above the tub, so the camera circles
    // that point at a constant distance whatever the turn.
    camera.Object().LocalPosition = tub.LocalPosition + vec3(0, 4, 0) - rotation * vec3(0, 0, 90);
    for (auto guest : {"Figure0", "Figure1"})
      for (auto foot : {"FootLeft", "FootRight"})
        EXPECT_EQ(PixelsOf(*tub.Find(fmt::format("Figures/{}/{}", guest, foot)), camera), 0) << foot << " at " << turn;
  }
}

// To see them: PICTURES=<folder> ./check 'RestingPlaces*'
TEST_F(RestingPlaces, HideNoFaceOfTheirFourGuests) {
  auto places = SpawnAll();
  EXPECT_GE(places.size(), 6);
  Step();
  auto& camera = SceneObject::Create("Camera").Add<Camera>();
  camera.FieldOfView = 8;
  camera.Object().LocalRotation = FromDegrees({26, 0, 0});  // as the player looks at the front row
  for (auto place : places) {
    camera.Object().LocalPosition = place->LocalPosition + vec3(0, 49, -90);
    if (auto folder = getenv("PICTURES"))
      Files::Write(fmt::format("{}/{}.png", folder, place->Name), camera.Shoot(500, 500).Png());
    auto& guests = *place->Find("Figures");
    for (int seat = 0; seat < guests.ChildCount(); seat++) {
      auto& head = *guests.Child(seat)->Find("Body/Head");
      // The head is first counted with everything in place, then again with the rest hidden, which
      // gives its full size. Of 400 full pixels more than 300 must have been visible.
      int seen = PixelsOf(head, camera);
      auto showOthers = [&](bool isShown) {
        for (auto& part : place->Children())
          if (&*part != &guests) part->SetActive(isShown);
        for (int other = 0; other < guests.ChildCount(); other++)
          if (other != seat) guests.Child(other)->SetActive(isShown);
      };
      showOthers(false);
      EXPECT_GT(seen, 0.75 * PixelsOf(head, camera)) << guests.Child(seat)->Name << " in " << place->Name;
      // Without this the next seat would be measured with nothing in front of it.
      showOthers(true);
    }
  }
}

}  // namespace
