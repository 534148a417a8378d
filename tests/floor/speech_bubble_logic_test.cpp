/*
 * Follows dialogues of a question and an answer by reading the bubble texts from the game window's
 * context. A dialogue is replaced by a newer one, moves from question to answer with time, and
 * ends by itself or by a tap.
 */
#include "game/cafe/speech_bubble_logic.h"

#include <gtest/gtest.h>

#include "game/app/scenes/mobile_input_manager.h"
#include "tests/balance.h"
#include "tests/simulated_player.h"

namespace {

TEST(SpeechBubbleLogicTest, ADialogueLastsUntilThePlayerTapsTheFloor) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).Play(0.5);
  // One second is added to the table's duration so that the check falls clearly after the switch
  // to the answer.
  double answered = Tables()->Config.DualSpeechDuration + 1, ended = 2 * answered;
  auto& guest = SceneObject::Create("Guest");
  auto& owner = SceneObject::Create("Owner");
  auto said = [] {
    std::vector<std::string> texts;
    for (auto& bubble : ContextOf<InGameWindowContext>()->SpeechBubbles)
      if (!bubble->Text.Get().empty()) texts.push_back(bubble->Text.Get());
    return texts;
  };
  using Texts = std::vector<std::string>;
  auto speech = SpeechBubbleLogic::Instance();
  speech->StartDualSpeechBubbleContext(guest, owner, vec3(0), "Milk?", "No.");
  speech->StartDualSpeechBubbleContext(guest, owner, vec3(0), "Sugar?", "Two, please.");
  EXPECT_EQ(said(), Texts{"Sugar?"}) << "the new dialogue replaces the old one";
  game.RunSeconds(answered);
  EXPECT_EQ(said(), Texts{"Two, please."});
  game.RunSeconds(ended);
  EXPECT_EQ(said(), Texts{});

  speech->StartDualSpeechBubbleContext(guest, owner, vec3(0), "Tea?", "Never!");
  // A null receiver stands for a tap that hit nothing and must leave the question up; a tap on a
  // real receiver closes it, along with the answer still to come.
  CameraRaycaster::OnReceiverDetected.Raise(nullptr);
  EXPECT_EQ(said(), Texts{"Tea?"}) << "a tap on nothing";
  CameraRaycaster::OnReceiverDetected.Raise(&RaycastReceiver::Of(owner));
  EXPECT_EQ(said(), Texts{});
  game.RunSeconds(answered);
  EXPECT_EQ(said(), Texts{}) << "a closed dialogue gets no answer";
}

}  // namespace
