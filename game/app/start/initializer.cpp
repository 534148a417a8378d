/*
 * Takes the game from launch to the open cafe in one coroutine. Run awaits InitializeRoutine,
 * which creates the managers, loads the windows and then awaits seven steps in turn, from
 * ShowOpening to OpenDoor. A step that cannot go on throws, and Run shows a last message and takes
 * the way out that belongs to it. The opening video plays in a routine of its own beside the
 * loading, and _isOpeningVideoEnded brings the two together at the end of LoadCafe. _stepStart and
 * _loadingStart hold the start times for the loading statistics.
 */
#include "game/app/start/initializer.h"

#include "engine/view/fonts.h"
#include "services/card.h"

#include "game/app/assets/asset_label.h"
#include "game/app/assets/reference_containers.h"
#include "game/app/scenes/mobile_input_manager.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/scenes/scene_loader.h"
#include "game/app/scenes/scene_name.h"
#include "game/app/services/ad_manager.h"
#include "game/app/services/attribution_manager.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/event_analytics_manager.h"
#include "game/app/services/experiment_util.h"
#include "game/app/services/iap_controller.h"
#include "game/app/services/mobile_notification.h"
#include "game/app/services/remote_config_util.h"
#include "game/app/services/social_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/app/services/video_player_controller.h"
#include "game/app/start/game_manager.h"
#include "game/app/start/new_day.h"
#include "game/app/start/server_messages.h"
#include "game/app/start/start_failure.h"
#include "game/cafe/cafe_scene_manager.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/looks/wardrobe.h"
#include "game/cafe/looks/portraits.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/links.h"
#include "game/foundation/permission_util.h"
#include "game/foundation/version.h"
#include "game/logic/game_logic.h"
#include "game/logic/offline_timer.h"
#include "game/logic/reward_logic.h"
#include "game/logic/time_manager.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/attendance_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/save/save_data_migration.h"
#include "game/save/save_data_model_change_tracker.h"
#include "game/save/save_load_facade.h"
#include "game/server/user_manager.h"
#include "game/ui/components/auto_faded_canvas_group.h"
#include "game/ui/context_control.h"
#include "game/ui/notification_container_context.h"
#include "game/ui/progress_messages.h"
#include "game/ui/time_texts.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/system/att_window_context.h"
#include "game/ui/windows/system/load_window_context.h"
#include "game/ui/windows/system/manage_account_window_context.h"
#include "game/ui/windows/system/notice_window_context.h"
#include "game/ui/windows/system/title_window_context.h"
#include "texts/Backend.h"
#include "texts/UI.h"

FIELDS(Initializer, Curtain)

