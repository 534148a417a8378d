#pragma once

#include "game/save/save_data_name.h"
#include "game/save/save_record.h"

class SaveDataModel;

struct SaveEventArgs {
  SaveDataModel* Model = nullptr;
  bool IsCritical = false;
  std::optional<ChangeEventType> Property;
  std::any Details;
};

// A save table: one row on the game server and one text on the device, both under its name. The save controller owns
// the only live one. A new table holds the values of a new player.
class SaveDataModel : public SaveRecord, public Listener, public Mortal {
 public:
  std::string RowInDate;  // id of its row on the server; empty before it has one
  std::string SavedAt;    // the time of its last save, empty before that; the later one wins
  bool IsLocalDirty = true, IsRemoteDirty = true;
  int64_t ChangeCount = 0;  // shows whether it has changed during a save
  Event<SaveEventArgs> OnDirty;

  virtual SaveDataName TableName() const = 0;
  virtual void Dispose() { EndAll(); }
  // Throws if it refers to something that the game's tables do not contain: such a copy is damaged.
  virtual void Verify() const {}
  // Called after each loading, in the order of SaveDataName, to set up unstored values and subscriptions.
  virtual void CalculateOnInitialize() {}
  // Takes over values from the other copy of this table, which is dropped in favour of this one.
  virtual void TakeFrom(const SaveDataModel& dropped) {}
  // Columns of its server row that other players write, too: updates leave them alone.
  virtual std::vector<std::string> SharedColumns() const { return {}; }

  DateTime SavedAtTime() const;
  bool HasHigherPriorityThan(const SaveDataModel& other) const { return SavedAtTime() > other.SavedAtTime(); }
  Json ToParam() const;             // all keys, "savedAt" first
  void Construct(const Json& row);  // from a stored row
  void Changed(bool isCritical = false, std::optional<ChangeEventType> property = {}, std::any details = {}) override;

 protected:
  template <class Table>
  static void VerifyKnown(const Table& table, int key, const char* what) {
    if (!table.Find(key)) throw std::runtime_error(fmt::format("there is no {} {}", what, key));
  }

  void RecordChanged(bool isCritical, std::optional<ChangeEventType> property, std::any details) override {
    Changed(isCritical, property, std::move(details));
  }
};
