#pragma once
// A model of simple shapes, written as text and made when it is loaded: one mesh with its colours in the
// vertices. In content:
//
//   class: Solid
//   parts:
//   - box E4483C at 0,0.5,0 size 1,1,2 round 0.12      # edges are cut by so much; with "round 0" it is sharp
//   - ball FFC845 at 0,1.4,0 size 0.8
//   - tube 5A4394 from 0,0,0 to 0,1,0 wide 0.3,0.2     # radii at both ends
//   - ring 2B2440 at 0,1,0 size 1,0.2,1                # lies flat: across, thickness, across
//   - turned FFFFFF at 0,0,0 line 0.4,0 0.5,0.3 0,0.6  # an outline (radius, height) that is turned about y
//   glass:                                             # a second submesh, to be drawn see-through
//   - ball BFE8FF60 at 0,1.4,0 size 1
//   - shade 1B123860 at 0,0.01,0 size 2,1.2 round 9 edge 0.6
//
// Any part may go on with "turn 0,45,0" (degrees), "mirror", which adds it once more at the other side of x,
// "repeat 4 by 0.5,0,0", "around y 6", "shines" (by itself, without other light), and "sides 8": round things
// have so many instead of 20. content/README.md has the flat ones, too.
#include <vector>

#include "engine/render/Mesh.h"
#include "toolkit/solids/ColorSet.h"
#include "toolkit/solids/SolidPart.h"

namespace Toolkit {

// Adds shapes to a mesh; for those that code makes.
class SolidBuilder {
 public:
  explicit SolidBuilder(engine::Mesh& mesh) : mesh_(mesh) {}
  void Add(const SolidPart& part, size_t submesh = 0);
  void Finish();

 private:
  void AddOnce(const SolidPart& part, bool mirrored);
  void Box(const SolidPart& part);
  void SharpBox(const engine::Vector3& half);
  // Turned about the y axis; sharp where `smooth` is false.
  void Turned(const std::vector<engine::Vector2>& line, bool smooth);
  void Ball(const SolidPart& part);
  void Ring(const SolidPart& part);
  void Shade(const SolidPart& part);
  void Fade(const SolidPart& part);
  void Lines(const SolidPart& part);
  void Dot(const engine::Vector2& at, float radius);
  void Fill(const std::vector<engine::Vector2>& line);
  void Quad(const engine::Vector3 (&corners)[4]);
  void Grid(size_t first, int rows, int columns, bool flip = false);
  void Triangle(uint32_t a, uint32_t b, uint32_t c);
  uint32_t Vertex(const engine::Vector3& position, const engine::Vector3& normal);
  uint32_t OnSheet(const engine::Vector2& at) { return Vertex(at, {0, 0, -1}); }

  engine::Mesh& mesh_;
  size_t submesh_ = 0;
  engine::Matrix4 place_, normalPlace_;
  engine::Color32 color_;
  int sides_ = 20;
  bool mirrored_ = false, shines_ = false;
};

class Solid final : public engine::Mesh {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Parts", m_Parts);
    f("m_Glass", m_Glass);
  }
  void OnLoaded() override;
  // Colours by name: each user may have others.
  bool NamesColors() const { return namesColors_; }
  engine::Ref<engine::Mesh> Painted(const ColorSet& colors) const;

 private:
  void Build(engine::Mesh& mesh, const ColorSet* colors) const;
  std::vector<SolidPart> m_Parts, m_Glass;
  bool namesColors_ = false;
};

}  // namespace Toolkit
