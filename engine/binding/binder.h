#pragma once

#include "engine/binding/binding_plan.h"

namespace engine {

class Binding;

// Makes the attributes of its object follow view-models, and its events call them. Object files add it: one before the
// other components, which so have their values when they are created, and one after them for what calls methods.
class Binder : public Component {
 public:
  Binder(std::shared_ptr<const BindingPlans> plans, bool isLast);
  ~Binder() override;
  void Begin();  // when all objects stand, parents first

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  bool FindHolders();  // whether they are others than before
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
