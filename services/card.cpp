/*
 * Asks the player a question on a card built in code, with a title, a text and a column of
 * buttons. The answer is the index of the pressed button, or -1 if the time runs out first. Either
 * way the same closure gives the answer and then removes the card.
 */
#include "services/card.h"

#include "engine/canvas/question.h"

namespace engine::Card {
namespace {

constexpr Rgba Night{0.17f, 0.15f, 0.28f, 1}, Paper{1, 0.96f, 0.89f, 1}, Teal{0.18f, 0.60f, 0.58f, 1};

SceneObject& AddElement(SceneObject& parent, const std::string& name, vec2 size, vec2 offset) {
  auto& element = SceneObject::Create(name, &parent);
  auto& panel = element.Add<Panel>();
  panel.Anchor = vec4(0.5f);
  panel.Size = size;
  panel.Offset = offset;
  return element;
}

void AddText(SceneObject& parent, const std::string& text, vec2 size, vec2 offset, float fontSize, Rgba color) {
  auto& label = AddElement(parent, "Text", size, offset).Add<Label>();
  label.Text = Translated(text);
  label.FontSize = fontSize;
  label.Color = color;
}

}  // namespace

std::string Translated(const std::string& words) {
  auto term = "Card/" + words;
  // Words without a term are shown as they are, so callers can pass plain English.
  return Localization::Find(term) ? Localization::Text(term) : words;
}

Answer<int> Ask(const std::string& title, const std::string& text, const std::vector<std::string>& buttons,
                double seconds) {
  constexpr float width = 800, buttonHeight = 128, margin = 48;
  Answer<int> answer;
  answer.GiveOnWait([] { return -1; });

  auto& card = SceneObject::Create("Card");
  card.Keep();
  card.Add<Canvas>().Order = 10'000;  // over every window
  card.Add<Question>();
  Ref<SceneObject> self(&card);
  auto close = [=](int button) {
    answer.Give(button);
    // The reference is checked because the card may already be gone when this runs.
    if (self) self->Destroy();
  };

  card.Add<Panel>();
  card.Add<Image>().Color = {Night.R, Night.G, Night.B, 0.7f};
  // Each button adds its height and half a margin: two of them make 420 + 2 * 152 = 724.
  float height = 420 + (buttonHeight + margin / 2) * static_cast<float>(buttons.size());
  auto& paper = AddElement(card, "Paper", {width, height}, {0, 0});
  paper.Add<Image>().Color = Paper;
  AddText(paper, title, {width - 2 * margin, 80}, {0, height / 2 - margin - 40}, 52, Night);
  AddText(paper, text, {width - 2 * margin, 200}, {0, height / 2 - margin - 200}, 42, Night);
  for (size_t i = 0; i < buttons.size(); i++) {
    // Offsets count from the centre of the paper and the last button sits lowest: with two
    // buttons, the first is at -98 and the second at -250.
    float y = -height / 2 + margin + buttonHeight / 2 +
              static_cast<float>(buttons.size() - 1 - i) * (buttonHeight + margin / 2);
    auto& button = AddElement(paper, buttons[i], {width - 2 * margin, buttonHeight}, {0, y});
    button.Add<Image>().Color = Teal;
    card.Add<Touchable>().Listen(button.Add<Button>().OnClick, [=] { close(static_cast<int>(i)); });
    AddText(button, buttons[i], {width - 4 * margin, 80}, {0, 0}, 48, Paper);
  }
  // With zero seconds no timer is started.
  if (seconds > 0) card.Add<Touchable>().After(RealSeconds(seconds), [=] { close(-1); });
  return answer;
}

}  // namespace engine::Card
