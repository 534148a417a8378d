/*
 * Runs a manager on the state routine of Mouse: EnterState picks a destination when Move begins,
 * and StepState carries each state on to the next. Normally it alternates between Move and Idle. A
 * check every second reads the cooldown from the save; shortly before its end it turns MoveTarget
 * to a skill place, where the manager idles until SpellActiveSkill starts the performance.
 * MoveTarget thus decides both where it walks and whether it may stroll on, and _skillPlace holds
 * its reservation meanwhile.
 */
#include "game/cafe/mice/manager_mouse.h"

#include "game/app/assets/pictures.h"
#include "game/app/scenes/scene_control.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/managers/chest_reward.h"
#include "game/cafe/managers/figure_stage.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/skill_effects.h"
#include "game/cafe/speech_bubble_logic.h"
#include "game/cafe/towers/tower.h"
#include "game/data/data_container.h"
#include "game/data/deeds.h"
#include "game/foundation/date_time_util.h"
#include "game/foundation/share.h"
#include "game/logic/boxes/dutch_tower_logic.h"
#include "game/logic/game_logic.h"
#include "game/progression/managers/random_pick_manager.h"
#include "game/progression/skill_manager.h"
#include "game/progression/story/story_manager.h"
#include "game/save/models/cafe_data_model.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/models/user_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"
#include "game/ui/window_context_container.h"
#include "game/ui/windows/managers/manager_focus_window_context.h"

namespace {
constexpr int NearlyReady = 59;  // seconds left; then it goes where there is room for its performance

// The story of the first draw needs the floor, and the manager in a known place.
bool IsStaged() { return StoryManager::Instance()->IsPlaying(StoryId::Manager); }
}  // namespace

ManagerMouse* ManagerMouse::GetManagerMouse(int managerIndex) {
  for (auto manager : GetAllManagerMice())
    if (manager->ManagerData && manager->ManagerData->Index == managerIndex) return manager;
  return nullptr;
}

// Has to run before the check of the cooldown starts, since that reads ManagerData without testing
// it.
void ManagerMouse::SetManagerData(int managerIndex) {
  auto tables = DataContainer::Instance();
  ManagerData = &tables->ManagerDict.at(managerIndex);
  ManagerActiveSkillData = &tables->ManagerActiveSkillDict.at(ManagerData->ActiveSkillIndex);
}

void ManagerMouse::OnInitialized() {
  Mouse::OnInitialized();
  Listen(OnStateChanged, &ManagerMouse::OnStateLeft);
  // Mouse drops the bubble too, for instance when the home screen loses focus, so the flag follows
  // the event.
  Listen(OnRemoveInteractableBubble, [this] { _hasInteractableBubble = false; });
  // MoveTarget comes first, because SetState starts the routine whose EnterState reads it.
  MoveTarget = ::MoveTarget::WayPoint;
  SetState(MouseState::Move);
  EverySecond([this] { WatchCoolTime(); });
}

void ManagerMouse::Destroyed() {
  LeaveSkillPlace();
  Mouse::Destroyed();
}

// ---- strolling

Task<> ManagerMouse::EnterState() {
  constexpr double spread = 1.5;
  constexpr int stagePlace = 2;
  if (State != MouseState::Move) co_return;
  while (!TerrainManager::Instance()->IsTerrainBaked) co_await NextFrame();  // before that, there are no paths
  // The warp puts it on the spot at once. Walking to the same spot lets the next step find it
  // arrived, so it turns idle there.
  if (IsStaged()) {
    auto place = TerrainManager::Instance()->GetActiveSkillWayPoint(stagePlace).Position;
    Agent().Warp(place);
    WalkTo(place);
    co_return;
  }
  WalkTo(ChoosePlace() + vec3(Random::Real(-spread, spread), 0, Random::Real(-spread, spread)));
}

