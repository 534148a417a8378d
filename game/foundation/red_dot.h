#pragma once

#include "game/foundation/red_dot_controller.h"

// Passes the status of its source to the layout: when it appears, when it is bound to another item, and when the source
// reports a change.
template <class T>
class RedDotView : public Component {
 public:
  std::string Source;  // the class of a RedDotSO<T>
  int Parameter = 0;   // of an item; 0 for all items
  Event<T> OnApplyStatus;

  void RefreshStatus() {
    if (_source) ApplyStatus(_source->GetStatus(Parameter ? std::optional(Parameter) : std::nullopt));
  }

  void Enabled() override {
    _source = dynamic_cast<RedDotSO<T>*>(RedDotController::Instance()->Find(Source));
    if (!_source) return;
    Listen(_source->OnStatusRefreshed, &RedDotView::RefreshStatus);
    RefreshSoon();  // only then has the owner of a cell set the parameter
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
  Ref<RedDotSO<T>> _source;  // only while it is visible
  Routine _soon;
};

// Shows and hides the dot of a button.
class RedDot : public RedDotView<bool> {
 public:
  Ref<SceneObject> Dot;
  bool IsIgnoreWatchedStatus = true;  // if false, a dot that was seen stays hidden until its status was false

  void Disabled() override;

 protected:
  void ApplyStatus(bool status) override;

 private:
  bool _isDotWatched = false, _isDotActivated = false;
};

class RedDot_String : public RedDotView<std::string> {};
