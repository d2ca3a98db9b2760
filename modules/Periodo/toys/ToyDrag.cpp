#include "modules/Periodo/toys/ToyDrag.h"

#include <cmath>

using namespace engine;
using namespace Toolkit;
using Pictures::Way;

namespace Periodo {

ToyDrag::ToyDrag(WorldHandle world, const ToyTemplate& toy, Vector2 at)
    : template_(&toy), anchor_(B2D::CreateBody(world, BodyDef())), place_(at) {
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = at;
  def.bullet = true;
  def.angularDamping = 0.8f;
  body_ = B2D::CreateBody(world, def);
  ShapeDef shape(toy.density);
  shape.restitution = toy.restitution;
  shape.friction = 0.4f;
  shape.catogoryBits = kToys;
  shape.maskBits = kWalls;
  shape_ = toy.corners.empty() ? B2D::AddCircleShape(body_, toy.radius, shape)
                               : B2D::AddPolygonShape(body_, toy.corners, shape);
}
ToyDrag::~ToyDrag() {
  B2D::DestroyBody(body_);
  B2D::DestroyBody(anchor_);
}

void ToyDrag::Throw(Vector2 velocity, float spin) {
  B2D::SetLinearVelocity(body_, velocity);
  B2D::SetAngularVelocity(body_, spin);
}
void ToyDrag::Push(Vector2 velocity) {
  B2D::SetAwake(body_, true);
  B2D::SetLinearVelocity(body_, B2D::GetLinearVelocity(body_) + velocity);
}

// --- The finger

void ToyDrag::StartDrag(Vector2 at) {
  MouseJointDef def(anchor_, body_);
  def.collideConnected = true;
  def.target = mouseTarget_ = at;
  def.maxForce = 300 * Mass();
  def.frequencyHz = 6;
  def.dampingRatio = 0.8f;
  B2D::SetAwake(body_, true);
  mouseJoint_ = B2D::CreateMouseJoint(def);
}
void ToyDrag::StopDrag() {
  B2D::DestroyJoint(mouseJoint_);
  mouseJoint_ = {};
}

void ToyDrag::FlyInto(Vector2 opening) {
  outroFrom_ = place_;
  outroTo_ = opening;
  outro_ = 0;
  B2D::SetActive(body_, false);
}

// --- Its life

void ToyDrag::TouchBlobs(bool touch) {
  if (touch == touchesBlobs_) return;
  touchesBlobs_ = touch;
  B2D::SetFilterData(shape_, kToys, touch ? kWalls | kBlobs | kToys : kWalls, 0);
}

void ToyDrag::Step(const Rect& room, const AB2DBlob& blob) {
  if (outro_ >= 0) return;
  ++steps_;
  place_ = B2D::GetPosition(body_);
  angle_ = B2D::GetAngle(body_);
  const Vector2 before = std::exchange(velocity_, B2D::GetLinearVelocity(body_));
  impact_ = std::max(impact_, (before - velocity_).Length());
  // A blob may have grown around it. It slips out to the side, since there is a floor below.
  const Vector2 out = place_ - blob.Center();
  const float free = out.Length() - blob.Radius();
  if (free < -0.3f) {
    TouchBlobs(false);
    Push(Vector2(out.x < 0 ? -1 : 1, std::max(0.0f, out.y)).Normalized() * 0.8f);
  } else if (steps_ > kProtected && (touchesBlobs_ || free > template_->radius))
    TouchBlobs(true);
  if (!room.Contains(place_)) {
    B2D::SetTransform(
        body_, {Clamp(place_.x, room.x + 1, room.XMax() - 1), Clamp(place_.y, room.y + 1, room.YMax() - 1)},
        angle_);
    B2D::SetLinearVelocity(body_, {});
  }
  if (mouseJoint_) B2D::MouseJointSetTarget(mouseJoint_, mouseTarget_);
}

void ToyDrag::Tick(float seconds) {
  static constexpr float kIntro = 0.8f;
  age_ += seconds;
  if (outro_ >= 0) {
    outro_ += seconds;
    const float way = Clamp01(outro_ / kOutro) * Clamp01(outro_ / kOutro);
    place_ = Lerp(outroFrom_, outroTo_, way);
    scale_ = Lerp(scale_, 0.2f, way);
  } else if (age_ < kIntro) {
    scale_ = 1 + 0.35f * std::sin(-18 * age_) * (1 - age_ / kIntro);
  } else {
    scale_ += ((DestoyOnDrop && Draging() ? 0.75f : 1) - scale_) * 0.1f;
  }
}

void ToyDrag::Paint(Painter& painter, float floor) const {
  const float high = Clamp01((place_.y - floor) / 8);
  painter.SetPlace({});
  painter.Spot({place_.x, floor}, Vector2(1.05f, 0.17f) * (1 - 0.5f * high) * template_->radius,
               {0.1f, 0.15f, 0.4f, 0.35f * (1 - high)});
  painter.SetPlace(
      [at = place_, x = Way(angle_ * kRadToDeg) * scale_,
       y = Way(angle_ * kRadToDeg + 90) * scale_](Vector2 point) { return at + x * point.x + y * point.y; });
  const bool isBlinking = std::fmod(age_ + template_->pitch * 3, 3.3f) < 0.13f;
  template_->Paint(painter, {isBlinking ? 0.0f : 1.0f, Draging() || velocity_.Length() > 5});
  painter.SetPlace({});
}

}  // namespace Periodo
