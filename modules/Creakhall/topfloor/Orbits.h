#pragma once
// What circles somebody's head. A tap hurries it on, a swipe pushes it, a little pull flings it along its
// orbit, and when it is pulled away it falls to whoever is nearest.
#include "engine/animation/Curve.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Spring.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class TopFloorOrbitObject;

// Whom it can circle.
class ITopFloorOrbitable {
 public:
  virtual ~ITopFloorOrbitable() = default;
  virtual engine::SceneObject& GetOrbitable() = 0;
  virtual engine::Vector3 GetOrbitLocation() const = 0;
  virtual engine::Vector3 GetOrbitNormal() const = 0;
  virtual float GetOrbitRadius() const = 0;
  virtual void OnOrbitStart(TopFloorOrbitObject&) {}
  virtual void OnOrbitEnd(TopFloorOrbitObject&) {}
};

class TopFloorOrbitObject : public Toolkit::SubComponent {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override {
    f("objectRadius", objectRadius), f("inOrbitOf", inOrbitOf), f("toTarget", toTarget);
    f("damping", damping), f("inOrbitVolumeFromSpeed", inOrbitVolumeFromSpeed);
    f("inOrbitPitchFromSpeed", inOrbitPitchFromSpeed), f("swoshVolumeFromSpeed", swoshVolumeFromSpeed);
    f("swoshPitchFromSpeed", swoshPitchFromSpeed);
  }
  void Init() override { startInOrbitOf_ = inOrbitOf; }
  void Tick() override;
  void Reset();
  void SetActive(bool active);
  void ShootUpIntoOrbit();
  void OnTouchStart(STTouch& touch);
  void OnTouchUpdate(const Toolkit::TouchList& touches);
  bool IsTouched() const { return static_cast<bool>(touch_); }
  bool IsCircling(const engine::SceneObject& object) const { return inOrbit_ && inOrbitOf == &object; }
  bool IsInOrbit() const { return inOrbit_; }
  bool IsReady() const;
  bool IgnoresPot() const;
  float GetCurrentDir();  // 1 or -1
  float objectRadius = 0.5f;

 private:
  // Speeds are units a second.
  static constexpr float DEFAULT_LINEAR_SPEED = 1.2f, DEFAULT_ACCELERATION = 0.5f, DEFAULT_DAMPING = 5,
                         SWIPE_ACCERLEATION = 10, SWIPE_MAX_SPEED = 12;
  static constexpr float DRAG_AWAY_DISTANCE = 1.6f, DRAG_AWAY_TIME = 0.4f, DRAG_AWAY_PART = 0.8f,
                         RELEASE_ANGLE = 45, SHOOT_OUT_IGNORE_TIME = 0.5f;
  void SetNewOrbit(engine::SceneObject& anchor);
  void LeaveOrbit();
  Vector3 Tangent() const;
  Vector3 FollowFinger(float seconds);
  Vector3 Circle(float seconds);
  void SetSpeed(float seconds);
  Vector3 Waggle(const Vector3& place, float seconds);
  void Hum();
  void Release(const STTouch& touch);
  void Swipe(const STTouch& touch);

  engine::Ref<engine::SceneObject> inOrbitOf, startInOrbitOf_;  // inOrbitOf: may be none
  float toTarget = 100, damping = 10;
  engine::Curve inOrbitVolumeFromSpeed{"1:0 4:0.35 14:1"}, inOrbitPitchFromSpeed{"0:0.8 14:1.5"},
      swoshVolumeFromSpeed{"2:0 5:0.4 20:1"}, swoshPitchFromSpeed{"0:0.8 20:1.3"};

  ITopFloorOrbitable* orbitable_ = nullptr;
  Vector3 inOrbitPos_, unModPos_, velocity_, releaseOffset_;  // inOrbitPos_: where it belongs on its orbit
  Toolkit::Spring3D spring_;                                  // on which it follows the finger
  engine::Ref<STTouch> touch_;
  bool active_ = false, inOrbit_ = false;
  float linearVelocity_ = 0, dir_ = 0,
        releaseMagnitude_ = 0;  // linearVelocity_: along the orbit, with its sign
  float sinceTouch_ = 10, sinceTap_ = 10, sinceRelease_ = 10, sinceNewOrbit_ = 10, sinceShootOut_ = 10,
        waggleTime_ = -1, sinceSwoosh_ = 10;
  AudioManager::Source orbitSource_;
};

class TopFloorOrbitManager : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override {
    f("dragPlane", dragPlane), f("dragPlaneCurver", dragPlaneCurver);
    f("dragPlaneVerticalCurver", dragPlaneVerticalCurver);
  }
  // How much farther back the plane of what is dragged lies there.
  float GetDepthAt(const engine::Vector3& position) const {
    return dragPlaneCurver(std::abs(position.x)) * dragPlaneVerticalCurver(position.y);
  }
  Vector3 GetTouchPosition(const Toolkit::STTouch& touch) const;
  // Pushed out of the other things in the sky, the travellers, the pot and the table.
  Vector3 ClampTargetPosition(Vector3 position, TopFloorOrbitObject& moving, bool* collided = nullptr) const;
  engine::SceneObject& GetClosestOrbitable(const Toolkit::STTouch& touch) const;

  engine::Curve releaseWaggle{"0:1 0.12:-0.6 0.26:0.35 0.42:-0.18 0.6:0"}, releaseMagnitude{"0:0.3 1:1"},
      releaseSpeed{"0:9 0.5:7 1.4:1"}, tapSpeed{"0:1 0.1:8 0.9:1"};
  engine::Curve deceleration{"0:1 4:3 12:9"}, intoRotationSpeed{"0:0.4 0.8:3 1.5:2"};

 private:
  Vector3 Collide(const engine::Collider3D& collider, const Vector3& to, const Vector3& from, float radius,
                  bool& collided) const;
  engine::Ref<engine::SceneObject> dragPlane;  // facing the viewer
  engine::Curve dragPlaneCurver{"0:0 6:2"}, dragPlaneVerticalCurver{"0:0.3 4:1"};
};

}  // namespace Creakhall
