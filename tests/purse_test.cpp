/*
 * Goes through the windows of a feature button by button and checks the balances against the texts
 * on the screen. Press counts the purse, taps, answers whatever opens, and counts again: a loss
 * must match a number on the button or in the confirm window, a gain a number shown anywhere
 * before or after. TapOnAndOn instead taps one spot several times and watches gems and cash. The
 * window is opened afresh for each button, as a press may have led elsewhere, and the test
 * parameter is the name of the feature.
 */
#include <gtest/gtest.h>

#include "engine/canvas/fingers.h"

#include "game/save/models/seasonal_event_data_model.h"
#include "game/save/models/time_data_model.h"
#include "game/ui/context_around.h"
#include "game/ui/pass_track_context.h"
#include "game/ui/scroll_into_sight.h"
#include "game/ui/windows/system/receive_item_window_context.h"
#include "tests/errors_fail.h"
#include "tests/late_game.h"
#include "tests/on_screen.h"
#include "tests/ui/window_ways.h"
#include "tests/wealth.h"

// Windows must take and give exactly what they announce. A rich player opens all windows listed in
// tests/ui/window_ways.h, presses every button, confirms every question, and compares the money before and after.
namespace {

using Currency = std::pair<ItemType, int>;  // the number is the length of a ticket
using Purse = std::map<Currency, double>;

Purse CountPurse() {
  using enum ItemType;
  Purse purse;
  // Asking for 0 of a currency yields the held amount with its sign turned, hence the minus.
  for (auto type : {Cash, Gem, ManagerToken, AdPoint, BeanPackPoint, PrestigeToken, InteriorToken})
    purse[{type, 0}] = -Item::NeedItem({type, 0})->Amount;
  for (auto type : {RoasteryTicket, NormalGachaTicket, SpecialGachaTicket})
    purse[{type, 0}] = Item::GetRetainedAmount(type, 0);
  // Each length is a currency of its own, so swapping a ticket of 1 hour for one of 3 shows as a
  // loss and a gain.
  for (auto type : {CoinTicket, MouseCoinTicket})
    for (int hours : {1, 3, 6, 12}) purse[{type, hours}] = Item::GetRetainedAmount(type, hours);
  for (int minutes : {1, 10, 30, 60, 720})
    purse[{TimeSkipTicket, minutes}] = Item::GetRetainedAmount(TimeSkipTicket, minutes);
  for (auto& season : Saved::Seasons()->SeasonalEventModelDict)
    purse[{SeasonalTicket, season.EventIndex}] = season.SeasonalTicket;
  purse[{Coin, 0}] = SimulatedPlayer::Number(Saved::CurrentCafe()->Coin);
  purse[{MouseCoin, 0}] = SimulatedPlayer::Number(Saved::CurrentCafe()->MouseCoin);
  return purse;
}

std::string NameOf(Currency currency) { return fmt::format("{} #{}", EnumName(currency.first), currency.second); }

// The texts on the screen, and the numbers in them. "12a" stands for any amount from 12,000 to 13,000.
class Told {
 public:
  // Texts pile up over the calls and are never cleared, so a number stays valid after it has left
  // the screen.
  void Read(const std::string& text) {
    _texts += text + "\n";
    bool isInTag = false;
    for (size_t i = 0; i < text.size(); i++) {
      // Digits inside a tag, such as those of a size or colour, are markup and not amounts.
      if (text[i] == '<' || text[i] == '>') isInTag = text[i] == '<';
      if (isInTag || !isdigit(text[i])) continue;
      size_t end = std::min(text.find_first_not_of("0123456789", i), text.size());
      double number = std::stod(text.substr(i, end - i));
      size_t unitEnd = end;
      while (unitEnd < text.size() && islower(text[unitEnd])) unitEnd++;
      // At most two lowercase letters are looked up as a unit. For "12a" the exponent is 1, which
      // adds the range from 12 * 1000 to 13 * 1000 to the plain 12.
      int exponent = BigNumber::GetConvertedExponent(std::string_view(text).substr(end, std::min(unitEnd - end, 2ul)));
      _numbers.emplace_back(number, number);
      if (exponent > 0)
        _numbers.emplace_back(number * std::pow(1000, exponent), (number + 1) * std::pow(1000, exponent));
      // The loop goes on behind the number; otherwise "120" would also be read as 20 and as 0.
      i = end - 1;
    }
  }
  void ReadBelow(const SceneObject& object) {
    for (auto label : object.GetAll<Label>()) Read(label->Shown());
  }
  void ReadScreen() {
    for (auto canvas : std::vector(Canvas::All())) ReadBelow(canvas->Object());
  }

  bool Has(const std::string& words) const { return _texts.find(words) != std::string::npos; }
  // The leeway widens each range on both sides: "12a" with a leeway of 500 accepts 11,500 to
  // 13,500.
  bool Has(double amount, double leeway) const {
    return std::ranges::any_of(
        _numbers, [=](auto& range) { return range.first - leeway <= amount && amount <= range.second + leeway; });
  }

