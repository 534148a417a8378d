#pragma once

// Corrects the save if the device's clock is or was wrong: see `ClockHistory`.
namespace SavedMoments {

// After a leap of the clock, moves all saved moments along, and continues paid times that a wrong clock had ended.
void FitTo(DateTime now);

// Notes the end of a paid time, such as a barista's, or a product's month.
void NoteEnd(const std::string& paid, DateTime begin, DateTime end, int daysPaid = 0);

}  // namespace SavedMoments
