#pragma once

// The product that ends all ads, as popups of the focus mode offer it. Bought, it works only once it is unpacked.
bool HasRemoveAdOffer();
void OpenRemoveAdOffer();
