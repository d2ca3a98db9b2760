#pragma once
// The tools' shelf slides in from the right. A tap on a tool goes there, with the food that was touched last;
// food may also be dropped on it.
#include "engine/animation/Animation.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"

namespace Simmerly {

class ToolButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Release(const Toolkit::STTouch& touch);
  bool Hits(const Toolkit::STTouch& touch) const;
  void Activate(bool active);
  void HandleOnShelfClose();
  void StartLoadTool();
  void LoadTool();
  std::string ToolScene;
  Effect ToolSelectedSound;
  engine::Ref<engine::Animation> IconAnimation;
  engine::Ref<Toolkit::STTouch> touch_;
  bool animationActive_ = false;
  float press_ = 0, zoom_ = -1;
  engine::Vector2 from_;
  engine::Listening heard_;
};

class ShelfController : public Toolkit::SingleBehaviour<ShelfController> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("MaxDist", MaxDist), f("CameraScroll", CameraScroll); }
  void OnStart() override;
  void OnFrame() override;

  engine::Event<> OnShelfOpen, OnShelfClose;
  bool Hits(const Toolkit::STTouch& touch) const;
  bool IsIn() const { return progress_ >= 0.95f; }
  void QuickClose();
  // Food that hovers here; the caller takes care of it from now on.
  engine::Ref<FoodGameObject> TakeFood() { return std::exchange(food_, nullptr); }
  bool HasFood() const { return static_cast<bool>(food_); }
  bool IsClosed = true, locked = false;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Hold(const Toolkit::TouchList& touches);
  void Release(const Toolkit::STTouch& touch);
  void ReleaseFoodTouch();
  void SetOpen(bool open);
  void OpenByItself();
  void OnOthersOpen() { QuickClose(); }
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Ref<FoodGameObject> food_;
  engine::Vector2 touchOrgPos_, finger_;
  float MaxDist = -3.9f, CameraScroll = 0.6f, closedX_ = 0, orgX_ = 0, tapTimer_ = 0, progress_ = 0,
        autoOpenTimer_ = 0;
};

}  // namespace Simmerly
