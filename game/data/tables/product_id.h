#pragma once

// The products that the rules refer to, by their index in `Shop`.
namespace ProductId {

constexpr int Growth1 = 200000, Growth2 = 200001, Growth3 = 200002;  // the last one removes ads for good
constexpr int DailyPack = 200100, SocialPack = 200101, AttendanceUpgrade = 200102;
constexpr int CoinPromotion = 200103, CheesePromotion = 200104, AdditionalParts = 200105;
constexpr int Monthly1 = 200200, Monthly2 = 200201;
constexpr int CameraPack = 200202;
constexpr int Mascot = 200203, Mascot2 = 200210, NewYear2025 = 200204, LunarTypeA = 110010, LunarTypeB = 110011;
constexpr int DressingUpBox = 200900, BlossomPicnic = 110103;
constexpr int SpecialFacility1 = 200205;  // the paid cheese tower
constexpr int DripSkin0 = 200206, DripSkin1 = 200207, Interior0 = 200208, TipBox0 = 200209;
constexpr int TipBox0Cafe = 2, TipBox0Tower = 10006;                    // sold once this tower is built
constexpr int Barista1 = 200300, Barista2 = 200301, Barista3 = 200302;  // the last one stays for good
constexpr int HelpingPaw = 500206;                                      // half an hour of a barista
constexpr int DailyGem = 400000, FreeGem = 400100, DailyGift = 500000, ManagerVisit = 500100;
constexpr int DeliveryService1 = 600000, DeliveryService2 = 600001, DeliveryService3 = 600100,
              DeliveryService4 = 600101;

constexpr int GetCafePassPackageShopIndex(int cafe) { return cafe * 100 + 99900; }
constexpr int GetCafePassSpecialPackageShopIndex(int cafe) { return cafe * 100 + 99901; }
constexpr int GetCafePassSupportPackageShopIndex(int cafe) { return cafe * 100 + 99902; }
constexpr int GetSeasonalPackageShopIndex(int season) { return season * 100 + 109900; }
constexpr int GetSeasonalTicketPackageShopIndex(int season) { return season * 100 + 109901; }

}  // namespace ProductId
