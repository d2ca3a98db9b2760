#include "modules/Periodo/blob/AB2DBlob.h"

#include <cmath>

#include "modules/Periodo/blob/B2DBlob.h"
#include "modules/Periodo/blob/B2DGasBlob.h"
#include "modules/Periodo/blob/B2DMeshBlob.h"

using namespace engine;
using namespace Toolkit;

namespace Periodo {

static constexpr float kFastest = 32;  // units a second

BodyHandle BuildWalls(WorldHandle world, const Rect& room) {
  static constexpr float kThick = 10;
  BodyHandle walls = B2D::CreateBody(world, BodyDef());
  ShapeDef def;
  def.friction = 0.5f;
  const Vector2 middle = room.Center(), half = room.Size() / 2;
  for (float side : {-1.0f, 1.0f}) {
    B2D::AddBoxShape(walls, kThick, half.y + 2 * kThick, middle + Vector2(side * (half.x + kThick), 0), 0,
                     def);
    B2D::AddBoxShape(walls, half.x + 2 * kThick, kThick, middle + Vector2(0, side * (half.y + kThick)), 0,
                     def);
  }
  return walls;
}

std::unique_ptr<AB2DBlob> AB2DBlob::Make(WorldHandle world, const BlobDescription& description, Vector2 at,
                                         const Rect& room) {
  if (description.Shape == ShapeType::GAS) return std::make_unique<B2DGasBlob>(world, description, at, room);
  if (description.Shape == ShapeType::MESH)
    return std::make_unique<B2DMeshBlob>(world, description, at, room);
  return std::make_unique<B2DBlob>(world, description, at, room);
}

AB2DBlob::AB2DBlob(WorldHandle world, const BlobDescription& description, const Rect& room)
    : world_(world), description_(description), room_(room), anchor_(B2D::CreateBody(world, BodyDef())) {}
AB2DBlob::~AB2DBlob() {
  B2D::DestroyBody(core_);
  B2D::DestroyBody(anchor_);
}
void AB2DBlob::Destroy() {
  B2D::DestroyBody(core_);
  core_ = {};
}

ShapeDef AB2DBlob::Shape(float density) const {
  ShapeDef shape(density);
  shape.restitution = description_.Restitution;
  shape.friction = description_.Friction;
  shape.catogoryBits = kBlobs;
  shape.maskBits = kWalls | kToys;
  return shape;
}

void AB2DBlob::SlowDown(BodyHandle body) {
  const Vector2 velocity = B2D::GetLinearVelocity(body);
  if (velocity.Length() > kFastest) B2D::SetLinearVelocity(body, velocity.Normalized() * kFastest);
}

void AB2DBlob::Step() {
  const Vector2 before = velocity_;
  velocity_ = B2D::GetLinearVelocity(core_);
  impact_ = std::max(0.0f, before.Length() - velocity_.Length());
  SlowDown(core_);
  Follow();
  // Whatever pulled it apart or out of the room: it comes back whole.
  if (!IsWhole() || !room_.Contains(center_)) {
    const Vector2 inside(Clamp(center_.x, room_.x + 2, room_.XMax() - 2),
                         Clamp(center_.y, room_.y + 2, room_.YMax() - 2));
    const bool wasDragged = IsDragged();
    StopDrag();
    Destroy();
    center_ = std::isfinite(inside.x + inside.y) ? inside : room_.Center();
    velocity_ = {};
    Build(center_);
    if (wasDragged) StartDrag(center_);
  }
  if (mouseJoint_) B2D::MouseJointSetTarget(mouseJoint_, mouseTarget_);
}

void AB2DBlob::StartDrag(Vector2 at) {
  StopDrag();
  MouseJointDef def(anchor_, core_);
  def.collideConnected = true;
  def.target = mouseTarget_ = at;
  def.maxForce = 400 * B2D::GetMass(core_);
  def.frequencyHz = 5;
  def.dampingRatio = 0.9f;
  B2D::SetAwake(core_, true);
  mouseJoint_ = B2D::CreateMouseJoint(def);
}
void AB2DBlob::StopDrag() {
  B2D::DestroyJoint(mouseJoint_);
  mouseJoint_ = {};
}

void AB2DBlob::AddForce(Vector2 velocity) {
  B2D::SetAwake(core_, true);
  B2D::SetLinearVelocity(core_, B2D::GetLinearVelocity(core_) + velocity);
}

}  // namespace Periodo