// An index below 0 means that no place is held. A held place is kept when Move begins again, for
// instance after a reaction to a tap; a stroll gives it back. If none is free, it goes to a random
// one without reserving it and tries again at the next Move.
vec3 ManagerMouse::ChoosePlace() {
  auto terrain = TerrainManager::Instance();
  if (MoveTarget != ::MoveTarget::EmptyActiveSkillWayPoint) {
    LeaveSkillPlace();
    return terrain->GetRandomWayPoint().Position;
  }
  if (_skillPlace.Index < 0) _skillPlace = terrain->GetRandomNotReservedActiveSkillWayPoint();
  if (_skillPlace.Index < 0) return terrain->GetRandomActiveSkillWayPoint().Position;  // all of them are taken
  terrain->SetActiveSkillWayPointState(_skillPlace.Index, WaypointState::Reserved);
  return _skillPlace.Position;
}

void ManagerMouse::LeaveSkillPlace() {
  int index = std::exchange(_skillPlace, {}).Index;
  // At the end of a scene the terrain may be gone before its managers.
  if (TerrainManager::HasInstance())
    TerrainManager::Instance()->SetActiveSkillWayPointState(index, WaypointState::Empty);
}

Task<> ManagerMouse::StepState() {
  switch (State) {
    case MouseState::Idle:
      co_await Stay();
      break;
    case MouseState::Move:
      if (!IsReachedDestination()) co_return;
      SetWalkAnimation(false);
      SetState(MouseState::Idle);
      break;
    case MouseState::SpellSkill:
      co_await Cast();
      break;
    case MouseState::Special:
      co_await PlaySpecial();
      break;
    default:
      break;
  }
}

Task<> ManagerMouse::Stay() {
  constexpr int maxIdleCount = 3;
  if (IsFocused) LookAtPlayer();
  Anim().Play(fmt::format("Idle_{}", Random::Int(0, 3)));
  co_await Seconds(Random::Real(3, 6));
  bool isWaitingForSkill = MoveTarget == ::MoveTarget::EmptyActiveSkillWayPoint;
  // While it waits for its skill it stays idle without counting. Otherwise the count reaches 3 at
  // the third stay, so it walks on after one to three of them.
  if (isWaitingForSkill || (++_continuousIdleCount < maxIdleCount && Random::Int(0, 2))) {
    SetState(MouseState::Idle);
    co_return;
  }
  _continuousIdleCount = 0;
  MoveTarget = ::MoveTarget::WayPoint;
  SetState(MouseState::Move);
}

// ---- the cooldown of the skill

int ManagerMouse::ActiveSkillCoolTime() const { return Saved::Managers()->GetManagerSkillCoolTime(ManagerData->Index); }

// Turning MoveTarget makes isStrolling false, so the manager is sent off once per cooldown, until
// Cast sets the target back to WayPoint.
void ManagerMouse::WatchCoolTime() {
  bool isStrolling = MoveTarget == ::MoveTarget::WayPoint && (State == MouseState::Idle || State == MouseState::Move);
  if (isStrolling && ActiveSkillCoolTime() <= NearlyReady) {
    MoveTarget = ::MoveTarget::EmptyActiveSkillWayPoint;
    SetState(MouseState::Move);
  }
  CreateInteractableBubbleIfPossible();
}

bool ManagerMouse::MissesColdBrew() const {
  return ManagerActiveSkillData->Type == SkillType::DutchRefill &&
         (!Tower::GetAnyTower(TowerId::Dutch) ||
          GameLogic::GetDutchTowerLogic(SceneControl::CurrentCafeIndex()).IsDutchFull());
}

// The skill value is a factor, and fractions are cut off: 125 seconds at 0.5 give 62.
int ManagerMouse::GetSkillCoolTime() const {
  return static_cast<int>(ManagerActiveSkillData->CoolTime *
                          SkillManager::Instance()->GetOverallSkillValue(SkillType::ReduceManagerSkillCoolTime));
}

float ManagerMouse::GetActiveSkillProportion() const {
  // The whole counts as at least 1, in case the reduction brings the cooldown to 0.
  return 1 - ShareOf(ActiveSkillCoolTime(), std::max(1, GetSkillCoolTime()));
}

