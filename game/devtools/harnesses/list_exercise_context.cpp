#include "game/devtools/harnesses/list_exercise_context.h"

FIELDS(ItemCellTestContext, ItemCount, ItemTexture, ItemBackgroundColor, RotateTrigger, ChangeBackgroundColor)
FIELDS(ListExerciseContext, IsScrollViewActive, IsButtonCActive, IsButtonDActive, ItemCells, ToggleScrollView, AddItem,
       RemoveItem, RotateItem)
FIELDS(CellRotator, CellTransform, RotationSpeed, RotateObject)

namespace {

// Of any hue, saturation and value.
Rgba RandomColor() {
  auto hue = static_cast<float>(Random::Real());
  auto saturation = static_cast<float>(Random::Real());
  auto value = static_cast<float>(Random::Real());
  auto pure = glm::clamp(glm::abs(glm::fract(hue + vec3(3, 2, 1) / 3.f) * 6.f - 3.f) - 1.f, 0.f, 1.f);
  auto color = glm::mix(vec3(1), pure, saturation) * value;
  return {color.r, color.g, color.b, 1};
}

Picture Filled(int size, Rgba color) {
  std::string pixels;
  for (int i = 0; i < size * size; i++)
    for (float part : {color.R, color.G, color.B, color.A}) pixels += static_cast<char>(std::lround(part * 255));
  return {size, size, pixels};
}

}  // namespace

// ---- a cell

void ItemCellTestContext::Initialize() {
  constexpr int size = 32;
  ItemTexture.Set(Filled(size, RandomColor()));
}

void ItemCellTestContext::Dispose() {
  ItemTexture.Set({});
  Context::Dispose();
}

void ItemCellTestContext::ChangeBackgroundColor() { ItemBackgroundColor.Set(RandomColor()); }

// ---- the list

void ListExerciseContext::ToggleScrollView() {
  IsScrollViewActive.Set(!IsScrollViewActive.Get());
  UpdateButtonD();
}

void ListExerciseContext::AddItem() {
  auto cell = Make<ItemCellTestContext>();
  cell->ItemCount.Set(ItemCells.Count() + 1);
  ItemCells.Add(cell);
  UpdateButtonD();
}

void ListExerciseContext::RemoveItem() {
  if (int last = ItemCells.Count() - 1; last >= 0) {
    ItemCells[last]->Dispose();
    ItemCells.RemoveAt(last);
  }
  UpdateButtonD();
}

void ListExerciseContext::RotateItem() {
  if (ItemCells.Count() > 0) ItemCells[0]->RotateTrigger.Raise();
}

void ListExerciseContext::UpdateButtonD() { IsButtonDActive.Set(IsScrollViewActive.Get() && ItemCells.Count() > 0); }

// ---- a turn

void CellRotator::RotateObject() {
  if (!std::exchange(_isRotating, true)) _rotationAmount = 0;
}

void CellRotator::Frame() {
  constexpr float fullTurn = 360;
  if (!_isRotating) return;
  float angle = RotationSpeed * Clock::Delta();
  auto& rotation = CellTransform->LocalRotation;
  rotation *= FromDegrees({0, 0, angle});
  _rotationAmount += angle;
  if (_rotationAmount < fullTurn) return;
  _isRotating = false;
  _rotationAmount = 0;
  rotation = FromDegrees(ToDegrees(rotation) * vec3(1, 1, 0));
}
