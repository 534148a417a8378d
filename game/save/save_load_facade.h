#pragma once

#include "game/save/save_data_controller.h"

// The save system for the rest of the game. It decides what is saved when.
namespace SaveLoadFacade {

Answer<bool> InitializeController(SaveQuestions ask);
void Dispose();

bool IsSavable();
void EnableSave();
void DisableSave();

using Names = SaveDataController::Names;
// Saves those of the tables that are dirty, if saving is enabled.
Answer<SaveResult> Save(bool isRemote, bool isAsync, const Names& names = SaveDataController::AllNames());
// Saves all of them, even if saving is disabled.
Answer<SaveResult> Backup(bool isRemote, bool isAsync, const Names& names = SaveDataController::AllNames());
// Returns true once the server has the table as it is now, with all other changes of this frame, whichever save sends
// them. The source of a gift may then forget it. Returns false if the table is replaced.
Task<bool> UntilServerHas(Ref<SaveDataModel> table);

// Called once a frame. After a critical change, everything dirty is saved to the device and the server; after trivial
// ones, the changes are saved to the device. Offline, the server's part waits; while saving is disabled, everything
// does.
void SaveAtEndOfFrame();
void SaveBeforeLeaving();                     // saves everything dirty within this frame, which may be the last one
void RequestSyncSaveForChangesOfThisFrame();  // the next frame that saves to the server waits for its answer

Answer<> ResolveTo(SaveDataController::Models models);  // replaces the tables at the end of the frame
void CalculateAll();                                    // sets up the values that tables do not store
std::string GetAllSaveDataAsJson();
Answer<bool> DeleteRemoteSaveData();  // never on the live server

}  // namespace SaveLoadFacade
