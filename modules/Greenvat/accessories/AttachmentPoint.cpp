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
    _accessory = std::make_unique<EyeAccessory>(blueprint, *transform, seed);
  else if (type == AttachmentPointType::Mouth)
    _accessory = std::make_unique<MouthAccessory>(blueprint, *transform);
  else
    _accessory = std::make_unique<Accessory>(blueprint, *transform);
  const Ref<SceneObject>& object = _accessory->Object();
  if (!object || IsFace()) return *_accessory;
  if (isFloaty_) {
    const float heavy = Clamp01(blueprint.weight / 100), random = Random::Range(0.8f, 1.0f);
    _rotationAxis = Vector3(Random::Range(-0.3f, 0.3f), 1, Random::Range(-0.3f, 0.3f)).Normalized();
    _rotationSpeed = 60 * random * (0.2f + 1.8f * heavy);
    _upAndDownAnimationSpeed = random * (1.1f - 0.3f * heavy);
    _originalLocalPosition = transform->LocalPosition();
    object->SetLocalScale(0.5f);
  } else if (blueprint.stiffness < 1) {
    jiggleBone.emplace(object);
    jiggleBone->bMass = std::max(0.1f, blueprint.weight);
    jiggleBone->axisStiffness = blueprint.stiffness;
    jiggleBone->targetDistance = 4 - 2 * Clamp01(blueprint.stiffness);
    jiggleBone->Restart();
  }
  return *_accessory;
}

Ref<SceneObject> AttachmentPoint::AttachPickedAccessory(Ref<SceneObject> accessory) {
  hasPickedAttachedAccessory = true;
  return std::exchange(picked_, std::move(accessory));
}

void AttachmentPoint::Tick(float seconds) {
  if (jiggleBone) jiggleBone->Tick(seconds);
  if (isFloaty_ && _accessory && _accessory->Object()) Float(seconds);
}

// Round the plant, up and down, and about itself.
void AttachmentPoint::Float(float seconds) {
  time_ += seconds;
  turned_ = Quaternion::AngleAxis(_rotationSpeed * time_, _rotationAxis);
  transform->SetLocalPosition(turned_ * _originalLocalPosition * 1.25f +
                              Vector3(0, kBob * std::sin(time_ * _upAndDownAnimationSpeed * 2.4f), 0));
  _accessory->Object()->SetLocalRotation(Quaternion::AngleAxis(30 * time_, _rotationAxis));
}

}  // namespace Greenvat
