#include "game/devtools/harnesses/test_manager_gacha.h"

#include "game/data/data_container.h"
#include "game/devtools/packaged_tables.h"
#include "game/progression/managers/random_pick_manager.h"

FIELDS(TEST_ManagerGacha, Count, ScreenY, Draw, Clear)

namespace {

// To five decimal places.
float PercentOf(int managerIndex, const std::vector<int>& draws) {
  if (draws.empty()) return 0;
  float share = static_cast<float>(std::ranges::count(draws, managerIndex)) / static_cast<float>(draws.size());
  return std::nearbyint(share * 10'000'000) / 100'000;
}

std::string ResultOf(const std::vector<int>& draws) {
  auto text = fmt::format("{} draws", draws.size());
  for (auto& [index, manager] : DataContainer::Instance()->ManagerDict)
    text += fmt::format("\nManager {} : {}%", index, PercentOf(index, draws));
  return text;
}

}  // namespace

void TEST_ManagerGacha::Started() {
  PackagedTables::Load();
  Part(true, "Draw").GetBelow<Label>()->Text = fmt::format("<b><size=25>Normal draw x{} </size></b>", Count);
  Part(false, "Draw").GetBelow<Label>()->Text = fmt::format("<b><size=25>Rare draw x{}</size></b>", Count);
  for (bool isNormal : {true, false}) Part(isNormal, "Result").Get<Panel>()->Offset.y = -ScreenY;
}

void TEST_ManagerGacha::Draw(bool isNormal) {
  auto& draws = Draws(isNormal);
  std::ranges::copy(RandomPickManager::Instance()->RandomPickManagerIndexes(isNormal, Count),
                    std::back_inserter(draws));
  Part(isNormal, "Result").Get<Label>()->Text = ResultOf(draws);
  Part(isNormal, "Clear").SetActive(!draws.empty());
}

void TEST_ManagerGacha::Clear(bool isNormal) {
  Draws(isNormal).clear();
  Part(isNormal, "Clear").SetActive(false);
}

SceneObject& TEST_ManagerGacha::Part(bool isNormal, const std::string& name) const {
  auto path = (isNormal ? "Normal/" : "Rare/") + name;
  auto part = Object().Find(path);
  if (!part) throw std::runtime_error("the scene has no " + path);
  return *part;
}
