#pragma once

#include "game/save/save_data_controller.h"

// The save system for the rest of the game: when what is saved.
namespace SaveLoadFacade {

Answer<bool> InitializeController(SaveQuestions ask);
void Dispose();

bool IsSavable();
void EnableSave();
void DisableSave();

using Names = SaveDataController::Names;
// What is dirty of these tables, while saving is on.
Answer<SaveResult> Save(bool isRemote, bool isAsync, const Names& names = SaveDataController::AllNames());
// All of them, also while it is off.
Answer<SaveResult> Backup(bool isRemote, bool isAsync, const Names& names = SaveDataController::AllNames());
// True once the server has the table as it is now, with all that changed in the same frame, whichever save brings it
// there: what gave it may forget it then. False when the table is replaced.
Task<bool> UntilServerHas(Ref<SaveDataModel> table);

// Once a frame: after a critical change all that is dirty goes to the device and to the server, after trivial ones what
// changed goes to the device. Offline the server's part waits; while saving is off, all of it does.
void SaveAtEndOfFrame();
void SaveBeforeLeaving();                     // all that is dirty, within this frame: there may be no other one
void RequestSyncSaveForChangesOfThisFrame();  // the next frame that saves to the server waits for its answer

Answer<> ResolveTo(SaveDataController::Models models);  // replaces the tables at the end of the frame
void CalculateAll();                                    // what tables do not store
std::string GetAllSaveDataAsJson();
Answer<bool> DeleteRemoteSaveData();  // never on the live server

}  // namespace SaveLoadFacade
