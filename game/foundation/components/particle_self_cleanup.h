#pragma once

// Destroys its object when the particles on it have stopped.
class ParticleSelfCleanup : public Component {
 public:
  void Created() override;
};
