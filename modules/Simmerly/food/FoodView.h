#pragma once
// Shows food wherever it is: in the fridge, on a plate, in the kitchen. Once it is cut, it shows its inside.
#include "engine/render/Renderer.h"
#include "modules/Simmerly/food/FoodInstance.h"

namespace Simmerly {

class FoodView : public engine::Component {
 public:
  static engine::Ref<FoodView> Create(const engine::Ref<FoodInstance>& food, engine::SceneObject* parent);
  void ShowShape();              // after it has changed
  void SetOrder(int order);      // takes kOrders from there on
  void SetShadow(float height);  // below 0: none
  void Squash(float amount) { squashSpeed_ += amount; }
  void OnLateFrame() override;

  static constexpr int kOrders = 6;

 private:
  engine::Ref<engine::MeshRenderer> MakeLayer(const char* name, engine::Vector2 offset);
  void Paint(engine::MeshRenderer& layer, const engine::Color& color) const;
  void ShowSplats();
  void Spring();
  engine::Ref<FoodInstance> food_;
  engine::Ref<engine::Mesh> mesh_;
  engine::Ref<engine::MeshRenderer> shadow_, back_, front_;
  std::vector<engine::Ref<engine::SpriteRenderer>> splats_;
  std::vector<engine::Ref<FoodView>> trash_;
  int order_ = 0;
  float height_ = -1, squash_ = 0, squashSpeed_ = 0;
};

}  // namespace Simmerly
