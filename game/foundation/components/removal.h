#pragma once

// Removes its object when a layout or timeline says so: <call at="0.35" method="Despawn"/>. What the asset store made
// goes back to it. Those below do so by themselves.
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

// Gives its object back to the asset store, however it is destroyed.
class SelfCleanup : public Component {
 public:
  void Destroyed() override;
};
