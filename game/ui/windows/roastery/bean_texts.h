#pragma once

#include "game/data/tables/coffee_bean.h"
#include "game/ui/value_contexts.h"

// How windows show beans: names, numbers, flavours and stars.

const DataTable::CoffeeBean& BeanOf(int beanIndex);
std::string BeanNumberOf(int beanIndex);  // No.4
std::string FlavorNameOf(int flavorIndex);
std::string ColoredFlavorNameOf(int flavorIndex);

void ShowFlavors(Collection<StringContext>& lines, const std::vector<int>& flavorIndexes);
void ShowStars(Collection<BoolContext>& stars, int rarity);
