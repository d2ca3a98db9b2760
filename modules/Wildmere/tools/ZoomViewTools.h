#pragma once
// What leads to the ground, and what the child does there.
#include "modules/Wildmere/food/Food.h"
#include "modules/Wildmere/tools/ToolController.h"

namespace Pictures {
class PhotoFrame;
}

namespace Wildmere {

class MagnifyingGlass;

// Moves the magnifying glass over the land; where it is let go the camera comes down.
class ZoomTool final : public NatureTool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Selected(bool byUser) override;
  void Unselected() override;
  void Begin(Touch& touch) override;
  void Continue(Touch& touch) override;
  void End() override;

 private:
  engine::Ref<MagnifyingGlass> m_Glass;
  double touchTime_ = 0;
};

// Throws food to the animals.
class FoodTool final : public NatureTool {
 public:
  void SelectFood(FoodCategory food) { food_ = food; }
  void Begin(Touch& touch) override;
  void Continue(Touch& touch) override;
  void End() override;
  void ReleaseFood();  // back into its box
  bool IsDragging(FoodCategory food) const { return dragFood_ && food_ == food; }
  engine::Vector2 FoodTouchPosition() const { return dragFood_->TouchPosition(); }

 private:
  FoodCategory food_ = FoodCategory::Mushroom;
  engine::Ref<FoodGameObject> dragFood_;
};

// A frame to look through; a tap takes a photo.
class CameraTool final : public NatureTool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Selected(bool byUser) override;
  void Unselected() override;

 private:
  void TakePhoto();
  void OnWillTake();
  void OnDidClose();
  engine::Ref<engine::SceneObject> m_Indicator;
  engine::Ref<Pictures::PhotoFrame> m_PhotoFrame;
};

}  // namespace Wildmere
