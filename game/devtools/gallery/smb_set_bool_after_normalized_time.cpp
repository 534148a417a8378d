/*
 * Draws a threshold whenever the animator enters the chosen state, and sets the parameter once in
 * the first frame that reaches it.
 */
#include "game/devtools/gallery/smb_set_bool_after_normalized_time.h"

FIELDS(SMB_SetBoolAfterNormalizedTime, State, ParameterName, BoolValue, RoundMaxTimeToInt, NormalizedTimeRandomRange)

void SMB_SetBoolAfterNormalizedTime::Created() {
  _animator = Object().Get<Animator>();
  if (_animator) Listen(_animator->OnState, &SMB_SetBoolAfterNormalizedTime::EnterState);
}

void SMB_SetBoolAfterNormalizedTime::EnterState(const std::string& state) {
  // Entering another state also cancels a threshold that is still pending.
  _threshold.reset();
  if (state != State) return;
  double threshold = Random::Real(NormalizedTimeRandomRange.x, NormalizedTimeRandomRange.y);
  // Rounding turns 1.6 into 2, and by default 2.5 into 2 as well, since halves go to the even
  // number.
  _threshold = RoundMaxTimeToInt ? std::nearbyint(threshold) : threshold;
}

void SMB_SetBoolAfterNormalizedTime::Frame() {
  if (!_threshold || !_animator || _animator->Passes() < *_threshold) return;
  _threshold.reset();
  _animator->Set(ParameterName, BoolValue);
}
