/*
 * Plays a timeline of two seconds as a film and counts the events of its player. Reaching the end
 * must be reported once, while a stop or a switched-off object must not count as an end.
 */
#include <gtest/gtest.h>

TEST(VideoPlayer, ReportsItsEndButNotAStop) {
  auto folder = testing::TempDir() + "video";
  std::filesystem::create_directories(folder);
  Files::Write(folder + "/film.xml",
               "<assets><timeline name='Film' seconds='2'><move to='7 0 0'/></timeline></assets>");
  Program::Start(folder, folder);
  auto& player = SceneObject::Create("Screen").Add<VideoPlayer>();
  player.Clip = Assets::Get<Timeline>("Film");
  int prepared = 0, ended = 0;
  Listener listener;
  listener.Listen(player.OnPrepared, [&] { prepared++; });
  listener.Listen(player.OnEnded, [&] { ended++; });

  player.Prepare();
  player.Play();
  Program::Step(1);
  // Prepare and Play both come before this, yet the film is reported as prepared once.
  EXPECT_EQ(prepared, 1);
  player.Stop();
  player.Play();
  // Playing starts over after a stop. Had it gone on from 1 second, these 1.5 would have led past
  // the end at 2.
  Program::Step(1.5);
  EXPECT_EQ(ended, 0);
  // The first step reaches 2.5 seconds and ends the film, and the second shows that the end is not
  // reported again.
  for (int i = 0; i < 2; i++) Program::Step(1);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(player.Object().LocalPosition.x, 7) << "the last picture stays";
  player.Play();
  player.Object().SetActive(false);
  EXPECT_EQ(ended, 1);
  Program::End();
}
