#include "game/save/save_data_controller.h"

#include "services/cloud.h"

#include "game/foundation/hashed_preferences.h"
#include "game/save/backend_facade.h"
#include "game/save/models/all_save_data_models.h"

namespace {
std::vector<std::string> AllTableNames() {
  std::vector<std::string> names;
  for (auto name : EnumValues<SaveDataName>()) names.push_back(EnumName(name));
  return names;
}
}  // namespace

Answer<bool> SaveDataController::Initialize() { return Begin(LoadAndResolve()); }

// ---- loading

// A copy that is damaged, or was changed from outside, counts as none: the server's row then wins.
std::shared_ptr<SaveDataModel> SaveDataController::ReadDeviceCopy(SaveDataName name) {
  auto text = HashedPreferences::GetString(EnumName(name));
  if (text.empty()) return MakeSaveDataModel(name);
  try {
    auto model = MakeSaveDataModel(name);
    model->Construct(Json::parse(text));
    return model;
  } catch (const std::exception& error) {
    Cloud::Report(
        fmt::format("[SaveDataController] The device's copy of {} is damaged: {}", EnumName(name), error.what()));
    return MakeSaveDataModel(name);
  }
}

std::shared_ptr<SaveDataModel> SaveDataController::ReadServerRow(const LoadPayload& payload) {
  auto model = MakeSaveDataModel(ParseEnum<SaveDataName>(payload.TableName).value());
  model->Construct(payload.LoadedData);
  return model;
}

std::shared_ptr<SaveDataModel> SaveDataController::Later(std::shared_ptr<SaveDataModel> device,
                                                         std::shared_ptr<SaveDataModel> server) {
  if (!server) return device;
  bool isDevice = device->HasHigherPriorityThan(*server);
  auto kept = isDevice ? device : server;
  auto dropped = isDevice ? server : device;
  if (isDevice && !server->RowInDate.empty()) device->RowInDate = server->RowInDate;
  kept->TakeFrom(*dropped);
  dropped->Dispose();
  Log::Info("[SaveDataController] {} taken from the {}", EnumName(kept->TableName()), isDevice ? "device" : "server");
  return kept;
}

Task<bool> SaveDataController::LoadAndResolve() {
  if (_isInitialized || _isInitializing) {
    Log::Error("[SaveDataController] SaveDataController is already {}",
               _isInitialized ? "initialized" : "initializing");
    co_return false;
  }
  _isInitializing = true;
  Ref<SaveDataController> self(this);
  auto loaded = co_await LoadServerRows();
  if (!self || !_isInitializing) co_return false;  // disposed meanwhile
  _isInitializing = false;
  if (!loaded.IsSuccess) {
    Log::Error("[SaveDataController] {}", loaded.Message);
    co_return false;
  }
  Models models;
  for (auto name : EnumValues<SaveDataName>()) {
    std::shared_ptr<SaveDataModel> server;
    for (auto& payload : loaded.Payloads)
      if (payload.TableName == EnumName(name)) server = ReadServerRow(payload);  // damaged: nothing may overwrite it
    models.push_back(Later(ReadDeviceCopy(name), server));
  }
  Use(std::move(models));
  _isInitialized = true;
  co_return true;
}

// A new player first gets a row in each table that certainly has none.
Task<LoadResult> SaveDataController::LoadServerRows() {
  auto loaded = co_await BackendFacade::RemoteLoad(true, AllTableNames());
  if (loaded.IsSuccess || loaded.Message != TransactionRequestProcessor::GameInfoNotFound) co_return loaded;
  std::vector<SavePayload> payloads;
  for (auto& name : co_await BackendFacade::FilterTableNamesWithoutAnyRow(AllTableNames()))
    payloads.push_back({name, MakeSaveDataModel(ParseEnum<SaveDataName>(name).value())->ToParam(), ""});
  if (!payloads.empty() && !(co_await BackendFacade::RemoteSave(true, payloads)).IsSuccess)
    co_return LoadResult{false, "Failed to add default rows"};
  co_return co_await BackendFacade::RemoteLoad(true, AllTableNames());
}

