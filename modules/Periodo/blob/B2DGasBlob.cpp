#include "modules/Periodo/blob/B2DGasBlob.h"

#include <cmath>

using namespace engine;
using namespace Toolkit;

namespace Periodo {

static constexpr int kPuffs = 9;

B2DGasBlob::B2DGasBlob(WorldHandle world, const BlobDescription& description, Vector2 at, const Rect& room)
    : AB2DBlob(world, description, room) {
  Build(at);
}

void B2DGasBlob::Build(Vector2 at) {
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = at;
  def.fixedRotation = true;
  def.gravityScale = 0;
  def.linearDamping = 0.6f;
  core_ = B2D::CreateBody(world_, def);
  B2D::AddCircleShape(core_, std::min(description_.Width, description_.Height), Shape(1));
  Points.assign(kPuffs, at);
  center_ = at;
}

void B2DGasBlob::Follow() {
  AB2DBlob::Follow();
  time_ += 1 / 60.0f;
  const Vector2 size = Vector2(description_.Width, description_.Height) * 0.62f;
  for (int i = 0; i < kPuffs; ++i) {
    const float index = static_cast<float>(i), angle = 2 * kPi * index / kPuffs,
                breath = 1 + 0.09f * std::sin(time_ * 2.2f + index * 2.4f);
    const Vector2 home = center_ + Vector2(std::sin(angle), std::cos(angle)) * size * breath;
    Points[static_cast<size_t>(i)] +=
        (home - Points[static_cast<size_t>(i)]) * (0.14f + 0.05f * static_cast<float>(i % 3));
  }
}

}  // namespace Periodo
