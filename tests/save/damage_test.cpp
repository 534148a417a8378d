/*
 * Damages the stored files of a finished game and checks that the next start brings back the same
 * progress or stops with a popup. SetUp saves one game to the device and the server and keeps an
 * untouched copy of both folders. The tests then restore that copy, spoil something while the game
 * is closed, and compare the text that Start returns with Progress. The tests at the end do
 * without this fixture: they fill the disk during play and during sign-in, and lock a folder
 * twice.
 */
#include <SQLiteCpp/SQLiteCpp.h>
#include <gtest/gtest.h>

#include <random>

#include "services/faults.h"

#include "game/app/folder_lock.h"
#include "game/foundation/hashed_preferences.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_load_facade.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/confirm_window_context.h"
#include "tests/full_disk.h"
#include "tests/late_game.h"
#include "tests/simulated_player.h"
#include "texts/Backend.h"

namespace {
namespace fs = std::filesystem;

// A guest has played for a while and closed the game. Then files get damaged.
struct Damage : testing::Test {
  LateGame Game;
  // The three folders are siblings, so a path relative to Original, such as
  // server/game_server.sqlite, names the live file when it is appended to the parent of Player.
  fs::path Player, Server, Original;
  std::string Progress;

  void SetUp() override {
    Game.Begin();
    Saved::Resources()->AddGem(0, 77, {}, "");
    Saved::Shop()->AddPurchaseCount(200100);
    Saved::PhotoFeed().AddFeed(Picture(4, 4), 0, {}, 0);
    SaveLoadFacade::DisableSave();
    SaveLoadFacade::Backup(true, true);
    Progress = ProgressNow();
    Game.RunSeconds(0.3);
    Player = Files::Folder();
    Server = Player.parent_path() / "server";
    Original = Player.parent_path() / "original";
    // The game ends before the copy is made, so that no file changes or stays open while it is
    // copied.
    Program::End();
    fs::create_directories(Original);
    for (auto& folder : {Player, Server}) fs::copy(folder, Original / folder.filename(), fs::copy_options::recursive);
  }

  // Start returns this text on success. The test with random values recognizes a completed start
  // by the last word, so that word must stay at the end.
  static std::string ProgressNow() {
    return fmt::format("{} towers, {} gems, {} purchases", Saved::Towers()->TowerModelDict.Count(),
                       Saved::Resources()->Gem(), Saved::Shop()->GetPurchaseCount(200100));
  }

  // Both folders are deleted first, because copying alone would leave behind files that a damaged
  // run has added.
  void Restore() {
    Program::End();
    for (auto& folder : {Player, Server}) {
      fs::remove_all(folder);
      fs::copy(Original / folder.filename(), folder, fs::copy_options::recursive);
    }
  }
  // Starts the game. Returns its progress, or the text of a popup that stops the start.
  std::string Start() {
    Game.Boot(std::chrono::minutes(1));
    // Waits up to 300 * 0.2 = 60 game seconds. The popup is looked for before IsSavable, so a
    // start that is stopped returns the popup's text instead of its progress.
    for (int i = 0; i < 300; i++) {
      if (Game.IsShown("Confirm/Buttons/Confirm")) return ContextOf<ConfirmWindowContext>()->Contents.Get();
      if (SaveLoadFacade::IsSavable()) {
        Game.RunSeconds(0.5);
        return ProgressNow();
      }
      Game.RunSeconds(0.2);
    }
    return "a start without end";
  }
  static std::string PopupFor(const std::string& table) {
    return fmt::format("{}\n({})", ScriptLocalization::Backend::Data_Load_Fail(), table);
  }

