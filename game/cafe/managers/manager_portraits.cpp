/*
 * Photographs manager models in a studio that exists just for the shot, cuts the pictures round
 * and keeps them by manager index. TakeAllPortraits can fill this store early, so that a later
 * request finds its picture ready.
 */
#include "game/cafe/managers/manager_portraits.h"

#include "game/app/assets/reference_containers.h"
#include "game/cafe/managers/figure_stage.h"
#include "game/data/data_container.h"

FIELDS(ManagerFace, Index)

namespace {
constexpr int Pixels = 192;

Static<std::map<int, Picture>> s_portraits;

Picture CutRound(const Picture& square) {
  constexpr float radius = Pixels / 2.f;
  constexpr int channels = 4, alpha = 3;
  auto rgba = square.Pixels();
  for (int i = 0; i < Pixels * Pixels; i++) {
    // Measured from the pixel's centre to the rim, which smooths the edge: a corner gets 0, the
    // middle 255, and the first pixel of row 95 lies half inside and gets 127.
    float inside = radius - glm::length(vec2(i % Pixels, i / Pixels) + 0.5f - radius);
    rgba[i * channels + alpha] = static_cast<char>(static_cast<int>(std::clamp(inside, 0.f, 1.f) * 255));
  }
  return {Pixels, Pixels, rgba};
}

Picture TakePortrait(const Template& model) {
  auto& studio = Assets::Get<Template>("portrait_studio").Spawn();
  auto& manager = model.Spawn(&studio);
  manager.Get<Walker>()->SetEnabled(false);
  manager.LocalPosition = vec3(0);
  manager.LocalRotation = FromDegrees({0, 172, 0});
  studio.Find("Wall")->Get<Solid>()->Color = manager.Get<ManagerActs>()->PortraitColor;
  auto square = studio.GetBelow<Camera>(true)->Shoot(Pixels, Pixels);
  studio.Destroy();
  return CutRound(square);
}
}  // namespace

// An empty picture counts as not taken, so a manager without a model is looked up again at the
// next call.
Picture PortraitOfManager(int managerIndex) {
  auto model = GameReferenceContainer::Instance().PrefabManagerDict.Get(managerIndex);
  auto& portrait = (*s_portraits)[managerIndex];
  if (!portrait && model) portrait = TakePortrait(model);
  return portrait;
}

Task<> TakeAllPortraits() {
  for (auto& [index, manager] : DataContainer::Instance()->ManagerDict) {
    PortraitOfManager(index);
    co_await NextFrame();
  }
}

void ManagerFace::Started() { Object().Get<Image>()->Sprite = PortraitOfManager(Index); }
