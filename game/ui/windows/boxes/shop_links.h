#pragma once

// The product that removes all ads, offered by popups of the focus mode. It must be unpacked before it works.
bool HasRemoveAdOffer();
void OpenRemoveAdOffer();
