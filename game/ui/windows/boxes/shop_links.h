#pragma once

// The ways from the boxes into the shop.
bool IsOfferedInShop(int shopIndex);  // on sale, and not sold out
void OpenShopStorage();
void OpenRemoveAdOffer();  // from a popup of the focus mode
