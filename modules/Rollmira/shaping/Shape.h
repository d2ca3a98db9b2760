#pragma once
// The holes that the shape machine squeezes food through: closed lines, about one wide around their middle.
#include "modules/Rollmira/food/ColliderOutline.h"
#include "modules/Rollmira/food/FoodTypes.h"

namespace Rollmira {

struct Shape {
  using Vector2 = engine::Vector2;
  FoodExtrusionFoodShapeType shapeType = FoodExtrusionFoodShapeType::None;  // none: drawn by the child
  std::vector<Vector2> points, normals;                                     // to the left around
  engine::Bounds bounds;
  bool IsEmpty() const { return points.size() < 3; }

  // The same line so much farther in; nothing where the shape is too thin for that.
  std::vector<Vector2> Inset(float depth) const;
  Shape Mirrored() const;  // what is seen from behind
  // As a flat picture with that colour, seen from -z.
  engine::Ref<engine::Mesh> MakeFlat(engine::Color32 color) const;
};

class ShapeCreator {
 public:
  // A drawn line loses its needless points first.
  static Shape CreateShape(std::vector<engine::Vector2> points, bool isDrawn, bool repivot = true);
};

// What content says of one hole.
struct FoodExtrusionShapeInfo {
  FoodExtrusionFoodShapeType shapeType = FoodExtrusionFoodShapeType::None;
  std::vector<engine::Vector2> extusionShapeVerts;
  float girthScale = 1;
  const Shape& GetShape() const;
  void Fields(engine::FieldVisitor& f);

 private:
  mutable Shape shape_;
};

class FoodExtrusionShapeInfoHub final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("blueprints", blueprints); }
  // The first one where there is no such type.
  const FoodExtrusionShapeInfo& GetShape(FoodExtrusionFoodShapeType type) const;
  std::vector<FoodExtrusionShapeInfo> blueprints;
};

}  // namespace Rollmira
