#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/menu_tower.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/ui/windows/floor/focus_mode_window_context.h"
#include "tests/floor/cafe_test.h"

namespace {

class StoryEventsTest : public CafeTest {
 protected:
  static constexpr int Story = 9000;

  // A story of one line, which waits for its tap.
  void Play(const std::string& event) {
    auto data = DataContainer::Instance();
    auto& info = data->StoryInfoDict[StoryType::MainStory][Story];
    info.StoryIndex = info.LocalKey = Story;
    auto& line = data->MainStoryDict[Story];
    line.StoryIndex = Story;
    line.SpeakerType = DataTable::StorySpeakerType::Partner;
    line.CameraType = CameraAnchorType::None;
    line.Event = event;
    StoryManager::Instance()->PlayStory(StoryType::MainStory, 0, Story, false);
    _game.RunSeconds(0.3);
  }
};

TEST_F(StoryEventsTest, WorkersThatAStoryBringsCostNothingAndBringNoFame) {
  auto& water = Build<IngredientTower>(TowerId::Water);
  auto cafe = SaveDataContainer::Instance()->CafeDataModel()->GetCurrentCafeModel();
  cafe->AddMouseCoin(BigNumber(1, 3), false);
  auto cheese = cafe->MouseCoin;
  int fame = cafe->Fame;
  Play("AddWaterWorker");
  EXPECT_EQ(water.Model()->WorkerCount, 7);
  EXPECT_EQ(water.WorkingWorkers.size(), 7);
  EXPECT_TRUE(cafe->MouseCoin == cheese);
  EXPECT_EQ(cafe->Fame, fame);
}

TEST_F(StoryEventsTest, WhatALineOpensIsThereWhileItIsTold) {
  auto& unlock = DataContainer::Instance()->ContentUnlockDict.at(ContentType::MakeOrder);
  unlock.UnlockCafeId = 0;
  unlock.UnlockMainStoryIndex = Story;
  Build<MenuTower>(TowerId::ShotMachine).OnClickObject();
  auto focus = ContextOf<FocusModeWindowContext>();
  EXPECT_FALSE(focus->IsMakeOrderActive.Get());
  Play("");
  EXPECT_TRUE(focus->IsMakeOrderActive.Get());
}

}  // namespace
