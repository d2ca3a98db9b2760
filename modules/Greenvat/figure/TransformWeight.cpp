/*
 * Carries what a clip does to a joint over to one that rests elsewhere, scaled by a weight.
 * UpdateOriginals must have stored the rest before Update runs, and Update must follow a fresh
 * write by the clips, since it replaces their pose with its own.
 */
#include "modules/Greenvat/figure/TransformWeight.h"

using namespace engine;

namespace Greenvat {

TransformWeight::TransformWeight(Ref<SceneObject> object, const Vector3& place, const std::string& path,
                                 std::span<const Ref<AnimationClip>> clips)
    : transform(std::move(object)), madeFor_(place) {
  for (const Ref<AnimationClip>& clip : clips)
    for (const ClipTrack& track : clip->Tracks()) {
      if (track.path != path) continue;
      turns_ |= track.property == "rotation";
      moves_ |= track.property == "position";
      grows_ |= track.property == "scale";
    }
}

void TransformWeight::UpdateOriginals() {
  originalPos_ = transform->LocalPosition();
  originalRot_ = transform->LocalRotation();
  originalScale_ = transform->LocalScale();
}

void TransformWeight::ShowSpecies() const {
  if (turns_) transform->SetLocalRotation({});
  if (moves_) transform->SetLocalPosition(madeFor_);
  if (grows_) transform->SetLocalScale(1);
}

void TransformWeight::Update(float weight) const {
  if (turns_)
    transform->SetLocalRotation((originalRot_ * Lerp({}, transform->LocalRotation(), weight)).Normalized());
  // With a rest of 3, a madeFor_ of 1 and a clip that writes 2, a weight of 0.5 gives 3.5.
  if (moves_) transform->SetLocalPosition(originalPos_ + (transform->LocalPosition() - madeFor_) * weight);
  if (grows_)
    transform->SetLocalScale(Scale(originalScale_, Lerp(Vector3(1, 1, 1), transform->LocalScale(), weight)));
}

}  // namespace Greenvat
