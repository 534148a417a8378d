/*
 * Connects the game to its server and decides whether the player may go on. The check runs in a
 * fixed order of connection, clock and version, and the first step that fails gives the answer.
 * The clock check also passes the measured gap to ServerClock and ends the hold on a jump of the
 * device's clock. On waking, the manager creates the queue for save requests and listens for
 * faults and changes of language.
 */
#include "game/server/backend_manager.h"

#include "game/foundation/date_time_util.h"
#include "game/foundation/server_clock.h"
#include "game/foundation/text_util.h"
#include "game/foundation/version.h"
#include "game/save/periodic_save_worker.h"

namespace {
// Ten minutes, in either direction.
constexpr auto ValidTimeGap = std::chrono::seconds(600);
constexpr int ForcedUpdate = 2;  // the type of a version

// A different major or minor number decides alone: 1.3.0 on the server makes 1.2.9 outdated,
// whatever the type. For 1.2.9 against 1.2.5, the type must be ForcedUpdate. An app that is ahead
// of the server never has to update.
bool IsUpdateRequired(const std::string& server, const std::string& app, int type) {
  auto read = [](std::string text) {
    std::array<int, 3> parts{};
    std::ranges::replace(text, '.', ' ');
    std::istringstream words(text);
    for (auto& part : parts) words >> part;
    // Running out of text is allowed and leaves the missing parts at 0, so 1.2 reads as 1.2.0.
    // Something like 1.x.3 stops before the end and throws.
    if (words.fail() && !words.eof()) throw std::invalid_argument("no version: " + text);
    return parts;
  };
  auto [major, minor, build] = read(server);
  auto [appMajor, appMinor, appBuild] = read(app);
  if (std::pair(major, minor) != std::pair(appMajor, appMinor))
    return std::pair(major, minor) > std::pair(appMajor, appMinor);
  return type == ForcedUpdate && build > appBuild;  // the server decides whether a newer build alone is required
}
}  // namespace

void BackendManager::OnAwake() {
  _requests = Object().Add<TransactionRequestProcessor>();
  // The worker gets the processor created above, so the order of these two lines matters.
  Object().Add<PeriodicSaveWorker>().Initialize(*_requests);
  Listen(GameServer::OnFault, &BackendManager::OnFault);
  Listen(Localization::OnChanged, [this] {  // news and posts come in the player's language
    if (!Device::IsOnline() || !IsBackendLoggedIn()) return;
    RenewNotices();
    RefreshPosts({PostKind::Admin, PostKind::Coupon});
  });
}

void BackendManager::OnDestroySingleton() {
  GameServer::DisconnectNotifications();
  ClearPosts();
  ClearCharts();
  if (_requests) _requests->Dispose();
}

bool BackendManager::IsInitialized() { return GameServer::IsConnected(); }
bool BackendManager::IsBackendLoggedIn() {
  return IsInitialized() && !GameServer::UserRow().empty() && !GameServer::Nickname().empty();
}

std::string BackendManager::UID() { return GameServer::UserId(); }
// May be asked when there is no manager, and is then empty.
std::string BackendManager::UUID() { return HasInstance() ? Instance()->_uuid : ""; }

namespace {
Task<std::string> AskTimeText() {
  auto result = co_await GameServer::Time();
  // The game's own time is written in the server's format, so callers can parse either text in the
  // same way. It also stands in if the answer lacks the field.
  auto own = ServerClock::DateTimeUtcNow().Text(ServerTimeFormat);
  co_return result.IsSuccess ? result.Data.value("utcTime", own) : own;
}
Task<DateTime> AskTime() { co_return DateTimeUtil::TryParseUtcString(co_await AskTimeText()).value(); }
}  // namespace
Answer<std::string> BackendManager::GetServerTimeUtcString() { return Begin(AskTimeText()); }
Answer<DateTime> BackendManager::GetServerTimeUtc() { return Begin(AskTime()); }

Answer<std::optional<bool>> BackendManager::CheckIfTimeGapValid(TimeSpan jump) { return Begin(MeasureTimeGap(jump)); }

Task<std::optional<bool>> BackendManager::MeasureTimeGap(TimeSpan jump) {
  // The jump must be held before the question goes out. CheckClock releases it.
  ServerClock::HoldJump(jump);
  auto state = co_await CheckClock();
  if (state == BackendCallbackState::Success) co_return true;
  if (state == BackendCallbackState::DeviceTimeManipulated) co_return false;
  // Any other state says nothing about the clock, so it must not count as a wrong one.
  co_return std::nullopt;
}

Task<BackendCallbackState> BackendManager::CheckClock() {
  using enum BackendCallbackState;
  constexpr auto longestWait = std::chrono::seconds(30);
  auto asked = Clock::UtcNow();
  auto result = co_await GameServer::Time();
  // The absolute value also catches a clock that was set back while waiting. A failed answer
  // carries no time, so it is not asked for again here.
  if (result.IsSuccess && std::chrono::abs(Clock::UtcNow() - asked) > longestWait)
    co_return co_await CheckClock();  // the answer is outdated: the device slept, or its clock jumped
  // Stands after the repeated question, so the jump stays held until an answer is usable, and
  // before the test for failure, so the hold also ends if the server does not answer.
  ServerClock::AcceptJumps();
  if (!result.IsSuccess) co_return GetBackendFailureReason_Common(result);
  auto server = DateTimeUtil::TryParseUtcString(result.Data.value("utcTime", ""));
  if (!server) co_return Unknown;
  // Positive if the device is ahead. A device at 12:11:00 against a server at 12:00:00 gives 660
  // seconds and is refused, while exactly 600 still passes. The time the answer took to arrive is
  // part of the gap.
  auto gap = std::chrono::round<std::chrono::seconds>(Clock::UtcNow() - *server);
  // The gap is stored even if it is too large to pass.
  ServerClock::SetGap(gap);
  co_return std::chrono::abs(gap) <= ValidTimeGap ? Success : DeviceTimeManipulated;
}

Task<BackendCallbackState> BackendManager::CheckVersion() {
  auto latest = co_await GameServer::LatestVersion();
  if (!latest.IsSuccess) co_return GetBackendFailureReason_Common(latest);
  int type = TextUtil::ParseInt(ReadText(latest.Data.at("type")));
  bool isOutdated = IsUpdateRequired(ReadText(latest.Data.at("version")), GameVersion, type);
  co_return isOutdated ? BackendCallbackState::AppVersionOutdated : BackendCallbackState::Success;
}

Answer<BackendCallbackState> BackendManager::ValidateBackendStatus() { return Begin(Validate()); }

// An existing connection is kept, so this can be called again to repeat only the checks of clock
// and version.
Task<BackendCallbackState> BackendManager::Validate() {
  if (!IsInitialized()) {
    auto result = co_await GameServer::Connect();
    if (!result.IsSuccess) co_return GetBackendFailureReason_Initialize(result);
  }
  auto clock = co_await CheckClock();
  if (clock != BackendCallbackState::Success) co_return clock;
  co_return co_await CheckVersion();
}

namespace {
Task<bool> AskServer() { co_return (co_await GameServer::State()).IsSuccess; }
}  // namespace
Answer<bool> BackendManager::CheckServer() {
  // Without a network or a connection the answer is false at once, and no request is sent.
  if (!Device::IsOnline() || !IsInitialized()) return Given(false);
  return Begin(AskServer());
}
