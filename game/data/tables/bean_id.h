#pragma once

// Beans and flavours that the rules refer to.
namespace BeanId {
constexpr int FirstRoast = 10008;  // the results of the two roasts of the tutorial
constexpr int SecondRoast = 11006;
constexpr int Regular = 30000;  // for the hand drip; beans from this index on have no card
}  // namespace BeanId

namespace FlavorId {
constexpr int Caramel = 10000;
}

namespace BeanRarity {
constexpr int Bronze = 1, Silver = 2, Gold = 3, Platinum = 4;
}

constexpr bool IsFailedBean(int beanIndex) { return beanIndex % 20000 < 1000; }
