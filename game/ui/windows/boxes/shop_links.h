#pragma once

// The ways from the boxes into the shop.
void OpenShopStorage();
void OpenRemoveAdOffer();  // from a popup of the focus mode
