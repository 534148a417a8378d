#pragma once

class SkinWindowContext : public Context {
 public:
  static void RefreshSkinCells() {}  // if the window is open
};
