#pragma once

// Removes its object when a layout or timeline calls it: <call at="0.35" method="Despawn"/>. Objects from the asset
// store are returned to it. The classes below remove their objects automatically:
class PoolDespawn : public Component {
 public:
  void Despawn();
};

// After a while.
class SelfDestruct : public PoolDespawn {
 public:
  float Lifetime = 2;  // seconds

  void Release() { Despawn(); }
  void Started() override;
};

// When the particles on it have stopped.
class ParticleSelfCleanup : public PoolDespawn {
 public:
  void Created() override;
};

// Returns its object to the asset store, however it is destroyed.
class SelfCleanup : public Component {
 public:
  void Destroyed() override;
};
