/*
 * Holds the state behind the view: what it follows, how hard it is pushed, how far it is zoomed
 * and which realm's sky it shows. It can follow a character or a bare position, and either one
 * alone makes IsFollowing true. The point it heads for is put together anew on request from that
 * source and two offsets, so a change to one of them shows at the next call.
 */
#pragma once
// Looks at the world: a finger pushes the view, somebody leads it, and it never leaves the world.
#include <optional>

#include "modules/Jiggum/gui/GUICamera.h"
#include "modules/Jiggum/world/CollisionSystem.h"

namespace Jiggum {

class JCharacterController;

enum class ZoomLevelType { Close = 0, Medium = 1 };

class GameCamera : public SingleMasterBehaviour<GameCamera> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void LateTick() override;
  void Begin(engine::Vector2 position, ZoomLevelType zoom, bool inside);

  // Get is dereferenced untested here and in GetFrustum, so both components must sit on the
  // camera's object.
  engine::Camera& ItsCamera() const { return *Get<engine::Camera>(); }
  engine::Rect GetFrustum() const { return Get<WidthProjectionCamera>()->GetFrustum(); }
  engine::Vector2 Position() const { return Owner().Position().XY(); }
  void JumpTo(engine::Vector2 position);  // as far as the world goes

  // --- Zoom
  static float ZoomLevelFromZoomLevelType(ZoomLevelType type) {
    // Whatever isn't Medium gives 1, so a new type would zoom like Close until it is added here.
    return type == ZoomLevelType::Medium ? 2 : 1;
  }
  ZoomLevelType GetCurrentZoomLevelType() const;
  float ZoomLevel() const { return zoomLevel_; }
  void SetZoomLevel(float zoom);
  float TargetZoomLevel = 1, ZoomSpeed = 10;

  // --- What it follows
  void SetFollowedObject(const JCharacterController* character, engine::Vector2 followOffset);
  void SetFollowPosition(engine::Vector2 position, engine::Vector2 followOffset);
  void StopFollowing();
  void StartFollowAnimation();
  const JCharacterController* GetFollowedObject() const { return followedObject_; }

  // --- Pushed
  void PanCameraTo(engine::Vector2 position, float lerpFactor);
  void PanByAmount(engine::Vector2 amount, float lerpFactor);  // in a frame
  void StopPan() { panSpeed_ = {}; }
  // The length is compared squared: 0.01 stands for 0.1 units a frame. A push of (0.1, 0.05) gives
  // 0.0125 and counts, one of (0.06, 0.06) gives 0.0072 and doesn't.
  bool IsMovingSignificantly() const { return panSpeed_.SqrLength() > 0.01f; }
  void PushFor(engine::Vector2 position) { pushForPosition_ = position; }  // when it is near the edge
  bool IsWithinAutoPanArea(engine::Vector2 position, bool withMargin = false) const;
  bool AllowsPan() const;

  // --- From world to world
  engine::Vector2 ScreenToWorld(engine::Vector2 screen) const;
  engine::Vector2 PositionFromGuiCamera(engine::Vector2 guiPosition) const;
  engine::Vector2 PositionToGuiCamera(engine::Vector2 position) const;
  void ChangeSkyQuadToRealm(bool inside);

 private:
  // The optional is tested for being set, not for its value, so the position (0, 0) can be
  // followed too.
  bool IsFollowing() const { return followedObject_ || followPosition_; }
  engine::Vector2 GetFollowPosition() const;
  engine::Vector2 TargetFollowPosition() const {
    return GetFollowPosition() + followOffset_ + followSpeedOffset_;
  }
  bool ShouldOverTakeCurrentFollowedObject(const JCharacterController* character) const;
  void UpdateFollowSpeedOffset(float seconds);
  void EaseZoom(float seconds);
  void Follow();
  void ConstrainPositionToWorld();
  void FitSky();

  engine::Ref<engine::SceneObject> m_Sky, m_InsideSky;  // what is in them are backdrops
  bool isInside_ = false;
  engine::Curve m_StartFollowAnimationCurve;
  engine::Vector2 panSpeed_;  // units a frame
  std::optional<engine::Vector2> pushForPosition_, followPosition_;
  // A bare pointer that owns nothing: the character has to live for as long as it is used here.
  const JCharacterController* followedObject_ = nullptr;
  engine::Vector2 lastFollowPosition_, followOffset_, followSpeedOffset_, startFollowPosition_;
  double startFollowTime_ = 0;
  float zoomLevel_ = 1, currentZoomLevel_ = 1, startFollowAnimationDuration_ = 2;
};

}  // namespace Jiggum
