/*
 * Cooks and sells menus in one endless routine. Each pass of Cook picks a menu, fixes its price
 * and speed, waits frame by frame until it is done, sells it and starts over. The animations run
 * beside it and are stretched to fit its times. Deliveries are counted for the menu being cooked
 * and cleared when the next one begins, but they do not hold up the cooking. Orders of the player
 * are taken from their queue before recipes are drawn by weight.
 */
#include "game/cafe/towers/menu_tower.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/showcase/pickup_case.h"
#include "game/cafe/speech_bubble_logic.h"
#include "game/cafe/towers/ingredient_tower.h"
#include "game/cafe/towers/tower_space.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/data/names.h"
#include "game/foundation/collection_extensions.h"
#include "game/logic/cafe_logic.h"
#include "game/logic/floor/sales.h"
#include "game/logic/game_logic.h"
#include "game/logic/recipe_logic.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/mastery_data_model.h"
#include "game/save/models/quest_data_model.h"
#include "game/save/models/recipe_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/collect_effect.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/floor/in_game_window_context.h"
#include "game/ui/windows/floor/make_order_window_context.h"

namespace {
// In the first language, because std::toupper can convert its letters.
std::string SignOf(int menuIndex) {
  auto name = Localization::TextIn(ProductTermOf(menuIndex), Localization::Languages()[0]);
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return name;
}
}  // namespace

void MenuTower::InitializeTower() {
  if (auto entrance = Object().Find("IngredientEntrance"); entrance && !Seat().IsIngredientEntranceRightSide) {
    // The model has its entrance on the right. For the other side its place and its shape are both
    // mirrored, and the throwing places below it with them.
    entrance->LocalPosition.x = -entrance->LocalPosition.x;
    entrance->LocalScale = {-1, 1, 1};
  }
  Listen(SkillManager::Instance()->OnSkillAdded, &MenuTower::RefreshSpeed);
  Listen(SkillManager::Instance()->OnSkillRemoved, &MenuTower::RefreshSpeed);
  // Starts anew, because the current menu would still pay the price of the old levels in the renovated cafe.
  Listen(GameLogic::Cafe().OnPrestigeChanged, [this] { StartRoutine("Cook", Cook()); });
  StartRoutine("Cook", Cook());
}

MenuTower* MenuTower::GetMenuTower(int seatIndex) { return dynamic_cast<MenuTower*>(GetTower(seatIndex)); }

// ---- deliveries

vec3 MenuTower::IngredientEntrancePosition() const {
  auto entrance = Object().Find("IngredientEntrance");
  auto place = entrance ? entrance->Position() : Object().Position();
  return {place.x, Object().Position().y, place.z};
}
vec3 MenuTower::NextThrowingPlace() {
  auto places = Object().Find("IngredientEntrance/ThrowingPlaces");
  // Goes round the places in turn: with three of them, deliveries 0, 1, 2 and 3 get the places 0,
  // 1, 2 and 0.
  return places ? places->Child(_deliveries++ % places->ChildCount())->Position() : NavTargetPosition();
}
void MenuTower::AddIngredient(int ingredientId) {
  PutIngredients[ingredientId]++;
  OnIngredientCountChanged.Raise();
}
void MenuTower::SetIngredients(OrderedMap<int, int> putIngredients) {
  PutIngredients = std::move(putIngredients);
  OnIngredientCountChanged.Raise();
}
void MenuTower::SetIngredientSprite(int ingredientId) {
  auto picture = Object().Find("Ingredient");
  if (!picture) return;
  picture->SetActive(ingredientId != 0);
  if (ingredientId) picture->Get<Image>()->Sprite = ObjectFactory::GetIngredientSprite(ingredientId);
}
void MenuTower::ShowNextIngredient() {
  auto& ingredients = DataContainer::Instance()->RecipeDict.at(_menuIndex).SubIngredients;
  SetIngredientSprite(_rounds < std::ssize(ingredients) ? ingredients[_rounds] : 0);
  _rounds++;
}

// ---- cooking