namespace {
constexpr auto VideoWatchedKey = "OPENING_VIDEO_WATCHED";

// The way out when the save demands a newer game: the store page opens before the program quits.
void UpdateGame() {
  Links::Open("store");
  Program::Quit();
}

std::string QuitText() { return ScriptLocalization::Backend::Quit_Restart(); }

// The game's own clocks do not advance during a frame.
double StopwatchSeconds() {
  // Only the difference of two readings has a meaning. A steady clock does not jump when the
  // device's time is changed.
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

}  // namespace

void Initializer::OnStart() { StartRoutine("Initialize", Run()); }

// Ends the start at whatever it is waiting for. No exception is thrown, so Run shows no message
// and takes no way out.
void Initializer::ForceStopInitialize() {
  StopRoutines();
  IsInitialized = false;
}

Task<> Initializer::Run() {
  // Kept outside the try block because C++ does not allow co_await inside a handler, and the
  // message below has to be awaited.
  std::optional<DeadEnd> end;
  try {
    co_await InitializeRoutine();
  } catch (const DeadEnd& error) {
    // A DeadEnd brings its own texts and way out. Another exception gets the general text, with
    // its message as the cause.
    end = error;
  } catch (const std::exception& error) {
    end = DeadEnd(ScriptLocalization::Backend::Fail(), QuitText()).Because(error.what());
    CrashLog::LogCrashReportException(fmt::format("[Initializer] {}", error.what()));
  }
  if (!end) co_return;
  StartFailure::Note(end->Cause);
  CrashLog::LogCrashReportException("[Initializer] " + end->Title);
  if (UIWindow::Get(WindowName::Confirm))
    co_await ContextControl::OpenConfirmPopup({.Title = end->Title, .Text = end->Text, .IsDeadEnd = true});
  else  // the windows themselves are missing
    co_await Card::Ask(end->Title, end->Text, {ScriptLocalization::UI::Quit()});
  // Taken only after the player has answered the message.
  end->WayOut();
}

// Waits for a condition that never comes true, so the caller does not go on in the time between
// the request to quit and the actual end of the program.
Task<> Initializer::QuitForGood() {
  Program::Quit();
  co_await Until([] { return false; });
}

Task<> Initializer::InitializeRoutine() {
  CloudServicesManager::LogDesignEvent("FirstStart");
  // Instance is called here for its side effect. GameManager and SocialManager subscribe to their
  // events when they awake, so they have to exist before the long waits below.
  GameManager::Instance();
  ServerMessages::Instance();
  ProgressMessages::Instance();
  SocialManager::Instance();
  AdManager::Instance();
  WindowContextContainer::Instance()->Initialize();
  ContextControl::InitiateBackButtonChecker();
  SaveDataModelChangeTracker::Instance()->Initialize();
  // Comes before the steps, since they push windows and open popups.
  if (!co_await SceneLoader::Load(SceneName::UI)) throw std::runtime_error("the windows cannot be loaded");
  // Opens the popup without waiting for it, and quits once it is answered. Subscribed after the
  // windows are loaded, because the popup is one of them.
  Listen(SceneLoader::Instance()->OnSceneOperationFailed, [] {
    ContextControl::OpenConfirmPopup(
        {.Title = ScriptLocalization::Backend::SceneLoadFail(), .Text = QuitText(), .IsDeadEnd = true})
        .Shared()
        .Then(&Program::Quit);
  });

  // The order matters: LoadSave works for the player whom SignIn has logged in, LoadCafe picks its
  // scene once the save is there, and ShowTitle closes the loading window that ShowOpening has
  // pushed.
  co_await ShowOpening();
  co_await SignIn();
  co_await LoadData();
  co_await LoadSave();
  co_await LoadCafe();
  co_await ShowTitle();
  co_await OpenDoor();
  // Set before the event, so that its listeners already read true.
  IsInitialized = true;
  OnInitialized.Raise();
}

// Measures from _stepStart but does not move it. A caller that begins a new step has to set it
// first, or the time includes the step before.
void Initializer::LogLoadingTime(const std::string& step) const {
  CloudServicesManager::LogDesignEvent("Loading:Progress:" + step);
  CloudServicesManager::LogDesignEvent("Loading:Time:" + step, StopwatchSeconds() - _stepStart);
}

// ---- the loading window, on the first run over the opening video

bool Initializer::HasShownOpening() { return Preferences::GetInt(VideoWatchedKey) != 0; }

// Only iPhones ask, and only once.
Task<> Initializer::RequestAttOptin() {
  // Any status other than NotDetermined means that there is nothing left to ask.
  if (Device::Platform() != "iPhone" ||
      AttributionManager::GetAppTrackingAuthorizationStatus() != ATTAuthorizationStatus::NotDetermined)
    co_return;
  UINavigation::Push(WindowName::Att, {.IsImmediate = true});
  // Removed early, for the sake of the window just pushed. ShowOpening therefore tests Curtain
  // again.
  if (Curtain) Curtain->Destroy();
  // The game's own window explains first; the system's question follows when the player presses
  // continue.
  co_await Until([] { return ContextOf<AttWindowContext>()->HasPressedContinueButton; });
  co_await AttributionManager::RequestATT();
  UINavigation::Pop();
}

Task<> Initializer::ShowOpening() {
  co_await RequestAttOptin();
  CloudServicesManager::LogDesignEvent("AfterATTOptIn");
  if (HasShownOpening()) {
    UINavigation::Push(WindowName::Load, {.IsImmediate = true});
  } else {
    if (!co_await SceneLoader::Load(SceneName::OpeningVideo)) throw std::runtime_error("the video cannot be loaded");
    UINavigation::Push(WindowName::LoadWithOpeningVideo, {.IsImmediate = true});
    ContextOf<LoadWithOpeningVideoWindowContext>()->SetLoad(true);
    // Cleared before the routine starts, as LoadCafe waits for it to become true. Loading goes on
    // beneath the video in the meantime.
    _isOpeningVideoEnded = false;
    StartRoutine("Video", PlayOpeningVideo());
  }
  if (Curtain) Curtain->Destroy();
}

Task<> Initializer::PlayOpeningVideo() {
  // Stored at the start of the video, not at its end, so a player who quits halfway does not get
  // it again.
  Preferences::SetInt(VideoWatchedKey, 1);
  Preferences::Save();
  // Without a player in the scene, the lines below still run, and LoadCafe does not wait forever.
  if (auto video = Scenes::FindFirst<VideoPlayerController>()) co_await video->Play();
  ContextOf<LoadWithOpeningVideoWindowContext>()->SetOpeningVideoEnded();
  _isOpeningVideoEnded = true;
}

// ---- sign-in

Task<> Initializer::SignIn() {
  if (!CloudServicesManager::IsInitialized())
    throw DeadEnd(ScriptLocalization::Backend::Fail(), QuitText()).Because("the cloud services do not start");
  // Begun here and awaited at the end of the method, so that the fetch runs while the player signs
  // in. It gives up after 10 seconds, which may pass entirely during the login.
  auto settings = RemoteConfigInitializer::Execute();
  AttributionManager::TrackEvent(AttributionEvent::REGISTER);
  // Initialize would ask for the permission if it were missing. The test keeps that question out
  // of the first start.
  if (PermissionUtil::HasPermissionForNotification()) co_await MobileNotification::Initialize();

  CloudServicesManager::LogInflowEvent(InflowCategory::LOGIN, InflowValue::START);
  auto user = UserManager::Instance();
  user->Initialize([] { ManageAccountWindowContext::Open(AccountPopupType::SignIn); });
  // Has no time limit: a player who has to choose an account may take as long as needed.
  co_await Until([] { return UserManager::Instance()->IsLoggedIn; });
  AttributionManager::TrackEvent(AttributionEvent::LOGIN);
  CloudServicesManager::LogDesignEvent("Login");
  CloudServicesManager::LogInflowEvent(InflowCategory::LOGIN, InflowValue::END);
  // Either of the two loading windows may be the one on display, so both get the id.
  ContextOf<LoadWindowContext>()->SetUUID(BackendManager::UUID());
  ContextOf<LoadWithOpeningVideoWindowContext>()->SetUUID(BackendManager::UUID());
  // A failed fetch does not stop the start; the readers fall back on the values they have.
  if (!co_await settings) CrashLog::LogCrashReportException("Failed to initialize RemoteConfig");
}

// ---- assets and tables

Task<> Initializer::LoadData() {
  CloudServicesManager::LogDesignEvent("Loading:Start");
  AttributionManager::TrackEvent(AttributionEvent::LOADING_START);
  CloudServicesManager::LogInflowEvent(InflowCategory::LOADING, InflowValue::START);
  // Start of the overall time, which LoadCafe logs. _stepStart is set anew for single steps and
  // cannot serve for it.
  _loadingStart = StopwatchSeconds();
  if (auto experiment = ExperimentUtil::TryGetExperimentInfo())
    EventAnalyticsManager::SetSuperProperty(
        {{"ab_test", {{"id", experiment->ExperimentId}, {"group", experiment->GroupId}}}});

  co_await CheckAndInitializeAssetStore({AssetLabel::Persistent});
  GameReferenceContainer::Instance().InitializeAssetReferences();
  SoundReferenceContainer::Instance().InitializeAssetReferences();
  _stepStart = StopwatchSeconds();
  try {
    DataContainer::Instance()->ProcessData();
  } catch (const std::exception& error) {
    // Thrown anew under its own type, so that Run can tell the player about the tables rather than
    // give the general text.
    throw FaultyTables(error);
  }
  LogLoadingTime("ProcessData");
  AttributionManager::TrackEvent(AttributionEvent::LOADING_PROCESS_DATA);
}

// ---- the save

// Called if the server's copy of the save cannot be read. If the player quits to wait for help, it stays as it is.
Task<bool> Initializer::AskToGoOn(DateTime savedAt) {
  namespace Backend = ScriptLocalization::Backend;
  // Noted before the question, so the cause is on record while the popup waits. It is cleared only
  // if the player goes on.
  StartFailure::Note("the server's copy of the save is damaged, and only the player may decide to go on without it");
  auto text = fmt::format("{}\n\n{}\n\n{}: {}", Backend::Save_Fetch_Fail(), Backend::Save_Data_Found(),
                          Backend::Save_Date(), DateAndTimeOf(savedAt));
  bool isGoingOn = co_await ContextControl::OpenConfirmPopup({.Title = Backend::Fail(),
                                                              .Text = text,
                                                              .Confirm = ScriptLocalization::UI_Att::Continue(),
                                                              .Cancel = ScriptLocalization::UI::Quit()});
  // Does not return, so the caller gets true or no answer at all.
  if (!isGoingOn) co_await QuitForGood();
  StartFailure::Clear();
  co_return true;
}

// True keeps the cafe of this device, false that of the server. As in AskToGoOn, the note covers
// the time in which the start waits for the player.
Task<bool> Initializer::AskWhichCafe(CafeSummary onDevice, CafeSummary onServer) {
  StartFailure::Note("the player has gone on with two devices, and only the player may decide which cafe stays");
  bool isOfDevice = co_await ManageAccountWindowContext::KeepCafeOfDevice(onDevice, onServer);
  StartFailure::Clear();
  co_return isOfDevice;
}

Task<> Initializer::LoadSave() {
  _stepStart = StopwatchSeconds();
  // The two questions are handed over as callbacks and are asked only if the loading needs them.
  // On failure, the reasons are tested from the most specific: an update is needed, a table is
  // damaged, and if neither holds, the server has not given the save.
  if (!co_await SaveLoadFacade::InitializeController({AskToGoOn, AskWhichCafe})) {
    if (SaveDataController::Instance()->NeedsUpdate)
      throw DeadEnd(ScriptLocalization::Backend::ForceUpdate_T(), ScriptLocalization::Backend::ForceUpdate_Exp(),
                    UpdateGame);
    auto title = ScriptLocalization::Backend::Fail();
    auto table = SaveDataController::Instance()->DamagedTable;
    if (!table) throw DeadEnd(title, QuitText()).Because("the server does not give the save");
    throw DeadEnd(title, fmt::format("{}\n({})", ScriptLocalization::Backend::Data_Load_Fail(), EnumName(*table)))
        .Because(fmt::format("the save in {} has no good copy of {}", Files::Folder(), EnumName(*table)));
  }
  SaveLoadFacade::CalculateAll();
  if (!SaveDataMigrationUtil::MigrateIfNeeded(Saved::User()->Version))
    throw DeadEnd(ScriptLocalization::Backend::Fail(), QuitText()).Because("the save of an older version is faulty");
  // Has to follow the migration, which goes by the version in the save. Set earlier, an old save
  // would look current and would not be migrated.
  Saved::User()->SetVersion(GameVersion);
  Saved::User()->SetLanguage(Localization::LanguageCode());
  EventAnalyticsManager::Login(BackendManager::UUID());
  LogLoadingTime("SaveDataFetched");

  // Times two overlapping spans with one field. If the method starts at second 10, the save is
  // there at 14 and the chart at 15, then SaveDataFetched logs 4, ChartFetched 1 and, with the old
  // start put back, LoadAsset 5.
  double assetsStart = std::exchange(_stepStart, StopwatchSeconds());
  // The version comes from the player's save, so this cannot move ahead of the loading of the
  // save.
  auto rewards = BackendManager::GetChartNameWithVersion(BackendManager::GetChartName(ChartName::AttendancePassReward),
                                                         Saved::Attendance()->RewardChartVersion);
  co_await BackendManager::Instance()->FetchTemporaryCharts({rewards});  // if this fails, the stamp card stays empty
  LogLoadingTime("ChartFetched");
  _stepStart = assetsStart;
  LogLoadingTime("LoadAsset");
  AttributionManager::TrackEvent(AttributionEvent::LOADING_LOAD_ASSET);
  // Unlike the failures above, this one leads back to the splash screen, so the player can try
  // again without leaving the game.
  if (!co_await IAPController::Instance()->InitializePurchasing())
    throw DeadEnd(ScriptLocalization::Backend::Login_Fail(), ScriptLocalization::Backend::Login_Device(),
                  &SceneControl::GoToSplash);
}

// ---- the cafe

Task<> Initializer::LoadCafe() {
  OfflineTimer::Instance();  // before anything asks for it
  GameLogic::Initialize();
  // Stays off behind the loading window and the title, until OpenDoor turns it on again.
  CameraManager::Instance()->DisablePanZoomCamera();
  _stepStart = StopwatchSeconds();
  auto cafe = SceneName::GetCafe(SceneControl::CurrentCafeIndex());
  // Awaited before the scene is loaded, and after _stepStart is set, so the time logged as
  // LoadScene includes the download.
  co_await PreDownload({SceneUtil::ConvertToAssetSceneKey(cafe)});
  if (!co_await SceneLoader::Load(cafe, {.OverridingDecoratorKeys = {"Empty"}}))
    throw DeadEnd(ScriptLocalization::Backend::SceneLoadFail(), QuitText()).Because("the cafe cannot be loaded");
  LogLoadingTime("LoadScene");
  CloudServicesManager::LogDesignEvent("Loading:Finish");
  CloudServicesManager::LogDesignEvent("Loading:Time:Overall", StopwatchSeconds() - _loadingStart);
  AttributionManager::TrackEvent(AttributionEvent::LOADING_LOAD_SCENE);
  AttributionManager::TrackEvent(AttributionEvent::LOADING_COMPLETE);
  CloudServicesManager::LogInflowEvent(InflowCategory::LOADING, InflowValue::END);

  SkillManager::Instance()->Initialize();
  WindowContextContainer::Instance()->InitializeWindowContexts();
  CameraManager::Instance()->RefreshCameraValuesByCafeId();
  QuestManager::Instance()->Initialize();
  TimeManager::Instance()->Initialize();
  Wardrobe::InitializeSkins();
  SaveLoadFacade::Backup(true, true);
  // Comes after the managers and the tables of the save are set up, so that no half-built state is
  // written.
  SaveLoadFacade::EnableSave();
  ContextOf<LoadWithOpeningVideoWindowContext>()->SetLoad(false);
  // The window is on the stack only during the first run. Other starts have no button to refresh.
  if (UINavigation::ContainsWindow(WindowName::LoadWithOpeningVideo))  // now there is something to skip to
    if (auto skipButton = UIWindow::Get(WindowName::LoadWithOpeningVideo)->Object().GetBelow<AutoFadedCanvasGroup>())
      skipButton->Refresh();
  // If loading is faster than the video, the start waits here until the video ends or is skipped.
  co_await Until([this] { return _isOpeningVideoEnded; });
}

// ---- the title screen

Task<> Initializer::ShowTitle() {
  constexpr float dissolve = 2;
  UINavigation::Pop(dissolve);
  CloudServicesManager::LogDesignEvent("Intro:Start");
  AttributionManager::TrackEvent(AttributionEvent::INTRO_START);
  CloudServicesManager::LogInflowEvent(InflowCategory::INTRO, InflowValue::START);
  // Neither a loop nor a one-shot, so it becomes the clip of the BGM speaker, which PlayCafeBGM
  // replaces when the door opens.
  SoundManager::Instance()->Play(SoundChannel::BGM, "bgm_opening", false, false);
  co_await LeaveOpening();
  CloudServicesManager::LogDesignEvent("Intro:Complete");
  CloudServicesManager::LogInflowEvent(InflowCategory::INTRO, InflowValue::END);
  CloudServicesManager::LogEvent("Intro:Complete");
  AttributionManager::TrackEvent(AttributionEvent::INTRO_COMPLETE);
  Tell(Deed::DropBy);
  NewDay::Instance();
  UINavigation::Push(WindowName::Title, {.Duration = dissolve});
  if (Screen::HasWindow()) {  // while the title waits, so that no window has to do it
    // Neither routine is awaited, so a slow one does not hold up the title.
    StartRoutine(TakeAllPortraits());
    StartRoutine(Fonts::PrepareGlyphs());
  }
  bool isTapped = false;  // impatient players tap while the title appears
  // The title takes its full 2 seconds even if the player taps; the tap is only remembered.
  for (double end = Clock::Time() + dissolve; Clock::Time() < end; co_await NextFrame())
    isTapped |= MobileInputManager::HasTouch(TouchPhase::Ended);
  CloudServicesManager::LogDesignEvent("Title:Reveal");
  AttributionManager::TrackEvent(AttributionEvent::TITLE_REVEAL);
  CloudServicesManager::LogInflowEvent(InflowCategory::TITLE, InflowValue::START);
  // Passes at once if a tap came during the dissolve. The copy of isTapped is final by now, as the
  // loop has ended.
  co_await Until([=] { return isTapped || MobileInputManager::HasTouch(TouchPhase::Ended); });
}

// The last picture of the video stays until something covers it.
Task<> Initializer::LeaveOpening() {
  // With an intro, the video is unloaded from the callback, once the intro covers it. Without one,
  // the unloading itself fades and is awaited. If there is neither, the method returns at once.
  bool hasVideo = SceneUtil::IsSceneLoaded(SceneName::OpeningVideo);
  auto cafe = CafeSceneManager::Instance();
  if (cafe->IsRequireIntro())
    co_await cafe->ChapterIntroRoutine([=] {
      if (hasVideo) SceneLoader::Unload(SceneName::OpeningVideo);
    });
  else if (hasVideo)
    co_await SceneLoader::Unload(SceneName::OpeningVideo, {.OverridingDecoratorKeys = {"Fade"}});
}

Task<> Initializer::OpenDoor() {
  constexpr float opening = 0.5f;
  ContextOf<TitleWindowContext>()->OpenDoor();
  SoundManager::Instance()->Play(SoundChannel::SFX, "FadeOut");
  CloudServicesManager::LogDesignEvent("Title:Complete");
  AttributionManager::TrackEvent(AttributionEvent::TITLE_COMPLETE);
  CloudServicesManager::LogInflowEvent(InflowCategory::TITLE, InflowValue::END);
  SoundManager::Instance()->PlayCafeBGM(SceneControl::CurrentCafeIndex());
  // Gives the door time to open before the title goes. Closing the title then takes the same half
  // second.
  co_await Seconds(opening);
  CameraManager::Instance()->EnablePanZoomCamera();
  UINavigation::Pop(opening);
  UINavigation::OpenHome();
  // Awaited, so the story below does not start while a notice is still open.
  co_await NoticeWindowContext::ShowAtStart();
  co_await NextFrame();

  auto story = StoryManager::Instance();
  story->StartForceStoryTrigger();
  story->PlayUnwatchedNextForceStory();
  // Turned on after the notices are closed and the story has had its chance to begin.
  MobileInputManager::Instance()->SetDetectingInput(true);
  GameLogic::Reward().GrantPreOrderReward();
  NotificationContainerContext::RefreshAllNotifications();
}
