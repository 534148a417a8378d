#pragma once

#include "game/foundation/singleton.h"
#include "game/save/cafe_summary.h"
#include "game/save/save_data_model.h"
#include "game/save/transaction_request_processor.h"

// Questions about the save that only the player can answer. Nothing is overwritten before the answer.
struct SaveQuestions {
  // The server has a damaged copy that may be later. Returns whether to go on with the copy of `savedAt`.
  Task<bool> (*GoOnWith)(DateTime savedAt) = nullptr;
  // Two devices have continued since they parted. Returns whether to keep the cafe of this one.
  Task<bool> (*KeepCafeOfDevice)(CafeSummary onDevice, CafeSummary onServer) = nullptr;
};

// Owns the live save tables. At the start they are built from the device's copy or from the server's; from then on it
// tracks their changes and writes them back. SaveLoadFacade decides when to save.
class SaveDataController : public Singleton<SaveDataController> {
 public:
  using Models = std::vector<std::shared_ptr<SaveDataModel>>;
  using Names = std::vector<SaveDataName>;
  static Names AllNames() { return EnumValues<SaveDataName>(); }

  // The first is raised at once, the second once at the end of a frame, however often the property has changed.
  Event<ChangeEventType, std::any> OnPropertyChanged, OnPropertySettled;
  Event<SaveDataName> OnTableSettled;  // the same for any change in a table

  // The device is full. Saving is tried again until it works.
  static inline const Static<Event<>> OnDeviceFull;

  Answer<bool> Initialize(SaveQuestions ask);
  // Why Initialize has failed: a table has no intact copy, or the save is from a newer version of the game.
  std::optional<SaveDataName> DamagedTable;
  bool NeedsUpdate = false;
  void InitializeWithLocalData();  // from the device alone: the tables do not know their rows on the server
  bool IsInitialized() const { return _isInitialized; }
  void Dispose();

  SaveDataModel* GetModel(SaveDataName name) const;  // null before they are loaded
  const Models& GetAllModels() const { return _usedModels; }

  // These return stored rows, and tables with the values of such rows or of a new player. None of them is live.
  static Answer<LoadResult> Load(bool isRemote, bool isAsync, const Names& names = AllNames());
  static std::vector<LoadPayload> MakeLoadPayloads(const Models& models);
  static Models MakeSaveDataModelsWith(const std::vector<LoadPayload>& payloads);
  static Models MakeDefaultSaveDataModels();

  // Writes dirty tables to the device, and to the server if `isRemote` is set.
  Answer<SaveResult> SaveIfDirty(bool isRemote, bool isAsync, const Names& names = AllNames());
  // The same for all tables, dirty or not.
  Answer<SaveResult> Backup(bool isRemote, bool isAsync, const Names& names = AllNames());

  // The number of changes to a live table that the server has; -1 before the first save.
  int64_t ChangesOnServer(const SaveDataModel& model) const;

  // Changes of this frame. These functions write to the device only.
  void LocalSaveChanges();
  void LocalSaveCriticalChanges();
  void LocalSaveTrivialChanges();
  bool HasCriticalChanges() const { return !_criticalModels.empty(); }
  bool HasTrivialChanges() const { return !_trivialModels.empty(); }
  void SettleChanges();  // raises the settled events, and forgets the changes

  // Replaces the live tables at the end of the frame. Tables that are not given start anew; a given live one stays.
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

  Models _usedModels;                   // in the order of SaveDataName
  std::set<SaveDataName> _damagedRows;  // on the server: they are rewritten as a whole
  std::map<const SaveDataModel*, int64_t> _changesOnServer;
  DateTime _lastStamp;                                       // of all tables
  std::set<SaveDataModel*> _criticalModels, _trivialModels;  // changed since the last SettleChanges
  OrderedMap<ChangeEventType, std::any> _changedProperties;
  Routine _replacement;
  bool _isWatchingDevice = false, _hasUnwatchedWrite = false;
  bool _isInitialized = false, _isInitializing = false;
};
