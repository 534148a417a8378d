#pragma once

#include "game/foundation/singleton.h"
#include "game/save/save_data_model.h"
#include "game/save/transaction_request_processor.h"

// Owns the live save tables. At the start each table is built from the device's copy and from the server's row, and the
// later one is kept; from then on it notes what changes and writes it back. When to save is for SaveLoadFacade to say.
class SaveDataController : public Singleton<SaveDataController> {
 public:
  using Models = std::vector<std::shared_ptr<SaveDataModel>>;

  // The last two: at once, and once at the end of a frame however often it changed.
  Event<ChangeEventType, std::any> OnPropertyChanged, OnPropertySettled;

  // The device takes no more. Saving is tried again and again until it does.
  static inline const Static<Event<>> OnDeviceFull;

  Answer<bool> Initialize();
  std::optional<SaveDataName> DamagedTable;  // why that has failed, if no copy of a table can be trusted
  bool IsInitialized() const { return _isInitialized; }
  void Dispose();

  SaveDataModel* GetModel(SaveDataName name) const;  // none before they are loaded
  const Models& GetAllModels() const { return _usedModels; }

  // Writes what is dirty to the device, and to the server if that is wanted.
  Answer<SaveResult> SaveIfDirty(bool isRemote, bool isAsync);
  // Writes all tables, dirty or not.
  Answer<SaveResult> Backup(bool isRemote, bool isAsync);
  void SaveTrivialChanges();  // those of this frame, to the device
  bool HasCriticalChanges() const { return !_criticalModels.empty(); }
  bool HasTrivialChanges() const { return !_trivialModels.empty(); }
  void SettleChanges();  // tells the settled properties and forgets what changed

  // Replaces the live tables at the end of the frame; a table that is not given begins anew, a live one stays.
  Answer<> ResolveTo(Models models);

 protected:
  void OnDestroySingleton() override { Dispose(); }

 private:
  Task<bool> LoadAndResolve();
  Task<LoadResult> LoadServerRows();
  Task<> ResolveAtFrameEnd(Models models, Answer<> done);
  void Use(Models models);
  void OnModelDirty(const SaveEventArgs& change);

  void SaveToDevice(const Models& models, const std::string& time);
  Task<> WatchDevice();
  Task<SaveResult> SaveToServer(Models models, std::string time, bool isAsync);

  Models _usedModels;                                        // in the order of their names
  std::set<SaveDataModel*> _criticalModels, _trivialModels;  // what changed since the last SettleChanges
  OrderedMap<ChangeEventType, std::any> _changedProperties;
  bool _isWatchingDevice = false, _hasUnwatchedWrite = false;
  bool _isInitialized = false, _isInitializing = false;
};
