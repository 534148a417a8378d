/*
 * Checks small helpers that work on scene objects, the device and text: backing up speakers,
 * joining conditions, walking the object tree, asking for a permission and reading an experiment.
 * Most tests build a few objects, call one helper and compare the state left behind. Injected
 * faults stand for a device that cannot ask, and have to be cleared again, because they are set
 * globally.
 */
#include "game/app/services/experiment_util.h"
#include "game/foundation/components/audio_source_status_control.h"
#include "game/foundation/condition_so.h"
#include "game/foundation/permission_util.h"
#include "game/foundation/ui_util.h"
#include "game/foundation/utilities.h"
#include "services/faults.h"
#include "tests/foundation/foundation_test.h"

namespace {

using SceneUtilitiesTest = FoundationTest;

TEST_F(SceneUtilitiesTest, SpeakersPlayOnAfterAReset) {
  auto data = std::make_shared<SoundClipData>();
  data->Seconds = 60;
  auto& playing = AddObject<Speaker>();
  auto& silent = AddObject<Speaker>();
  Mixer::SetLevel(playing.Channel = "Music", 0);
  playing.Clip = silent.Clip = SoundClip(data);
  playing.IsLoop = playing.IsMuted = true;
  playing.Volume = 0.4;
  playing.Play();

  AudioSourceStatusControl control;
  control.BackupAudioSourceStatus(playing);
  control.BackupAudioSourceStatus(silent);
  // Changes what was backed up, so that the restored values can be told from the current ones. The
  // second backup of the same speaker must not replace the first, or a volume of 0 would come back
  // instead of 0.4.
  playing.IsLoop = playing.IsMuted = false;
  playing.Volume = silent.Volume = 0;
  control.BackupAudioSourceStatus(playing);  // is already backed up
  Log.StartRoutine(control.RestoreAllAudioSourceStatusCoroutine());
  Step();
  EXPECT_TRUE(playing.IsPlaying() && playing.IsLoop && playing.IsMuted);
  EXPECT_FLOAT_EQ(playing.Volume, 0.4);
  EXPECT_FALSE(silent.IsPlaying());
  // The silent speaker gets back its initial volume of 1, but must not start to play, as it was
  // not playing when it was backed up.
  EXPECT_EQ(silent.Volume, 1);

  // Restoring uses up the backups. If one were left, this volume would jump back to 0.4.
  playing.Volume = 0;
  control.RestoreAllAudioSourceStatus();  // nothing is left to restore
  EXPECT_EQ(playing.Volume, 0);
}

struct Answering : ConditionSO {
  bool IsTrue = false;
  bool IsMetInternal(const Arguments& args) override { return IsTrue; }
};

TEST_F(SceneUtilitiesTest, ConditionsJoin) {
  auto& all = AddObject<ConditionSOCollection>();
  auto& any = AddObject<ConditionSOCollection>();
  any.CheckConditionType = CheckConditionType::Or;
  // Without conditions, a collection that needs all of them is met and one that needs a single one
  // is not.
  EXPECT_TRUE(all.IsMet({}));
  EXPECT_FALSE(any.IsMet({}));
  // The conditions are found on child objects, so each collection gets one child that refuses and
  // one that agrees.
  for (auto collection : {&all, &any}) {
    SceneObject::Create("No", &collection->Object()).Add<Answering>();
    SceneObject::Create("Yes", &collection->Object()).Add<Answering>().IsTrue = true;
  }
  EXPECT_FALSE(all.IsMet({}));
  EXPECT_TRUE(any.IsMet({}));
  // The joined answer is inverted, not the single ones: inverting No and Yes separately would
  // still leave one refusal, and the result would be false.
  all.InvertedEvaluation = true;
  EXPECT_TRUE(all.IsMet({}));
}

TEST_F(SceneUtilitiesTest, EventsAndLayersFollowTheTree) {
  auto& root = SceneObject::Create("Root");
  auto& list = SceneObject::Create("List", &root);
  auto& cell = SceneObject::Create("Cell", &list);
  for (auto object : {&root, &list, &cell}) object->Add<Touchable>();
  std::string names;
  // The walk begins at the parent of the cell, so the cell itself gets no event, and it goes
  // upwards, List before Root.
  UIUtil::RouteUIEventToParents<Touchable>(cell, [&](Touchable& parent) { names += parent.Object().Name; });
  EXPECT_EQ(names, "ListRoot");

  // Inactive objects have to get the layer too, or they would show up in the wrong one once
  // activated.
  cell.SetActive(false);
  Utilities::SetLayerAllChildren("Menu", root);
  EXPECT_EQ(cell.Layer, Names("Menu"));
}

TEST_F(SceneUtilitiesTest, PlayerIsAskedForAPermissionOnce) {
  Faults::Fail("Device.Ask");
  EXPECT_FALSE(Finished(PermissionUtil::RequestPermissionForNotificationIfNeeded()));
  Faults::Clear();
  EXPECT_TRUE(Finished(PermissionUtil::RequestPermissionForNotificationIfNeeded()));
  EXPECT_TRUE(PermissionUtil::HasPermissionForNotification());
  EXPECT_FALSE(PermissionUtil::HasPermissionForWriteExternalStorage());
  // Asking would fail now as it did at first, so a true result shows that the device is not asked
  // again. The earlier failure did not count as an answer.
  Faults::Fail("Device.Ask");
  EXPECT_TRUE(Finished(PermissionUtil::RequestPermissionForNotificationIfNeeded()));
  Faults::Clear();
}

TEST(ExperimentUtil, ReadsTheExperimentOfThePlayer) {
  auto read = ExperimentUtil::ReadExperimentInfo;
  // A blank group is read as an empty one and unknown keys are ignored, but without an experiment
  // id there is no result.
  auto info = read(R"({"experiment_id": "X", "group_id": " ", "other": 1})");
  ASSERT_TRUE(info);
  EXPECT_EQ(info->ExperimentId, "X");
  EXPECT_EQ(info->GroupId, "");
  for (auto json : {"", " ", "no json", "[1]", R"({"group_id": "A"})"}) EXPECT_FALSE(read(json)) << json;
}

}  // namespace
