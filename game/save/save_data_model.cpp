/*
 * Converts a save table to and from its stored row, and marks it unsaved on each change.
 */
#include "game/save/save_data_model.h"

#include "game/save/backend_util.h"

DateTime SaveDataModel::SavedAtTime() const {
  // An empty or unreadable text gives the default date instead of an error.
  return DateTime::Parse(SavedAt, "yyyy-MM-ddTHH:mm:ss.fffZ", DateTime::Utc).value_or(DateTime());
}

Json SaveDataModel::ToParam() const {
  auto row = BackendUtil::GetParam();
  row["savedAt"] = SavedAt;
  row.update(SaveFields::Write(*this));
  return row;
}

void SaveDataModel::Construct(const Json& row) {
  if (!row.is_object()) throw std::runtime_error("it is no record");
  RowInDate = row.value("inDate", "");
  SavedAt = row.value("savedAt", "");
  SaveFields::Read(*this, row);
}

void SaveDataModel::Changed(bool isCritical, std::optional<ChangeEventType> property, std::any details) {
  IsLocalDirty = IsRemoteDirty = true;
  // Raised before the event, so listeners already see the new count.
  ChangeCount++;
  OnDirty.Raise({this, isCritical, property, std::move(details)});
}
