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

  Answer<bool> Initialize();
  bool IsInitialized() const { return _isInitialized; }
  void Dispose();

  template <class T>
  T* GetModel() const {
    for (auto& model : _usedModels)
      if (auto found = dynamic_cast<T*>(model.get())) return found;
    return nullptr;
  }
  const Models& GetAllModels() const { return _usedModels; }

  // Writes what is dirty to the device, and to the server if that is wanted.
  Answer<SaveResult> SaveIfDirty(bool isRemote, bool isAsync);
  // Writes all tables, dirty or not.
  Answer<SaveResult> Backup(bool isRemote, bool isAsync);
  void SaveTrivialChanges();  // those of this frame, to the device
  bool HasCriticalChanges() const { return !_criticalModels.empty(); }
  bool HasTrivialChanges() const { return !_trivialModels.empty(); }
  void SettleChanges();  // tells the settled properties and forgets what changed

  // Replaces the live tables at the end of the frame; a table that is not given begins anew.
  Answer<> ResolveTo(Models models);

 protected:
  void OnDestroySingleton() override { Dispose(); }

 private:
  static std::shared_ptr<SaveDataModel> ReadDeviceCopy(SaveDataName name);
  static std::shared_ptr<SaveDataModel> ReadServerRow(const LoadPayload& payload);
  static std::shared_ptr<SaveDataModel> Later(std::shared_ptr<SaveDataModel> device,
                                              std::shared_ptr<SaveDataModel> server);
  Task<bool> LoadAndResolve();
  Task<LoadResult> LoadServerRows();
  Task<> ResolveAtFrameEnd(Models models, Answer<> done);
  void Use(Models models);
  void OnModelDirty(const SaveEventArgs& change);

  void SaveToDevice(const Models& models, const std::string& time);
  Task<SaveResult> SaveToServer(Models models, std::string time, bool isAsync);

  Models _usedModels;
  std::set<SaveDataModel*> _criticalModels, _trivialModels;  // what changed since the last SettleChanges
  OrderedMap<ChangeEventType, std::any> _changedProperties;
  bool _isInitialized = false, _isInitializing = false;
};
