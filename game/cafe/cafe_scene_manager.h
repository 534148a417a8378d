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

  ::VisitorCat& CreateVisitorCat();  // the one before leaves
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

  SceneObject* BoxOf(ContentType content) const;  // the tip box, cheese box, speed-boost box or showcases; or none
  void ActiveObject(ContentType content);         // its box is there from now on
  void CheckActiveObjects();                      // those that are open are there, the others not

 protected:
  void OnAwake() override { IsPersistent = false; }
  void OnStart() override;

 private:
  Task<> ReceiveVisitorCats();
  Task<> ReceiveExtraCats();
  Task<> LetWorkersThrough();
  void OnContentUnlocked(ContentType content);

  bool _isWorkerDoorOpen = false;
};
