#pragma once

namespace SavedMoments {

// For a clock that was wrong. Nothing that the save tells of has happened after `now`; and what was paid before a visit
// whose clock was behind, such as a month of gems, counts from its own day again.
void FitTo(DateTime now);

// Of a time that was paid, such as a barista's, or a product's month: should the clock have run ahead, it goes on.
void NoteEnd(const std::string& paid, DateTime end);

}  // namespace SavedMoments
