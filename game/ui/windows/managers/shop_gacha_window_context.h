#pragma once

// Where managers are drawn.
class ShopGachaWindowContext : public Context {
 public:
  static void OfferFreeDraw() {}  // the next one is a present
};
