/*
 * Renders models and the opening film to catch parts that vanish behind what they should stand in
 * front of. Leaning machines are judged by how much neighbouring pictures differ, the other parts
 * by how many of their pixels the camera sees. The PartsInFront tests share one camera, which has
 * to be placed before anything is measured, while the film tests boot the game and use the film's
 * own camera.
 */
#include "engine/device/video_player.h"
#include "game/app/assets/reference_containers.h"
#include "game/cafe/looks/skin_controller.h"
#include "game/cafe/towers/tower.h"
#include "tests/pixels_of.h"
#include "tests/rule_test.h"
#include "tests/test_game.h"

namespace {

// What is in front of something must stay there, even when it moves.
struct PartsInFront : RuleTest {
  Camera& Eye = SceneObject::Create("Eye").Add<Camera>();

  void LookFrom(vec3 place, vec3 degrees, float fieldOfView) {
    Eye.Object().LocalPosition = place;
    Eye.Object().LocalRotation = FromDegrees(degrees);
    Eye.FieldOfView = fieldOfView;
  }
};

TEST_F(PartsInFront, OfAMachineThatLeans) {
  // Leans the tower bit by bit and returns the most bytes that changed clearly between two
  // neighbouring pictures. So small a turn should change little; surfaces that swap places in
  // depth make many bytes jump at once.
  auto mostJumpsOf = [&](SceneObject& tower) {
    constexpr int width = 100, clearly = 60;
    auto jar = tower.Find("Jar");  // a blender shakes nothing else
    auto& leaning = jar ? *jar : *tower.Find("Machine");
    int most = 0;
    std::string before;
    for (float lean = -2; lean <= 2; lean += 0.1f) {
      leaning.LocalRotation = FromDegrees({0, 0, lean});
      auto picture = Eye.Shoot(width, width).Pixels();
      int jumps = 0;
      // The first picture has nothing to compare with, since before is still empty. The casts
      // matter where char is signed: a byte of 200 would otherwise read as -56.
      for (size_t i = 0; i < before.size(); i++) jumps += std::abs(uint8_t(picture[i]) - uint8_t(before[i])) > clearly;
      most = std::max(most, jumps);
      before = picture;
    }
    return most;
  };
  auto& tables = *DataContainer::Instance();
  for (auto& [index, model] : CafeReferenceContainer::Instance().PrefabTowerDict) {
    if (KindOfTower(index) != TowerType::Menu) continue;
    std::vector<int> skins{0};  // as it came
    for (auto& [skin, row] : tables.SkinDict)
      if (row.Type == tables.TowerDict.Find(index)->SkinType) skins.push_back(skin);
    auto& tower = model.Spawn();
    for (int skin : skins) {
      tower.Get<SkinController>()->Equip(skin);
      Step();
      // A narrow view from far away comes first, then a closer one from below, which has a higher
      // limit of its own.
      LookFrom({45, 45, -150}, {14, -17, 0}, 7);
      EXPECT_LT(mostJumpsOf(tower), 25) << model.Name() << " in skin " << skin << ", seen from afar";
      LookFrom({0, 1, -35}, {-10, 0, 0}, 22);
      EXPECT_LT(mostJumpsOf(tower), 70) << model.Name() << " in skin " << skin << ", seen from the floor";
    }
    // Gone before the next model is spawned, which would otherwise stand in the same picture.
    tower.Destroy();
  }
}

TEST_F(PartsInFront, OfACalicoThatTurnsHerHead) {
  auto& head = *Assets::Get<Template>("Cat_20006").Spawn().Find("Model/Body/Head");
  for (float seat : {-6, 0, 6})
    for (vec3 turn : {vec3(0), vec3(2, 18, 4), vec3(0, -14, -3)}) {
      // The eye moves against the seat and turns back towards the head: seat 6 puts it at x = -6,
      // turned by 4.8 degrees.
      LookFrom({-seat, 22, -71}, {10, seat * 0.8f, 0}, 10);
      head.LocalRotation = FromDegrees(turn);
      for (auto patch : {"PatchLeft", "PatchRight"})
        EXPECT_GT(PixelsOf(*head.Find(patch), Eye), 2000) << patch << " on seat " << seat << ", turned by " << turn.y;
    }
}

TEST_F(PartsInFront, OfTheMiniroomsWall) {
  LookFrom({0, 16, -47}, {10, 0, 0}, 35);
  // A single visible pixel of the frame is enough.
  EXPECT_GT(PixelsOf(*Assets::Get<Template>("mini_room").Spawn().Find("Room/Window/Frame"), Eye), 0);
}

TEST(OpeningFilm, ALampLightsTheStreet) {
  TestGame game;
  game.Boot();
  game.RunSeconds(2.5);
  auto& set = *Scenes::FindFirst<VideoPlayer>()->Object().Find("Set");
  EXPECT_GT(PixelsOf(*set.Find("lamp/Pool"), *set.Find("Camera")->Get<Camera>()), 0);
}

TEST(OpeningFilm, ATallPhoneShowsTheWholeOwnerAtItsEnd) {
  constexpr float shoulder = 3;
  TestGame game;
  game.Boot();
  Screen::SetSize(540, 1200);
  game.RunSeconds(9.5);
  auto& set = *Scenes::FindFirst<VideoPlayer>()->Object().Find("Set");
  // A point three units to the left of the owner stands for the edge of the shoulder; it must not
  // fall off the left side of the narrow screen.
  auto atShoulder = set.Find("Bar/Owner")->Position() - vec3(shoulder, 0, 0);
  EXPECT_GT(set.Find("Camera")->Get<Camera>()->WorldToScreen(atShoulder).x, 0);
}

}  // namespace
