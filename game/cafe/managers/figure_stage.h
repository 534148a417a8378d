#pragma once

// Windows show one live figure at a time, a manager or a piece of interior: it stands on a turntable far from the cafe,
// in front of the gacha camera.
namespace FigureStage {
SceneObject& Present(const Template& model);  // replaces the last one
void Spin(const Timeline& clip);
}  // namespace FigureStage

// Shows the figure in this element of a window, at the element's height, and below any windows on top.
class FigurePlace : public Component {
 public:
  void Enabled() override;
  void Disabled() override;
  void LateFrame() override;

 private:
  int WindowOrder() const;
};

// The performances of a manager. The component belongs on the root of its model.
class ManagerActs : public Component {
 public:
  Timeline UniqueAct;    // on the floor, when it uses its skill
  Timeline UniqueActUI;  // in windows

  void PlayUITimeline(bool isLoop, double delay);
};

// These place their object on the figure stage.
namespace ObjectFactory {
SceneObject& CreateManagerMouseObject(int managerIndex, bool isTimelineLoop, double timelineDelay);
SceneObject* CreateInteriorObject(int skinIndex);  // null for a kind without a model
}  // namespace ObjectFactory
