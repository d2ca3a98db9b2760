#pragma once
// The board with all species, as the child looks at it: nearer or whole, at another place, and following the
// plant that is chosen. It moves before a camera that stands still.
#include "engine/scene/SceneObject.h"

namespace Greenvat {

class ChartBoard {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  static constexpr float minZoom = 0.5f, maxZoom = 2, zoomRubberBanding = 0.25f;
  void Setup(engine::Ref<engine::SceneObject> board, const Vector2& window, const Vector2& half, float below);
  engine::SceneObject& Object() const { return *board_; }
  Vector2 PointAt(const Vector3& place) const;  // of the board

  float Zoom() const { return zoom_; }
  void SetZoom(float zoom) { zoom_ = zoom; }
  void ZoomTowards(float zoom);
  void SpringBack(float seconds);  // into its limits
  void PanTo(const Vector2& center, float seconds);
  void Glide(float seconds);
  const Vector2& Center() const { return center_; }

  void StartFollow(const Vector2& place);
  void UpdateFollowing(float seconds);
  void Update();  // once a frame

 private:
  Vector2 Clamped(const Vector2& center) const;
  engine::Ref<engine::SceneObject> board_;
  Vector2 window_, half_;  // where it is seen, and how much of it at a zoom of 1
  float below_ = 0;        // how much more there is farther down
  Vector2 center_, glides_, followed_;
  float zoom_ = 1;
};

}  // namespace Greenvat
