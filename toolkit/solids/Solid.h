#pragma once
// A model of simple shapes, written as text and made when it is loaded: one mesh with its colours in the
// vertices, to be drawn with "Lit". In content:
//
//   class: Solid
//   parts:
//   - box E4483C at 0,0.5,0 size 1,1,2 round 0.12      # edges are cut by so much
//   - ball FFC845 at 0,1.4,0 size 0.8,0.8,0.8
//   - tube 5A4394 from 0,0,0 to 0,1,0 wide 0.3,0.2     # radii at both ends
//   - ring 2B2440 at 0,1,0 size 1,0.2,1                # lies flat: across, thickness, across
//   - turned FFFFFF at 0,0,0 line 0.4,0 0.5,0.3 0,0.6  # an outline (radius, height) that is turned about the
//   y axis
//
// Every part may go on with "turn 0,45,0" (degrees), "mirror", which adds it once more at the other side of
// x, and "sides 8": round things have so many instead of 20. Colours may end with an alpha, "FFC84580".
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"

namespace Toolkit {

struct SolidPart {
  enum class Form : uint8_t { kBox, kBall, kTube, kRing, kTurned } form = Form::kBox;
  engine::Color32 color{255, 255, 255, 255};
  engine::Vector3 at, size{1, 1, 1}, to{0, 1, 0}, turn;
  engine::Vector2 wide{0.5f, 0.5f};
  float round = 0.06f;
  int sides = 20;
  bool mirror = false;
  std::vector<engine::Vector2> line;
  void Fields(engine::FieldVisitor& f) {
    f("form", form), f("color", color), f("at", at), f("size", size), f("to", to), f("turn", turn),
        f("wide", wide), f("round", round);
    f("mirror", mirror), f("line", line), f("sides", sides);
  }
  void ReadText(std::string_view text);  // throws std::invalid_argument
};

// Adds shapes to a mesh; for those that code makes.
class SolidBuilder {
 public:
  explicit SolidBuilder(engine::Mesh& mesh) : mesh_(mesh) {}
  void Add(const SolidPart& part);
  void Finish();

 private:
  void AddOnce(const SolidPart& part, bool mirrored);
  void Box(const SolidPart& part);
  // Turned about the y axis; sharp where `smooth` is false.
  void Turned(const std::vector<engine::Vector2>& line, bool smooth);
  void Ring(const SolidPart& part);
  void Quad(const engine::Vector3 (&corners)[4]);
  void Grid(size_t first, int rows, int columns, bool flip = false);
  uint32_t Vertex(const engine::Vector3& position, const engine::Vector3& normal);
  engine::Mesh& mesh_;
  engine::Matrix4 place_;
  engine::Color32 color_;
  int sides_ = 20;
  bool mirrored_ = false;
};

class Solid final : public engine::Mesh {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Parts", m_Parts); }
  void OnLoaded() override;

 private:
  std::vector<SolidPart> m_Parts;
};

}  // namespace Toolkit
