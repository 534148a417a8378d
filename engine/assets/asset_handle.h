#pragma once

namespace engine {

// The data that all copies of a handle share. It is freed with the last copy.
struct AssetData {
  std::string Address;  // such as Logo/10001
  virtual ~AssetData() = default;
};

// Base of the small handles for assets. If the asset was not found, the handle is empty.
template <class D>
class AssetHandle {
 public:
  AssetHandle() = default;
  explicit AssetHandle(std::shared_ptr<D> data) : _data(std::move(data)), _asset(_data.get()) {}
  explicit operator bool() const { return _data != nullptr; }
  std::string Address() const { return _asset ? _asset->Address : ""; }
  std::string Name() const {  // the part after the last slash
    auto address = Address();
    return address.substr(address.rfind('/') + 1);
  }
  void SetAddress(const std::string& address) {  // for the asset store
    if (_asset) _asset->Address = address;
  }
  const std::shared_ptr<D>& Data() const { return _data; }
  bool operator==(const AssetHandle&) const = default;

 protected:
  std::shared_ptr<D> _data;

 private:
  // The data, for code that knows only the handle's type; none for assets made by the game itself.
  AssetData* _asset = nullptr;
};

struct TextFileData : AssetData {
  std::string Text;
};
struct TextFile : AssetHandle<TextFileData> {
  using AssetHandle::AssetHandle;
  const std::string& Text() const;
};

}  // namespace engine
