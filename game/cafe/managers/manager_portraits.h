#pragma once

// The round picture of a manager, taken from its model when it is first asked for. None without a model of its own.
Picture PortraitOfManager(int managerIndex);
Task<> TakeAllPortraits();  // one a frame

// Shows a manager whom the layout names: <image><ManagerFace index="13000"/></image>.
class ManagerFace : public Component {
 public:
  int Index = 0;
  void Started() override;
};