Task<> MenuTower::Cook() {
  co_await Seconds(Model()->TowerSubIndex);  // so that twins do not cook in step
  float passed = 0;                          // the rest of a frame counts for the next menu
  for (;;) {
    _menuIndex = CalculateMenu();
    // 0 means that there is no recipe to cook yet. Without the wait, the loop would spin and
    // freeze the game.
    if (!_menuIndex) {
      co_await NextFrame();
      continue;
    }
    // Price and speed hold for the whole menu. Levels or skills gained while it cooks count from
    // the next one.
    auto price = CalculateMenuPrice(_menuIndex);
    float speed = Speed();
    float seconds = DataContainer::Instance()->ProductDict.at(_menuIndex).CookTime;
    // Times here are those at normal speed, and passed grows faster by the factor of speed. With a
    // cook time of 10 and a Ready animation of 2, ShowMenu comes when passed reaches 8, which at
    // speed 2 is after 4 real seconds.
    auto working = static_cast<float>(seconds - GetAnimationTime("Ready"));
    ShowWork(working);
    IsCooking = true;
    if (auto sign = Object().Find("Sign/Menu")) sign->Get<Label>()->Text = SignOf(_menuIndex);
    PutIngredients.clear();
    bool isReady = false;
    do {
      ShowProgress(passed / seconds);
      co_await NextFrame();
      passed += Clock::Delta() * speed;
      if (passed >= working && !std::exchange(isReady, true)) ShowMenu();
    } while (passed < seconds);
    // Carries at most the worth of one frame. Otherwise a menu shorter than a frame would pile up
    // time: 0.1 seconds at 0.5 per frame would leave 0.4, then 0.8, then 1.2.
    passed = std::min(passed - seconds, Clock::Delta() * speed);
    SellMenu(_menuIndex, price);
    IsCooking = false;
    ShowProgress(1);
    // Listeners run while IsCooking is false and PutIngredients still holds what was delivered for
    // the sold menu. It is cleared, without another event, when the next menu begins.
    OnIngredientCountChanged.Raise();
  }
}

// Plays whole rounds, each with another ingredient.
void MenuTower::ShowWork(float seconds) {
  _rounds = 0;
  double round = GetAnimationTime("Work");
  if (round <= 0) return;
  auto ingredients = DataContainer::Instance()->RecipeDict.at(_menuIndex).SubIngredients.size();
  // The work is cut into whole rounds of about their natural length, but at least one for each
  // ingredient. 10 seconds with rounds of 3 give three rounds of 3.33 seconds. With five
  // ingredients they give five of 2 seconds.
  PlayAtSpeed("Work", TimelineEnd::Loop, seconds / std::max({1., double(ingredients), std::round(seconds / round)}));
}
void MenuTower::ShowMenu() {
  SetIngredientSprite(0);
  PlayAtSpeed("Ready", TimelineEnd::None);
}

float MenuTower::Speed() const { return Sales::CookingSpeed(TowerIndex()); }
void MenuTower::PlayAtSpeed(const std::string& name, TimelineEnd end, double seconds) {
  PlayAnimation(name, end, seconds);
  _speed = Speed();
  // Has to follow PlayAnimation, which sets the speed of the player anew and would wipe out this
  // factor.
  if (HasAnimation()) Object().Get<TimelinePlayer>()->Speed *= _speed;
}
// The animation changes speed at once, the cooking with the next menu.
void MenuTower::RefreshSpeed(const Skill& skill) {
  if (skill.SkillType != SkillType::IncreaseMenuTowerSpeed || !HasAnimation()) return;
  float before = std::exchange(_speed, Speed());
  // Swaps only the factor of the skills, so the stretching chosen by ShowWork stays. From 1 to 1.5
  // the animation gets 1.5 times as fast.
  Object().Get<TimelinePlayer>()->Speed *= _speed / before;
}

void MenuTower::ShowProgress(float progress) {
  SetProgress(progress);
  SetPart("Sign/Progress", "_Fillpercentage", progress);
}

void MenuTower::SellMenu(int menuIndex, const BigNumber& price) {
  // A menu that fills a special order goes to the pickup case and earns no coins. Sudden quests
  // count it either way.
  if (QuestManager::Instance()->AchieveSpecialOrderQuest(menuIndex)) {
    PickupCase::Receive(menuIndex);
  } else {
    Item coins(ItemType::Coin, price);
    Item::AddItem(coins, ItemChangeReason::SellMenu);
    CollectEffect::ExecuteTextSimpleEffect(coins, Object());
    Tell(Deed::SellProduct);
  }
  SoundManager::Instance()->Play(SoundChannel::SFX, "Menu_Finish");
  Saved::Quests()->AddSuddenQuestMenuCount(menuIndex, 1);
}

// ---- which menu