void SaveDataController::Use(Models models) {
  for (auto& model : std::exchange(_usedModels, {})) model->Dispose();
  _usedModels = std::move(models);
  for (auto& model : _usedModels) Listen(model->OnDirty, &SaveDataController::OnModelDirty);
}

Answer<> SaveDataController::ResolveTo(Models models) {
  Answer<> done;
  _criticalModels.clear(), _trivialModels.clear();
  for (auto& model : _usedModels) StopListening(model->OnDirty);
  StartRoutine("Resolve", ResolveAtFrameEnd(std::move(models), done));
  return done;
}

Task<> SaveDataController::ResolveAtFrameEnd(Models models, Answer<> done) {
  co_await EndOfFrame();
  Models resolved;
  for (auto name : EnumValues<SaveDataName>()) {
    auto given = std::ranges::find(models, name, [](auto& model) { return model->TableName(); });
    resolved.push_back(given == models.end() ? MakeSaveDataModel(name) : *given);
  }
  Use(std::move(resolved));
  done.Give();
}

void SaveDataController::Dispose() {
  EndAll();
  _criticalModels.clear(), _trivialModels.clear(), _changedProperties.clear();
  for (auto& model : std::exchange(_usedModels, {})) model->Dispose();
  _isInitialized = _isInitializing = false;
}

// ---- changes

void SaveDataController::OnModelDirty(const SaveEventArgs& change) {
  (change.IsCritical ? _criticalModels : _trivialModels).insert(change.Model);
  if (!change.Property) return;
  _changedProperties[*change.Property] = change.Details;
  OnPropertyChanged.Raise(*change.Property, change.Details);
}

void SaveDataController::SettleChanges() {
  _criticalModels.clear(), _trivialModels.clear();
  for (auto& [property, details] : std::exchange(_changedProperties, {})) OnPropertySettled.Raise(property, details);
}

// ---- saving

void SaveDataController::SaveToDevice(const Models& models, const std::string& time) {
  for (auto& model : models) {
    model->SavedAt = time;
    HashedPreferences::SetString(EnumName(model->TableName()), model->ToParam().dump());
    model->IsLocalDirty = false;
  }
  if (!models.empty()) Preferences::Save();
}

Task<SaveResult> SaveDataController::SaveToServer(Models models, std::string time, bool isAsync) {
  std::vector<SavePayload> payloads;
  std::vector<int64_t> changes;
  for (auto& model : models) {
    model->SavedAt = time;
    payloads.push_back({EnumName(model->TableName()), model->ToParam(), model->RowInDate});
    if (!model->RowInDate.empty())
      for (auto& column : model->SharedColumns()) payloads.back().DataToSave.erase(column);
    changes.push_back(model->ChangeCount);
  }
  auto saved = co_await BackendFacade::RemoteSave(isAsync, payloads);
  for (size_t i = 0; saved.IsSuccess && i < models.size(); i++) {
    if (auto row = saved.RowInDates.Find(payloads[i].TableName); row && models[i]->RowInDate.empty())
      models[i]->RowInDate = *row;
    if (models[i]->ChangeCount == changes[i]) models[i]->IsRemoteDirty = false;  // else it goes along next time
  }
  co_return saved;
}

Answer<SaveResult> SaveDataController::SaveIfDirty(bool isRemote, bool isAsync) {
  Models local, remote;
  for (auto& model : _usedModels) {
    if (model->IsLocalDirty) local.push_back(model);
    if (model->IsRemoteDirty) remote.push_back(model);
  }
  auto time = BackendFacade::GetServerTimeString();
  SaveToDevice(local, time);
  if (!isRemote || remote.empty()) return Given(SaveResult{true});
  return Begin(SaveToServer(std::move(remote), time, isAsync));
}

Answer<SaveResult> SaveDataController::Backup(bool isRemote, bool isAsync) {
  auto time = BackendFacade::GetServerTimeString();
  SaveToDevice(_usedModels, time);
  if (!isRemote) return Given(SaveResult{true});
  return Begin(SaveToServer(_usedModels, time, isAsync));
}

void SaveDataController::SaveTrivialChanges() {
  Models changed;
  for (auto& model : _usedModels)
    if (_trivialModels.contains(model.get())) changed.push_back(model);
  SaveToDevice(changed, BackendFacade::GetServerTimeString());
}
