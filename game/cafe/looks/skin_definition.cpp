/*
 * Finds skins by their id and parts by their name with linear searches.
 */
#include "game/cafe/looks/skin_definition.h"

FIELDS(SkinPart, PartName, Addresses)
FIELDS(SkinDefinition, Id, Description, SkinParts, EarSize, TailSize)
FIELDS(SkinDefinitionCollection, SkinDefinitions)

bool SkinDefinition::HasPart(const std::string& partName) const {
  return std::ranges::count(SkinParts, partName, &SkinPart::PartName) > 0;
}

const SkinDefinition* SkinDefinitionCollection::Find(int id) const {
  auto found = std::ranges::find(SkinDefinitions, id, &SkinDefinition::Id);
  // Points into the vector, so it holds only as long as the vector is not changed.
  return found == SkinDefinitions.end() ? nullptr : &*found;
}
