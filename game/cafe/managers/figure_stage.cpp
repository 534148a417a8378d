/*
 * Puts one figure on the turntable and keeps it fitted into an element of a window. Present swaps
 * the figure; each frame, a FigurePlace with no higher window above it moves the stage before the
 * gacha camera, so that the figure seems to stand in its element. Places enlist in a shared list
 * while they are enabled, and compare their windows through it.
 */
#include "game/cafe/managers/figure_stage.h"

#include "game/app/assets/reference_containers.h"
#include "game/cafe/camera_manager.h"
#include "game/cafe/looks/skin_controller.h"
#include "game/data/data_container.h"

FIELDS(FigurePlace)
FIELDS(ManagerActs, UniqueAct, UniqueActUI)

namespace {
constexpr float FigureHeight = 8;  // metres, with a hat

Static<std::vector<FigurePlace*>> s_places;

SceneObject& Turntable() {
  auto turntable = Scenes::FindObject("GachableObjectAnchor/Turntable");
  if (!turntable) throw std::runtime_error("there is no GachableObjectAnchor");
  return *turntable;
}
}  // namespace

// The loop ends when the turntable has no child left, so Destroy has to detach the old figure at
// once.
SceneObject& FigureStage::Present(const Template& model) {
  auto& turntable = Turntable();
  while (auto last = turntable.Child(0)) last->Destroy();
  auto& figure = model.Spawn(&turntable);
  figure.Layer = Names("Gacha");
  return figure;
}

void FigureStage::Spin(const Timeline& clip) {
  auto& feedback = *Turntable().Get<Feedback>();
  feedback.Clip = clip;
  feedback.Play();
}

void FigurePlace::Enabled() { s_places->push_back(this); }
void FigurePlace::Disabled() { std::erase(*s_places, this); }

int FigurePlace::WindowOrder() const {
  auto canvas = Object().GetAbove<Canvas>();
  return canvas ? canvas->Order : 0;
}

void FigurePlace::LateFrame() {
  if (std::ranges::any_of(*s_places, [this](auto other) { return other->WindowOrder() > WindowOrder(); })) return;
  auto area = Object().Get<Panel>()->Area();
  auto foot = Object().ToWorld({area.X + area.Width / 2, area.Y, 0});
  float pixels = Object().ToWorld({0, area.Y + area.Height, 0}).y - foot.y;
  auto camera = CameraManager::Instance()->GetCamera(CameraType::Gacha);
  if (!camera || pixels < 1) return;
  // The distance at which 8 metres fill the element's height. With a view of 90 degrees and an
  // element half as high as the screen, that is 8 * 2 / (2 * 1) = 8 metres.
  float distance = FigureHeight * Screen::Size().y / pixels / (2 * std::tan(glm::radians(camera->FieldOfView / 2)));
  camera->Order = WindowOrder() + 1;
  Turntable().Parent()->SetPosition(camera->ScreenToWorld({foot.x, foot.y, distance}));
}

void ManagerActs::PlayUITimeline(bool isLoop, double delay) {
  After(Seconds(delay), [=, this] {
    Object().Get<TimelinePlayer>()->Play(UniqueActUI, isLoop ? TimelineEnd::Loop : TimelineEnd::None);
  });
}

// A kind without a model returns before Present, so the last figure stays on the stage.
SceneObject* ObjectFactory::CreateInteriorObject(int skinIndex) {
  constexpr float scale = 0.7f;
  auto type = DataContainer::Instance()->SkinDict.at(skinIndex).Type;
  auto model = GameReferenceContainer::Instance().PrefabInteriorTypeDict.Get(EnumName(type));
  if (!model) return nullptr;
  auto& piece = FigureStage::Present(model);
  piece.Get<SkinController>()->Equip(skinIndex);
  piece.LocalScale = vec3(scale);
  // A floor lies flat, so it is tilted by 50 degrees and raised to show its surface.
  bool liesFlat = type == DataTable::SkinType::Floor;
  piece.LocalRotation = FromDegrees({liesFlat ? -50 : 0, 0, 0});
  piece.LocalPosition = {0, liesFlat ? 3 : 0, 0};
  return &piece;
}
