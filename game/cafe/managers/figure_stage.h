#pragma once

// Windows show one live figure at a time, a manager or a piece of interior: it stands on a turntable far from the cafe,
// before the gacha camera.
namespace FigureStage {
SceneObject& Present(const Template& model);  // in the place of the last one
void Spin(const Timeline& clip);
}  // namespace FigureStage

// Lets the figure stand in its element of a window, as high as that is, and below the windows that lie over it.
class FigurePlace : public Component {
 public:
  void Enabled() override;
  void Disabled() override;
  void LateFrame() override;

 private:
  int WindowOrder() const;
};

// The shows of a manager. It stands on the root of its model.
class ManagerActs : public Component {
 public:
  Timeline UniqueAct;    // on the floor, when it uses its skill
  Timeline UniqueActUI;  // in windows

  void PlayUITimeline(bool isLoop, double delay);
};

// These stand on the figure stage.
namespace ObjectFactory {
SceneObject& CreateManagerMouseObject(int managerIndex, bool isTimelineLoop, double timelineDelay);
SceneObject* CreateInteriorObject(int skinIndex);  // none for a kind without a model
}  // namespace ObjectFactory
