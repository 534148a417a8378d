/*
 * Saves a showcase with its level and nested menus, and reports changes of level or synergy.
 */
#include "game/save/models/showcase_model.h"

MenuModel::MenuModel(int menuIndex, const BigNumber& price, int seatIndex, int synergyIndex)
    : MenuIndex(menuIndex), SeatIndex(seatIndex), SynergyIndex(synergyIndex), Price(price) {}

void MenuModel::Store(SaveFields& save) {
  save("mu_idx", MenuIndex, "st_idx", SeatIndex, "sngy_idx", SynergyIndex, "prc", Price);
}

void MenuModel::SetSynergyIndex(int synergyIndex) {
  SynergyIndex = synergyIndex;
  Changed();
}

// The menus are stored inside their showcase, so one save call covers both.
void ShowcaseModel::Store(SaveFields& save) { save("swcs_id", ShowcaseIndex, "lvl", Level, "mn_mdls", MenuModelDict); }

void ShowcaseModel::LevelUpShowcase() {
  Level++;
  Changed();
}
