#include "game/app/assets/reference_containers.h"
#include "game/cafe/towers/tower.h"
#include "tests/rule_test.h"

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
  constexpr int width = 100, clearly = 60, few = 25;
  LookFrom({45, 45, -150}, {14, -17, 0}, 7);
  for (auto& [index, model] : CafeReferenceContainer::Instance().PrefabTowerDict) {
    if (KindOfTower(index) != TowerType::Menu) continue;
    auto& tower = model.Spawn();
    std::string before;
    for (float lean = -2; lean <= 2; lean += 0.1f) {
      tower.Find("Machine")->LocalRotation = FromDegrees({0, 0, lean});
      auto picture = Eye.Shoot(width, width).Pixels();
      int jumps = 0;
      for (size_t i = 0; i < before.size(); i++) jumps += std::abs(uint8_t(picture[i]) - uint8_t(before[i])) > clearly;
      EXPECT_LT(jumps, few) << model.Name() << " at " << lean;
      before = picture;
    }
    tower.Destroy();
  }
}

}  // namespace
