/*
 * Loads the player's tables, keeps the live models, and writes their changes to the device and the
 * server. LoadAndResolve fetches the server's rows, lets SaveCopies choose, and passes the models
 * to Use, which starts listening to them. From then on OnModelDirty collects changes,
 * SettleChanges announces them, and the save methods write rows under a stamp from NextStamp. The
 * list of live models is either empty or complete in the order of SaveDataName, because GetModel
 * uses the name as an index. Dispose ends all this and allows a new start.
 */
#include "game/save/save_data_controller.h"

#include "game/foundation/hashed_preferences.h"
#include "game/save/backend_facade.h"
#include "game/save/backend_util.h"
#include "game/save/models/all_save_data_models.h"
#include "game/save/save_copies.h"

namespace {
std::vector<std::string> TableNamesOf(const SaveDataController::Names& names) {
  std::vector<std::string> tableNames;
  for (auto name : names) tableNames.push_back(EnumName(name));
  return tableNames;
}

std::vector<std::string> AllTableNames() { return TableNamesOf(SaveDataController::AllNames()); }

// An empty list of names matches no table, so it does not stand for all of them.
bool IsNamed(const SaveDataModel& model, const SaveDataController::Names& names) {
  return std::ranges::count(names, model.TableName()) > 0;
}

}  // namespace

Answer<bool> SaveDataController::Initialize(SaveQuestions ask) { return Begin(LoadAndResolve(ask)); }

SaveDataModel* SaveDataController::GetModel(SaveDataName name) const {
  // The caller gets no share in the ownership: the model may be gone after the next Use or
  // Dispose.
  return _usedModels.empty() ? nullptr : _usedModels[static_cast<size_t>(name)].get();
}

// ---- loading

bool SaveDataController::IsInitializable() const {
  if (!_isInitialized && !_isInitializing) return true;
  Log::Error("[SaveDataController] SaveDataController is already {}", _isInitialized ? "initialized" : "initializing");
  return false;
}

void SaveDataController::InitializeWithLocalData() {
  if (!IsInitializable()) return;
  // Without server rows there can be no rival cafes, so the tables are always filled here. The
  // user table does not begin a new run either.
  Use(SaveCopies::Choose({}).Tables);
  _isInitialized = true;
}

namespace {
// The first try leaves the choice open only if both cafes have gone on. It then holds no tables,
// so the second try reads both copies again, now with the player's answer. The rows are taken by
// value because they must outlast the wait.
Task<SaveCopies::Choice> Choose(std::vector<LoadPayload> serverRows, SaveQuestions ask) {
  auto choice = SaveCopies::Choose(serverRows);
  if (!choice.Rivals) co_return choice;
  bool isDeviceWanted = co_await ask.KeepCafeOfDevice(choice.Rivals->OnDevice, choice.Rivals->OnServer);
  co_return SaveCopies::Choose(serverRows, isDeviceWanted);
}

// With doubtful rows, the player must agree first, and only then are the rows sent to be kept. If
// either step gives false, loading stops before a model is in use, so nothing overwrites those
// rows.
Task<bool> MayOverwrite(Json rows, DateTime savedAt, SaveQuestions ask) {
  if (rows.empty()) co_return true;
  co_return co_await ask.GoOnWith(savedAt) && co_await BackendFacade::KeepForSupport(rows);
}
}  // namespace

// Gives false if a load is already running or done, the server fails, the player declines or the
// controller goes away. An unusable save throws instead.
Task<bool> SaveDataController::LoadAndResolve(SaveQuestions ask) {
  if (!IsInitializable()) co_return false;
  _isInitializing = true;
  Ref<SaveDataController> self(this);
  auto loaded = co_await LoadServerRows();
  // Dispose clears _isInitializing, so this also catches a controller that still exists but was
  // disposed during the wait.
  if (!self || !_isInitializing) co_return false;  // disposed meanwhile
  _isInitializing = false;
  if (!loaded.IsSuccess) {
    Log::Error("[SaveDataController] {}", loaded.Message);
    co_return false;
  }
  SaveCopies::Choice choice;
  try {
    choice = co_await Choose(loaded.Payloads, ask);
  } catch (const SaveCopies::NoGoodCopy& error) {
    // The reason is stored before the error goes on, so it can still be read from the controller
    // afterwards. _isInitialized stays false.
    DamagedTable = error.Table;
    throw;
  } catch (const SaveCopies::OfNewerGame&) {
    NeedsUpdate = true;
    throw;
  }
  if (!co_await MayOverwrite(choice.DoubtfulRows, choice.SavedAt, ask) || !self) co_return false;
  // The copy that was not chosen may have the later stamp. Use looks only at the chosen models, so
  // without this line the next save could be stamped earlier than a row that is already stored.
  _lastStamp = choice.LastStamp;
  Use(std::move(choice.Tables));
  _damagedRows = choice.DamagedRows;
  _isInitialized = true;
  co_return true;
}

