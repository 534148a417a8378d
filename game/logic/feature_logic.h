#pragma once

// Base of the feature services. GameLogic makes them when the save is loaded and ends them at the soft restart.
class FeatureLogic : public Listener {
 public:
  virtual ~FeatureLogic() = default;
};
