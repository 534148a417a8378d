#pragma once

#include "game/foundation/red_dot_controller.h"

// Hands the status of its source to the layout, when it appears and when the source announces a change.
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
    After(NextFrame(), [this] { RefreshStatus(); });  // until then the owner of a cell sets the parameter
  }
  void Disabled() override {
    if (_source) StopListening(_source->OnStatusRefreshed);
  }

 protected:
  virtual void ApplyStatus(T status) { OnApplyStatus.Raise(status); }

 private:
  Ref<RedDotSO<T>> _source;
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
