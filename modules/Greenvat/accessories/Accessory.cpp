#include "modules/Greenvat/accessories/Accessory.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/World.h"

using namespace engine;

namespace Greenvat {

static constexpr float kGoesOnLooking = 1, kMostAside = 33, kMostUp = 25;  // degrees

Accessory::Accessory(const AccessoryBlueprint& what, SceneObject& place) : blueprint(what) {
  if (!blueprint.basePrefab) return;
  object_ = Instantiate(&*blueprint.basePrefab, &place);
  skin_ = object_->Get<SkinnedMeshRenderer>();
}

int Accessory::ShapeNamed(std::string_view name) const {
  if (!skin_) return -1;
  const std::vector<BlendShape>& shapes = skin_->SharedMesh()->blendShapes;
  const auto found = std::ranges::find(shapes, name, &BlendShape::name);
  return found == shapes.end() ? -1 : static_cast<int>(found - shapes.begin());
}

void Accessory::SetShape(int shape, float weight) const {
  if (shape >= 0) skin_->SetBlendShapeWeight(shape, weight * 100);
}

// --- Eyes

EyeAccessory::EyeAccessory(const AccessoryBlueprint& what, SceneObject& place, uint32_t seed)
    : Accessory(what, place),
      blink_(ShapeNamed("EyeBlink")),
      aside_(ShapeNamed("EyeLookRight")),
      up_(ShapeNamed("EyeLookUp")),
      surprised_(ShapeNamed("EyeReactSurprised")),
      blinks_(skin_, blink_, seed) {}

void EyeAccessory::UpdateLookAtPosition(bool doLookAt, const Vector3& position, float seconds) {
  sinceLook_ = doLookAt ? 0 : sinceLook_ + seconds;
  if (doLookAt) _lastLookAtPosition = position;
  const bool looks = sinceLook_ < kGoesOnLooking;
  weight_ = MoveTowards(weight_, looks ? 1.0f : 0.0f, seconds * (looks ? 6.0f : 3.0f));
  if (!object_) return;
  const Vector3 way = object_->InverseTransformPoint(_lastLookAtPosition);
  const float ahead = std::max(0.001f, std::sqrt(way.x * way.x + way.z * way.z));
  const Vector2 wanted(Clamp(std::atan2(way.x, way.z) * kRadToDeg / kMostAside, -1.0f, 1.0f),
                       Clamp(std::atan2(way.y, ahead) * kRadToDeg / kMostUp, -1.0f, 1.0f));
  pupil_ = Lerp(pupil_, wanted * weight_, Clamp01(16 * seconds));
}

// Otherwise it blinks by itself.
void EyeAccessory::Show(const FaceAnimation& eyes, float shut, float seconds) {
  if (!skin_) return;
  const float aside = eyes.WeightOf("EyeLookRight");
  SetShape(aside_, Clamp(pupil_.x + aside, -1.0f, 1.0f));
  SetShape(up_, pupil_.y);
  wide_ = Lerp(wide_, eyes.WeightOf("EyeReactSurprised"), Clamp01(seconds * 14));
  SetShape(surprised_, wide_);
  shut = std::max(shut, eyes.WeightOf("EyeBlink"));
  if (shut > 0 || shut_ > 0) {
    shut_ = MoveTowards(shut_, shut, seconds * 12);
    return SetShape(blink_, shut_);
  }
  blinks_.Tick(seconds);
}

// --- Mouths

void MouthAccessory::Show(const Vector2& size) const {
  if (object_) object_->SetLocalScale({size.x, size.y, 1});
}

}  // namespace Greenvat
