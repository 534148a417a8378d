/*
 * Converts records to JSON and back, and passes their changes upwards. Writing and reading both
 * run the record's own `Store`, over a new object or over the stored one, so a single description
 * serves both directions. Big numbers and dates are stored as text; what does not fit ends the
 * read with an exception.
 */
#include "game/save/save_record.h"

#include "game/foundation/text_util.h"

namespace {
constexpr auto ToSecondPattern = "yyyyMMddHHmmss", ToMinutePattern = "yyyyMMddHHmm";

// The pattern must be the one the date was written with: 12:34:56 ends in 123456 to the second,
// but in 1234 to the minute.
DateTime ReadDate(const Json& stored, const char* pattern) {
  auto date = DateTime::Parse(ReadText(stored), pattern, DateTime::Utc);
  if (!date) ThrowUnfit(stored, "a date");
  return *date;
}
}  // namespace

Json SaveFields::Written(const BigNumber& value) { return value.ToInvariantString(); }
Json SaveFields::Written(const DateTime& value) { return value.Text(ToSecondPattern); }
Json SaveFields::Written(const ToMinute& value) { return value.Date.Text(ToMinutePattern); }
void SaveFields::ReadValue(const Json& stored, BigNumber& value) { value = TextUtil::ParseBigNum(ReadText(stored)); }
void SaveFields::ReadValue(const Json& stored, DateTime& value) { value = ReadDate(stored, ToSecondPattern); }
void SaveFields::ReadValue(const Json& stored, ToMinute& value) { value.Date = ReadDate(stored, ToMinutePattern); }

Json SaveFields::Write(const SaveRecord& record) {
  auto written = Json::object();
  SaveFields fields(&written);
  const_cast<SaveRecord&>(record).Store(fields);  // writing changes nothing
  return written;
}

void SaveFields::Read(SaveRecord& record, const Json& stored) {
  if (!stored.is_object()) ThrowUnfit(stored, "a record");
  SaveFields fields(&stored);
  record.Store(fields);
}

const Json& SaveFields::AsList(const Json& stored) {
  if (!stored.is_array()) ThrowUnfit(stored, "a list");
  return stored;
}

// `damaged` covers single items only: if `list` is no list at all, this throws in either mode.
void SaveFields::ReadEach(const Json& list, DamagedRecords damaged, const std::function<void(const Json&)>& read) {
  for (auto& item : AsList(list)) {
    try {
      read(item);
    } catch (const std::exception& error) {
      if (damaged == DamagedRecords::Fail) throw;
      Log::Error("[Save] A damaged record was left out: {}", error.what());
    }
  }
}

void SaveRecord::Changed(bool isCritical, std::optional<ChangeEventType> property, std::any details) {
  // Listeners of this record hear of the change before its holder does. The event carries no
  // details; those go to the holder alone.
  OnDataChanged.Raise(isCritical, property);
  if (_holder) _holder->RecordChanged(isCritical, property, std::move(details));
}
