#pragma once

// What a player does. It is told once, where it is done; each scorekeeper has a table of the deeds that it counts.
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

// The subject is for deeds of which somebody asks "which one": OpenCafe tells the cafe, DrawManager the manager, and
// LevelUpManager the level.
void Tell(Deed deed, int amount = 1, int subject = 0);

// Who counts deeds, in the order in which they hear of one.
enum class Scorekeeper { Masteries, Pass, Trophies, Seasons, MainQuests, FirstDays };

struct DeedDone {
  int Amount, Subject;
};

// Which deeds a scorekeeper counts, and as what.
template <class What>
using DeedTable = std::vector<std::pair<Deed, What>>;

// Lets a scorekeeper hear of the deeds of its table. Stands in its source, outside functions.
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
