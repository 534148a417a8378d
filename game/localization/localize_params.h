#pragma once

// The names of the values that are filled into texts: "{[VALUE]}".
namespace LocalizeParams {
constexpr const char *Value = "VALUE", *Value0 = "VALUE0", *Value1 = "VALUE1", *Value2 = "VALUE2", *Menu = "MENU",
                     *Count = "COUNT", *Tower = "TOWER", *Asset = "ASSET", *Target = "TARGET", *Level = "LEVEL",
                     *Mastery = "MASTERY", *Manager = "MANAGER", *Manager1 = "MANAGER1", *Manager2 = "MANAGER2",
                     *Cafe = "CAFE", *Product = "PRODUCT", *Item = "ITEM", *Day = "DAY", *Hour = "HOUR",
                     *Minute = "MINUTE", *Second = "SECOND", *Color = "COLOR", *Price = "PRICE", *Package = "PACKAGE",
                     *Name = "NAME", *Season = "SEASON", *Year = "YEAR";
}
