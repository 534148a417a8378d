/*
 * Checks what becomes of items whose index the game's tables do not have. They are to wait in the
 * mail, whether they are added as new items or found in a save by UnknownGifts::TakeOutOfSave(),
 * and the rest of the save must stay usable. The tests put such an index into the saved models and
 * then count the posts that hold one.
 */
#include "game/save/unknown_gifts.h"

#include "game/logic/bean_card_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "tests/rule_test.h"

namespace {

struct UnknownGiftsTest : RuleTest {
  // Counts posts, not items: a post with several unknown gifts counts once.
  static int Waiting() {
    return std::ranges::count_if(Saved::Posts()->Posts, [](auto& post) { return UnknownGifts::AreIn(*post); });
  }
};

TEST_F(UnknownGiftsTest, WaitInTheMailAndCannotBeReceived) {
  constexpr int nobody = 99999;
  for (auto type : {ItemType::Manager, ItemType::BeanCard, ItemType::Skin, ItemType::Logo, ItemType::ShopPackage,
                    ItemType::ItemPack, ItemType::CoinTicket})
    Item::AddItem({type, 1, nobody});
  // One post for each of the seven types above, so nothing was merged or dropped.
  EXPECT_EQ(Waiting(), 7);
  EXPECT_TRUE(Saved::Managers()->ManagerModelDict.IsEmpty() && Saved::Resources()->SkinDict.empty());

  PostReceiveResult result;
  Saved::Posts()->AddPost(
      PostDataModel::MakeInGameRewardPost("A", "A", "", Clock::UtcNow() + std::chrono::days(1), {{"Gem", 0, 5}}));
  // Goes through a copy of the list, since receiving a post may change the list itself.
  for (auto& post : std::vector(Saved::Posts()->Posts))
    if (dynamic_cast<InGameRewardPostPayload*>(post.get()))
      post->Receive([&](auto& received) {
        // A refused post must not overwrite the result of the one that succeeds, the five gems.
        if (received.IsSuccess) result = received;
      });
  EXPECT_EQ(result.Rewards.size(), 1) << "the others are received";
  EXPECT_EQ(Waiting(), 7);
}

// Older versions added them to the save.
TEST_F(UnknownGiftsTest, AreMovedFromOlderSavesToTheMail) {
  constexpr int nobody = 99999;
  Saved::Managers()->AddManager(nobody, 3);
  // The manager also has a place in the cafe, which must be given up together with the manager.
  // This makes no further post.
  Saved::Managers()->PlacedManagerDict[0] = {nobody, 0, 0, 0, 0};
  Saved::BeanCards()->AddBeanCard(nobody, 2);
  Saved::Resources()->SkinDict[nobody] = 1;
  Saved::Resources()->Logos.insert(nobody);
  Saved::Shop()->AddStorageProduct(nobody);
  // Verify() has to accept the unknown index, as the gifts are still in the save at this point.
  for (auto& model : SaveDataController::Instance()->GetAllModels()) EXPECT_NO_THROW(model->Verify());
  for (int start = 0; start < 2; start++) {
    UnknownGifts::TakeOutOfSave();
    // Manager, bean card, skin, logo and stored product make five. The second pass finds nothing
    // left to move, so it is still five and not ten.
    EXPECT_EQ(Waiting(), 5);
  }
  EXPECT_FALSE(Saved::Managers()->IsManagerPlaced(nobody) || Saved::BeanCards()->BeanCardModelDict.Has(nobody));
}

// Another device may have drawn them from newer tables.
TEST_F(UnknownGiftsTest, AndUnknownDrawsDoNotBreakTheSave) {
  constexpr int nobody = 99999, known = 11000;
  Saved::Shop()->ManagerVisitIndex = nobody;
  Saved::Managers()->AddManager(known, 1);
  Saved::Managers()->ManagerModelDict.Find(known)->SkillIndexes = {nobody};
  Saved::Quests()->SpecialOrderQuestDict[0] = {nobody};
  auto& batch = Saved::BeanCards()->Batch;
  // With a rarity and a roast stage, the batch counts as begun, so there is a bean in the drum to
  // take out.
  batch.Rarity = batch.RoastStage = 1;
  batch.BeanIndex = nobody;
  Saved::BeanCards()->PackagingBeans = {nobody};
  Saved::BeanCards()->PackagingExpectFlavor = {10000, 10001, nobody};
  Saved::Times()->ExtendCountDownTimer(TimeDataModel::TimerKey::BeanPackagingTime, std::chrono::hours(1));
  for (auto& model : SaveDataController::Instance()->GetAllModels()) EXPECT_NO_THROW(model->Verify());
  UnknownGifts::TakeOutOfSave();
  Saved::Shop()->CalculateOnInitialize();
  EXPECT_TRUE(DataContainer::Instance()->ManagerDict.Find(Saved::Shop()->ManagerVisitIndex));
  EXPECT_NE(Saved::Managers()->ManagerModelDict.Find(known)->SkillIndexes, std::vector{nobody});
  EXPECT_NO_THROW(QuestManager::Instance()->InitializeSpecialOrderQuest());
  // Unlike the other draws, this one stays as it is, and the quests must start with it all the
  // same.
  EXPECT_EQ(Saved::Quests()->SpecialOrderQuestDict[0], std::set{nobody}) << "a cat asks only once";
  EXPECT_FALSE(std::ranges::count(GameLogic::BeanCard().GetPackagingExpectFlavors(), nobody));
  EXPECT_FALSE(batch.HasBegun());
  EXPECT_TRUE(Saved::BeanCards()->PackagingBeans.empty());
  EXPECT_EQ(Waiting(), 2) << "the beans from the drum and the bag";

  batch.Rarity = 1;
  batch.RoastStage = 2;
  // The unknown bean is now only in BeforeBeanIndex, so looking at BeanIndex alone would miss it.
  // Its post comes on top of the two from before.
  batch.BeforeBeanIndex = nobody;
  batch.BeanIndex = 20000;  // a failed roast
  UnknownGifts::TakeOutOfSave();
  EXPECT_FALSE(batch.HasBegun());
  EXPECT_EQ(Waiting(), 3) << "the bean from before the failed roast";
}

// Otherwise the game's own rewards would be stuck in the mail.
TEST_F(UnknownGiftsTest, AreInNoTable) {
  auto& tables = *DataContainer::Instance();
  // AreIn() looks at posts, so each reward is wrapped in one of its own. That way a failure names
  // the very item and its row.
  auto expectKnown = [](auto& items, int row) {
    for (const Item& item : items)
      EXPECT_FALSE(UnknownGifts::AreIn(
          *PostDataModel::MakeInGameRewardPost("A", "A", "", {}, RewardPayload::ConvertToRewardPayload({item}))))
          << EnumName(item.ItemType) << item.Id << " in " << row;
  };
  for (auto& [index, row] : tables.ItemPackDict) expectKnown(row.RewardItems, index);
  for (auto& [index, row] : tables.AchievementDict) expectKnown(row.AchievementRewards, index);
  for (auto& [index, row] : tables.ShopDict) expectKnown(row.RewardItems, index);
}

}  // namespace
