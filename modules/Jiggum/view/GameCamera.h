#pragma once
// Looks at the world: a finger pushes the view, a character leads it, and it never leaves the world.
#include "engine/render/Camera.h"
#include "modules/Jiggum/characters/JCharacterController.h"

namespace Jiggum {

class GameCamera {
 public:
  void Begin(engine::Camera& camera, engine::Vector2 position, bool zoomedOut);
  void PanByAmount(engine::Vector2 way, float seconds);  // in a frame of so many seconds
  void JumpTo(engine::Vector2 position) {
    glide_ = {};
    MoveTo(position);
  }
  void PushFor(engine::Vector2 position);  // towards what is carried to the edge
  bool IsWithinAutoPanArea(engine::Vector2 position, bool withMargin = false) const;
  bool StopPan();                                                 // true when it was still gliding
  void SetFollowedObject(const JCharacterController* character);  // none: it stays where it is
  bool Follows(const JCharacterController& character) const { return followedObject_ == &character; }
  void StartFollowAnimation();
  void SetZoomedOut(bool out) { zoomedOut_ = out; }
  bool ZoomedOut() const { return zoomedOut_; }
  void LateTick(float seconds, bool held);
  engine::Vector2 Position() const { return camera_->Owner().Position().XY(); }
  engine::Rect GetFrustum() const;

 private:
  void UpdateFollowSpeedOffset(float seconds);
  void MoveTo(engine::Vector2 position);  // as far as the world goes
  engine::Camera* camera_ = nullptr;
  const JCharacterController* followedObject_ = nullptr;
  engine::Vector2 glide_, startFollowPosition_, lastFollowPosition_, followSpeedOffset_;
  float followTime_ = 0, size_ = 5, zoom_ = 1;
  bool zoomedOut_ = false;
};

}  // namespace Jiggum
