#pragma once

// Takes the colour out of all pictures and texts below it: <GrayScaler isGray="{IsLocked}"/>.
class GrayScaler : public Component {
 public:
  bool IsGray = false;
  void Changed() override;
};
