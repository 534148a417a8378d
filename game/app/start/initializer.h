#pragma once

#include "game/foundation/singleton.h"

class CafeSummary;

// Takes the player from the first picture to the open cafe, once after each start. What must be there for play waits
// for OnInitialized.
class Initializer : public Singleton<Initializer> {
 public:
  bool IsInitialized = false;
  Event<> OnInitialized;
  Ref<SceneObject> Curtain;  // hides the street until there is a window

  static bool HasShownOpening();  // on this device
  void ForceStopInitialize();

 protected:
  void OnStart() override;

 private:
  // A start that cannot go on. The popup tells the player why; its button ends the game, or starts it anew.
  struct DeadEnd : std::runtime_error {
    std::string Title, Text;
    Action WayOut;
    std::string Cause = Title;  // for the command line

    DeadEnd(std::string title, std::string text, Action wayOut = &Program::Quit)
        : runtime_error(title), Title(std::move(title)), Text(std::move(text)), WayOut(std::move(wayOut)) {}
    DeadEnd Because(std::string cause) {
      Cause = std::move(cause);
      return *this;
    }
  };

  Task<> Run();
  Task<> InitializeRoutine();  // these are its parts, in this order
  Task<> ShowOpening();
  Task<> SignIn();
  Task<> LoadData();
  Task<> LoadSave();
  Task<> LoadCafe();
  Task<> ShowTitle();
  Task<> OpenDoor();

  // What is fetched and loaded on the way.
  static Task<> CheckAndInitializeAssetStore(std::vector<std::string> predownloadKeys);
  static Task<> PreDownload(std::vector<std::string> keys);
  static Task<> LoadPersistentAssets();
  static Task<> LoadDataTables();
  static DeadEnd FaultyTables(const std::exception& error);

  static Task<bool> AskToGoOn(DateTime savedAt);
  static Task<bool> AskWhichCafe(CafeSummary onDevice, CafeSummary onServer);
  static Task<> QuitForGood();  // what waits for it never goes on
  Task<> RequestAttOptin();
  Task<> PlayOpeningVideo();
  void LogLoadingTime(const std::string& step) const;

  bool _isOpeningVideoEnded = true;
  double _stepStart = 0, _loadingStart = 0;
};
