#pragma once

#include "engine/binding/binding_plan.h"

namespace engine {

class Binding;

// Makes the attributes of its object follow view-models, and its events call them. Object files add two of these: one
// before the other components, so that these have their values when they are created, and one after them, for
// attributes that call methods.
class Binder : public Component {
 public:
  Binder(std::shared_ptr<const BindingPlans> plans, bool isLast);
  ~Binder() override;
  void Begin();  // once all objects exist, parents first

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  bool FindHolders();  // returns whether they have changed
  void Link();
  void Relink();
  void LinkBindings(bool isAlways);
  void Run(const CommandPlan& plan, const void* value);

  std::shared_ptr<const BindingPlans> _plans;
  bool _isLast, _isLinked = false;
  std::vector<std::unique_ptr<Binding>> _bindings;
  Ref<ContextHolder> _holder, _holderAbove;
};

}  // namespace engine
