#pragma once
// The piece that grows out of the shape machine's nose: the hole's outline, again and again along a path,
// each as wide and as turned as the machine was set when it came out. Cut off, it becomes a food with an
// inside.
#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"
#include "modules/Rollmira/shaping/FoodSection.h"
#include "modules/Rollmira/shaping/Shape.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/splines/RudizazevaSpline.h"

namespace Rollmira {

// Food between two ends that show its inside, made of rings; the last one is its front.
class ExtrudedBody {
 public:
  using Vector3 = engine::Vector3;
  struct Ring {
    Vector3 place, across, up;  // the outline's axes, as long as it is wide
  };
  using Line = FoodSection::Line;
  using Matter = FoodSection::Matter;
  ExtrudedBody() = default;
  ExtrudedBody(const Shape& shape, const FoodInstance& food);
  // The first line is the skin.
  ExtrudedBody(std::vector<Line> lines, const std::vector<Matter>& matters, const FoodInstance& food);
  // The same object each time, so that what grew is what is cut off later.
  const engine::Ref<Toolkit::FoodMesh>& Write(const std::vector<Ring>& rings) const;
  // A cushion of that shape, seen from its front.
  const engine::Ref<Toolkit::FoodMesh>& MakeFull(float size, float turn) const;

 private:
  void MakeLook(const std::vector<Matter>& matters, const FoodInstance& food);
  void DivideEnds();
  void AddSides(const std::vector<Ring>& rings, size_t line, engine::MeshLists& mesh) const;
  void AddEnd(const Ring& ring, const Vector3& outwards, engine::MeshLists& mesh) const;
  struct Corner {
    size_t line, point;
    int matter;
  };
  std::vector<Line> lines_;
  std::vector<Corner> end_;  // three for each triangle
  engine::Ref<Toolkit::FoodMesh> mesh_;
};

class ShapeMesh final : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  static constexpr float MIN_EXTRUSION_LENGTH = 0.04f;  // a thinner slice would fall through the table
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;

  // One step: it gets longer by `strength`. The first one begins a piece of that food.
  void Shape(const Rollmira::Shape& shape, const FoodInstance& food, float strength, float girth,
             float twist);
  // What came out until now, lying along x with its front to the left. A new piece can begin then.
  engine::Ref<Toolkit::FoodMesh> GetBakedMesh();

  void SetBaseRotation(const engine::Quaternion& rotation) { baseRotation_ = rotation; }  // of the nozzle
  void SetMaxLength(float length);
  void AddMaxLength(float length) { SetMaxLength(maxExtrudableLength_ + length); }
  float GetLength() const { return extrudedLength_; }
  float GetGirth() const { return faces_.empty() ? 0 : faces_.front().girth; }
  bool IsShaping() const { return isShaping_; }
  bool HasValidShape() const { return isShaping_ && extrudedLength_ > MIN_EXTRUSION_LENGTH; }
  void CorrectShape() { extrudedLength_ = MIN_EXTRUSION_LENGTH; }
  bool IsFullyExtruded() const { return extrudedLength_ >= maxExtrudableLength_; }
  bool CanExtrudeMore() const { return extrudedLength_ < splineMaxLength_; }

 private:
  struct ShapeFace {
    float girth, twist;
    Toolkit::Spring3D jiggle;
    bool isPlaced = false;
  };
  struct Pose {
    Vector3 place;
    engine::Quaternion turn;
  };
  float DistanceOf(size_t face, float length) const;  // from the nozzle
  Pose OnPath(float distance) const;
  engine::Quaternion Twist(size_t face, float length) const;
  engine::Quaternion Jiggle(ShapeFace& face, const Pose& pose) const;
  ExtrudedBody::Ring RingOf(size_t face, const Vector3& place, const engine::Quaternion& turn) const;
  void AddFaces(float girth, float twist);
  engine::Ref<engine::MeshRenderer> meshRenderer;
  engine::Ref<Toolkit::RudizazevaSpline> spline;
  int faceCount = 12;
  engine::Curve girthCurve = engine::Curve::Linear(1, 1), twistCurve = engine::Curve::Linear(0, 1);
  ExtrudedBody body_;
  engine::Quaternion baseRotation_;
  std::vector<ShapeFace> faces_;  // the leading one first, the last one in the nozzle
  float extrudedLength_ = 0, shownLength_ = 0, maxExtrudableLength_ = 2, splineMaxLength_ = 1,
        resolution_ = 0.1f;
  bool isShaping_ = false;
};

}  // namespace Rollmira