 private:
  std::string _texts;
  std::vector<std::pair<double, double>> _numbers;
};

class PurseTest : public testing::TestWithParam<std::string> {
 protected:
  const FeatureWindows& Feature() const {
    // The parameter has to be the name of a listed feature, as the result of the search is
    // dereferenced directly.
    return *std::ranges::find(WindowWays::All(), GetParam(), &FeatureWindows::Feature);
  }

  void BeginRich() {
    constexpr int allMedals = 10000;  // no more stories will start
    _game.Begin({.Fame = allMedals});
    for (auto type : {ItemType::Coin, ItemType::MouseCoin}) Item::AddItem({type, BigNumber(1, 4)});
    for (auto type : {ItemType::Cash, ItemType::Gem}) Item::AddItem({type, 90'000});
    if (Feature().Prepare) Feature().Prepare(_game, SaveSize::Beginner);
  }

  // Going back to the start first clears away what the last press left open. The window must be
  // there after the waits, since the pointer is dereferenced.
  UIWindow& Open(const WayToWindow& way) {
    Feature().GoToStart(_game);
    _game.RunSeconds(0.2, Frame);
    way.Open(_game);
    _game.RunSeconds(0.5, Frame);
    Saved::Times()->AddTimerPassedSecondsAll(SecondsOfReading);  // boxes that fill meanwhile must show it
    _game.RunSeconds(1.2, Frame);
    return *UIWindow::Get(way.Window);
  }

  // Presses only the first cells of each list.
  void PressAllButtons(const WayToWindow& way, const std::function<void(SceneObject&)>& press) {
    constexpr int cellsOfAList = 4;
    std::map<std::string, int> presses;
    // Cells of a list share a path. Of ten cells, the first four raise the count to 4 and are
    // pressed; the inner loop then skips the other six. The index survives the reopening, so the
    // buttons should come in the same order each time.
    for (size_t i = 0;; i++) {
      auto buttons = Open(way).Object().GetAll<Button>();
      while (i < buttons.size() && presses[Fingers::PathOf(buttons[i]->Object())]++ >= cellsOfAList) i++;
      if (i >= buttons.size()) return;
      auto& button = buttons[i]->Object();
      if (!Fingers::WhyNot(button).empty()) ScrollIntoSight(button);
      // Noted before the press, so that failures and logged errors during it name the right
      // button.
      _doing = Fingers::PathOf(button);
      press(button);
    }
  }

  // If the first tap costs nothing, the next ones must not either: the player has had no time to read a price.
  void TapOnAndOn(SceneObject& button) {
    constexpr int taps = 5;
    constexpr double pause = 0.4;
    if (!Fingers::WhyNot(button).empty()) return;
    // The place is fixed before the first tap, because later taps must hit whatever has appeared
    // there meanwhile.
    auto place = *Fingers::MiddleOf(button);
    int gems = Gems(), cash = Cash();
    for (int tap = 0; tap < taps; tap++) {
      PlayScript::Touch(place);
      _game.RunSeconds(pause, Frame);
      // A first tap that costs something had its price in view, so there is nothing more to test.
      if (tap == 0 && (Gems() < gems || Cash() < cash)) return;
    }
    EXPECT_GE(Gems(), gems) << "taps on " << _doing;
    EXPECT_GE(Cash(), cash) << "taps on " << _doing;
  }

  void Press(SceneObject& button) {
    Told price, promise;
    price.ReadBelow(button);
    // Read before the tap, while the announcement is still on the screen.
    promise.ReadScreen();
    ReadLitRewards(button, promise);
    auto before = CountPurse();
    double start = Clock::Time();
    if (!Canvas::Tap(button)) return;
    _game.RunSeconds(0.3, Frame);
    // Each answer can open the next question; the limit of six keeps a circle of windows from
    // running forever.
    for (int answers = 0; answers < 6 && Answer(price, promise, before); answers++) _game.RunSeconds(0.3, Frame);
    promise.ReadScreen();

    for (auto& [currency, amount] : CountPurse()) {
      double change = amount - before[currency];
      double leeway = EarnedSince(start, currency.first);
      // With 300 on the button, a fall from 90,000 gems to 89,700 passes. Losing exactly 1 needs
      // no price, as with a single ticket.
      if (change < 0)
        EXPECT_TRUE(change == -1 || price.Has(-change, leeway))
            << _doing << " took " << -change << " " << NameOf(currency);
      if (change > leeway)
        EXPECT_TRUE(promise.Has(change, leeway)) << _doing << " gave " << change << " " << NameOf(currency);
    }
  }

  // One tap claims all available rewards on the track of a pass.
  static void ReadLitRewards(const SceneObject& button, Told& promise) {
    auto track = ContextAround<PassTrackContext>(button);
    if (!track) return;
    std::map<Currency, double> all;
    // Three cells of 50 raise the balance by 150, which no label shows, so the sum per currency is
    // what gets read.
    for (auto& pair : track->PairedRewardItemContexts)
      for (auto& reward : {pair->ItemA.Get(), pair->ItemB.Get()})
        for (auto& cell : reward->ItemCellContexts)
          if (reward->IsGrantable.Get() && cell->Item)
            all[{cell->Item->ItemType, cell->Item->Id}] += cell->Item->Amount;
    for (auto& [currency, amount] : all) promise.Read(fmt::to_string(amount));
  }

  // The most that the cafe itself can have earned.
  static double EarnedSince(double start, ItemType type) {
    if (!IsCoin(type)) return 0;
    // Deliberately generous: an income of 10 with 0.6 seconds gone allows 10 * 1.6 * 3 = 48.
    return (type == ItemType::Coin ? CoinIncome() : CheeseIncome()) * (Clock::Time() - start + 1) * 3;
  }

  static bool IsRevealing() {
    return UINavigation::IsCurrent(WindowName::ManagerGachaReveal) ||
           UINavigation::IsCurrent(WindowName::RandomPickResult);
  }

  // Returns false if there is nothing to answer.
  bool Answer(Told& price, Told& promise, const Purse& before) {
    constexpr double minutesOfAReveal = 0.1;
    if (auto card = PlayScript::Find("Card/Paper")) {
      AnswerService(*card, promise);
      return true;
    }
    if (UINavigation::IsCurrent(WindowName::Confirm)) {
      price.ReadBelow(UINavigation::Current()->Object());
      return Canvas::Tap(OnScreen("Confirm/Buttons/Confirm"));
    }
    if (IsRevealing()) {  // other rewards are listed afterwards
      SimulatedPlayer(_game, {"RevealHabit"}).Play(minutesOfAReveal);
      return !IsRevealing();
    }
    if (UINavigation::IsCurrent(WindowName::ReceiveItem)) {
      promise.ReadScreen();
      // Must come before the tap on Confirm, as the listed items are taken from the context of the
      // open window.
      ExpectReceived(before);
      return Canvas::Tap(OnScreen("ReceiveItem/Confirm"));
    }
    return false;
  }

  // Answers the store, an ad, or another service of the phone.
  void AnswerService(SceneObject& card, Told& promise) {
    constexpr double longerThanAnAd = 4;
    if (PlayScript::Find("Card/Buy")) {
      auto question = card.GetAll<Label>().at(1)->Shown();
      // Cuts from the dollar sign up to the last question mark: "Buy it for $4.99?" gives "$4.99",
      // which must have been on the screen already.
      auto price = question.substr(question.find('$'), question.rfind('?') - question.find('$'));
      EXPECT_TRUE(promise.Has(price)) << _doing << " leads to a price of " << price;
    }
    if (PlayScript::Find("Card/Leave without reward")) {
      _game.RunSeconds(longerThanAnAd, Frame);
      promise.Read("1");  // each ad also gives an ad point
      return;
    }
    Canvas::Tap(card.GetAll<Button>().back()->Object());
  }

  void ExpectReceived(const Purse& before) {
    auto now = CountPurse();
    for (auto& cell : ContextOf<ReceiveItemWindowContext>()->Items) {
      if (!cell->Item || IsCoin(cell->Item->ItemType)) continue;
      // The purse keeps gems under number 0, so the id of the item is dropped for them.
      Currency currency(cell->Item->ItemType, cell->Item->ItemType == ItemType::Gem ? 0 : cell->Item->Id);
      if (auto held = now.find(currency); held != now.end())
        EXPECT_GE(held->second - before.at(currency), cell->Item->Amount) << _doing << " lists " << NameOf(currency);
    }
  }

  static constexpr double Frame = 0.1;
  static constexpr int SecondsOfReading = 300;
  LateGame _game;
  std::string _doing;
  // Declared last and thus destroyed first, so its callback never reads a _doing that is already
  // gone.
  ErrorsFail _errors{[this] { return ", at " + _doing; }};
};

TEST_P(PurseTest, WindowsTakeAndGiveWhatTheyAnnounce) {
  BeginRich();
  for (auto& way : Feature().Windows) PressAllButtons(way, [this](auto& button) { Press(button); });
}

// A suite of its own, so that it can be instantiated with fewer features than PurseTest.
class RepeatedTaps : public PurseTest {};

TEST_P(RepeatedTaps, NeverPayByAccident) {
  BeginRich();
  for (auto& way : Feature().Windows) PressAllButtons(way, [this](auto& button) { TapOnAndOn(button); });
}

// GoogleTest evaluates generators in InitGoogleTest, after static initialization, so features
// registered by other sources are in the list by then.
std::vector<std::string> FeatureNames() {
  std::vector<std::string> names;
  for (auto& feature : WindowWays::All()) names.push_back(feature.Feature);
  return names;
}

// The feature becomes part of the test name, so it must be unique and consist of letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(Every, PurseTest, testing::ValuesIn(FeatureNames()), [](auto& test) { return test.param; });
INSTANTIATE_TEST_SUITE_P(Every, RepeatedTaps, testing::Values("boxes", "managers", "shop", "showcase"),
                         [](auto& test) { return test.param; });

}  // namespace
