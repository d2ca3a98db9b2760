/*
 * Keeps which point of the board lies in the window and at what zoom, and moves the board to
 * match. Zooming, panning, gliding and following change only these numbers; Update() has to come
 * after them for the frame to show it.
 */
#include "modules/Greenvat/chart/ChartBoard.h"

#include <algorithm>

#include "toolkit/motion/SoftClamp.h"

using namespace engine;

namespace Greenvat {

void ChartBoard::Setup(Ref<SceneObject> board, const Vector2& window, const Vector2& half, float below) {
  board_ = std::move(board);
  window_ = center_ = followed_ = window;
  half_ = half;
  below_ = below;
}

Vector2 ChartBoard::PointAt(const Vector3& place) const {
  // The reverse of Update(): at a zoom of 2, a place 4 to the right of the window lies 2 to the
  // right of the centre.
  return center_ + (place.XY() - window_) * (1 / zoom_);
}

Vector2 ChartBoard::Clamped(const Vector2& center) const {
  // At a zoom of 2 half of the board is out of sight, so a half width of 18 leaves 9 to move each
  // way. At 1 or less it leaves none.
  const Vector2 room = half_ * std::max(0.0f, 1 - 1 / zoom_);
  const float below = below_ * Clamp01((zoom_ - minZoom) / (1 - minZoom));  // all is seen from far off
  return {Clamp(center.x, window_.x - room.x, window_.x + room.x),
          Clamp(center.y, window_.y - room.y - below, window_.y + room.y)};
}

void ChartBoard::ZoomTowards(float zoom) {
  const Vector2 most(minZoom - zoomRubberBanding, maxZoom + zoomRubberBanding);
  // Covers 0.8 of the way in each call, whatever the frame time.
  zoom_ += (Toolkit::SoftClampPositional(zoom, most, zoomRubberBanding) - zoom_) * 0.8f;
}

void ChartBoard::SpringBack(float seconds) {
  zoom_ += (Clamp(zoom_, minZoom, maxZoom) - zoom_) * Clamp01(seconds * 5);
}

void ChartBoard::PanTo(const Vector2& center, float seconds) {
  const Vector2 before = center_, free = Clamped(center);
  // A quarter of the excess stays: pulled 4 past the edge, it goes 1 past it.
  center_ = Lerp(free, center, 0.25f);  // it gives way a little
  // Averaged with the speed before, so that one jerky frame does not decide the glide. A frame of
  // no length would divide by zero.
  if (seconds > 0) glides_ = Lerp(glides_, (center_ - before) * (1 / seconds), 0.5f);
}

void ChartBoard::Glide(float seconds) {
  center_ += glides_ * seconds;
  glides_ = glides_ * (1 - Clamp01(seconds * 5));
  // Brings back what PanTo() let past the edge.
  center_ = Lerp(center_, Clamped(center_), Clamp01(seconds * 10));
}

void ChartBoard::StartFollow(const Vector2& place) {
  followed_ = place;
  glides_ = {};
}

void ChartBoard::UpdateFollowing(float seconds) {
  center_ = Lerp(center_, Clamped(followed_), Clamp01(seconds * 4));
}

void ChartBoard::Update() {
  const Vector2 at = window_ - center_ * zoom_;
  board_->SetPosition({at.x, at.y, 0});
  board_->SetLocalScale(zoom_);
}

}  // namespace Greenvat
