#pragma once

// The managers that the rules refer to.
namespace ManagerId {
constexpr int Crumb = 11001;  // comes with the first draw
}  // namespace ManagerId

namespace ManagerRarity {
constexpr int Bronze = 1;
constexpr int Silver = 2;
constexpr int Gold = 3;
constexpr int Platinum = 4;
}  // namespace ManagerRarity

constexpr int RarityOfManager(int managerIndex) { return managerIndex % 10000 / 1000 + 1; }
