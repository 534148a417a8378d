#pragma once

// Keeps up to `capacity` idle objects for reuse. The caller of Get owns the object until Reclaim.
template <class T>
class ObjectPool {
 public:
  explicit ObjectPool(int capacity) : _capacity(capacity) {}
  virtual ~ObjectPool() = default;

  std::shared_ptr<T> Get() {  // the oldest idle one, else a new one
    std::shared_ptr<T> instance;
    if (_pool.empty()) {
      instance = std::make_shared<T>();
    } else {
      instance = std::move(_pool.front());
      _pool.pop_front();
    }
    OnGet(*instance);
    return instance;
  }

  void Reclaim(std::shared_ptr<T> instance) {
    if (!instance) throw std::invalid_argument("instance");
    if (std::ssize(_pool) == _capacity) {
      OnRelease(*instance);
      return;
    }
    if (std::ranges::find(_pool, instance) != _pool.end()) return;
    _pool.push_back(instance);
    OnReclaim(*instance);
  }

  void ReleaseAll() {
    for (auto& instance : std::exchange(_pool, {})) OnRelease(*instance);
  }

 protected:
  virtual void OnGet(T& instance) = 0;
  virtual void OnReclaim(T& instance) = 0;
  virtual void OnRelease(T& instance) = 0;  // the pool drops it

 private:
  std::deque<std::shared_ptr<T>> _pool;
  int _capacity;
};

// A pool of lists, dictionaries or queues. Reclaimed ones are cleared and keep their storage.
template <class Container>
class ContainerPool : public ObjectPool<Container> {
  using ObjectPool<Container>::ObjectPool;
  void OnGet(Container&) override {}
  void OnReclaim(Container& container) override { container.clear(); }
  void OnRelease(Container& container) override { container.clear(); }
};

template <class T>
using ListPool = ContainerPool<std::vector<T>>;
template <class TKey, class TValue>
using DictionaryPool = ContainerPool<OrderedMap<TKey, TValue>>;
template <class T>
using QueuePool = ContainerPool<std::deque<T>>;
