#pragma once
// A joint between how it stands at rest and how a clip turns it. Clips are made for the species; the joints
// of a bred plant stand elsewhere. So what counts is how far a clip takes a joint from where the species has
// it.
#include <span>

#include "engine/animation/AnimationClip.h"
#include "engine/scene/SceneObject.h"

namespace Greenvat {

class TransformWeight {
 public:
  // What these clips change of it. `place` is its own in the figure that they were made for.
  TransformWeight(engine::Ref<engine::SceneObject> transform, const engine::Vector3& place,
                  const std::string& path, std::span<const engine::Ref<engine::AnimationClip>> clips);
  bool IsAnimated() const { return turns_ || moves_ || grows_; }
  void UpdateOriginals();           // how it stands now is its rest
  void ShowSpecies() const;         // as the clips were made for
  void Update(float weight) const;  // after the clips have written it
  engine::Vector3 Offset() const {
    return moves_ ? transform->LocalPosition() - originalPos_ : engine::Vector3();
  }
  engine::Ref<engine::SceneObject> transform;

 private:
  engine::Vector3 madeFor_, originalPos_, originalScale_;
  engine::Quaternion originalRot_;
  bool turns_ = false, moves_ = false, grows_ = false;
};

}  // namespace Greenvat
