#include "tests/ui/unbound_members.h"

namespace {

// For the view-models in game/ui, which several features share.
const UnboundMembers Unbound({
    {"AdRemovalContext", "AdRemovalState Expiration", "the cell of an ad post shows only whether there is an ad"},
    {"ItemCellContext", "OnSelected", "the view-model that holds the cell listens"},
    {"ItemCellContext", "IsFeedbackActive", "FeedbackTrigger alone starts the effect"},
    {"ItemCellContext", "Position", "the component ItemCell writes it"},
    {"ResourceItemTypeCellContext", "ImagePosition", "the component IconPlace writes it"},
    {"IntContext", "Value", "for any list of numbers"},
});

}  // namespace
