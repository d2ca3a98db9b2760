#pragma once
// What the roll tool, its roll shapes and the bending of the sheets share about one rolling.
//
// Places are those of the mat's roll root: y is up from the mat, the sheets lie across x and z, and are about
// 1 wide. The root moves while it rolls; `origPosRot` is where it rests.
#include <array>
#include <vector>

#include "engine/render/Renderer.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/rolling/RollLayer.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

struct TransformState {
  using Vector3 = engine::Vector3;
  using Matrix4 = engine::Matrix4;
  static TransformState Of(const engine::SceneObject& place) {
    return {place.Position(), place.Rotation(), place.LocalScale()};
  }
  static TransformState Local(const engine::SceneObject& place) {
    return {place.LocalPosition(), place.LocalRotation(), place.LocalScale()};
  }
  Matrix4 Get4X4() const { return Matrix4::Compose(position, rotation, {1, 1, 1}); }  // as large as it is
  Vector3 TransformPoint(const Vector3& point) const { return position + rotation * point; }
  Vector3 InverseTransformPoint(const Vector3& point) const {
    return rotation.Inverse() * (point - position);
  }
  Vector3 position;
  engine::Quaternion rotation;
  Vector3 localScale{1, 1, 1};
};

enum class RollingDirection { None = 0, Clockwise = 1, CouterClockwise = -1 };

// A roll that is there without being rolled. Its first section says what is in it.
struct RollSection {
  FoodExtrusionFoodShapeType shapeType = FoodExtrusionFoodShapeType::None;
  std::vector<engine::Ref<FoodBlueprint>> foods;
  void Fields(engine::FieldVisitor& f) { f("shapeType", shapeType), f("foods", foods); }
};
struct RollConfiguration {
  RollShape rollShape = RollShape::Cylinder;
  std::vector<engine::Ref<RollLayerBlueprint>> rollLayersBlueprint;  // the outer one first
  std::vector<RollSection> rollSections;
  void Fields(engine::FieldVisitor& f) {
    f("rollShape", rollShape), f("rollLayersBlueprint", rollLayersBlueprint), f("rollSections", rollSections);
  }
};

// A food that is rolled in.
struct RollIngredient {
  engine::Ref<Food> food;
  TransformState origTransform;  // below the roll root, when the rolling began
  float alignAnimationTime = 0;  // 0 to 1: how far it is drawn in
  float rollAlignDirection = 0;  // which way along the roll its long side points
};

// A finger on the mat: it dents the roll.
struct RollingPressurePoint {
  engine::Vector3 localPressurePoint;
  float pressure = 0;
  engine::Ref<Toolkit::STTouch> touch;  // none: lifted
  float startTime = 0, endTime = 0;
  bool startDone = false, tapped = false, skippEnding = false;
  // What the roll shape makes of it.
  float pullMod = 0, timeMod = 0;
  engine::Vector3 projectedPos, closestPointOnRollPlane;
};

// A sheet on the mat, with its own mesh, and the flat one that this came from.
struct RolledLayer {
  engine::Ref<engine::MeshRenderer> renderer;
  engine::Ref<engine::Mesh> mesh, flat;
};

struct RollingDataContainer {
  using Corners = std::array<engine::Vector3, 4>;
  engine::Ref<engine::SceneObject> rollingRoot;
  TransformState origPosRot;
  engine::Bounds rollBounds;  // of the sheets, in the world
  Corners rollerCorners;
  std::vector<RolledLayer> layers;  // the lowest first
  std::vector<RollIngredient> ingredients;
  std::vector<RollingPressurePoint> pressurePoints;
  float clickFinnishTime = -1;  // of the squeeze at the end; -1: none
};

namespace RollingUtils {
constexpr engine::Vector3 kUp(0, 1, 0);
constexpr float kCornerDistance = 0.2f;
constexpr size_t kPressurePointNumberLimit = 4;
constexpr float kPressurePointDistance = 0.2f, kPressurePointHeight = 0.2f;
constexpr float kRotateBeforeRollingProportion = 1.2f;
constexpr float kIngredientAlignAnimationTime = 0.2f;
constexpr float kIngredientBoundsLimit = 0.9f;

RollingDataContainer::Corners GetRollerCorners(const engine::Bounds& rollBounds,
                                               const engine::SceneObject& rollRoot);
bool IsCorner(const engine::Vector3& localPos, const RollingDataContainer::Corners& corners);
size_t NearestCorner(const engine::Vector3& localPos, const RollingDataContainer::Corners& corners);
engine::Vector3 ClosestPoint(const engine::Plane& plane, const engine::Vector3& point);
engine::Vector3 ClosestPoint(const engine::Bounds& box, const engine::Vector3& point);
const engine::Curve& RollCurve(const char* name);
}  // namespace RollingUtils

}  // namespace Rollmira
