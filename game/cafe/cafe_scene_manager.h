#pragma once

#include "game/cafe/camera_manager.h"
#include "game/data/items/content.h"

class SpecialCat;
class VisitorCat;

// The centre of a loaded cafe: its doors and view points, who comes in, and which of its boxes are there yet.
class CafeSceneManager : public Singleton<CafeSceneManager> {
 public:
  Ref<::VisitorCat> VisitorCat;  // one at a time
  std::array<Ref<SpecialCat>, 2> SpecialCats;

  void LeaveVisitorCat();
  SpecialCat& CreateSpecialCat(int catIndex, int seatIndex);
  void LeaveSpecialCat(int seatIndex);
  SpecialCat* GetSpecialCat(int catIndex) const;

  bool IsRequireIntro() const;  // nobody has played here yet
  Task<> ChapterIntroRoutine();

  void OpenWorkerDoor();       // it closes after the last one
  vec3 TriggerWorkerInvite();  // where the new worker shows up
  vec3 GetWorkerSpawnPosition() const;
  SceneObject* Find(const std::string& path) const;  // in the cafe itself: windows may use the same names
  SceneObject& GetCameraAnchor(CameraAnchorType type) const;

  void ActiveObject(ContentType content);  // its box is there from now on

 protected:
  void OnAwake() override { IsPersistent = false; }
  void OnStart() override;

 private:
  Task<> ReceiveVisitorCats();
  Task<> ReceiveExtraCats();
  Task<> LetWorkersThrough();
  void CheckActiveObjects();
  SceneObject* BoxOf(ContentType content) const;

  bool _isWorkerDoorOpen = false;
};
