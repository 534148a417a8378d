#include <gtest/gtest.h>

#include "game/server/backend_manager.h"
#include "services/faults.h"

namespace {

// A signed-in player, and a server that holds the posts given here.
struct PostsTest : testing::Test {
  std::string Folder = testing::TempDir() + "posts";

  void Begin(const Json& posts) {
    std::filesystem::remove_all(Folder);
    std::filesystem::create_directories(Folder + "/content");
    std::filesystem::copy(CONTENT_FOLDER "/server", Folder + "/content/server",
                          std::filesystem::copy_options::recursive);
    Files::Write(Folder + "/content/server/posts.json", Json{{"postList", posts}}.dump());
    for (auto part : {"settings", "texts", "tables"})
      std::filesystem::create_directory_symlink(std::string(CONTENT_FOLDER "/") + part, Folder + "/content/" + part);
    GameServer::SetFolder("");
    Program::Start(Folder + "/content", Folder + "/player");
    auto login = BackendManager::Instance()->LoginAsGuest();
    for (int i = 0; i < 100 && !login.IsDone(); i++) Program::Step(0.05);
    ASSERT_TRUE(login.IsDone());
  }
  ~PostsTest() override {
    Faults::Clear();
    Program::End();
  }
  static Json Post(const std::string& id, const Json& count, const std::string& expires = "") {
    return {{"inDate", id},
            {"title", id},
            {"expirationDate", expires},
            {"items", {{{"item", {{"Type", "Gem"}, {"Index", "0"}}}, {"itemCount", count}}}}};
  }
};

TEST_F(PostsTest, ABadPostKeepsNoOtherAway) {
  Begin({Post("first", "5"), Post("bad", "many"), Post("last", "7")});
  ASSERT_EQ(BackendManager::Instance()->Posts().size(), 2u);
  EXPECT_EQ(BackendManager::Instance()->Posts()[1]->Rewards[0].RewardAmount, 7);
}

TEST_F(PostsTest, EachReceivedPostCountsOnceAndEveryRequestIsAnswered) {
  Begin({Post("old", "100", "2001-01-01T00:00:00Z"), Post("a", "5"), Post("b", "7")});
  auto backend = BackendManager::Instance();
  std::vector<PostReceiveResult> answers;
  auto note = [&](const PostReceiveResult& result) { answers.push_back(result); };
  auto single = backend->Posts()[2];
  backend->ReceiveAllPostsAsync(note);
  single->Receive(note);  // while the others are on their way
  for (int i = 0; i < 20; i++) Program::Step(0.05);
  ASSERT_EQ(answers.size(), 2u);
  int gems = 0;
  for (auto& answer : answers)
    for (auto& reward : answer.Rewards) gems += reward.RewardAmount;
  EXPECT_EQ(gems, 12);
  EXPECT_TRUE(answers[0].IsSuccess);
  EXPECT_FALSE(answers[1].IsSuccess);
  ASSERT_EQ(backend->Posts().size(), 1u) << "the expired one";
}

}  // namespace
