#pragma once

#include "services/analytics.h"

// Events for the attribution service, each sent when the player gets there.
ENUM(AttributionEvent, SESSION_START, REGISTER, LOGIN, LOADING_START, LOADING_PROCESS_DATA, LOADING_LOAD_ASSET,
     LOADING_LOAD_SCENE, LOADING_COMPLETE, INTRO_START, INTRO_COMPLETE, TITLE_REVEAL, TITLE_COMPLETE, FIRST_PURCHASE,
     PURCHASE, IAA_CLICK, IAA_COMPLETE, IAA_COUNT)

namespace AttributionManager {

void TrackEvent(AttributionEvent event, const Json& data = Json::object());
void TrackAdRevenue(const Json& impression);
void TrackEvent_IAAComplete();          // an ad was watched; the third of each day is also an event of its own
void TrackEvent_Quest(int questIndex);  // of a collected main quest; only some are reported
void ForgetDevice();                    // the player has deleted the account

// Asks whether the game may track the device across apps.
Answer<> RequestATT();
ATTAuthorizationStatus GetAppTrackingAuthorizationStatus();

}  // namespace AttributionManager
