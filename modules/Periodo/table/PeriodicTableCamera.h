#pragma once
// Looks at the table. It begins with the child's own element and draws back until all are seen. Then one
// finger moves the table, and two bring it nearer.
#include <vector>

#include "engine/core/Math.h"

namespace engine {
class Camera;
}

namespace Periodo {

using engine::Rect;
using engine::Vector2;

class PeriodicTableCamera {
 public:
  void Start(engine::Camera& camera, const Rect& table, Vector2 cell);
  // Fingers on the screen, in the order in which they came down.
  void Move(const std::vector<Vector2>& fingers, float seconds);
  void LeaveScene();
  // True as soon as it has left the table behind.
  bool Tick(float seconds);

 private:
  void Drag(Vector2 from, Vector2 to);
  void Pinch(const std::vector<Vector2>& to, float seconds);
  float MaxZoom() const;  // the whole table is seen on every screen
  void KeepInTable();
  engine::Camera* camera_ = nullptr;
  Rect table_;
  Vector2 targetPosition_;
  float wantedZoom_ = 0;  // half the height that is seen
  float tour_ = 0;        // seconds until it draws back
  std::vector<Vector2> prevTouchPositions_;
  bool leaveScene_ = false;
};

}  // namespace Periodo
