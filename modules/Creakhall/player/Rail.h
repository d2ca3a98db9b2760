#pragma once
// Where the player can walk: curves through a corridor, with the direction of the view along them, and points
// at which one hands over to the next.
#include <limits>
#include <vector>

#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/splines/SplineExtensionDirectionVector.h"

namespace Creakhall {

class Rail;
class RailConnectionPoint;

// A place on the rails, or on the way between two.
struct RailMovementInfo {
  static constexpr float kUnknown = -std::numeric_limits<float>::infinity(), kWalking = -1;
  engine::Vector3 position;
  engine::Quaternion rotation;  // of the view
  engine::Ref<Rail> rail;       // none: the nearest one will do
  float time = 0;               // of the rail; kUnknown: where the position is
  bool railProgressionIsHorizontalPositive = true, railIsLoop = false;
  float transitionTime = kWalking;  // 0..1 between two rails
  float transitionStartTime = 0;
  engine::Vector2 transitionMovementMultiplier;
};

struct RailConnectionInfo {
  engine::Ref<Rail> rail;
  float time = 0;
  void Fields(engine::FieldVisitor& f) { f("rail", rail), f("time", time); }
  engine::Vector3 GetPosition() const;
};

// The direction of the view at one time of the rail above it.
class RailCameraPoint : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("railTime", railTime); }
  float railTime = 0;
};

class Rail : public engine::Component {
 public:
  enum class RailDirection { Vertical, Horizontal };
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void GatherCameraPoints();  // again, after some were made below it

  RailMovementInfo ResolveRailMovement(RailMovementInfo info, Vector2 movement, const Vector3& forward);
  engine::Quaternion GetRotation(float t) const;
  Vector3 GetPosition(float t) const { return spline_->GetPoint(t); }
  float DistanceToPosition(const Vector3& position) const;
  Toolkit::RudizazevaSpline& GetSpline() const { return *spline_; }
  bool IsRailLooping() const { return spline_->Loop(); }
  void RegisterConnectionPoint(RailConnectionPoint& point);

  RailDirection railDirection = RailDirection::Horizontal;

 private:
  void MeasureSegments();
  float SpeedAt(float t) const;
  RailConnectionPoint* GetConnectionPointAt(float t) const;
  bool StartsCrossing(RailMovementInfo& info, const RailConnectionPoint& point,
                      const RailConnectionInfo& next, Vector2 movement) const;
  void Cross(RailMovementInfo& info, const RailConnectionInfo& next, Vector2 movement) const;
  void Walk(RailMovementInfo& info, float t, Vector2 movement, const Vector3& forward) const;

  engine::Ref<Toolkit::RudizazevaSpline> spline_;
  std::vector<engine::Ref<RailCameraPoint>> cameras_;  // by time
  std::vector<engine::Ref<RailConnectionPoint>> connections_;
  float movementFactor = 1, transitionMargin = 1;
  Vector2 movementMultiplier;
  std::vector<float> segmentDistances_;  // how much faster time runs in each segment
};

class RailConnectionPoint : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("connections", connections); }
  void OnStart() override;
  const RailConnectionInfo* GetFollowingRail(const Rail& current) const;

  std::vector<RailConnectionInfo> connections;
  engine::Vector2 movementMultiplier{1, 0};
};

class RailManager : public Toolkit::SingleBehaviour<RailManager, Toolkit::SinglePolicy::kHolderClears> {
 public:
  void OnStart() override;
  RailMovementInfo ResolveRailMovement(RailMovementInfo info, engine::Vector2 movement,
                                       const engine::Vector3& forward) const;
  engine::Ref<Rail> ClosestRailToPosition(const engine::Vector3& position) const;

 private:
  std::vector<engine::Ref<Rail>> rails_;
};

}  // namespace Creakhall
