#pragma once

void OpenRemoveAdOffer();  // from a popup of the focus mode
