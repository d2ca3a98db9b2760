/*
 * Moves the camera by pans, pushes, jumps or a followed character, with MoveTo keeping the view
 * inside the world. LateTick sets the zoom and then either follows or lets the last pan glide out.
 * Begin has to come first, since moving needs the camera it stores.
 */
#include "modules/Jiggum/view/GameCamera.h"

#include <algorithm>

using namespace engine;

namespace Jiggum {

static constexpr float kZoomedOut = 2, kZoomSpeed = 10, kStartFollow = 0.9f, kPushLength = 0.075f,
                       kPush = 0.1f;
static constexpr Vector2 kFollowOffset{0, 1};

void GameCamera::Begin(Camera& camera, Vector2 position, bool zoomedOut) {
  // The size is read just once, because the zoom changes it below: 5 becomes 10 when zoomed out,
  // and reading that again would lead to 20.
  if (!std::exchange(camera_, &camera)) size_ = camera.orthographicSize;
  followedObject_ = nullptr;
  glide_ = {};
  zoomedOut_ = zoomedOut;
  zoom_ = zoomedOut ? kZoomedOut : 1;
  camera.orthographicSize = size_ * zoom_;
  MoveTo(position);
}

Rect GameCamera::GetFrustum() const {
  const Vector3 low = camera_->ViewportToWorld({0, 0, 0}), high = camera_->ViewportToWorld({1, 1, 0});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void GameCamera::MoveTo(Vector2 position) {
  const Rect view = GetFrustum(), &world = CollisionSystem::kWorldBounds;
  // A view 16 wide keeps its middle at least 8 from the sides. The world must not be smaller than
  // the view, or the limits cross.
  const Vector2 half = view.Size() / 2;
  camera_->Owner().SetPosition({std::clamp(position.x, world.x + half.x, world.XMax() - half.x),
                                std::clamp(position.y, world.y + half.y, world.YMax() - half.y),
                                camera_->Owner().Position().z});
}

void GameCamera::PanByAmount(Vector2 way, float seconds) {
  MoveTo(Position() + way);
  if (seconds > 0) glide_ = way / seconds;
}

// As wide on all four sides.
bool GameCamera::IsWithinAutoPanArea(Vector2 position, bool withMargin) const {
  const Rect view = GetFrustum();
  // True near the edge and beyond it: in a view 16 wide the band is 1.2, or 2 with the margin.
  return !Grown(view, -view.width * (kPushLength + (withMargin ? 0.05f : 0))).Contains(position);
}

void GameCamera::PushFor(Vector2 position) {
  if (IsWithinAutoPanArea(position)) MoveTo(Position() + (position - Position()).Normalized() * kPush);
}

bool GameCamera::StopPan() { return std::exchange(glide_, Vector2()).Length() > 1; }

void GameCamera::SetFollowedObject(const JCharacterController* character) {
  if (std::exchange(followedObject_, character) != character) StartFollowAnimation();
}

void GameCamera::StartFollowAnimation() {
  if (!followedObject_) return;
  startFollowPosition_ = Position();
  // Starting from here, the first speed measured isn't a leap from an old place.
  lastFollowPosition_ = followedObject_->Position();
  followTime_ = 0;
}

// The faster somebody runs, the farther the view stays behind.
void GameCamera::UpdateFollowSpeedOffset(float seconds) {
  const Vector2 at = followedObject_->Position(),
                behind = (at - lastFollowPosition_) * (-0.45f / std::max(seconds, 0.001f));
  // At a speed of 4 the goal is 1.8 behind; the limits are 3 sideways and 2 up or down.
  followSpeedOffset_ +=
      (Vector2(std::clamp(behind.x, -3.0f, 3.0f), std::clamp(behind.y, -2.0f, 2.0f)) - followSpeedOffset_) *
      Clamp01(2 * seconds);
  lastFollowPosition_ = at;
}

void GameCamera::LateTick(float seconds, bool held) {
  zoom_ += ((zoomedOut_ ? kZoomedOut : 1) - zoom_) * Clamp01(seconds * kZoomSpeed);
  // This comes before MoveTo, whose limits depend on the view's size.
  camera_->orthographicSize = size_ * zoom_;
  if (followedObject_) {
    UpdateFollowSpeedOffset(seconds);
    followTime_ += seconds;
    // The goal moves along, and after 0.9 seconds the view is fully on it.
    MoveTo(Lerp(startFollowPosition_, followedObject_->Position() + kFollowOffset + followSpeedOffset_,
                SmoothStep(0, 1, followTime_ / kStartFollow)));
    glide_ = {};
  } else if (!held) {
    MoveTo(Position() + glide_ * seconds);
    // exp slows it alike at any frame rate; from a speed of 10 it coasts about 1.4 units.
    glide_ = glide_ * std::exp(-7 * seconds);
  }
}

}  // namespace Jiggum
