#pragma once

namespace SavedMoments {

// For a clock that was wrong. Nothing that the save tells of has happened after `now`; and what was paid before a visit
// whose clock was behind, such as a month of gems, counts from its own day again.
void FitTo(DateTime now);

}  // namespace SavedMoments
