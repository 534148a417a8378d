#pragma once

#include "game/save/models/post.h"

// Gifts that this version does not know never enter the tables of the save, because no rule could work with them. They
// wait in the mail for a version that knows them.
namespace UnknownGifts {

std::optional<Item> ItemOf(const RewardPayload& reward);  // none if this version does not know it
bool AreIn(const IPost& post);                            // if so, the whole post stays until the game is updated
constexpr auto Refusal = "NeedsNewerVersion";             // the `ErrorMsg` of such a post

void KeepInMail(const RewardPayload& gift);
void TakeOutOfSave();  // older versions let them in

}  // namespace UnknownGifts