// A new player first gets a row in each table that certainly has none.
Task<LoadResult> SaveDataController::LoadServerRows() {
  // Only the answer that there is no game info leads to new rows. Any other failure is returned as
  // it is, so that a lost connection is not taken for a new player.
  auto loaded = co_await BackendFacade::RemoteLoad(true, AllTableNames());
  if (loaded.IsSuccess || loaded.Message != TransactionRequestProcessor::GameInfoNotFound) co_return loaded;
  std::vector<SavePayload> payloads;
  auto missing = co_await BackendFacade::FilterTableNamesWithoutAnyRow(AllTableNames());
  for (auto& model : BackendUtil::GetAllDerivedInstances())
    if (auto name = EnumName(model->TableName()); std::ranges::count(missing, name))
      payloads.push_back({name, model->ToParam(), ""});
  if (!payloads.empty() && !(co_await BackendFacade::RemoteSave(true, payloads)).IsSuccess)
    co_return LoadResult{false, "Failed to add default rows"};
  // Loads again so that the new rows come back with their RowInDate. A failure here is returned
  // and not tried again.
  co_return co_await BackendFacade::RemoteLoad(true, AllTableNames());
}

// Leaves the live models alone. From the device, the choice is made over all tables, since they
// are judged together, and the tables that were not asked for are dropped afterwards.
Answer<LoadResult> SaveDataController::Load(bool isRemote, bool isAsync, const Names& names) {
  if (isRemote) return BackendFacade::RemoteLoad(isAsync, TableNamesOf(names));
  auto models = SaveCopies::Choose({}).Tables;
  std::erase_if(models, [&](auto& model) { return !IsNamed(*model, names); });
  return Given(LoadResult{true, "", MakeLoadPayloads(models)});
}

std::vector<LoadPayload> SaveDataController::MakeLoadPayloads(const Models& models) {
  std::vector<LoadPayload> payloads;
  for (auto& model : models) payloads.push_back({EnumName(model->TableName()), model->ToParam(), model->RowInDate});
  return payloads;
}

// The counterpart of MakeLoadPayloads. The models keep the order of the payloads and are not live
// yet; ResolveTo sorts them and puts them to use.
SaveDataController::Models SaveDataController::MakeSaveDataModelsWith(const std::vector<LoadPayload>& payloads) {
  Models models;
  for (auto& payload : payloads) {
    auto& model = models.emplace_back(MakeSaveDataModel(ParseEnum<SaveDataName>(payload.TableName).value()));
    model->Construct(payload.LoadedData);
    model->RowInDate = payload.RowInDate;
  }
  return models;
}

SaveDataController::Models SaveDataController::MakeDefaultSaveDataModels() {
  Models models;
  for (auto name : AllNames()) models.push_back(MakeSaveDataModel(name));
  return models;
}

void SaveDataController::Use(Models models) {
  // The member is emptied before anything is disposed, so GetModel gives null meanwhile and not a
  // disposed model. Models that are also in the new list live on.
  for (auto& model : std::exchange(_usedModels, {}))
    if (std::ranges::find(models, model) == models.end()) model->Dispose();
  _usedModels = std::move(models);
  // The keys are addresses, and a new model could get the address of an old one.
  _changesOnServer.clear();
  for (auto& model : _usedModels) {
    _lastStamp = std::max(_lastStamp, model->SavedAtTime());
    // ResolveTo has stopped the earlier listening, so a model that stays is not heard twice.
    Listen(model->OnDirty, &SaveDataController::OnModelDirty);
  }
}

