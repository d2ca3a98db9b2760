#pragma once
// The drum that shows the machine's holes, one on each side. It is turned by a finger or by its two buttons;
// beside it the chosen one is seen large.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/shaping/Shape.h"
#include "modules/Rollmira/shaping/ShapePanelControls.h"
#include "toolkit/loop/SubComponent.h"

namespace Rollmira {

class ShapePanelShapeSelector final : public ShapeToolGUI {
 public:
  using Place = engine::Ref<engine::SceneObject>;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LateSetup() override { Choose(); }
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

 private:
  class Button final : public Toolkit::SubComponent {
   public:
    void Fields(engine::FieldVisitor& f) override { f("button", button); }
    void Setup() override;
    void Tick() override;
    void Tap() { time_ = 0; }

   private:
    Place button;
    Vector3 originalScale_;
    float time_ = -1;
  };
  // A side of the drum; it grows when it is chosen.
  struct ShapeButton {
    Place transform;
    engine::Ref<engine::MeshRenderer> picture;
    Vector3 originalScale, from, to;
    const char* curve = nullptr;
    float time = -1;
    void Select(bool selected);
    void Tick(float seconds);
  };
  void SetupShapes();
  void UpdateShapeFace(int direction);
  void Choose();
  void ChangeBy(int change);
  void TickPreview();
  int ShapeOf(int index) const;  // goes round
  int SideOf(int index) const;
  Place rotationPivot, sidesPivot;
  engine::Ref<engine::MeshRenderer> disappearShapeRenderer, appearShapeRenderer;
  Button topButton, bottomButton;
  FoodExtrusionFoodShapeType startingShape = FoodExtrusionFoodShapeType::None;
  engine::Ref<FoodExtrusionShapeInfoHub> shapes;
  std::vector<ShapeButton> shapeButtons_;
  std::vector<engine::Ref<engine::Mesh>> pictures_;
  engine::Quaternion originalLocalRotation_;
  Vector3 previewScale_;
  int shapeIndex_ = 0, startShapeIndex_ = 0, visibleFace_ = 0;
  float touchRot_ = 0, deltaRotation_ = 45, disappearTime_ = -1, appearTime_ = -1;
};

}  // namespace Rollmira
