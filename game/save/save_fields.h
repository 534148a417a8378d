#pragma once

#include "game/foundation/big_number.h"

class SaveRecord;

// A date stored to the minute.
struct ToMinute {
  DateTime& Date;
};

ENUM(DamagedRecords, Fail, Skip)  // Skip: a damaged one, or a second one with the same key, is reported and left out

// The stored form of a record. A record lists its keys and fields once, in `Store`, for both writing and reading. If an
// older save has no such key, the field keeps its initial value. A value of the wrong type fails.
class SaveFields {
 public:
  static Json Write(const SaveRecord& record);
  static void Read(SaveRecord& record, const Json& stored);

  // For types that read their own records.
  static const Json& AsList(const Json& stored);  // throws for anything else
  static void ReadEach(const Json& list, DamagedRecords damaged, const std::function<void(const Json&)>& read);

  bool IsReading() const { return _stored; }
  bool Has(const char* key) const { return _stored && _stored->contains(key); }

  // Takes keys and fields in turn.
  template <class T, class... More>
  void operator()(const char* key, T&& field, More&&... more) {
    Store(key, field, false);
    if constexpr (sizeof...(more) > 0) (*this)(std::forward<More>(more)...);
  }
  // Reading fails without this key.
  template <class T>
  void Required(const char* key, T&& field) {
    Store(key, field, true);
  }

 private:
  explicit SaveFields(Json* written) : _written(written) {}
  explicit SaveFields(const Json* stored) : _stored(stored) {}

  template <class T>
  void Store(const char* key, T& field, bool isRequired) {
    if (_written) {
      (*_written)[key] = Written(field);
    } else if (auto place = _stored->find(key); place != _stored->end()) {
      try {
        ReadValue(*place, field);
      } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("{}: {}", key, error.what()));
      }
    } else if (isRequired) {
      throw std::runtime_error(fmt::format("{} is missing", key));
    }
  }

  static Json Written(const BigNumber& value);
  static Json Written(const DateTime& value);
  static Json Written(const ToMinute& value);
  template <class T>
  static Json Written(const std::shared_ptr<T>& record) {
    return Write(*record);
  }
  template <class T>
  static Json Written(const T& value) {
    if constexpr (std::is_base_of_v<SaveRecord, T>) {
      return Write(value);
    } else if constexpr (requires { value.WriteRecords(); }) {
      return value.WriteRecords();
    } else if constexpr (requires { typename T::mapped_type; }) {
      auto object = Json::object();
      for (auto& [key, item] : value) object[KeyText(key)] = Written(item);
      return object;
    } else if constexpr (std::is_enum_v<T>) {
      return static_cast<int>(value);
    } else if constexpr (std::is_arithmetic_v<T> || std::is_convertible_v<const T&, std::string>) {
      return value;
    } else {
      auto list = Json::array();
      for (auto& item : value) list.push_back(Written(item));
      return list;
    }
  }

  static void ReadValue(const Json& stored, BigNumber& value);
  static void ReadValue(const Json& stored, DateTime& value);
  static void ReadValue(const Json& stored, ToMinute& value);
  template <class T>
  static void ReadValue(const Json& stored, std::shared_ptr<T>& record) {
    record = std::make_shared<T>();
    Read(*record, stored);
  }
  template <class T>
  static void ReadValue(const Json& stored, T& value) {
    if constexpr (std::is_base_of_v<SaveRecord, T>) {
      Read(value, stored);
    } else if constexpr (requires { value.ReadRecords(stored); }) {
      value.ReadRecords(stored);
    } else if constexpr (requires { typename T::mapped_type; }) {
      if (!stored.is_object()) ThrowUnfit(stored, "a dictionary");
      value.clear();
      for (auto& [text, item] : stored.items()) {
        typename T::key_type key{};
        ReadValue(Json(text), key);
        ReadValue(item, value[key]);
      }
    } else if constexpr (std::is_enum_v<T>) {
      value = static_cast<T>(ReadWhole(stored, INT_MIN, INT_MAX));
    } else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
      ValueForm<T>::Read(stored, value);
    } else {
      value.clear();
      for (auto& item : AsList(stored)) {
        typename T::value_type read{};
        ReadValue(item, read);
        value.insert(value.end(), std::move(read));
      }
    }
  }

  static std::string KeyText(const std::string& key) { return key; }
  static std::string KeyText(int key) { return std::to_string(key); }
  template <class E>
    requires std::is_enum_v<E>
  static std::string KeyText(E key) {
    return std::to_string(static_cast<int>(key));
  }

  Json* _written = nullptr;
  const Json* _stored = nullptr;
};
