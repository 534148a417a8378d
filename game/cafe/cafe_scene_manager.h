#pragma once

#include "game/cafe/camera_manager.h"
#include "game/data/items/content.h"

class SpecialCat;
class VisitorCat;

// Manages the loaded cafe: its doors and view points, its guests, and which of its boxes are there yet.
class CafeSceneManager : public Singleton<CafeSceneManager> {
 public:
  Ref<::VisitorCat> VisitorCat;  // one at a time
  std::array<Ref<SpecialCat>, 2> SpecialCats;

  ::VisitorCat& CreateVisitorCat();  // the previous one leaves
  void LeaveVisitorCat();
  SpecialCat& CreateSpecialCat(int catIndex, int seatIndex);
  void LeaveSpecialCat(int seatIndex);
  SpecialCat* GetSpecialCat(int catIndex) const;

  bool IsRequireIntro() const;                        // true on the first visit to this cafe
  void ShowChapterCard(float fade = 0);               // 0: at once
  Task<> ChapterIntroRoutine(Action onCovered = {});  // the chapter's card covers the screen until a tap

  void OpenWorkerDoor();       // it closes after the last worker
  vec3 TriggerWorkerInvite();  // returns where the new worker appears
  vec3 GetWorkerSpawnPosition() const;
  SceneObject* Find(const std::string& path) const;  // only in the cafe itself, because windows may use the same names
  SceneObject& GetCameraAnchor(CameraAnchorType type) const;

  SceneObject* BoxOf(ContentType content) const;  // the tip box, cheese box, speed-boost box or showcases; or null
  void ActiveObject(ContentType content);         // shows its box from now on
  void CheckActiveObjects();                      // shows the boxes that are unlocked, and hides the others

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
