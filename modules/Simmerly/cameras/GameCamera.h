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
  void MoveZ(float z) { moveOffsetZ_ = z; }  // until it is asked for another; below 0: away from the kitchen
  // --- Depth: smaller is nearer, and the kitchen's ground lies at 0.
  float SizeAt(float z) const;  // how much larger things there are seen
  engine::Vector2 Seen(engine::Vector2 place, float z) const;
  engine::Vector2 OnPlane(engine::Vector2 seen, float z) const;  // the reverse

  // Goes there, and so near, until Reset.
  void SetAnimationPos(engine::Vector2 position, float size);
  void Reset();
  engine::Rect View() const;  // in the world

 private:
  engine::Ref<engine::Camera> camera_;
  engine::Vector3 OrgPos;
  engine::Vector3 Offset;  // what it was asked for, eased
  engine::Vector2 moveOffset_, animationPos_;
  float size_ = 5, animationSize_ = 5, moveOffsetZ_ = 0;
  bool animateing_ = false;
};

}  // namespace Simmerly
