/*
 * Declares the tools that plant and cut trees. TreeTool keeps the current brush and the planting
 * delay between calls, and its Begin() and Continue() lead into the same Plant(). RemoveTreeTool
 * does likewise with Cut() but holds no progress, so each call stands for itself.
 */
#pragma once
// Planting and cutting trees.
#include "modules/Wildmere/plants/TreeController.h"
#include "modules/Wildmere/sounds/AudioHub.h"
#include "modules/Wildmere/tools/NatureTool.h"
#include "toolkit/device/DeviceLockFilter.h"

namespace Wildmere {

// Plants around the finger, and tends what it has planted.
class TreeTool final : public NatureTool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Selected(bool selectedByUser) override;
  void Unselected() override;
  void Begin(STTouch& touch) override;
  void Continue(STTouch& touch) override { Plant(touch); }
  void SelectBrush(TreeCategory tree);
  // None until Selected() or SelectBrush() has set a first brush.
  TreeCategory SelectedBrush() const {
    return currentTreeBrush_ ? currentTreeBrush_->BrushId : TreeCategory::None;
  }

 private:
  void Plant(const STTouch& touch);
  void Tend(const Vector3& at) const;
  void PlantInWater(const STTouch& touch) const;
  void PlantOnLand(const Vector3& at, engine::Vector2 spot, const engine::Ref<NatureObject>& kind);
  int DefaultBrush = 0;
  engine::Ref<Toolkit::DeviceLockFilter> SmallScreenFilter;
  // They apply only where SmallScreenFilter passes: growing reaches 3.5 times as far and the pause
  // between trees shrinks to 0.8 of BrushDelay.
  float SmallScreenGrowRadiusMultiplyer = 3.5f, SmallScreenDelayMultiplyer = 0.8f;
  engine::Ref<TreeController> treeController_;
  engine::Ref<TreeBrush> currentTreeBrush_;
  // Seconds left before another tree; started only after one was placed.
  float placeTimer_ = 0;
  AudioHub::Source growLoop_;
};

class RemoveTreeTool final : public NatureTool {
 public:
  void Fields(engine::FieldVisitor& f) override { f("RadianSize", RadianSize); }
  void Selected(bool selectedByUser) override;
  void Begin(STTouch& touch) override { Cut(touch); }
  void Continue(STTouch& touch) override { Cut(touch); }

 private:
  void Cut(const STTouch& touch);
  float RadianSize = 2;
  AudioHub::Source cutLoop;
};

}  // namespace Wildmere
