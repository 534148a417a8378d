#pragma once

// Things that a player does. Each is reported once, where it happens. Each scorekeeper has a table of those it counts.
ENUM(Deed,
     // the floor
     BuildTower, LevelUpTower, ResetTower, HireWorker, GainWorker, WakeWorker, TeaseWorker, GainFame, GainMouseCoins,
     // coffee and sales
     CookOrder, BrewDripCoffee, SellDripCoffee, SellProduct, SellFromShowcase, FillShowcase, UpgradeRecipe,
     // boxes
     EmptyTipBox, EmptyCheeseBox, EmptyDutchTower,
     // beans
     RoastBeans, GainBeanCard, PackBeans,
     // managers and draws
     GainManagerCard, LevelUpManager, PlaceManager, PlayWithManager, DirectManager, Draw, DrawManager, BuyManagerDraws,
     BuyInteriorDraws,
     // photos
     TakePhoto, GetPhotoReward, SharePhoto, PostPhoto, LikePhoto,
     // cats
     LikeCatPost, WatchCatStory, DeliverSpecialOrder,
     // the rest
     DropBy, SignIn, OpenCafe, OpenSignboard, TakeFreeGems, TakeFreePresent, ClearSuddenQuest)

// The subject says "which one", for deeds where this matters: the cafe for OpenCafe, the manager for DrawManager, and
// the level for LevelUpManager.
void Tell(Deed deed, int amount = 1, int subject = 0);

// The features that count deeds, in the order in which they are notified.
enum class Scorekeeper { Masteries, Pass, Trophies, Seasons, MainQuests, FirstDays };

struct DeedDone {
  int Amount, Subject;
};

// Which deeds a scorekeeper counts, and as what.
template <class What>
using DeedTable = std::vector<std::pair<Deed, What>>;

// Notifies a scorekeeper of the deeds in its table. Define it in the scorekeeper's source file, outside functions.
class CountsDeeds {
 public:
  template <class What>
  CountsDeeds(Scorekeeper scorekeeper, const DeedTable<What>& table, void (*count)(What, const DeedDone&)) {
    Listen(scorekeeper, [&table, count](Deed deed, const DeedDone& done) {
      for (auto& [counted, what] : table)
        if (counted == deed) count(what, done);
    });
  }

 private:
  static void Listen(Scorekeeper scorekeeper, std::function<void(Deed, const DeedDone&)> hear);
};
