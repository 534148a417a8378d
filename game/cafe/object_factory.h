#pragma once

class ManagerMouse;

// Spawns what comes and goes on the cafe floor.
namespace ObjectFactory {

inline ManagerMouse* CreateManagerMouse(int managerIndex, int equippedSeatIndex) { return nullptr; }

}  // namespace ObjectFactory
