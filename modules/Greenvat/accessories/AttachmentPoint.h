#pragma once
// A place on a plant where one thing can grow, of one kind. What it takes swings there; on algae it circles.
#include <memory>
#include <optional>

#include "modules/Greenvat/accessories/AnimatedAccessory.h"
#include "modules/Greenvat/accessories/JiggleBone.h"

namespace Greenvat {

class AttachmentPoint {
 public:
  AttachmentPoint(engine::Ref<engine::SceneObject> transform, AttachmentPointType kind, bool isFloaty);
  bool HasAccessory() const { return accessory_ || hasPickedAttachedAccessory_; }
  bool IsFace() const { return type == AttachmentPointType::Eye || type == AttachmentPointType::Mouth; }
  bool InterestedIn(const AccessoryBlueprint& blueprint) const {
    return !HasAccessory() && blueprint.attachmentPointType == type;
  }
  Accessory& Attach(const AccessoryBlueprint& blueprint, uint32_t seed);
  // What a child has hung there. Gives back what hung there before.
  engine::Ref<engine::SceneObject> AttachPickedAccessory(engine::Ref<engine::SceneObject> accessory);
  int32_t AccessoryID() const { return accessory_ ? accessory_->blueprint.id : 0; }
  bool HasPickedAccessory() const { return static_cast<bool>(picked_); }
  template <class T>
  T* GetAccessory() const {
    return dynamic_cast<T*>(accessory_.get());
  }
  void Tick(float seconds);
  const JiggleBone* Jiggle() const { return jiggleBone_ ? &*jiggleBone_ : nullptr; }  // none when it is stiff

  engine::Ref<engine::SceneObject> transform;
  AttachmentPointType type;
  bool prefilled = true;

 private:
  void Float(float seconds);
  std::unique_ptr<Accessory> accessory_;
  engine::Ref<engine::SceneObject> picked_;
  std::optional<JiggleBone> jiggleBone_;
  bool hasPickedAttachedAccessory_ = false, isFloaty_;
  engine::Vector3 rotationAxis_, originalLocalPosition_;
  engine::Quaternion turned_;
  float rotationSpeed_ = 0, upAndDownAnimationSpeed_ = 1, time_ = 0;
};

}  // namespace Greenvat