std::string ManagerMouse::GetActiveSkillCoolTimeText() const {
  return DateTimeUtil::ToFormattedTime_hhmmss(ActiveSkillCoolTime(), ":");
}

// The bubble disappears and returns with the home screen.
void ManagerMouse::CreateInteractableBubbleIfPossible() {
  if (_hasInteractableBubble || IsFocused || !CanUseSkill() || MissesColdBrew() || State != MouseState::Idle) return;
  if (UINavigation::IsCurrent(WindowName::Home)) AddInteractableBubble();
}

// The removal raises the event that clears the flag, so the flag is set after it.
void ManagerMouse::AddInteractableBubble() {
  RemoveInteractableBubble();
  _hasInteractableBubble = true;
  ShowBubble(ObjectFactory::GetGameSprite("UI_SkillIcon"), true);
}

// Acts like a tap on the manager itself; the skill is not used yet.
void ManagerMouse::OnClickBubble() {
  RemoveInteractableBubble();
  OnClickObject();
}

// ---- the skill

void ManagerMouse::SpellActiveSkill() {
  if (!CanUseSkill()) return;
  RemoveInteractableBubble();
  // Written before the effects: while this cooldown runs CanUseSkill says no, so a second press
  // during the performance does nothing.
  Saved::Managers()->SetManagerSkillCoolTime(ManagerData->Index, GetSkillCoolTime());
  auto skill = std::make_shared<ManagerActiveSkill>(*ManagerActiveSkillData, ManagerData->Index);
  SkillManager::Instance()->AddSkill(skill);
  if (skill->SkillType == SkillType::ChestReward) BringChest(*skill);
  ContextControl::ToastSystemMessage(skill->GetSkillDescription());
  CloudServicesManager::LogDesignEvent(fmt::format("Manager:UseSkill:Cafe{}", SceneControl::CurrentCafeIndex()));
  CreateSkillEffects(*skill);
  ObjectFactory::CreateEffect("SkillBuff_Mouse", &Object(), Object().Position());
  SoundManager::Instance()->Play(SoundChannel::SFX, "Gacha_Box_Gold");
  SetState(MouseState::SpellSkill);
}

// The chest appears beside the manager and stays until it is opened.
void ManagerMouse::BringChest(const Skill& skill) {
  int reward = RandomPickManager::Instance()->ManagerSkillRewardRandomPick(skill.Index);
  auto chest = ObjectFactory::CreateManagerRewardObject(Object().Position(), reward, 1);
  if (!chest) return;
  // Recorded once the chest stands, so the save lists none that could not be built. Opening the
  // chest removes this index again.
  Saved::CurrentCafe()->AddManagerSkillReward(reward);
  CreateOwnSkillEffect(skill, chest->Object());
}

// Switches the agent off so that the act can move the manager freely. The clean-up is not done
// here: leaving the state, even when something cuts the act short, calls EndAct through
// OnStateLeft. Resetting MoveTarget lets the next Move give up the skill place.
Task<> ManagerMouse::Cast() {
  constexpr double glance = 0.15;
  SetWalkAnimation(false);
  Agent().Halt();
  Agent().SetEnabled(false);
  bool isFlying = ManagerData->ActiveSkillAnimType == DataTable::ManagerActiveSkillAnimType::Flying;
  if (isFlying) _takeOffPlace = Object().Position();
  co_await Object().TurnTo(FromDegrees({0, 180, 0}), glance);
  if (isFlying) Object().SetRotation(FromDegrees(vec3(0)));  // its act turns it back to the player
  auto act = Object().Get<ManagerActs>()->UniqueAct;
  Object().Get<TimelinePlayer>()->Play(act);
  co_await Seconds(act.Seconds());
  MoveTarget = ::MoveTarget::WayPoint;
  SetState(MouseState::Move);
}

