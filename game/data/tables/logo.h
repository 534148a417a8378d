#pragma once

#include "game/data/tables/row.h"

namespace DataTable {
ENUM(LogoAcquisitionType, None, EventPass, CafePass, InviteFriend, Attendance, BeanCard, ManagerCount, MaxFame, Buy,
     LevelUp, Shop)

// A symbol or a colour of the cafe's sign.
struct Logo : Row {
  int Index = 0;
  std::string ColorCode;  // empty for symbols
  LogoAcquisitionType AcquisitionType{};
  int AcquisitionTypeParam = 0;
  ItemType PriceType{};
  int PriceAmount = 0, PriceIndex = 0;

  ::Item PriceItem;
  int GetKey();
};
}  // namespace DataTable

constexpr bool IsLogoSymbol(int logoIndex) { return logoIndex / 10000 == 1; }  // the others are colours
