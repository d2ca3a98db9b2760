#pragma once
// Looks at the kitchen. Panels that slide in ask it in every frame to make room.
#include "engine/render/Camera.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

// Who sees a touch first.
struct TouchPriority {
  static constexpr int GUI = 10, TOOL = 7, TRAY_ITEMS = 6, TRAY = 5, SHELVES_FOOD = 4, SHELVES = 3, GLASS = 2,
                       FOOD = 1, LAST = 0;
};

class GameCamera : public Toolkit::SingleBehaviour<GameCamera> {
 public:
  void OnStart() override;
  void OnLateFrame() override;

  void MoveX(float x) { moveOffset_.x = x; }
  void MoveY(float y) { moveOffset_.y = y; }
  // Goes there, and so near, until Reset.
  void SetAnimationPos(engine::Vector2 position, float size);
  void Reset();
  engine::Rect View() const;  // in the world

 private:
  engine::Ref<engine::Camera> camera_;
  engine::Vector3 OrgPos;
  engine::Vector2 offset_, moveOffset_, animationPos_;
  float size_ = 5, animationSize_ = 5;
  bool animateing_ = false;
};

}  // namespace Simmerly