int MenuTower::CalculateMenu() {
  if (!MakeOrderQueue.empty()) {
    // An order leaves the weights and the history untouched, so it does not change the chances of
    // later draws.
    int ordered = MakeOrderQueue.front();
    MakeOrderQueue.erase(MakeOrderQueue.begin());
    Tell(Deed::CookOrder);
    if (UINavigation::IsCurrent(WindowName::MakeOrder)) ContextOf<MakeOrderWindowContext>()->RefreshQueue();
    return ordered;
  }
  constexpr double patience = 0.2;
  for (int recipe : GameLogic::Recipe().CalculateAvailableRecipes(TowerIndex(), SceneControl::CurrentCafeIndex()))
    if (!_menuWeights.Find(recipe)) _menuWeights[recipe] = 1;
  double sum = 0;
  for (auto& [menu, weight] : _menuWeights) {
    // A menu in the history falls back to 1, and the others gain 0.2 with each draw. After five
    // draws outside the history a menu weighs 2 and is twice as likely as a recent one.
    weight = std::ranges::count(_menuHistory, menu) ? 1 : weight + patience;
    sum += weight;
  }
  double draw = Random::Real(0, sum);
  for (auto& [menu, weight] : _menuWeights) {
    // The draw falls into the stretch of one menu. With weights 1 and 1.4, a draw of 1.5 leaves
    // 0.5 after the first and goes below 0 at the second, which is taken.
    draw -= weight;
    if (draw > 0) continue;
    _menuHistory.push_back(menu);
    // Remembers one draw more than there are menus, so with three menus the last four draws count
    // as recent.
    if (_menuHistory.size() > _menuWeights.size() + 1) _menuHistory.pop_front();
    return menu;
  }
  return 0;
}

int MenuTower::OrderLimit() { return Saved::Masteries()->GetMasteryValue(MasteryId::MakeOrder); }
void MenuTower::EnqueueOrder(int recipeIndex) {
  if (std::ssize(MakeOrderQueue) < OrderLimit()) MakeOrderQueue.push_back(recipeIndex);
}
void MenuTower::DequeueOrder(int place) {
  if (place >= 0 && place < std::ssize(MakeOrderQueue)) MakeOrderQueue.erase(MakeOrderQueue.begin() + place);
}

BigNumber MenuTower::CalculateMenuPrice(int menuIndex) const { return Sales::PriceOfMenu(*Model(), menuIndex); }

// ---- what its workers say

void MenuTower::OnFocused() {
  Tower::OnFocused();
  Speak();
}
void MenuTower::Speak() {
  const vec3 pivot(0, 170, 0);
  auto speaker = Object().Find("Bubble"), partner = Object().Find("Answer");  // only few towers have a partner
  if (!speaker) return;
  auto linesAbout = [&](const std::string& subject) {
    return Localization::TermsUnder(fmt::format("Speech/Worker/{}/{}{}", TowerIndex(), subject, partner ? "/0" : ""));
  };
  auto lines = linesAbout("Common");
  if (IsCooking) std::ranges::copy(linesAbout(std::to_string(_menuIndex)), std::back_inserter(lines));
  if (lines.empty()) return;
  auto line = AnyOf(lines);
  if (!partner) {
    ContextOf<InGameWindowContext>()->AddSpeechBubbleContext(*speaker, Localization::Text(line), pivot,
                                                             DataContainer::Instance()->Config.SpeechDuration);
    return;
  }
  auto answer = line;
  // The answer has the same term as the line, but with 1 in place of 0: Common/0/3 is answered by
  // Common/1/3. The last match is replaced, because earlier parts of the path could be 0 too.
  answer.replace(answer.rfind("/0/"), 3, "/1/");
  SpeechBubbleLogic::Instance()->StartDualSpeechBubbleContext(*speaker, *partner, pivot, Localization::Text(line),
                                                              Localization::Text(answer));
}
void MenuTower::OnFocusModeDequeued() {
  Tower::OnFocusModeDequeued();
  auto speaker = Object().Find("Bubble"), partner = Object().Find("Answer");
  if (partner) SpeechBubbleLogic::Instance()->RemoveDualSpeechBubbleContext(*speaker, *partner);
  ContextOf<InGameWindowContext>()->RemoveTermBubblesContext();
}

// ---- another seat

void MenuTower::MoveTower(int newSeat) {
  // Copied before the move, because the seats refresh their towers during it. The tower found at
  // the new seat may then be another object, which knows nothing of these deliveries.
  auto delivered = PutIngredients;
  Tower::MoveTower(newSeat);
  if (auto moved = GetMenuTower(newSeat); moved && moved != this) moved->SetIngredients(std::move(delivered));
}
