/*
 * Picks the decorators for one scene change, creates them, shows them, and removes them at the
 * end. Select comes first, because the later steps read the definition it stores. NeedsPreProcess
 * then hands the keys to the download decorator, and PreProcessCoroutine may run only after it has
 * returned true. The created decorators are kept in one list, which the waits poll frame by frame
 * and Dispose empties.
 */
#include "game/app/scenes/scene_transition_decorator_loader.h"

using Loader = SceneTransitionDecoratorLoader;

FIELDS(SceneTransitionDecoratorLoader::DecoratorType, Key, IsMainDecorator, Template)
FIELDS(SceneTransitionDecoratorLoader::DecoratorDefinition, DecoratorKeys, AssetLabels, Condition)
FIELDS(SceneTransitionDecoratorLoader, DecoratorTypes, DecoratorDefinitions, PreProcessDecorator)

// ---- choosing

const Loader::DecoratorType* Loader::TypeOf(const std::string& key) const {
  // The result points into DecoratorTypes, so it is valid only while that list stays unchanged.
  auto type = std::ranges::find(DecoratorTypes, key, &DecoratorType::Key);
  return type == DecoratorTypes.end() ? nullptr : &*type;
}

Loader::DecoratorDefinition Loader::FindDecoratorDefinitionFor(const SceneTransitionDefinition& change) const {
  for (auto& definition : DecoratorDefinitions)
    if (definition.IsValidFor(change)) return definition;
  // Reached when no definition matches, including when those present have no condition, since
  // IsValidFor rejects them.
  return {.DecoratorKeys = {EmptyMainDecoratorKey}};
}

Loader::Keys Loader::FilterDecoratorKeys(const Keys& keys) const {
  auto known = keys;
  std::erase_if(known, [this](auto& key) { return !TypeOf(key); });
  return known;
}

Loader::Keys Loader::MergeDecoratorKeys(const Keys& originalKeys, const Keys& overridingKeys) const {
  // A main decorator among the overriding keys replaces the original one; others are added. With
  // originals A (main) and B, overriding by C gives C, B if C is main, and C, A, B if it is not.
  bool overridesMain = std::ranges::any_of(overridingKeys, [this](auto& key) { return IsMainDecorator(key); });
  auto merged = overridingKeys;
  for (auto& key : originalKeys)
    if (!overridesMain || !IsMainDecorator(key)) merged.push_back(key);
  return merged;
}

bool Loader::IsMainDecorator(const std::string& key) const {
  auto type = TypeOf(key);
  return type && type->IsMainDecorator;
}

// ---- the steps

void Loader::Select(const SceneTransitionDefinition& change, const Keys& overridingKeys) {
  _selectedDefinition = FindDecoratorDefinitionFor(change);
  auto& keys = _selectedDefinition.DecoratorKeys;
  // Unknown keys are dropped on both sides before merging. LoadAndShowCoroutine depends on this,
  // as it uses the result of TypeOf without a check.
  keys = MergeDecoratorKeys(FilterDecoratorKeys(keys), FilterDecoratorKeys(overridingKeys));
}

bool Loader::NeedsPreProcess(const SceneTransitionDefinition& change) {
  auto keys = change.AssetKeys();
  // A built-in destination contributes no keys of its own, but the labels of the definition can
  // still call for a download.
  std::ranges::copy(_selectedDefinition.AssetLabels, std::back_inserter(keys));
  return PreProcessDecorator && PreProcessDecorator->NeedProgress(keys);
}

Task<> Loader::LoadAndShowCoroutine() {
  // The decorators are created one after another, and none is shown until the last one exists.
  for (auto& key : _selectedDefinition.DecoratorKeys) co_await AddDecorator(TypeOf(key)->Template);
  for (auto& decorator : _decorators) decorator->Show();
  co_await UntilAllAre(true);
}

Task<> Loader::AddDecorator(std::string address) {
  auto object = co_await AssetStore::Instantiate(address, &Object());
  auto decorator = object->Get<SceneTransitionDecorator>();
  if (!decorator) throw std::runtime_error("Failed to get component of SceneTransitionDecorator");
  _decorators.push_back(decorator);
  // Initialize sets the starting value of IsShown. With NeedToWaitUntilShown off, it is already
  // true, and the wait in LoadAndShowCoroutine does not hold for this decorator.
  decorator->Initialize();
  decorator->ApplyConfigs();
}

Task<> Loader::PreProcessCoroutine() {
  PreProcessDecorator->Object().SetActive(true);
  PreProcessDecorator->Initialize();
  PreProcessDecorator->Show();
  co_await Until([this] { return PreProcessDecorator->IsShown; });
  co_await PreProcessDecorator->ProgressCoroutine();
  PreProcessDecorator->Hide();
}

Task<> Loader::HideAndUnloadCoroutine() {
  if (PreProcessDecorator && PreProcessDecorator->IsShown) PreProcessDecorator->Hide();  // the download has failed
  for (auto& decorator : _decorators)
    if (decorator) decorator->Hide();
  co_await UntilAllAre(false);
  Dispose();
}

Task<> Loader::UntilAllAre(bool isShown) {
  // A decorator that no longer exists counts as finished; otherwise the wait would never end. An
  // empty list passes at once.
  auto isThere = [=](auto& decorator) { return !decorator || decorator->IsShown == isShown; };
  while (!std::ranges::all_of(_decorators, isThere)) co_await NextFrame();
}

void Loader::Dispose() {
  // The list is emptied before anything is released, so a second call, such as the one from
  // Destroyed, finds nothing to do. An object that the store does not take back is destroyed
  // directly.
  for (auto& decorator : std::exchange(_decorators, {}))
    if (decorator && !AssetStore::ReleaseInstance(decorator->Object())) decorator->Object().Destroy();
  _selectedDefinition = {};
}
