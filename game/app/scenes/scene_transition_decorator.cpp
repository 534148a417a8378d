#include "game/app/scenes/scene_transition_decorator.h"

#include "game/server/backend_manager.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/load_window_context.h"

FIELDS(SceneTransitionDecorator, FadeInDurationSec, FadeOutDurationSec)
FIELDS(SceneTransitionDecorator_CafeLoad)
FIELDS(SceneTransitionDecoratorLoader::DecoratorType, Key, Template)
FIELDS(SceneTransitionDecoratorLoader::DecoratorDefinition, From, To, DecoratorKeys)
FIELDS(SceneTransitionDecoratorLoader, DecoratorTypes, DecoratorDefinitions)

Task<> SceneTransitionDecorator::Show() {
  Object().Get<Group>()->Alpha = 0;
  co_await Fade(1, FadeInDurationSec);
}

Task<> SceneTransitionDecorator::Hide() { co_await Fade(0, FadeOutDurationSec); }

Task<> SceneTransitionDecorator::Fade(float alpha, float seconds) {
  auto& group = *Object().Get<Group>();
  co_await Animate(group.Alpha, alpha, seconds, [&group](float value) { group.Alpha = value; }).InRealTime();
}

Task<> SceneTransitionDecorator_CafeLoad::Show() {
  auto context = ContextOf<LoadWindowContext>();
  context->SetLoad(false);
  context->SetAssetDownload(false);
  Object().Get<ContextHolder>()->Set(context);
  co_await SceneTransitionDecorator::Show();
  context->SetUUID(BackendManager::UID());
  context->SetLoad(true);
}

Task<> SceneTransitionDecorator_CafeLoad::Hide() {
  ContextOf<LoadWindowContext>()->SetLoad(false);
  co_await SceneTransitionDecorator::Hide();
}

std::vector<std::string> SceneTransitionDecoratorLoader::KeysFor(const SceneTransitionDefinition& change) const {
  for (auto& definition : DecoratorDefinitions)
    if (change.SourceSceneName.starts_with(definition.From) && change.DestinationSceneName.starts_with(definition.To))
      return definition.DecoratorKeys;
  return {};
}

std::vector<Ref<SceneTransitionDecorator>> SceneTransitionDecoratorLoader::Create(
    const std::vector<std::string>& keys) {
  std::vector<Ref<SceneTransitionDecorator>> decorators;
  for (auto& key : keys)
    for (auto& type : DecoratorTypes)
      if (type.Key == key) decorators.push_back(type.Template.Spawn(&Object()).Get<SceneTransitionDecorator>());
  return decorators;
}
