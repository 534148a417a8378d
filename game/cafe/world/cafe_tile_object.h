#pragma once

// A cafe on the world map: its house, boarded up until it is bought. The value of its tile is the cafe's index;
// other tiles have one below 0.
class CafeTileObject : public Component {
 public:
  int CafeIdx = 0;
  Ref<SceneObject> LockedHouse, UnlockedHouse;
  Ref<SceneObject> News;  // a badge: the player should go back there
  Ref<Feedback> FeedbackPlayerOpen, FeedbackPlayerSelect;

  void PlaceCafeTileOnTilemap();
  void SetLocked(bool isLocked);

  void PlayOpenFeedback();
  void PlaySelectFeedback();
};

// Hovers over the selected cafe.
class WorldMapSelectionArrow : public Component {
 public:
  float PosOffsetY = 0.75f;
  void OnUpdatePosition(vec3 tileWorldPosition);
};

// Keeps an element of the map's window over something on the map.
class FollowOnMap : public Component {
 public:
  void Follow(Ref<SceneObject> target) { _target = target; }
  void LateFrame() override;

 private:
  Ref<SceneObject> _target;
};
