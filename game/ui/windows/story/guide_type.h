#pragma once

// Everything that a line of a story can point at. The story table uses these names.
ENUM(GuideType, UpgradeButton, Drip, DripSell, Showcase, WorldMap, Phone, PhoneFacility, PhoneShotMachine,
     MainQuestReward, Brewing, ShotMachineInstall, ShotMachine, TipBox, TipBoxAdButton, CheeseBox, CheeseBoxAdButton,
     PhoneRecipe, PhoneRecipeGet, PhoneDonut, FameMedal, FocusUpgradeButton, PhoneCatBook, PhoneCatBookFirstCat,
     PhoneCatBookFeed, PhoneCatBookStory, PhoneStaffing, PhoneStaffingHire, FocusModeExit, DutchInfo, PhoneRecipeMenu,
     MakeOrderButton, MakeOrderLayout, PhoneMastery, HomeRoastery, RoastingSelectBean, RoastingStart,
     RoastingProbability, RoastingOrStop, RoastingMore, RoastingGet, WorldMapCafe1, DripCoffeeBean, PhoneBeanCard,
     PhoneBeanCardSelect, PhoneBeanCardOverall, PhoneBeanCardSkill, PurchaseCafe, PhoneRecipeInfo, PhoneRecipeUpgrade,
     PhoneRecipeUpgradeCondition, PhoneRecipeUpgradeButton, PhoneBack, PhoneRecipeUpgradeBonus, PhoneShop, PhoneManager,
     PhoneManagerPlace, PhoneManagerCafe1, PhoneManagerSlot, ManagerChooseList, ManagerChoosePatisserie,
     ManagerChooseConfirm, ManagerSkill, PhoneManagerPatisserie, PhoneManagerLevelUpInfo, PhoneManagerSkillInfo,
     PhoneManagerUniqueAct, PhoneManagerSkill, PhonePhotoApp, PhonePhotoAppUserLevel, PhonePhotoAppNewFeed,
     CameraPhotoApp, CameraTakeAPhoto, PhonePhotoAppNewFeedMood, PhonePhotoAppCafe1, PhonePhotoAppCafeInfo, Gacha,
     GachaStart, BeforeDrip, ShopStorage, VisitorCat, BeanPackaging, OpenBeanPackaging, BeanCardSelectArea,
     BeanCardSelect, BeanPackagingFlavor, BeanCardRecommend, BeanCardSelectConfirm, BeanPackagingCenterButton,
     ReceiveConfirm, AssetLayout, ShowcaseMenuList, ShowcaseLevelUp, ShowcaseSynergy, SkinTypeButtons,
     InteriorWallpaperTypeButton, InteriorWallpaperSelect, SkinSelectedSpace, SkinPanel, WorkerSkinSelect,
     FittingRoomWorker, WorkerSkinFittingRoom, WorkerSkinMenuTowerSelect, SelectNonSelectedWorkerSkin, CashierObject,
     Prestige, HomeShop, DailyGift)
