#pragma once

#include "engine/view/paint_order.h"
#include "engine/view/painter.h"
#include "engine/view/shading.h"
#include "engine/view/solid_mesh.h"

namespace engine {

// Paints what one camera sees of the scenes. Things that stand still keep their shading and order from frame to frame.
class WorldPainter {
 public:
  void Paint(const Camera& camera, PaintTarget& target, bool hasBackground);

 private:
  // Everything that determines how a solid is painted.
  struct Look {
    int64_t Sight = 0;
    const Shading* Light = nullptr;
    glm::mat4 ToWorld{1};
    SolidShape Shape;
    Rgba Colour;
    float Glow = 0, Grey = 0, Detail = 1;
    float FillHeight = -1, FillWidth = -1;  // below 0: all of it
    vec2 Wobble{0};                         // the slope of the filled height along x and z
    bool operator==(const Look&) const = default;
  };
  struct PaintedSolid {
    WorldPainter::Look Look;
    std::vector<PaintCorner> Corners;
    std::vector<int> Triangles;
    Layered Place;
    size_t Version = 0;   // counts the changes of all solids
    int64_t Picture = 0;  // the last frame that it was in
    size_t Turn = 0;      // its place in the order of that frame
  };
  using Source = std::pair<const Visual*, int>;  // a mesh has several solids
  struct SourceHash {
    size_t operator()(const Source& source) const { return std::hash<const void*>()(source.first) + source.second; }
  };
  using Solids = std::unordered_map<Source, PaintedSolid, SourceHash>;
  struct Part {
    Component* Source = nullptr;
    glm::mat4 ToWorld{1};
    Layered Place;                        // in the world
    const PaintedSolid* Solid = nullptr;  // if there is none, the part is flat
    Rect Area;                            // of a flat one, in its units
    const Shading* Light = nullptr;
    bool StandsLike(const Part& other) const {
      return Source == other.Source && ToWorld == other.ToWorld && Place == other.Place;
    }
  };
  // A copy of a template with everything below it, or a single part.
  struct Thing {
    glm::mat4 ToWorld{1};
    int Caster = -1;  // for a shadow: the thing that casts it
    std::vector<int> Parts;
  };
  struct Surroundings {
    glm::mat4 ToWorld{1};
    Names Layer;
    const Shading* Light = nullptr;
    int Thing = -1;
  };

  // A thing that is out of sight, and far from the edge of the picture.
  struct Absence {
    vec3 At{0};
    int64_t UntilFrame = 0;  // after this frame it is checked again
  };
  struct Whereabouts {
    bool IsOutOfSight, ReachesCamera;
  };

  // Finding what is visible.
  bool SetLights(const Camera& camera);  // returns whether they have changed
  void Collect(SceneObject& object, Surroundings around, int& walkers);
  bool IsAway(const SceneObject& object, const Surroundings& around) const;
  void NoteAbsence(const SceneObject& object, const Surroundings& around);
  void AddSolid(Solid& solid, const Surroundings& around);
  void AddSolid(Solid& source, int number, const Look& look, const Surroundings& around);
  PaintedSolid& SolidOf(const Source& source);
  bool LooksLike(const Look& painted, const Look& look) const;
  void AddFlat(Component& source, Rect area, float unitsPerMetre, int order, const Surroundings& around);
  void AddPart(Part part, const Surroundings& around, bool isAlone = false);

  // Turning solids into triangles.
  void Render(PaintedSolid& solid) const;
  Whereabouts WhereIs(const Layered& box) const;
  bool IsOnTarget(const Layered& place) const;
  void ShadeCorners(const SolidMesh& mesh, PaintedSolid& solid) const;

  // Painting them.
  std::vector<int> FindOrder() const;
  bool IsInTheWay(const Layered& thing) const;
  Layered PlaceIn(const Part& part, const glm::mat4& toThing) const;
  void PaintFlat(const Part& part, PaintTarget& target) const;
  void PaintBackground(const Shading& light, PaintTarget& target) const;

  std::optional<View> _view;
  Names _sees;
  int _walkers = 0;
  int64_t _picture = 0;  // its number
  int64_t _sight = 0;    // counts the changes of view and light
  std::map<const Scene*, Shading> _lights;
  Solids _solids;
  std::vector<Solids::value_type*> _turns, _turnsBefore;  // the solids of this frame and of the last one
  size_t _next = 0;                                       // the next one in _turnsBefore
  std::vector<Part> _parts, _before;                      // in this frame and in the last one
  std::vector<Thing> _things;
  std::unordered_map<const SceneObject*, Absence> _absences;
  std::vector<int> _order;  // of the parts
};

}  // namespace engine
