#pragma once
// Something that a plant has grown or wears.
#include <optional>

#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Greenvat/accessories/AccessoryHub.h"
#include "modules/Greenvat/figure/FaceAnimations.h"
#include "toolkit/bodies/living/Blinks.h"

namespace Greenvat {

class Accessory {
 public:
  Accessory(const AccessoryBlueprint& blueprint, engine::SceneObject& place);
  virtual ~Accessory() = default;
  const AccessoryBlueprint& blueprint;
  const engine::Ref<engine::SceneObject>& Object() const { return object_; }

 protected:
  int ShapeNamed(std::string_view name) const;  // -1: it has none
  void SetShape(int shape, float weight) const;
  engine::Ref<engine::SceneObject> object_;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
};

// Looks at things, blinks, and shows how its plant feels.
class EyeAccessory final : public Accessory {
 public:
  // Eyes with the same seed blink together.
  EyeAccessory(const AccessoryBlueprint& blueprint, engine::SceneObject& place, uint32_t seed);
  // Goes on looking for a second when there is nothing to look at any more, then relaxes slowly.
  void UpdateLookAtPosition(bool doLookAt, const engine::Vector3& position, float seconds);
  void Show(const FaceAnimation& eyes, float shut, float seconds);

 private:
  int blink_, aside_, up_, surprised_;
  Toolkit::Blinks blinks_;
  engine::Vector3 _lastLookAtPosition;
  float sinceLook_ = 100, weight_ = 0, shut_ = 0, wide_ = 0;
  engine::Vector2 pupil_;
};

// What makes a mouth another one: teeth, lips, a moustache. It goes along as the mouth opens.
class MouthAccessory final : public Accessory {
 public:
  using Accessory::Accessory;
  void Show(const engine::Vector2& size) const;  // of the mouth, against its rest
};

}  // namespace Greenvat
