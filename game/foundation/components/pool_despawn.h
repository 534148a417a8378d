#pragma once

// Lets layouts and timelines remove the object.
class PoolDespawn : public Component {
 public:
  void Despawn() { Object().Destroy(); }
};
