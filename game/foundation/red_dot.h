#pragma once

#include "game/foundation/red_dot_controller.h"

// Hands the status of its source to the layout: when it appears, when it is bound to another item, and when the source
// announces a change.
template <class T>
class RedDotView : public Component {
 public:
  std::string Source;  // the class of a RedDotSO<T>
  int Parameter = 0;   // of an item; 0 asks for none
  Event<T> OnApplyStatus;

  void RefreshStatus() {
    if (_source) ApplyStatus(_source->GetStatus(Parameter ? std::optional(Parameter) : std::nullopt));
  }

  void Enabled() override {
    _source = dynamic_cast<RedDotSO<T>*>(RedDotController::Instance()->Find(Source));
    if (!_source) return;
    Listen(_source->OnStatusRefreshed, &RedDotView::RefreshStatus);
    RefreshSoon();  // until then the owner of a cell sets the parameter
  }
  void Changed() override {
    if (_source) RefreshSoon();
  }
  void Disabled() override {
    if (_source) StopListening(_source->OnStatusRefreshed);
    _source = nullptr;
  }

 protected:
  virtual void ApplyStatus(T status) { OnApplyStatus.Raise(status); }

 private:
  void RefreshSoon() {
    if (!_soon) _soon = After(NextFrame(), [this] { RefreshStatus(); });
  }
  Ref<RedDotSO<T>> _source;  // while it can be seen
  Routine _soon;
};

// Shows and hides the dot of a button.
class RedDot : public RedDotView<bool> {
 public:
  Ref<SceneObject> Dot;
  bool IsIgnoreWatchedStatus = true;  // else a dot that was seen stays away until its status was false once

  void Disabled() override;

 protected:
  void ApplyStatus(bool status) override;

 private:
  bool _isDotWatched = false, _isDotActivated = false;
};

class RedDot_String : public RedDotView<std::string> {};
