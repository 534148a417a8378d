#include "tests/ui/unbound_members.h"

namespace {

// Of the view-models in game/ui, which several features share.
const UnboundMembers Unbound({
    {"AdButtonContext", "ButtonTerm", "in the template ad_button, which comes with the boxes"},
    {"AdRemovalContext", "AdRemovalState Expiration", "the cell of an ad post shows only whether there is an ad"},
    {"MissionCellContext", "Title IsDailyMission ProgressText ProgressRatio Reward ButtonType PressGrantButton",
     "in the template mission_cell, which comes with the passes"},
    {"RewardItemContext", "IsGranted IsGrantable IsLocked ItemCellContexts OnRewardNameRequested Select",
     "in the template reward_slot, which comes with the passes"},
    {"PairedRewardItemContext", "Index IsGrantable IsNotificationActive ItemA ItemB",
     "in the template reward_pair, which comes with the passes"},
    {"ItemCellContext", "ItemName OnRewardNameRequested Select", "for cells that tell their names, as those of passes"},
    {"ItemCellContext", "OnSelected", "the view-model that holds the cell listens"},
    {"ItemCellContext", "IsFeedbackActive", "FeedbackTrigger alone starts the effect"},
    {"ItemCellContext", "Position", "the component ItemCell writes it"},
    {"ResourceItemTypeCellContext", "ImagePosition", "the component IconPlace writes it"},
    {"ItemContext", "Item", "for lists of items as lines of text"},
    {"ColorContext", "Value", "for the stars of managers"},
    {"IntContext", "Value", "for any list of numbers"},
    {"IngredientStorageContext", "IngredientId", "its sprite shows it"},
});

}  // namespace
