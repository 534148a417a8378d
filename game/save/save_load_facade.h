#pragma once

#include "game/save/save_data_controller.h"

// The save system for the rest of the game: when what is saved.
namespace SaveLoadFacade {

Answer<bool> InitializeController();
void Dispose();

bool IsSavable();
void EnableSave();
void DisableSave();

Answer<SaveResult> Save(bool isRemote, bool isAsync);    // what is dirty, while saving is on
Answer<SaveResult> Backup(bool isRemote, bool isAsync);  // every table, also while it is off

// Once a frame: after a critical change all that is dirty goes to the device and to the server, after trivial ones what
// changed goes to the device. Offline, or while saving is off, the changes wait.
void SaveAtEndOfFrame();

Answer<> ResolveTo(SaveDataController::Models models);  // replaces the tables at the end of the frame
void CalculateAll();                                    // what tables do not store
std::string GetAllSaveDataAsJson();
Answer<bool> DeleteRemoteSaveData();  // never on the live server

}  // namespace SaveLoadFacade