// Replaces the whole set, not single tables: given only a QuestData model, every other table goes
// back to the values of a new player. If all live models are among the given ones, nothing happens
// and the answer is there at once.
Answer<> SaveDataController::ResolveTo(Models models) {
  auto isGiven = [&](auto& live) { return std::ranges::count(models, live) > 0; };
  if (!_usedModels.empty() && std::ranges::all_of(_usedModels, isGiven)) return Given();
  Answer<> done;
  // Changes not yet settled are dropped with their models. Listening stops too, or a change later
  // in this frame would put a departing model back into these sets.
  _criticalModels.clear();
  _trivialModels.clear();
  for (auto& model : _usedModels) StopListening(model->OnDirty);
  StopRoutine(_replacement);  // the last one of a frame counts
  _replacement = StartRoutine(ResolveAtFrameEnd(std::move(models), done));
  return done;
}

Task<> SaveDataController::ResolveAtFrameEnd(Models models, Answer<> done) {
  // Until the frame ends, GetModel still returns the old models, so all code in this frame sees
  // the same set.
  co_await EndOfFrame();
  Models resolved;
  // Going through the enum gives the order that GetModel relies on, whatever the order of the
  // given models.
  for (auto name : EnumValues<SaveDataName>()) {
    auto given = std::ranges::find(models, name, [](auto& model) { return model->TableName(); });
    resolved.push_back(given == models.end() ? MakeSaveDataModel(name) : *given);
  }
  Use(std::move(resolved));
  done.Give();
}

void SaveDataController::Dispose() {
  EndAll();
  _criticalModels.clear();
  _trivialModels.clear();
  _changedProperties.clear();
  // If WatchDevice is ended during a wait, it never reaches its own reset. Left true, the flag
  // would keep SaveToDevice from starting another.
  _isWatchingDevice = false;
  for (auto& model : std::exchange(_usedModels, {})) model->Dispose();
  _lastStamp = {};
  _isInitialized = _isInitializing = false;
}

// ---- changes

int64_t SaveDataController::ChangesOnServer(const SaveDataModel& model) const {
  // -1 means that no save of this model to the server has succeeded since the last Use.
  auto changes = _changesOnServer.find(&model);
  return changes == _changesOnServer.end() ? -1 : changes->second;
}

void SaveDataController::OnModelDirty(const SaveEventArgs& change) {
  (change.IsCritical ? _criticalModels : _trivialModels).insert(change.Model);
  if (!change.Property) return;
  // Only the latest details are kept. A property that changes three times before SettleChanges is
  // raised three times here, but settles once.
  _changedProperties[*change.Property] = change.Details;
  OnPropertyChanged.Raise(*change.Property, change.Details);
}

// Announces each changed property and then each changed table once. The sets are emptied before
// the listeners run, so changes they make wait for the next call. The LocalSave methods below read
// the same sets, so they find nothing if they are called after this.
void SaveDataController::SettleChanges() {
  std::set<SaveDataName> tables;
  for (auto models : {&_criticalModels, &_trivialModels})
    for (auto model : std::exchange(*models, {})) tables.insert(model->TableName());
  for (auto& [property, details] : std::exchange(_changedProperties, {})) OnPropertySettled.Raise(property, details);
  for (auto table : tables) OnTableSettled.Raise(table);
}

// ---- saving

SaveDataController::Models SaveDataController::ModelsWhere(const std::function<bool(SaveDataModel&)>& fits) const {
  // The copied pointers keep the models alive during a save, even if Use replaces them meanwhile.
  Models models = _usedModels;
  std::erase_if(models, [&](auto& model) { return !fits(*model); });
  return models;
}

// The next start uses the copy with the later time stamp, so no stamp may go back, whatever the clock says.
std::string SaveDataController::NextStamp() {
  auto now = BackendFacade::GetServerTimeUtc();
  // If the last stamp was 12:00:05.000 and the clock now says 12:00:03, the result is
  // 12:00:05.001.
  _lastStamp = now < _lastStamp ? _lastStamp + std::chrono::milliseconds(1) : now;
  return _lastStamp.Text(ServerTimeFormat);
}

void SaveDataController::SaveToDevice(const Models& models, const std::string& time) {
  for (auto& model : models) {
    // Has to come before ToParam, so that the row carries the new time.
    model->SavedAt = time;
    auto row = model->ToParam();
    HashedPreferences::SetString(EnumName(model->TableName()), row.dump());
    BackendUtil::ReclaimParam(std::move(row));
    model->IsLocalDirty = false;
  }
  if (models.empty()) return;
  // Set before the watcher starts, because its loop tests this first. A watcher that is already
  // running sees it on its next turn, so there is never a second one.
  _hasUnwatchedWrite = true;
  if (!std::exchange(_isWatchingDevice, true)) StartRoutine(WatchDevice());
}

