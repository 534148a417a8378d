/*
 * Puts the windows of the photos feature, each with a way to open it, into the list that other
 * tests walk through. The fame given is that of the feed, and the prepare step may fill that feed.
 */
#include "game/save/models/photo_app_feed_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/windows/home/phone_app.h"
#include "game/ui/windows/photos/photo_app_new_feed_window_context.h"
#include "game/ui/windows/photos/photo_window_context.h"
#include "tests/fame_for.h"
#include "tests/ui/window_ways.h"

namespace {

void FillFeed(TestGame&, SaveSize size) {
  // A huge save gets six posts, with moods 0 to 5; for other sizes the condition fails at once.
  for (int mood = 0; size == SaveSize::Huge && mood < 6; mood++) Saved::PhotoFeed().AddFeed(Picture(8, 8), mood, {}, 0);
}

void WritePost(TestGame&) {
  PhoneApp::OpenWithPhone(AppType::PhotoApp);
  ContextOf<PhotoAppNewFeedWindowContext>()->SetPhotoTexture(Picture(8, 8));
  UINavigation::Push(WindowName::PhotoAppNewFeed, {.HidesBefore = true});
}

const WindowWays AllWays({
    .Feature = "photos",
    .Fame = FameFor(ContentType::PhotoAppFeed),
    .Prepare = FillFeed,
    .Windows =
        {
            {WindowName::Photo, [](TestGame&) { PhotoWindowContext::Open(PhotoEntryPoint::None); }},
            {WindowName::PhotoApp, [](TestGame&) { PhoneApp::OpenWithPhone(AppType::PhotoApp); }},
            {WindowName::PhotoAppNewFeed, WritePost},
            {WindowName::HallOfFamePromotion},
        },
});

}  // namespace
