#include "game/cafe/mice/manager_mouse.h"

#include "game/app/scenes/scene_control.h"
#include "game/app/services/cloud_services_manager.h"
#include "game/app/services/sound_manager.h"
#include "game/cafe/object_factory.h"
#include "game/cafe/skill_effects.h"
#include "game/data/data_container.h"
#include "game/foundation/date_time_util.h"
#include "game/logic/floor/speech_bubble_logic.h"
#include "game/logic/game_logic.h"
#include "game/logic/offline_timer.h"
#include "game/progression/quests/quest_manager.h"
#include "game/progression/skill_manager.h"
#include "game/save/models/manager_data_model.h"
#include "game/save/save_data_container.h"
#include "game/ui/context_control.h"
#include "game/ui/ui_navigation.h"

ManagerMouse* ManagerMouse::GetManagerMouse(int managerIndex) {
  for (auto manager : Scenes::FindAll<ManagerMouse>())
    if (manager->ManagerData && manager->ManagerData->Index == managerIndex) return manager;
  return nullptr;
}

void ManagerMouse::SetManagerData(int managerIndex, int equippedSeatIndex) {
  ManagerData = DataContainer::Instance()->ManagerDict.Find(managerIndex);
  EquippedSeatIndex = equippedSeatIndex;
}

void ManagerMouse::OnInitialized() {
  Mouse::OnInitialized();
  auto stored = SaveDataContainer::Instance()->ManagerDataModel()->GetManagerSkillCoolTimes(
      SceneControl::CurrentCafeIndex(), EquippedSeatIndex);
  ActiveSkillCoolTime =
      std::max(0, (stored.empty() ? 0 : stored[0]) - static_cast<int>(OfflineTimer::Instance()->GetOfflineSeconds()));
  EverySecond([this] { CountDown(); });
  MoveTarget = ::MoveTarget::WayPoint;
  SetState(MouseState::Move);
}

// ---- strolling

void ManagerMouse::Destroyed() {
  LeaveSkillPlace();
  Mouse::Destroyed();
}

Task<> ManagerMouse::EnterState() {
  if (State != MouseState::Move) co_return;
  constexpr double spread = 1.5;
  WalkTo(ChoosePlace() + vec3(Random::Real(-spread, spread), 0, Random::Real(-spread, spread)));
}

vec3 ManagerMouse::ChoosePlace() {
  auto terrain = TerrainManager::Instance();
  if (MoveTarget != ::MoveTarget::EmptyActiveSkillWayPoint) {
    LeaveSkillPlace();
    return terrain->GetRandomWayPoint().Position;
  }
  if (_skillPlace.Index < 0) _skillPlace = terrain->GetRandomNotReservedActiveSkillWayPoint();
  if (_skillPlace.Index < 0) return terrain->GetRandomActiveSkillWayPoint().Position;  // others wait at all of them
  terrain->SetActiveSkillWayPointState(_skillPlace.Index, WaypointState::Reserved);
  return _skillPlace.Position;
}
void ManagerMouse::LeaveSkillPlace() {
  int index = std::exchange(_skillPlace, {}).Index;
  if (!TerrainManager::HasInstance() || TerrainManager::Instance()->IsActiveSkillWayPointHasReward(index)) return;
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
    default:
      break;
  }
}

Task<> ManagerMouse::Stay() {
  constexpr int mostPauses = 3;
  Anim().Play(fmt::format("Idle_{}", Random::Int(0, 3)));
  co_await Seconds(Random::Real(3, 6));
  bool isWaitingForSkill = MoveTarget == ::MoveTarget::EmptyActiveSkillWayPoint;
  if (isWaitingForSkill || (++_idleCount < mostPauses && Random::Int(0, 2))) {
    SetState(MouseState::Idle);
    co_return;
  }
  _idleCount = 0;
  MoveTarget = ::MoveTarget::WayPoint;
  SetState(MouseState::Move);
}

// ---- the skill

