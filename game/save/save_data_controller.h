#pragma once

#include "game/foundation/singleton.h"
#include "game/save/cafe_summary.h"
#include "game/save/save_data_model.h"
#include "game/save/transaction_request_processor.h"

// What only the player can decide about the save. Until the answer nothing is overwritten.
struct SaveQuestions {
  // The server has a damaged copy that may be later: whether to go on with one of that time.
  Task<bool> (*GoOnWith)(DateTime savedAt) = nullptr;
  // Two devices have gone on since they parted: whether the cafe of this one is to stay.
  Task<bool> (*KeepCafeOfDevice)(CafeSummary onDevice, CafeSummary onServer) = nullptr;
};

// Owns the live save tables. At the start they are built from the device's copy or from the server's; from then on it
// notes what changes and writes it back. When to save is for SaveLoadFacade to say.
class SaveDataController : public Singleton<SaveDataController> {
 public:
  using Models = std::vector<std::shared_ptr<SaveDataModel>>;
  using Names = std::vector<SaveDataName>;
  static Names AllNames() { return EnumValues<SaveDataName>(); }

  // The last two: at once, and once at the end of a frame however often it changed.
  Event<ChangeEventType, std::any> OnPropertyChanged, OnPropertySettled;
  Event<SaveDataName> OnTableSettled;  // the same for whatever changed in a table

  // The device takes no more. Saving is tried again and again until it does.
  static inline const Static<Event<>> OnDeviceFull;

  Answer<bool> Initialize(SaveQuestions ask);
  // Why that has failed, if no copy of a table can be trusted, or only a newer version of the game knows all of it.
  std::optional<SaveDataName> DamagedTable;
  bool NeedsUpdate = false;
  void InitializeWithLocalData();  // from the device alone: the tables do not know their rows on the server
  bool IsInitialized() const { return _isInitialized; }
  void Dispose();

  SaveDataModel* GetModel(SaveDataName name) const;  // none before they are loaded
  const Models& GetAllModels() const { return _usedModels; }

  // What is stored, as rows, and tables that are made of such rows or begin anew. None of them is live.
  static Answer<LoadResult> Load(bool isRemote, bool isAsync, const Names& names = AllNames());
  static std::vector<LoadPayload> MakeLoadPayloads(const Models& models);
  static Models MakeSaveDataModelsWith(const std::vector<LoadPayload>& payloads);
  static Models MakeDefaultSaveDataModels();

  // Writes what is dirty to the device, and to the server if that is wanted.
  Answer<SaveResult> SaveIfDirty(bool isRemote, bool isAsync, const Names& names = AllNames());
  // Writes them, dirty or not.
  Answer<SaveResult> Backup(bool isRemote, bool isAsync, const Names& names = AllNames());

  // How many changes of a live table the server has; -1 before the first save.
  int64_t ChangesOnServer(const SaveDataModel& model) const;

  // What has changed in this frame. These write to the device only.
  void LocalSaveChanges();
  void LocalSaveCriticalChanges();
  void LocalSaveTrivialChanges();
  bool HasCriticalChanges() const { return !_criticalModels.empty(); }
  bool HasTrivialChanges() const { return !_trivialModels.empty(); }
  void SettleChanges();  // tells the settled properties and tables, and forgets what changed

  // Replaces the live tables at the end of the frame; a table that is not given begins anew, a live one stays.
  Answer<> ResolveTo(Models models);

 protected:
  void OnDestroySingleton() override { Dispose(); }

 private:
  bool IsInitializable() const;
  Task<bool> LoadAndResolve(SaveQuestions ask);
  Task<LoadResult> LoadServerRows();
  Task<> ResolveAtFrameEnd(Models models, Answer<> done);
  void Use(Models models);
  void OnModelDirty(const SaveEventArgs& change);

  Models ModelsWhere(const std::function<bool(SaveDataModel&)>& fits) const;
  std::string NextStamp();
  void SaveToDevice(const Models& models, const std::string& time);
  Task<> WatchDevice();
  Task<SaveResult> SaveToServer(Models models, std::string time, bool isAsync);

  Models _usedModels;                   // in the order of their names
  std::set<SaveDataName> _damagedRows;  // on the server: they are written anew as a whole
  std::map<const SaveDataModel*, int64_t> _changesOnServer;
  DateTime _lastStamp;                                       // of them all
  std::set<SaveDataModel*> _criticalModels, _trivialModels;  // what changed since the last SettleChanges
  OrderedMap<ChangeEventType, std::any> _changedProperties;
  Routine _replacement;
  bool _isWatchingDevice = false, _hasUnwatchedWrite = false;
  bool _isInitialized = false, _isInitializing = false;
};
