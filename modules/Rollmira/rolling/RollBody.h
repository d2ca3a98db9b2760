#pragma once
// What a finished roll looks like: its sheets one within the other, and what was rolled in along its middle,
// in the shape that the shape machine gave it. However it is cut, it shows just that.
#include "modules/Rollmira/rolling/RollLayer.h"
#include "modules/Rollmira/rolling/RollingData.h"
#include "modules/Rollmira/shaping/ShapeMesh.h"

namespace Rollmira {

class RollBody {
 public:
  static constexpr float kLength = 0.84f;
  // The fillings get the outline that most of the food has, unless one is given.
  RollBody(const std::vector<RollLayerObject>& sheets, const std::vector<RollIngredient>& ingredients,
           const FoodExtrusionShapeInfoHub& shapes, FoodExtrusionFoodShapeType outline);
  RollBody(const std::vector<RollLayerObject>& sheets, std::vector<engine::Ref<FoodInstance>> foods,
           const FoodExtrusionShapeInfoHub& shapes, FoodExtrusionFoodShapeType outline);
  // `roll` is an instance of the outer sheet's food.
  engine::Ref<Toolkit::FoodMesh> Make(RollShape shape, const FoodInstance& roll) const;
  float Radius() const { return radius_; }
  const std::vector<engine::Ref<FoodInstance>>& Fillings() const { return fillings_; }

 private:
  using Vector2 = engine::Vector2;
  using Outline = std::vector<Vector2>;
  int Find(const FoodSection::Matter& matter);
  int AddLine(Outline points, float depth, int outside, const FoodSection::Matter& matter);
  void AddSheets(const std::vector<RollLayerObject>& sheets, bool isEmpty);
  void AddFilling(const FoodInstance& food, const Shape& shape, size_t index, size_t count);
  std::vector<ExtrudedBody::Line> lines_;
  std::vector<FoodSection::Matter> matters_;
  std::vector<engine::Ref<FoodInstance>> fillings_;
  float radius_ = 0, room_ = 0;  // of the roll, and within its sheets
  int core_ = 0;                 // the innermost sheet
};

}  // namespace Rollmira