void ManagerMouse::CountDown() {
  constexpr int saveInterval = 10, nearlyReady = 59;
  ActiveSkillCoolTime = std::max(0, ActiveSkillCoolTime - 1);
  if (ActiveSkillCoolTime <= nearlyReady && MoveTarget == ::MoveTarget::WayPoint &&
      (State == MouseState::Idle || State == MouseState::Move)) {
    MoveTarget = ::MoveTarget::EmptyActiveSkillWayPoint;  // where there is room for what it brings
    SetState(MouseState::Move);
  }
  if (++_secondsUntilSave < saveInterval) return;
  _secondsUntilSave = 0;
  SaveDataContainer::Instance()->ManagerDataModel()->SetManagerSkillCoolTimes(SceneControl::CurrentCafeIndex(),
                                                                              EquippedSeatIndex, ActiveSkillCoolTime);
}

int ManagerMouse::GetSkillCoolTime() const {
  auto skill = DataContainer::Instance()->ManagerActiveSkillDict.Find(ManagerData->ActiveSkillIndex);
  return static_cast<int>(skill->CoolTime *
                          SkillManager::Instance()->GetOverallSkillValue(SkillType::ReduceManagerSkillCoolTime));
}
float ManagerMouse::GetActiveSkillProportion() const {
  return 1 - static_cast<float>(ActiveSkillCoolTime) / static_cast<float>(std::max(1, GetSkillCoolTime()));
}
std::string ManagerMouse::GetActiveSkillCoolTimeText() const {
  return DateTimeUtil::ToFormattedTime_hhmmss(ActiveSkillCoolTime, ":");
}

void ManagerMouse::SpellActiveSkill() {
  if (ActiveSkillCoolTime > 0) return;
  int cafe = SceneControl::CurrentCafeIndex();
  SetState(MouseState::SpellSkill);
  ActiveSkillCoolTime = GetSkillCoolTime();
  SaveDataContainer::Instance()->ManagerDataModel()->SetManagerSkillCoolTimes(cafe, EquippedSeatIndex,
                                                                              ActiveSkillCoolTime);
  auto skill = std::make_shared<ManagerActiveSkill>(
      *DataContainer::Instance()->ManagerActiveSkillDict.Find(ManagerData->ActiveSkillIndex), ManagerData->Index);
  SkillManager::Instance()->AddSkill(skill);
  ContextControl::ToastSystemMessage(skill->GetSkillDescription());
  CloudServicesManager::LogDesignEvent(fmt::format("Manager:UseSkill:Cafe{}", cafe));
  CreateSkillEffects(*skill);
  ObjectFactory::CreateEffect("SkillBuff_Mouse", &Object(), Object().Position());
}

Task<> ManagerMouse::Cast() {
  SetWalkAnimation(false);
  Agent().Halt();
  Object().SetRotation(FromDegrees({0, 180, 0}));
  Anim().Play("Dance");
  co_await Seconds(Anim().Length("Dance"));
  Agent().Resume();
  MoveTarget = ::MoveTarget::WayPoint;
  SetState(MouseState::Move);
}

// ---- taps

void ManagerMouse::OnClicked() {
  ShowSpeechBubble();
  SoundManager::Instance()->Play(SoundChannel::SFX, fmt::format("{}_{}", ManagerData->ClickSound, Random::Int(0, 3)));
  QuestManager::Instance()->AddOnboardingQuestMissionValue(OnboardingMission::PlayManager, 1);
}

void ManagerMouse::OnUpset() {
  QuestManager::Instance()->AddOnboardingQuestMissionValue(OnboardingMission::PlayManager, 1);
}

void ManagerMouse::ShowSpeechBubble() {
  auto mood = State == MouseState::Tumble ? "Fall" : State == MouseState::Angry ? "Angry" : "Common";
  GameLogic::SpeechBubble().AddSpeechBubbleContext(
      Object(), Localization::TermsUnder(fmt::format("Speech/Manager/{}/{}", ManagerData->Index, mood)), {0, 220, 0},
      DataContainer::Instance()->Config.SpeechDuration);
}

void ManagerMouse::OnFocused() { UINavigation::Push(WindowName::ManagerFocus, {.KeepsBeforeInteractable = true}); }
