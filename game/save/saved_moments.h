#pragma once

namespace SavedMoments {

// For a clock that ran ahead and was put right: nothing that the save tells of has happened after `now`.
void BringBackTo(DateTime now);

}  // namespace SavedMoments
