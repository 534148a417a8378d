#pragma once

#include "game/foundation/singleton.h"

class CafeSummary;

// Takes the player from the first picture to the open cafe, once after each start. Code that needs the running game
// waits for OnInitialized.
class Initializer : public Singleton<Initializer> {
 public:
  bool IsInitialized = false;
  Event<> OnInitialized;
  Ref<SceneObject> Curtain;  // hides the street until a window is open

  static bool HasShownOpening();  // on this device
  void ForceStopInitialize();

 protected:
  void OnStart() override;

 private:
  // An error that stops the start-up. A popup tells the player why; its button ends or restarts the game.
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
  Task<> InitializeRoutine();  // these are its steps, in this order
  Task<> ShowOpening();
  Task<> SignIn();
  Task<> LoadData();
  Task<> LoadSave();
  Task<> LoadCafe();
  Task<> ShowTitle();
  Task<> LeaveOpening();
  Task<> OpenDoor();

  // Downloading and loading.
  static Task<> CheckAndInitializeAssetStore(std::vector<std::string> predownloadKeys);
  static Task<> PreDownload(std::vector<std::string> keys);
  static Task<> LoadPersistentAssets();
  static Task<> LoadDataTables();
  static DeadEnd FaultyTables(const std::exception& error);

  static Task<bool> AskToGoOn(DateTime savedAt);
  static Task<bool> AskWhichCafe(CafeSummary onDevice, CafeSummary onServer);
  static Task<> QuitForGood();  // never returns to its caller
  Task<> RequestAttOptin();
  Task<> PlayOpeningVideo();
  void LogLoadingTime(const std::string& step) const;

  bool _isOpeningVideoEnded = true;
  double _stepStart = 0, _loadingStart = 0;
};