// The facing is read before the timeline stops, as stopping may undo the turn. Emptying
// _takeOffPlace keeps a later act from jumping back to it. During a crossing the agent is left
// alone, because Cross has switched it off and Land switches it on.
void ManagerMouse::EndAct() {
  float facing = ToDegrees(Body().Rotation()).y;  // the act may have turned it
  Object().Get<TimelinePlayer>()->Stop();
  if (auto place = std::exchange(_takeOffPlace, {})) Object().SetPosition(*place);
  if (IsLinkMoving) return;  // the act had not begun
  Object().SetRotation(FromDegrees({0, facing, 0}));
  Agent().SetEnabled(true);
  Agent().Resume();
}

// ---- performances

void ManagerMouse::ShowSpecialAction(const std::string& triggerId) {
  if (triggerId == "S") {
    SetState(MouseState::SpellSkill);
    return;
  }
  // PlaySpecial takes the clip when the state begins. If the request is refused, say because the
  // camera moves, the clip waits unused until another request replaces it.
  _currentAnimationClipForSpecial = triggerId;
  OnShowingSpecialAnimation();
}

// Goes back to the state it interrupted. For Move that means a new EnterState, and so a newly
// chosen target instead of the old path.
Task<> ManagerMouse::PlaySpecial() {
  constexpr double breath = 0.1;
  auto goesOn = _previousState;
  bool wasWalking = _lastAnimationWasWalk;
  auto clip = std::exchange(_currentAnimationClipForSpecial, "");
  Agent().Halt();
  LookAtPlayer();
  Anim().Play(clip);
  co_await Seconds(Anim().Length(clip) + breath);
  Agent().Resume();
  Saved::User()->AddStatistic(StatId::TouchedMice, 1);
  SetWalkAnimation(wasWalking);
  SetState(goesOn);
}

// State has already changed here, so the window hears of the new state. EndAct runs before the new
// state's routine starts.
void ManagerMouse::OnStateLeft(MouseState left, MouseState) {
  if (left == MouseState::SpellSkill) EndAct();
  TellWhetherBusy();
}

bool ManagerMouse::IsBusy() const {
  return IsLinkMoving || State == MouseState::SpellSkill || State == MouseState::Angry || State == MouseState::Tumble;
}

void ManagerMouse::TellWhetherBusy() {
  if (auto panel = ContextOf<ManagerFocusWindowContext>()) panel->SetShowingSpecialAnimation(*this, IsBusy());
}

// ---- taps

void ManagerMouse::OnClicked() {
  ShowSpeechBubble();
  SoundManager::Instance()->Play(SoundChannel::SFX, fmt::format("{}_{}", ManagerData->ClickSound, Random::Int(0, 3)));
  Tell(Deed::PlayWithManager);
}

void ManagerMouse::OnUpset() { Tell(Deed::PlayWithManager); }

// Managers that never speak show a picture instead.
void ManagerMouse::ShowSpeechBubble() {
  const vec3 pivot(0, 220, 0);
  float seconds = DataContainer::Instance()->Config.SpeechDuration;
  // OnClicked follows the tap's change of state, so the mood fits the reaction: a fall of manager
  // 13000 reads Speech/Manager/13000/Fall.
  auto mood = State == MouseState::Tumble ? "Fall" : State == MouseState::Angry ? "Angry" : "Common";
  auto lines = Localization::TermsUnder(fmt::format("Speech/Manager/{}/{}", ManagerData->Index, mood));
  auto speech = SpeechBubbleLogic::Instance();
  if (!lines.empty()) {
    speech->AddSpeechBubbleContext(Object(), lines, pivot, seconds);
    return;
  }
  speech->RemoveTargetBubbleContext(Object());
  speech->AddEmojiBubbleContext(Object(), ObjectFactory::GetGameSprite(fmt::format("Speech_{}", ManagerData->Index)),
                                pivot, seconds);
}

// The context is filled before the push, so the window finds its manager when it opens. A walking
// manager keeps facing its way.
void ManagerMouse::OnFocused() {
  ContextOf<ManagerFocusWindowContext>()->SetManagerFocus(ManagerData->Index, IsBusy());
  UINavigation::Push(WindowName::ManagerFocus, {.KeepsBeforeInteractable = true});
  if (State == MouseState::Idle) LookAtPlayer();
}
