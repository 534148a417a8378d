/*
 * Initialises view-models once and delays their deletion: Release parks them in s_released until
 * FreeReleased runs.
 */
namespace engine {
namespace {
std::vector<std::unique_ptr<Context>> s_released;
}

void Context::InitializeOnce() {
  // The flag is set before Initialize runs, so a nested call does nothing.
  if (!std::exchange(_isInitialized, true)) Initialize();
}

std::shared_ptr<Context> Context::Create(const std::string& className) {
  auto info = Classes::Find(className);
  if (!info || !info->MakeContext) throw std::runtime_error(fmt::format("{} is no known view-model", className));
  return info->MakeContext();
}

void Context::Release(Context* context) {
  context->EndAll();
  s_released.emplace_back(context);
}

void Context::FreeReleased() {
  while (!s_released.empty()) auto freed = std::exchange(s_released, {});  // they may be the last holders of others
}

}  // namespace engine
