#pragma once

// A manager that walks the floor.
class ManagerMouse : public Component {
 public:
  static ManagerMouse* GetManagerMouse(int managerIndex) { return nullptr; }  // none when it is not on the floor
};
