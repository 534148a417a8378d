/*
 * Checks which saved places a skin reaches when it is granted or put on everywhere: bars without a
 * skin take the one from the first renovation, and DressAll stops at the current cafe.
 */
#include "game/logic/skin_logic.h"

#include "tests/rule_test.h"

namespace {

struct SkinLogicTest : RuleTest {
  // Returns the saved model itself, so a test sees later changes of the skin through the
  // reference.
  static TowerModel& BuildBar(int cafe) {
    int seat = SeatOfDripTower(cafe);
    Saved::Cafes()->PurchaseCafe(cafe);
    Saved::Towers()->AddTower(seat, *DataContainer::Instance()->GetBuildOrder(cafe, TowerId::Drip, 0));
    return *Saved::Towers()->GetTowerModel(seat);
  }
};

TEST_F(SkinLogicTest, PlainBarsPutOnTheSkinOfTheFirstRenovation) {
  constexpr int another = 200001;
  auto &plain = BuildBar(1), &dressed = BuildBar(2);
  GameLogic::Skin().SetTowerSkin(dressed.Seat, another);
  Item::AddItem({ItemType::Skin, 1, SkinId::MintBar});
  EXPECT_EQ(plain.SkinIndex, SkinId::MintBar);
  EXPECT_EQ(dressed.SkinIndex, another);
  GameLogic::Skin().SetTowerSkin(plain.Seat, 0);
  // Granting the skin a second time must not dress the bar again.
  Item::AddItem({ItemType::Skin, 1, SkinId::MintBar});
  EXPECT_EQ(plain.SkinIndex, 0) << "the player has taken it off";
}

TEST_F(SkinLogicTest, DressAllChangesOnlyTheCurrentCafe) {
  constexpr int truckOfFirst = 1008, truckOfSecond = 2008;
  for (int cafe : {1, 2}) Saved::Cafes()->PurchaseCafe(cafe);
  Saved::Cafes()->SetCurrentCafeIndex(2);
  GameLogic::Skin().DressAll(SkinType::CheeseTruck, SkinId::CheeseTruckLevel5);
  // Both cafes are owned, so a 0 here means that the truck of the other cafe was left alone.
  EXPECT_EQ(GameLogic::Skin().GetInteriorSpotSkin(truckOfFirst), 0);
  EXPECT_EQ(GameLogic::Skin().GetInteriorSpotSkin(truckOfSecond), SkinId::CheeseTruckLevel5);
}

}  // namespace
