/*
 * Measures from the moment the question was last enabled or given another text; both checks
 * compare real time with it.
 */
#include "engine/canvas/question.h"

namespace engine {

FIELDS(Question, Text)

bool Question::CanBeAnswered(double tapsBegan) const {
  return tapsBegan > _since && Clock::RealTime() - _since >= ReadingSeconds;
}

void Question::Enabled() { _since = Clock::RealTime(); }

void Question::Changed() {
  if (std::exchange(_asked, Text) != Text) _since = Clock::RealTime();
}

}  // namespace engine
