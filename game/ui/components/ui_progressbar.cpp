/*
 * Glides a bar from the progress now shown to a new goal. UpdateProgress starts a tween whose
 * steps call Show, which keeps the value in _progress and sizes both images. A new goal in the
 * middle of a glide therefore continues from where the bar stands.
 */
#include "game/ui/components/ui_progressbar.h"

FIELDS(UIProgressbar, TweenDuration, FillMinWidth, StartOffsetInUnit, AdditionalFillMin, AdditionalFillMax,
       UpdateProgress)

// Any progress above 0 is at least `leastUnits` long.
static void Fill(SceneObject* bar, float part, float leastUnits) {
  auto image = bar ? bar->Get<Image>() : nullptr;
  if (!image) return;
  float width = bar->Get<Panel>()->Extent().x;
  float least = width > 0 ? std::min(1.f, leastUnits / width) : 0;
  // With a width of 200 and 10 least units, least is 0.05, so half the progress fills 0.05 + 0.5 *
  // 0.95 = 0.525. Zero stays empty.
  image->Fill = part > 0 ? least + part * (1 - least) : 0;
}

void UIProgressbar::UpdateProgress(float progress) {
  float goal = std::clamp(progress, 0.f, 1.f);
  _way.Stop();
  // A goal of 0 empties the bar at once; _progress is then 0 as well, so no tween starts.
  Show(goal == 0 ? 0 : _progress);
  if (goal != _progress) _way = Animate(_progress, goal, TweenDuration, [this](float reached) { Show(reached); });
}

void UIProgressbar::Show(float progress) {
  _progress = progress;
  Fill(Object().Find("Fill"), progress, FillMinWidth + StartOffsetInUnit);
  float stretch = AdditionalFillMax - AdditionalFillMin;
  float beyond = progress - AdditionalFillMin;
  // With thresholds 0.9 and 1, a progress of 0.95 fills half. If they are equal, the bar jumps
  // from empty to full once the progress is beyond them.
  Fill(Object().Find("AdditionalFill"), stretch > 0 ? std::clamp(beyond / stretch, 0.f, 1.f) : beyond > 0,
       FillMinWidth);
}
