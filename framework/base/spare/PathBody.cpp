/*
 * Moves bodies by path distance: a velocity is added to the distance once per ApplyVelocity, and
 * the path turns the result into a point. A pair reads its line from both bodies' points and
 * changes only their velocities until its own ApplyVelocity moves them. ApplyBounds therefore
 * belongs after other velocity changes and before that move.
 */
#include "framework/base/spare/PathBody.h"

using namespace engine;

namespace MirelPaths {

// --- PathBody

void PathBody::Fields(FieldVisitor& f) {
  f("m_PathVelocity", m_PathVelocity);
  f("m_PathPosition", m_PathPosition);
}

void PathBody::SetPathPosition(const PathPoint& point) {
  m_PathPosition = point;
  Owner().SetPosition({point.Position(), Owner().Position().z});
}

void PathBody::ApplyVelocity() {
  if (m_PathPosition.Path)
    SetPathPosition(m_PathPosition.Path->GetPointAt(m_PathPosition.Distance + m_PathVelocity));
}

// --- PathBodyTangent

void PathBodyTangent::Fields(FieldVisitor& f) {
  f("m_LeftBody", m_LeftBody);
  f("m_RightBody", m_RightBody);
  f("m_MinDistance", m_MinDistance);
}

void PathBodyTangent::SetBodies(Ref<PathBody> left, Ref<PathBody> right) {
  m_LeftBody = std::move(left);
  m_RightBody = std::move(right);
}

Vector2 PathBodyTangent::GetPosition(float t) const {
  return Lerp(LeftBody().PathPosition().Position(), RightBody().PathPosition().Position(), t);
}

// Also true when the right body lies behind the left one, as the difference is then negative.
bool PathBodyTangent::IsDistanceTooSmall() const {
  return RightBody().PathPosition().Distance - LeftBody().PathPosition().Distance < m_MinDistance;
}

Vector2 PathBodyTangent::Direction() const {
  // Nearly coinciding points give no usable line to normalize.
  if (IsDistanceTooSmall()) return RightBody().PathPosition().Tangent();
  return (RightBody().PathPosition().Position() - LeftBody().PathPosition().Position()).Normalized();
}

Vector2 PathBodyTangent::Normal() const {
  Vector2 direction = Direction();
  return {-direction.y, direction.x};
}

float PathBodyTangent::Radians() const {
  Vector2 direction = Direction();
  return std::atan2(direction.y, direction.x);
}

// Gives the parts of v along Direction() and along Normal(): with direction (0, 1), the vector (0,
// 2) becomes (2, 0).
Vector2 PathBodyTangent::InverseTransformVector(Vector2 v) const {
  Vector2 direction = Direction();
  return {Dot(v, direction), v.y * direction.x - v.x * direction.y};
}

void PathBodyTangent::ApplyForce(float force) {
  for (PathBody* body : {&LeftBody(), &RightBody()}) body->SetPathVelocity(body->PathVelocity() + force);
}
void PathBodyTangent::SetVelocity(float velocity) {
  for (PathBody* body : {&LeftBody(), &RightBody()}) body->SetPathVelocity(velocity);
}
void PathBodyTangent::ScaleVelocity(float scale) {
  for (PathBody* body : {&LeftBody(), &RightBody()}) body->SetPathVelocity(body->PathVelocity() * scale);
}
void PathBodyTangent::ClampVelocity(float limit) {
  for (PathBody* body : {&LeftBody(), &RightBody()})
    body->SetPathVelocity(Clamp(body->PathVelocity(), -limit, limit));
}

// Looks one step ahead. A left body at 2 with velocity -5 would reach -3, so both get +3 and it
// stops at 0. On a path of length 100, a right body at 98 with velocity 5 gives -3. The start is
// checked first, and the right body must have a path.
float PathBodyTangent::ApplyBounds() {
  const PathPoint &left = LeftBody().PathPosition(), &right = RightBody().PathPosition();
  float force = -(left.Distance + LeftBody().PathVelocity());
  if (force <= 0) {
    force = right.Path->Data()->Length() - (right.Distance + RightBody().PathVelocity());
    if (force >= 0) return 0;
  }
  ApplyForce(force);
  return force;
}

void PathBodyTangent::ApplyVelocity() {
  LeftBody().ApplyVelocity();
  RightBody().ApplyVelocity();
}

}  // namespace MirelPaths
