#pragma once
// Bodies that move along a path, one by one or as a pair.
#include "framework/base/curves/Path.h"

namespace MirelPaths {

class PathBody : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float PathVelocity() const { return m_PathVelocity; }  // path distance a step
  void SetPathVelocity(float velocity) { m_PathVelocity = velocity; }
  const PathPoint& PathPosition() const { return m_PathPosition; }
  void SetPathPosition(const PathPoint& point);  // moves the object there; its z stays
  void ApplyVelocity();

 private:
  float m_PathVelocity = 0;
  PathPoint m_PathPosition;
};

// The line between two bodies on one path, such as the wheels of a wagon.
class PathBodyTangent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  PathBody& LeftBody() const { return *m_LeftBody; }
  PathBody& RightBody() const { return *m_RightBody; }
  void SetBodies(engine::Ref<PathBody> left, engine::Ref<PathBody> right);

  engine::Vector2 GetPosition(float t) const;  // 0 at the left body, 1 at the right one
  engine::Vector2 Midpoint() const { return GetPosition(0.5f); }
  bool IsDistanceTooSmall() const;  // then the path itself gives the direction
  engine::Vector2 Direction() const;
  engine::Vector2 Normal() const;
  float Radians() const;
  float Degrees() const { return Radians() * engine::kRadToDeg; }
  engine::Vector2 InverseTransformVector(engine::Vector2 v) const;
  engine::Vector2 InverseTransformPoint(engine::Vector2 point, float t) const {
    return InverseTransformVector(point - GetPosition(t));
  }

  void ApplyForce(float force);
  void SetVelocity(float velocity);
  void ScaleVelocity(float scale);
  void ClampVelocity(float limit);
  float ApplyBounds();  // keeps the pair on the path; gives the force that it took
  void ApplyVelocity();

 private:
  engine::Ref<PathBody> m_LeftBody, m_RightBody;
  float m_MinDistance = 0.01f;
};

}  // namespace MirelPaths
