#pragma once

// Beans and flavours that the rules name.
namespace BeanId {
constexpr int FirstRoast = 10008;  // what the two roasts of the tutorial give
constexpr int SecondRoast = 11006;
constexpr int Regular = 30000;  // of the hand drip; from here on beans have no card
}  // namespace BeanId

namespace FlavorId {
constexpr int Caramel = 10000;
}

namespace BeanRarity {
constexpr int Bronze = 1, Silver = 2, Gold = 3, Platinum = 4;
}

constexpr bool IsFailedBean(int beanIndex) { return beanIndex % 20000 < 1000; }
