/*
 * Fills one row of a chance list: what can be drawn, how likely it is and how it looks. The
 * manager and interior constructors pass name and chance to the plain one, which adapts the
 * decimal sign, and then add picture and colour. The one for passive skills sets no chance.
 */
#include "game/ui/windows/managers/probability_cell_context.h"

#include "game/app/assets/pictures.h"
#include "game/data/names.h"
#include "game/data/tables/manager_id.h"
#include "game/foundation/localize_extensions.h"
#include "game/ui/windows/managers/manager_cell_context.h"

FIELDS(ProbabilityCellContext, Name, Value, Icon, RarityColor, IsPlatinum)

ProbabilityCellContext::ProbabilityCellContext(std::string name, std::string value)
    : Name(std::move(name)), Value(LocalizeExtensions::WithDecimalSign(std::move(value))) {}

ProbabilityCellContext::ProbabilityCellContext(const DataTable::ManagerPassiveSkill& row) {
  // Built only to get the description and the sprite, hence caster 0 and not fixed.
  ManagerPassiveSkill skill(row, 0, false);
  Name.Set(skill.GetSkillDescription());
  Icon.Set(ObjectFactory::GetSkillSprite(skill));
  SetRarity(row.Rarity);
}

ProbabilityCellContext::ProbabilityCellContext(const DataTable::ManagerPercentage& row, bool isNormal)
    : ProbabilityCellContext(ManagerNameOf(row.Index), isNormal ? row.NormalPercentage : row.SpecialPercentage) {
  Icon.Set(ObjectFactory::GetManagerSprite(row.Index));
  SetRarity(RarityOfManager(row.Index));
}

ProbabilityCellContext::ProbabilityCellContext(const DataTable::InteriorPercentage& row)
    : ProbabilityCellContext(SkinNameOf(row.Index), row.Text) {
  Icon.Set(ObjectFactory::GetSkinSprite(row.Index));
  // Interiors skip SetRarity: they share one colour, and IsPlatinum is left unset.
  RarityColor.Set(*Rgba::Parse("#0CA861"));
}

void ProbabilityCellContext::SetRarity(int rarity) {
  RarityColor.Set(ObjectFactory::GetRarityColor(rarity));
  IsPlatinum.Set(rarity == ManagerRarity::Platinum);
}
