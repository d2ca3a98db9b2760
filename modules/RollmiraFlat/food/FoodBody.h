#pragma once
// A piece of food as a body with an inside. It lies on a table that is seen from above and a little from in
// front, so that its height shows. Cut in two, the pieces lean apart and show what is in them; thin slices
// fall over.
#include <optional>

#include "modules/RollmiraFlat/food/Outline.h"
#include "toolkit/food/FoodMesh.h"

namespace engine {
class SceneObject;
}

namespace RollmiraFlat {

class FoodBody {
 public:
  FoodBody() = default;
  FoodBody(const engine::Ref<Toolkit::FoodMesh>& food, float size);
  explicit operator bool() const { return static_cast<bool>(mesh_); }

  // `covers`: it hides all food that was drawn before.
  void ShowOn(engine::SceneObject& owner, bool covers = true);
  // Each frame, when its owner was moved and turned. `middle` is where the owner stands in the food.
  void Follow(engine::Vector2 middle);
  void SetOrder(int order);  // and the next one
  void SetFried(float factor);

  Outline Hull() const;  // from above
  // Another one that is fixed to it there; the pieces keep the whole food's places.
  engine::Ref<engine::SceneObject> Fix(Toolkit::FoodMesh& other, engine::Vector3 place) const;
  void FixAgain(engine::SceneObject& other) const;  // one that was fixed to another piece of this food
  void Lay(const engine::Quaternion& lie) { lie_ = seen_ = lie; }
  void Lean(const engine::Quaternion& leaning) { leaning_ = leaning; }  // only seen
  // What lies to the right of the line. None when all lies on one side.
  std::optional<FoodBody> CutOff(engine::Vector2 from, engine::Vector2 to);

 private:
  engine::Vector3 Middle() const { return mesh_->GetBounds().center * size_; }
  void SetMesh(engine::MeshLists lists);
  void LeanApart(engine::Vector3 face);

  engine::Ref<Toolkit::FoodMesh> food_;
  engine::Ref<engine::Mesh> mesh_;  // with hidden walls
  engine::Ref<engine::SceneObject> table_, body_, clearing_;
  engine::Quaternion lie_, leaning_, seen_;
  engine::Vector3 shift_;
  float size_ = 1;
};

}  // namespace RollmiraFlat
