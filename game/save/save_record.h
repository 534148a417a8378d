#pragma once

#include "game/save/change_event_type.h"
#include "game/save/save_fields.h"

// A part of the player's progress: a save table, or a record in one. It describes its stored form in `Store`, and calls
// `Changed` after each change.
class SaveRecord {
 public:
  SaveRecord() = default;
  SaveRecord(const SaveRecord&) {}  // a copy has no holder yet
  SaveRecord& operator=(const SaveRecord&) { return *this; }
  virtual ~SaveRecord() = default;
  virtual void Store(SaveFields& save) = 0;

  // A critical change reaches the server at the end of the frame, others stay on the device until the next such save.
  // SaveDataModelChangeTracker announces the property to the game, together with `details`.
  virtual void Changed(bool isCritical = false, std::optional<ChangeEventType> property = {}, std::any details = {});

  Event<bool, std::optional<ChangeEventType>> OnDataChanged;
  void BelongTo(SaveRecord* holder) { _holder = holder; }

 protected:
  // Called when a record in this one has changed. Tables pass the property on, records do not.
  virtual void RecordChanged(bool isCritical, std::optional<ChangeEventType> property, std::any details) {
    Changed(isCritical);
  }

 private:
  SaveRecord* _holder = nullptr;
};

// The records that a table or record holds, by key, in order. Their changes are passed upwards.
// They are stored as a list.
template <class T, class K = int>
class Records {
 public:
  Records(SaveRecord* holder, K T::* key, DamagedRecords damaged = DamagedRecords::Fail)
      : _holder(holder), _key(key), _damaged(damaged) {}
  Records(const Records&) = delete;
  Records& operator=(const Records&) = delete;

  T* Find(const K& key) const {
    auto place = _records.Find(key);
    return place ? place->get() : nullptr;
  }
  std::shared_ptr<T> Share(const K& key) const {
    auto place = _records.Find(key);
    return place ? *place : nullptr;
  }
  bool Has(const K& key) const { return _records.contains(key); }
  T& Add(std::shared_ptr<T> record) {
    record->BelongTo(_holder);
    auto [place, isNew] = _records.emplace((*record).*_key, std::move(record));
    return *place->second;
  }
  T& Add(T record) { return Add(std::make_shared<T>(std::move(record))); }
  bool Remove(const K& key) {
    if (auto record = Find(key)) record->BelongTo(nullptr);
    return _records.erase(key) > 0;
  }
  void Clear() {
    for (auto& record : *this) record.BelongTo(nullptr);
    _records.clear();
  }
  int Count() const { return static_cast<int>(_records.size()); }
  bool IsEmpty() const { return _records.empty(); }

  // Iterates over the records themselves.
  struct Iterator {
    decltype(std::declval<const OrderedMap<K, std::shared_ptr<T>>&>().begin()) Place;
    using difference_type = std::ptrdiff_t;
    using value_type = T;
    T& operator*() const { return *Place->second; }
    T* operator->() const { return Place->second.get(); }
    Iterator& operator++() {
      ++Place;
      return *this;
    }
    Iterator operator++(int) { return {Place++}; }
    bool operator==(const Iterator&) const = default;
  };
  Iterator begin() const { return {_records.begin()}; }
  Iterator end() const { return {_records.end()}; }

  Json WriteRecords() const {
    auto list = Json::array();
    for (auto& record : *this) list.push_back(SaveFields::Write(record));
    return list;
  }
  void ReadRecords(const Json& stored) {
    Clear();
    SaveFields::ReadEach(stored, _damaged, [this](const Json& item) {
      auto record = std::make_shared<T>();
      SaveFields::Read(*record, item);
      if (Has((*record).*_key)) throw std::runtime_error("a second record has the same key");
      Add(record);
    });
  }

 private:
  SaveRecord* _holder;
  K T::* _key;
  DamagedRecords _damaged;
  OrderedMap<K, std::shared_ptr<T>> _records;
};
