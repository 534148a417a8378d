#pragma once

#include "game/data/items/app.h"
#include "game/data/items/content.h"
#include "game/foundation/announced.h"
#include "game/ui/asset_context.h"

// Where a part of the home screen is. The buttons of a place line up, and shrink when it gets crowded.
//   Left:     the left edge, above the phone: rewards to collect, and places to go to
//   RightTop: the right edge, below the counters: shop, pass, quests
//   Right:    the right edge, above the world map: buttons for apps, which the player can fold away
//   Top:      a row below the main quest: offers and seasons, which come and go
//   Free:     wherever its own anchor says
ENUM(HomePlace, Left, RightTop, Right, Top, Free)

// ANNOUNCE(HomePart{.Layout = "world_button", .Place = HomePlace::Free, .Content = ContentType::WorldMap});
struct HomePart {
  std::string Layout;  // a template whose root names HomePartContext or a class that derives from it
  HomePlace Place;
  int Order = 0;                       // from the top, or from the left
  std::optional<ContentType> Content;  // that sets IsUnlocked; none: it is set from the start
};

// The view-model of a part of the home screen. A button that only opens an app needs no more than this class.
class HomePartContext : public AssetContext {
 public:
  Property<bool> IsUnlocked;

  static std::shared_ptr<HomePartContext> Create(const HomePart& part);
  static std::vector<std::shared_ptr<HomePartContext>> All();  // none while there is no home screen
  const HomePart& Part() const { return *_part; }
  void Initialize() override;

  void OpenApp(AppType app);                     // for layouts: click="OpenApp(Staffing)"
  virtual bool CloseDetails() { return false; }  // for the back key; false: none were open

 protected:
  virtual void Refresh() {}  // when the home screen shows, at each focus, and when the part unlocks
  void OnAssetChanged(ChangeEventType, const std::any&) override {}  // only while the home screen shows
  void OnFocus() override { Refresh(); }

 private:
  void RefreshAsset() override { Refresh(); }
  void OnContentUnlocked(ContentType content);
  const HomePart* _part = nullptr;
};

// A part by its class. None while there is no home screen.
template <class T>
std::shared_ptr<T> HomePartOf() {
  for (auto& part : HomePartContext::All())
    if (auto found = std::dynamic_pointer_cast<T>(part)) return found;
  return nullptr;
}
