#pragma once

#include "services/analytics.h"

// What the attribution service hears of, each once the player gets there.
ENUM(AttributionEvent, SESSION_START, REGISTER, LOGIN, LOADING_START, LOADING_PROCESS_DATA, LOADING_LOAD_ASSET,
     LOADING_LOAD_SCENE, LOADING_COMPLETE, INTRO_START, INTRO_COMPLETE, TITLE_REVEAL, TITLE_COMPLETE, FIRST_PURCHASE,
     PURCHASE, IAA_CLICK, IAA_COMPLETE, IAA_COUNT)

namespace AttributionManager {

void TrackEvent(AttributionEvent event, const Json& data = Json::object());
void TrackAdRevenue(const Json& impression);
void TrackEvent_IAAComplete();          // an ad was watched; the third of a day counts on its own
void TrackEvent_Quest(int questIndex);  // of a collected main quest; only some are followed
void ForgetDevice();                    // the player has withdrawn

// The phone's question whether the device may be followed across apps.
Answer<> RequestATT();
ATTAuthorizationStatus GetAppTrackingAuthorizationStatus();

}  // namespace AttributionManager
