#pragma once

class AchievementLogic;
class AttendanceLogic;
class BeanCardLogic;
class BuffLogic;
class CafeLogic;
class ContentLogic;
class DutchTowerLogic;
class InGameEventLogic;
class MentoringLogic;
class PaidCheeseTowerLogic;
class PassLogic;
class PhotoAppLogic;
class PhotoLogic;
class RecipeLogic;
class RewardLogic;
class SeasonalEventLogic;
class ShopLogic;
class ShowcaseLogic;
class SkinLogic;
class SpeedBoostLogic;

// The feature services: GameLogic::Shop().BuyProduct(index). Using one before Initialize throws.
class GameLogic {
 public:
  static void Initialize();  // after the save is loaded, before the first cafe
  static bool IsInitialized();
  // Runs at once, or as soon as the services exist: old saves are repaired, and get presents, before that.
  static void WhenReady(Action action);

  static AchievementLogic& Achievement();
  static AttendanceLogic& Attendance();
  static BeanCardLogic& BeanCard();
  static BuffLogic& Buff();
  static CafeLogic& Cafe();
  static ContentLogic& Content();
  static InGameEventLogic& InGameEvent();
  static MentoringLogic& Mentoring();
  static PaidCheeseTowerLogic& PaidCheeseTower();
  static PassLogic& Pass();
  static PhotoAppLogic& PhotoApp();
  static PhotoLogic& Photo();
  static RecipeLogic& Recipe();
  static RewardLogic& Reward();
  static SeasonalEventLogic& SeasonalEvent();
  static ShopLogic& Shop();
  static ShowcaseLogic& Showcase();
  static SkinLogic& Skin();

  // One for each cafe, created at its first use.
  static DutchTowerLogic& GetDutchTowerLogic(int cafeIndex);
  static SpeedBoostLogic& GetSpeedBoostLogic(int cafeIndex);
};
