#pragma once

namespace engine {

// Gives its object, and all objects below it, their view-model. `context="Name"` in a file makes one of that class,
// `context="{Cost}"` binds one that belongs to the view-model above.
struct ContextHolder : Component {
  const std::shared_ptr<Context>& Get() const { return _context; }
  void Set(std::shared_ptr<Context> context);
  Event<> OnChanged;

 private:
  std::shared_ptr<Context> _context;
};

}  // namespace engine
