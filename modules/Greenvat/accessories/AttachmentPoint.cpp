/*
 * Holds what grows at one place and keeps it moving. Attach picks the class by the kind of the
 * point, then prepares either floating or, for a stiffness below 1, a jiggle bone; faces get
 * neither. Tick runs what was prepared.
 */
#include "modules/Greenvat/accessories/AttachmentPoint.h"

#include <cmath>
#include <utility>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat {

static constexpr float kBob = 0.05f;

AttachmentPoint::AttachmentPoint(Ref<SceneObject> place, AttachmentPointType kind, bool isFloaty)
    : transform(std::move(place)), type(kind), isFloaty_(isFloaty) {}

Accessory& AttachmentPoint::Attach(const AccessoryBlueprint& blueprint, uint32_t seed) {
  if (type == AttachmentPointType::Eye)
    accessory_ = std::make_unique<EyeAccessory>(blueprint, *transform, seed);
  else if (type == AttachmentPointType::Mouth)
    accessory_ = std::make_unique<MouthAccessory>(blueprint, *transform);
  else
    accessory_ = std::make_unique<Accessory>(blueprint, *transform);
  const Ref<SceneObject>& object = accessory_->Object();
  if (!object || IsFace()) return *accessory_;
  if (isFloaty_) {
    const float heavy = Clamp01(blueprint.weight / 100), random = Random::Range(0.8f, 1.0f);
    rotationAxis_ = Vector3(Random::Range(-0.3f, 0.3f), 1, Random::Range(-0.3f, 0.3f)).Normalized();
    // With random at 1, weight 0 circles at 12 degrees a second and weight 100 or more at 120,
    // while the bobbing slows from 1.1 to 0.8.
    rotationSpeed_ = 60 * random * (0.2f + 1.8f * heavy);
    upAndDownAnimationSpeed_ = random * (1.1f - 0.3f * heavy);
    // Float works out each position from this one, so errors don't add up over the frames.
    originalLocalPosition_ = transform->LocalPosition();
    object->SetLocalScale(0.5f);
  } else if (blueprint.stiffness < 1) {
    jiggleBone_.emplace(object);
    jiggleBone_->bMass = std::max(0.1f, blueprint.weight);
    jiggleBone_->axisStiffness = blueprint.stiffness;
    // A softer one gets a longer distance: stiffness 0 gives 4, and 0.5 gives 3.
    jiggleBone_->targetDistance = 4 - 2 * Clamp01(blueprint.stiffness);
    jiggleBone_->Restart();
  }
  return *accessory_;
}

Ref<SceneObject> AttachmentPoint::AttachPickedAccessory(Ref<SceneObject> accessory) {
  // Set even when null is passed, and not cleared again: that is how a point is kept free of
  // growths with nothing hanging there.
  hasPickedAttachedAccessory_ = true;
  return std::exchange(picked_, std::move(accessory));
}

void AttachmentPoint::Tick(float seconds) {
  if (jiggleBone_) jiggleBone_->Tick(seconds);
  if (isFloaty_ && accessory_ && accessory_->Object()) Float(seconds);
}

// Round the plant, up and down, and about itself.
void AttachmentPoint::Float(float seconds) {
  time_ += seconds;
  turned_ = Quaternion::AngleAxis(rotationSpeed_ * time_, rotationAxis_);
  // The circle is a quarter wider than the place's first distance from its parent's origin.
  transform->SetLocalPosition(turned_ * originalLocalPosition_ * 1.25f +
                              Vector3(0, kBob * std::sin(time_ * upAndDownAnimationSpeed_ * 2.4f), 0));
  accessory_->Object()->SetLocalRotation(Quaternion::AngleAxis(30 * time_, rotationAxis_));
}

}  // namespace Greenvat
