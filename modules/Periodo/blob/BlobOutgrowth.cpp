/*
 * Places, turns and colours what grows out of a blob. ApplyBlobDescription takes over the element
 * and PreparePath ties the outgrowth to the outline at rest; after that UpdateOnPath moves it
 * along with the deformed outline and UpdateRotation turns it. Blend and tint are stored apart and
 * mixed in one place. The fixed kind takes its place from the face and ignores the outline.
 */
#include "modules/Periodo/blob/BlobOutgrowth.h"

#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/game/ExtensionMethods.h"
#include "modules/Periodo/game/Load.h"

using namespace engine;

namespace Periodo {

static float AngleOf(Vector2 way) { return std::atan2(way.y, way.x) * kRadToDeg; }
static float AngleOfParent(const SceneObject& blob) {
  const SceneObject* parent = blob.Parent();
  return parent && parent != SceneRoot() ? parent->EulerAngles().z : 0;
}

void BlobOutgrowth::Fields(FieldVisitor& f) {
  f("FollowRotation", FollowRotation), f("RotationRate", RotationRate), f("Sway", Sway);
  f("VelocityRotation", VelocityRotation), f("VelocitySoftLimit", VelocitySoftLimit);
  f("Damping", Damping), f("MeshRotation", MeshRotation), f("VelocityLimit", VelocityLimit);
}

// Instance must be filled in beforehand, as angle and colour are read from it. The renderers are
// collected before ResetBlend, which paints them, and the stored position keeps the first
// UpdateRotation from seeing a jump as motion.
void BlobOutgrowth::ApplyBlobDescription(const BlobDescription& element) {
  renderers_ = GetRequiredComponentsInChildren<Renderer>(*this);
  hard_ = element.ShapeType != BlobShapeType::BLOB;
  rot_ = Instance.rotation;
  lastPos_ = Owner().Position();
  ResetBlend();
}

void BlobOutgrowth::PreparePath(const std::vector<Vector2>& shapePath) {
  const Vector2 at = Owner().LocalPosition().XY();
  float d1 = 9999, d2 = 9999;
  for (size_t i = 0; i < shapePath.size(); ++i) {
    const float distance = Distance(shapePath[i], at);
    if (distance < d1) {
      // The point that was nearest until now moves down to second place.
      d2 = std::exchange(d1, distance);
      i2_ = std::exchange(i1_, i);
    } else if (distance < d2) {
      d2 = distance;
      i2_ = i;
    }
  }
  // The nearer a point, the greater its weight, and the middle has the rest. At 2 from the middle
  // and 1 from both points the weights are 0.375, 0.375 and 0.25; the middle is the origin and
  // adds nothing to the sum.
  const float all = at.Length() + d1 + d2;
  p1_ = (1 - d1 / all) / 2;
  p2_ = (1 - d2 / all) / 2;
  if (FollowRotation) orgRot_ = AngleOf(at);
}

void BlobOutgrowth::UpdateOnPath(const std::vector<Vector2>& shapePath) {
  // The indices come from the outline at rest, so a shorter path leaves the outgrowth where it is.
  if (std::max(i1_, i2_) >= shapePath.size()) return;
  const Vector2 at = shapePath[i1_] * p1_ + shapePath[i2_] * p2_;
  Owner().SetLocalPosition({at * Scale, Owner().LocalPosition().z});
}

float BlobOutgrowth::Target() const {
  const float parent = FollowRotation ? AngleOfParent(*Owner().Parent()) : 0;
  if (hard_)
    return FollowRotation ? Instance.rotation + parent + Owner().Parent()->LocalEulerAngles().z
                          : Instance.rotation;
  // How far the outline has carried it around the middle since rest: from 90 to 120 degrees gives
  // -30, and at a rate of 1 the target gains 30.
  const float turned = FollowRotation ? DeltaAngle(AngleOf(Owner().LocalPosition().XY()), orgRot_) : 0;
  return Instance.rotation + parent - RotationRate * turned;
}

void BlobOutgrowth::UpdateRotation(float seconds) {
  const Vector3 at = Owner().Position();
  const Vector2 moved = (at - lastPos_).XY();
  lastPos_ = at;
  if (hard_) Owner().SetLocalPosition(Instance.position * Scale);
  float target = Target();
  if (Sway) {
    const Vector2 way = moved.Normalized();
    const float fast = VelocityRotation ? std::min(moved.Length(), 1.0f) : 0;
    // Zero means moving straight down, and 90 moving to the right; MeshRotation is added to that.
    const float flying = VelocityRotation ? std::atan2(way.x, -way.y) * kRadToDeg + MeshRotation : 0;
    // The soft limit turns it part of the way, by the distance moved since the last call: 0.25
    // gives a quarter. Otherwise it takes the flight direction fully from VelocityLimit on.
    if (VelocityRotation && VelocitySoftLimit)
      target += fast * DeltaAngle(target, flying);
    else if (VelocityRotation && fast >= VelocityLimit)
      target = flying;
    target = LerpAngle(rot_, target, Damping * seconds);
  }
  rot_ = target;
  Owner().SetEulerAngles({0, 0, rot_});
  Owner().SetLocalScale(LocalScale);
}

void BlobOutgrowth::UpdateBlend(const Color& color, float share) {
  blendColor_ = Lerp(Instance.color, color, share);
  UpdateColor();
}
void BlobOutgrowth::UpdateTint(const Color& tint) {
  tintColor_ = tint;
  UpdateColor();
}
void BlobOutgrowth::UpdateColor() {
  // The tint is added in proportion to its alpha, so the initial alpha of 0 leaves the blend as it
  // is.
  const Color color = (blendColor_ + tintColor_ * tintColor_.a).WithAlpha(1);
  for (const Ref<Renderer>& renderer : renderers_) {
    if (Ref<SpriteRenderer> sprite = renderer.As<SpriteRenderer>())
      sprite->SetColor(color);
    else
      renderer->OwnMaterial().SetMainColor(color);
  }
}

void BlobOutgrowthFixed::UpdateOnPath(const std::vector<Vector2>&) {
  Ref<BlobFaceController> face = BlobFaceController::Instance();
  if (!face || !face->GetFace()) return;
  // The face looks the other way: its right is the blob's left.
  const SceneObject& to = *face->GetFace();
  const Vector3 at = to.Position() + to.Up() * Instance.position.y - to.Right() * Instance.position.x;
  Owner().SetPosition({at.x, at.y, Owner().Position().z});
}

}  // namespace Periodo