  // Takes a single step and returns the first column of the first row, or an empty text if there
  // is no row, as after an UPDATE. SQLite counts parameters from 1, hence the i + 1.
  static std::string Sql(const fs::path& file, const std::string& sql, const std::vector<std::string>& values = {}) {
    SQLite::Database database(file.string(), SQLite::OPEN_READWRITE);
    SQLite::Statement statement(database, sql);
    for (int i = 0; i < std::ssize(values); i++) statement.bind(i + 1, values[i]);
    return statement.executeStep() ? statement.getColumn(0).getString() : "";
  }
  std::string OnDevice(const std::string& key) const {
    return Sql(Player / "preferences.db", "SELECT Value FROM Preferences WHERE Key = ?", {key});
  }
  std::string OnServer(const std::string& table) const {
    return Sql(Server / "game_server.sqlite",
               "SELECT data FROM rows WHERE name = ? AND owner = (SELECT inDate FROM accounts WHERE token != '')",
               {table});
  }
  void SetOnServer(const std::string& table, const std::string& text) const {
    Sql(Server / "game_server.sqlite", "UPDATE rows SET data = ? WHERE name = ?", {text, table});
  }
  // The place is a JSON pointer: "/tw_mdls/0/tw_idx" is a field of the first tower. at() throws if
  // the place does not exist, so a wrong path fails the test instead of adding a new field.
  static std::string With(const std::string& row, const std::string& place, const Json& value) {
    auto changed = Json::parse(row);
    changed.at(Json::json_pointer(place)) = value;
    return changed.dump();
  }
  // Writes the text as the game would, with a valid check value.
  void SetOnDevice(const std::string& table, const std::string& text) const {
    // Needs a closed game, because it opens the preferences itself. Its callers run Restore first,
    // which ends the program.
    Preferences::Open(Player);
    HashedPreferences::SetString(table, text);
    Preferences::Close();
  }
};

TEST_F(Damage, ToAnySingleFileLosesNothing) {
  std::mt19937 chance(1);
  std::vector<fs::path> files;
  for (auto& entry : fs::recursive_directory_iterator(Original))
    if (entry.is_regular_file()) files.push_back(fs::relative(entry, Original));
  // Directories are listed in no fixed order. Sorting lets the fixed seed pick the same damage on
  // each run, and puts the charts side by side, since std::unique compares only neighbours and
  // keeps one chart per folder.
  std::ranges::sort(files);
  auto isAlike = [](auto& a, auto& b) {
    return a.parent_path() == b.parent_path() && a.parent_path().filename() == "charts";
  };
  files.erase(std::unique(files.begin(), files.end(), isAlike), files.end());
  files.push_back("player/notifications.json");
  for (auto& name : files) {
    auto file = Player.parent_path() / name;
    auto bytes = Files::Read(Original / name).value_or("");
    // The file is gone, cut to its first half, or replaced by valid JSON whose values have
    // unexpected types.
    std::vector<std::optional<std::string>> remains = {std::nullopt, bytes.substr(0, bytes.size() / 2),
                                                       R"({"token": 7, "guest": null, "rows": 7, "1": []})"};
    bool holdsIdentity = name.stem() == "server_session" || name.extension() == ".sqlite" || name.extension() == ".db";
    // Index 1 or 2, so the other files get one kind of damage each and are never missing.
    if (!holdsIdentity) remains = {remains[1 + chance() % 2]};
    for (auto& remain : remains) {
      SCOPED_TRACE(name.string() + (remain ? " holds " + remain->substr(0, 15) : " is gone"));
      Restore();
      fs::remove(file);
      if (remain) Files::Write(file, *remain);
      ASSERT_EQ(Start(), Progress);
      // The feed is not part of the progress text, so its single post is checked separately.
      if (holdsIdentity) EXPECT_EQ(Saved::PhotoFeed().FeedPostCount, 1);
    }
  }
}

TEST_F(Damage, ToAnySinglePreferenceLosesNothing) {
  for (auto key : {"GUEST_USER", "SAVE_OWNER", "SAVE_HEIR", "TowerData", "ResourceData_used_key"}) {
    Restore();
    Sql(Player / "preferences.db", "UPDATE Preferences SET Value = 'x' WHERE Key = ?", {key});
    EXPECT_EQ(Start(), Progress) << key;
  }
}

TEST_F(Damage, ToAnIdLeadsToTheOtherCopyOrToAPopup) {
  struct Case {
    std::string Table, Place;
  };
  for (auto& [table, place] :
       {Case{"TowerData", "/tw_mdls/0/tw_idx"}, Case{"TowerData", "/tw_mdls/0/tw_s_idx"}, Case{"CafeData", "/c_idx"},
        Case{"RecipeData", "/rcp_mdls/0/lvl"}, Case{"RecipeData", "/rcp_mdls/0/idx"}}) {
    SCOPED_TRACE(place);
    Restore();
    auto damaged = With(OnServer(table), place, 99999);
    SetOnServer(table, damaged);
    EXPECT_EQ(Start(), Progress);
    EXPECT_NE(OnServer(table), damaged);
  }
  Restore();
  // The later date makes the device's copy look newer, and SetOnDevice gives it a valid check
  // value, so only the unknown id can lead the start to the server's copy.
  auto damaged = With(With(OnDevice("TowerData"), "/tw_mdls/0/tw_idx", 99999), "/savedAt", "2027-01-01T00:00:00.000Z");
  SetOnDevice("TowerData", damaged);
  EXPECT_EQ(Start(), Progress);

  Restore();
  SetOnDevice("TowerData", damaged);
  SetOnServer("TowerData", damaged);
  EXPECT_EQ(Start(), PopupFor("TowerData"));
  Program::End();
  EXPECT_EQ(OnDevice("TowerData"), damaged);
  EXPECT_EQ(OnServer("TowerData"), damaged);
}

// It may be newer than the device's copy, so the player decides, and a log on the server keeps it for support.
TEST_F(Damage, ToAServerRowIsOverwrittenOnlyIfThePlayerAgrees) {
  auto towers = OnDevice("TowerData");
  // A list that is null, JSON that breaks off after 40 characters, and bytes that are not UTF-8.
  // The explicit length keeps the zero byte in the last one.
  for (auto& row : {With(towers, "/tw_mdls", nullptr), towers.substr(0, 40), std::string("\xff\x00", 2)}) {
    Restore();
    SetOnServer("TowerData", row);
    EXPECT_TRUE(Start().starts_with(ScriptLocalization::Backend::Save_Fetch_Fail()));
    Game.Shot("damaged_copy");
    Game.Press("Confirm/Buttons/Cancel");
    EXPECT_TRUE(Program::IsQuitting());
    Program::End();
    EXPECT_EQ(OnDevice("TowerData"), towers);
    EXPECT_EQ(OnServer("TowerData"), row);

    // Cancelling changed neither copy, so the same popup returns, and this time the player agrees.
    // The start after that must succeed without a popup.
    Start();
    Game.RunSeconds(1);  // the splash screen closes
    Game.Press("Confirm/Buttons/Confirm");
    for (int i = 0; i < 100 && !SaveLoadFacade::IsSavable(); i++) Game.RunSeconds(0.2);
    EXPECT_EQ(ProgressNow(), Progress);
    EXPECT_EQ(Start(), Progress);
    EXPECT_NE(Sql(Server / "game_server.sqlite", "SELECT data FROM logs WHERE type = 'DamagedSave'"), "");
  }
}

TEST_F(Damage, ToAServerRowNeverOverwritesTheDevice) {
  auto towers = OnDevice("TowerData");
  SetOnServer("TowerData", Json{{"savedAt", Json::parse(towers)["savedAt"]}}.dump());
  SetOnServer("ShopData", With(OnServer("ShopData"), "/pr_mdls/0/pd", 7));
  SetOnServer("ResourceData", With(OnServer("ResourceData"), "/uc_gem", -1));
  EXPECT_EQ(Start(), Progress) << "of two copies with the same date, the one with a check value counts";
}

TEST_F(Damage, ThatMakesAServerRowSeemNewerIsNoticed) {
  // A start that went by the date alone would take this row, and its INT_MAX gems would show up in
  // the progress text.
  auto later = With(OnServer("ResourceData"), "/savedAt", "2026-03-02T23:00:00.000Z");
  SetOnServer("ResourceData", With(later, "/uc_gem", INT_MAX));
  EXPECT_EQ(Start(), Progress);
}

TEST_F(Damage, WithRandomValuesNeverCrashes) {
  const int draws = std::getenv("DAMAGES") ? std::atoi(std::getenv("DAMAGES")) : 12;
  const std::vector<Json> values = {nullptr, "x", Json::array({1}), Json::object(), -1, 99999, INT_MAX};
  auto tables = EnumValues<SaveDataName>();
  std::vector<std::pair<std::string, std::string>> places;
  for (auto table : tables) {
    // flatten() lists each innermost value with its path, so tables with more values are hit more
    // often. Parsing an empty text throws, so each table needs a row on the server.
    auto flat = Json::parse(OnServer(EnumName(table))).flatten();
    for (auto& [place, value] : flat.items()) places.emplace_back(EnumName(table), place);
  }
  // The number of draws is also the seed: the same DAMAGES value repeats the same damage, another
  // one gives a different sequence.
  std::mt19937 chance(draws);
  for (int i = 0; i < draws; i++) {
    auto& [table, place] = places[chance() % places.size()];
    auto& value = values[chance() % values.size()];
    SCOPED_TRACE(table + place + " is " + value.dump());
    Restore();
    auto kept = OnDevice(table);
    SetOnServer(table, With(OnServer(table), place, value));
    auto end = Start();
    Program::End();
    if (end.ends_with("purchases"))
      EXPECT_EQ(end, Progress);
    else
      EXPECT_EQ(OnDevice(table), kept) << end;
  }
}

TEST(FullDevice, IsReportedOnceAndSavingResumesLater) {
  TestGame game;
  game.Boot();
  SimulatedPlayer(game).PlayToHome();
  auto resources = [] { return Saved::Resources(); };
  // Gives the condition up to 60 * 0.2 = 12 game seconds. When the popup must not return, the
  // whole time passes.
  auto waitFor = [&](std::function<bool()> condition) {
    for (int i = 0; i < 60 && !condition(); i++) {
      game.RunSeconds(0.2);
      std::this_thread::sleep_for(std::chrono::milliseconds(5));  // for the disk
    }
    return condition();
  };
  auto isTold = [&] { return game.IsShown("Confirm/Buttons/Confirm"); };
  std::optional<FullDisk> disk(std::in_place);
  resources()->AddAdPoint(5);
  bool wasTold = waitFor(isTold);
  auto text = ContextOf<ConfirmWindowContext>()->Contents.Get();
  if (wasTold) ContextOf<ConfirmWindowContext>()->PressConfirm();
  game.RunSeconds(1);
  bool wasToldAgain = waitFor(isTold);
  disk.reset();

  EXPECT_EQ(text, Localization::Text("Backend/Device_Full_Exp"));
  EXPECT_TRUE(wasTold && !wasToldAgain);
  // Nothing is changed after the disk has room again, so the 5 points survive the next boot only
  // if the game saves them by itself in these seconds.
  game.RunSeconds(6);
  game.Boot();
  ASSERT_TRUE(waitFor(SaveLoadFacade::IsSavable));
  EXPECT_EQ(resources()->AdPoint, 5);
}

TEST(FullDevice, IsToldToAPlayerWhoCannotSignIn) {
  TestGame game;
  game.Boot();
  // The disk has to be full before the reset, so that the new start meets it while signing in.
  std::optional<FullDisk> disk(std::in_place);
  Program::Reset();
  for (int i = 0; i < 60 && !game.IsShown("Confirm/Buttons/Confirm"); i++) {
    game.RunSeconds(0.2);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));  // for the disk
  }
  disk.reset();
  game.Expect("Confirm/Title", Localization::Text("Backend/Device_Full"));
}

TEST(SharedFolders, OnlyOneCopyOfTheGameMayUseAPlayersFolder) {
  auto folder = fmt::format("{}locked-{}", testing::TempDir(), getpid());
  fs::create_directories(folder);
  {
    FolderLock first(folder);
    // The lock has to hold even within one process. It is released when the block ends, so the
    // next attempt succeeds.
    EXPECT_THROW(FolderLock{folder}, std::runtime_error);
  }
  EXPECT_NO_THROW(FolderLock{folder});
  // Throws if the folder is not empty, so a released lock must leave no file behind.
  fs::remove(folder);
}

}  // namespace
