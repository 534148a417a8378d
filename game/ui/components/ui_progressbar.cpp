#include "game/ui/components/ui_progressbar.h"

FIELDS(UIProgressbar, TweenDuration, FillMinWidth, AdditionalFillMin, AdditionalFillMax, UpdateProgress)

void UIProgressbar::UpdateProgress(float progress) {
  float goal = std::clamp(progress, 0.f, 1.f);
  _way.Stop();
  Show(goal == 0 ? 0 : _progress);
  if (goal != _progress) _way = Animate(_progress, goal, TweenDuration, [this](float reached) { Show(reached); });
}

void UIProgressbar::Show(float progress) {
  _progress = progress;
  auto fill = [this](const char* child, float part) {
    auto object = Object().Find(child);
    auto image = object ? object->Get<Image>() : nullptr;
    if (!image) return;
    float width = object->Get<Panel>()->Extent().x, least = width > 0 ? std::min(1.f, FillMinWidth / width) : 0;
    image->Fill = part > 0 ? least + part * (1 - least) : 0;
  };
  fill("Fill", progress);
  float stretch = AdditionalFillMax - AdditionalFillMin, beyond = progress - AdditionalFillMin;
  fill("AdditionalFill", stretch > 0 ? std::clamp(beyond / stretch, 0.f, 1.f) : beyond > 0);
}
