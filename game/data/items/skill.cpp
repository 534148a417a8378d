// The texts that describe skills to the player.

#include "game/data/items/skill.h"

#include "game/data/data_container.h"

// The cast cuts the fraction off instead of rounding: 12.9 shows as (+12%).
std::string Skill::GetUpgradeValue() const {
  return fmt::format(" <size=80%><color=#4bb050><b>(+{}%)</size></color></b>", int(Value));
}

// Fills in the target first and the number second. The number loses its fraction, so 2.7 becomes
// 2.
std::string Skill::GetSkillDescription(Type type, int typeParam, double value) {
  auto [description, target] = GetSkillDescription(type, typeParam);
  return WithValue(Localization::Fill(description, {{LocalizeParams::Target, target}}), static_cast<int>(value));
}

// The key comes from the name of the type: AddTowerSellPrice gives
// "Skill/AddTowerSellPrice_Description". Renaming an enumerator therefore also changes the key of
// its text.
std::pair<std::string, std::string> Skill::GetSkillDescription(Type type, int typeParam) {
  std::string description = fmt::format("Skill/{}_Description", EnumName(type));
  std::string target;
  switch (type) {
    case Type::AddTowerSellPrice:
    case Type::MultiplyTowerSellPrice:
    case Type::IncreaseMenuTowerSpeed:
    case Type::AddRestTowerIncome:
      target = fmt::format("Tower/{}", typeParam);
      break;
    case Type::AddMenuSellPrice:
    case Type::MultiplyMenuSellPrice:
      target = fmt::format("Product/{}", typeParam);
      break;
    case Type::AddMenuCategorySellPrice:
    case Type::MultiplyMenuCategorySellPrice:
      // Here the parameter is the index of a recipe, and the target is the category of that
      // recipe. If there is no such recipe, the target key stays empty.
      if (auto menu = DataContainer::Instance()->RecipeDict.Find(typeParam))
        target = fmt::format("Product/{}", EnumName(menu->Category));
      break;
    case Type::ChestReward:
      // The target's key extends the description's key: a parameter of 2 gives
      // "Skill/ChestReward_Description/2".
      return {Localization::Text(description), Localization::Text(fmt::format("{}/{}", description, typeParam))};
    default:
      return {Localization::Text(description), ""};
  }
  // Zero stands for all targets of the kind, which have a sentence of their own. The cases that
  // return earlier never get this ending.
  if (typeParam == 0) description += "_All";
  return {Localization::Text(description), Localization::Text(target)};
}