// The preferences keep anything that they could not write, and try again whenever they are asked to save.
Task<> SaveDataController::WatchDevice() {
  constexpr double retrySeconds = 5;
  // A write that arrives during the wait sets the flag again and gets another turn. After a
  // failure the loop sets it itself, so OnDeviceFull is raised at each failed try, about every
  // five seconds.
  while (std::exchange(_hasUnwatchedWrite, false)) {
    auto written = Preferences::Save();
    co_await Until([&] { return written.IsDone(); });
    if (!written.HasFailed()) continue;
    OnDeviceFull->Raise();
    co_await RealSeconds(retrySeconds);
    _hasUnwatchedWrite = true;
  }
  _isWatchingDevice = false;
}

Task<SaveResult> SaveDataController::SaveToServer(Models models, std::string time, bool isAsync) {
  std::vector<SavePayload> payloads;
  std::vector<int64_t> changes;
  for (auto& model : models) {
    model->SavedAt = time;
    payloads.push_back({EnumName(model->TableName()), model->ToParam(), model->RowInDate});
    // A healthy row that exists keeps the server's values in its shared columns, so they are not
    // sent. A new or damaged row has no good values to keep and gets all columns.
    if (!model->RowInDate.empty() && !_damagedRows.contains(model->TableName()))
      for (auto& column : model->SharedColumns()) payloads.back().DataToSave.erase(column);
    // Remembers what was sent. If the count is 7 now and 8 when the answer comes, the server has
    // state 7 and the model stays dirty.
    changes.push_back(model->ChangeCount);
  }
  auto saved = co_await BackendFacade::RemoteSave(isAsync, payloads);
  // After a failure nothing is marked as saved, so the next SaveIfDirty sends the same tables
  // again.
  for (size_t i = 0; saved.IsSuccess && i < models.size(); i++) {
    if (auto row = saved.RowInDates.Find(payloads[i].TableName); row && models[i]->RowInDate.empty())
      models[i]->RowInDate = *row;
    _damagedRows.erase(models[i]->TableName());
    _changesOnServer[models[i].get()] = changes[i];
    if (models[i]->ChangeCount == changes[i]) models[i]->IsRemoteDirty = false;  // otherwise the next save sends it
  }
  for (auto& payload : payloads) BackendUtil::ReclaimParam(std::move(payload.DataToSave));
  co_return saved;
}

// Both writes share one stamp, so a table that goes to both places has equal times there. The
// device comes first and does not depend on the server's answer.
Answer<SaveResult> SaveDataController::SaveIfDirty(bool isRemote, bool isAsync, const Names& names) {
  auto time = NextStamp();
  SaveToDevice(ModelsWhere([&](auto& model) { return model.IsLocalDirty && IsNamed(model, names); }), time);
  // The two dirty flags are separate: a table that is already saved on the device still counts
  // here until the server has it.
  auto remote = ModelsWhere([&](auto& model) { return model.IsRemoteDirty && IsNamed(model, names); });
  if (!isRemote || remote.empty()) return Given(SaveResult{true});
  return Begin(SaveToServer(std::move(remote), time, isAsync));
}

// Writes the named tables whether or not they have changed.
Answer<SaveResult> SaveDataController::Backup(bool isRemote, bool isAsync, const Names& names) {
  auto time = NextStamp();
  auto models = ModelsWhere([&](auto& model) { return IsNamed(model, names); });
  SaveToDevice(models, time);
  if (!isRemote) return Given(SaveResult{true});
  return Begin(SaveToServer(std::move(models), time, isAsync));
}

// Writes to the device only, so the tables stay dirty for the server. The sets are left as they
// are for SettleChanges.
void SaveDataController::LocalSaveChanges() {
  auto hasChanged = [this](auto& model) { return _criticalModels.contains(&model) || _trivialModels.contains(&model); };
  SaveToDevice(ModelsWhere(hasChanged), NextStamp());
}

// Whole tables are written, so a table with a critical change takes its trivial changes along.
void SaveDataController::LocalSaveCriticalChanges() {
  auto hasChanged = [this](auto& model) { return _criticalModels.contains(&model); };
  SaveToDevice(ModelsWhere(hasChanged), NextStamp());
}

void SaveDataController::LocalSaveTrivialChanges() {
  auto hasChanged = [this](auto& model) { return _trivialModels.contains(&model); };
  SaveToDevice(ModelsWhere(hasChanged), NextStamp());
}
