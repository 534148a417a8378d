/*
 * Lists the names that layouts, the stack, the pool and the view-model container use to mean the
 * same window. They also serve as text: a layout's name attribute is parsed into one of them, and
 * log messages print them.
 */
#pragma once

/* A name alone creates no window; it also needs a layout file. Renaming one means changing the
   name in that file, too. The order decides how WindowLayout::ReadAll sorts the layouts, and so
   the order in which windows are loaded. */
ENUM(WindowName, InGame, Home, FocusMode, Load, Construct, ManagerList, UnderConstruction, Worker, Phone, Main,
     HumanResource, SystemMessage, Confirm, Title, World, Story, Recipe, CatBook, CatBookProfile, Setting,
     LanguageSettings, OfflineReward, Brewing, TutorialGuide, RecipeInfo, CafeLoad, Connection, Overlay, TipBox,
     CheeseBox, SpecialOrder, TempShop, Tooltip, MakeOrder, RoastHome, Roasting, BeanSelect, BeanCard, BeanCardInfo,
     BeanStat, LevelUp, HandDrip, BeanProbability, RoastingResult, Mastery, MasteryInfo, RecipeUpgrade,
     TowerUpgradeShortcut, ManagerFocus, Shop, ShopStorage, ShopDetail, ShopRefundInfo, ReceiveItem, RandomPickResult,
     Manager, ManagerInfo, ManagerPlacement, ManagerPlacementList, ManagerChoose, ManagerSkillProbability, GachaBase,
     ManagerGachaReveal, AccountSettings, ManageAccount, AudioSettings, QualitySettings, ShortCut, WorkerInvite,
     GachaProbability, Notice, Post, ManagerCollection, PhotoApp, PhotoAppNewFeed, RoadMap, Logo, Photo, Attendance,
     Mentoring, CafePass, ShopGacha, SpeedBoostBox, Promotion, HallOfFamePromotion, CafeRoadmap, Skin, DiceGameEvent,
     DiceGameResult, DiceGameGrantIngredient, DiceGamePass, SeasonalEventMission, InGameOverlay, CafeLoad_Christmas,
     PaidCheeseTower, Achievement, Miniroom, Att, BaristaPromotion, Showcase, BeanPackaging, OnboardingQuest,
     InteriorGachaReveal, Interior, CollectionMessage, LoadWithOpeningVideo, WorldMap, PrestigeGuide)
