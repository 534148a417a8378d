/*
 * Checks effects that clear themselves away and an animator value that is set after some passes.
 * Both tests step in frames of 0.1 seconds and look once shortly before and once after the
 * expected moment.
 */
#include "game/devtools/gallery/removal.h"
#include "game/devtools/gallery/smb_set_bool_after_normalized_time.h"
#include "game/foundation/components/removal.h"
#include "tests/foundation/foundation_test.h"

namespace {

struct EffectUtilitiesTest : FoundationTest {
  static SceneObject& AddEffect() {  // lasts for half a second
    auto& effect = AddObject<Particles>();
    effect.IsLoop = effect.PlaysAtOnce = false;
    effect.Seconds = 0.3;
    effect.Life = 0.2;
    effect.Play();
    return effect.Object();
  }
};

TEST_F(EffectUtilitiesTest, EffectsGoWhenTheyAreOver) {
  // A Ref turns empty when its object is destroyed, so it can still be asked afterwards.
  Ref<SceneObject> cleaned = AddEffect(), destroyed = AddEffect(), watched = AddEffect();
  Ref<SceneObject> target = SceneObject::Create("Target");
  cleaned->Add<ParticleSelfCleanup>();
  destroyed->Add<ParticleAutoDestroyer>();
  auto& disabler = watched->Add<ParticleAutoDestroyer>();
  disabler.Target = target;
  // Now only the target is switched off; the effect and the target both survive.
  disabler.IsJustDisable = true;
  // After 0.2 seconds the effects still run; eight more frames take them well past their half
  // second.
  Step(2);
  EXPECT_TRUE(cleaned && destroyed && target->IsActive());
  Step(8);
  EXPECT_TRUE(!cleaned && !destroyed && watched && target && !target->IsActive());
}

TEST_F(EffectUtilitiesTest, AnimatorValueChangesAfterSomePasses) {
  auto& animator = AddObject<Animator>();
  animator.States = {{.Name = "Idle", .Loop = true}, {.Name = "Run", .Loop = true}};
  auto& setter = animator.Object().Add<SMB_SetBoolAfterNormalizedTime>();
  setter.State = "Run";
  setter.ParameterName = "IsTired";
  setter.BoolValue = setter.RoundMaxTimeToInt = true;
  Random::Script({0.55});  // 2.1 passes, which is 2
  animator.Play("Run");
  // The second pass ends between frame 18 and frame 22.
  Step(18);
  EXPECT_EQ(animator.Get("IsTired"), 0);
  Step(4);
  EXPECT_EQ(animator.Get("IsTired"), 1);
}

}  // namespace
