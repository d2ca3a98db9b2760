#include "modules/Periodo/blob/B2DMeshBlob.h"

#include <cmath>

using namespace engine;
using namespace Toolkit;

namespace Periodo {

static constexpr float kRotationFriction = 0.04f;  // of its turning, a step

std::vector<Vector2> CornersOf(const BlobDescription& description) {
  std::vector<Vector2> corners;
  const int count = Clamp(description.Edges, 4, 8);
  for (int i = 0; i < count; ++i) {
    const float angle = 2 * kPi * (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
    corners.push_back(Vector2(std::sin(angle), std::cos(angle)) *
                      Vector2(description.Width, description.Height) * 1.08f);
  }
  return corners;
}

B2DMeshBlob::B2DMeshBlob(WorldHandle world, const BlobDescription& description, Vector2 at, const Rect& room)
    : AB2DBlob(world, description, room) {
  Build(at);
}

void B2DMeshBlob::Build(Vector2 at) {
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = at;
  def.angle = angle_;
  def.bullet = true;
  core_ = B2D::CreateBody(world_, def);
  ShapeDef shape = Shape(description_.MaxDensity);
  shape.restitution *= 1 - description_.SuperHeavyness;  // or its weight would let it tremble for ever
  B2D::AddPolygonShape(core_, CornersOf(description_), shape);
  center_ = at;
}

void B2DMeshBlob::Follow() {
  AB2DBlob::Follow();
  angle_ = B2D::GetAngle(core_);
  B2D::SetAngularVelocity(core_, B2D::GetAngularVelocity(core_) * (1 - kRotationFriction));
}

// In the hand everything weighs the same.
void B2DMeshBlob::StartDrag(Vector2 at) {
  AB2DBlob::StartDrag(at);
  B2D::SetGravityScale(core_, 1);
}
void B2DMeshBlob::StopDrag() {
  if (IsDragged()) B2D::SetGravityScale(core_, 1 + 4 * description_.SuperHeavyness);
  AB2DBlob::StopDrag();
}

std::vector<Vector2> B2DMeshBlob::Outline() const {
  std::vector<Vector2> outline = CornersOf(description_);
  for (Vector2& corner : outline) corner += center_;
  return outline;
}

}  // namespace Periodo
