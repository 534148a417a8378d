#pragma once

#include "game/save/models/post.h"

// What only a newer version knows, or nobody, never stands in the tables of the save, for no rule could work with it.
// It waits in the mail for a version that can take it.
namespace UnknownGifts {

std::optional<Item> ItemOf(const RewardPayload& reward);  // none for what this version does not know
bool AreIn(const IPost& post);                            // then all of it stays until the game is updated
constexpr auto Refusal = "NeedsNewerVersion";             // of such a post, as its `ErrorMsg`

void KeepInMail(const RewardPayload& gift);
void TakeOutOfSave();  // older versions took them

}  // namespace UnknownGifts
