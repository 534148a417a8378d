#pragma once

// For a device's clock that is wrong, or was: see `ClockHistory`.
namespace SavedMoments {

// Where the clock has leapt, all that the save tells of moves along, and paid times that a wrong clock had ended go on.
void FitTo(DateTime now);

// Of a time that was paid, such as a barista's, or a product's month.
void NoteEnd(const std::string& paid, DateTime begin, DateTime end);

}  // namespace SavedMoments
