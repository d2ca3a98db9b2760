/*
 * Remembers the scale each found bone had at the start and sets it to that times the animal's
 * factor for one type, so calling UpdateScale again does not compound the scaling.
 */
#include "modules/Wildmere/animals/TransformScaleRandomizer.h"

using namespace engine;

namespace Wildmere {

void TransformScaleRandomizer::OnStart() {
  animal_ = GetAbove<AnimalGameObject>(Inactive::kInclude);
  auto add = [this](SceneObject& bone) { parts_.push_back({&bone, bone.LocalScale()}); };
  if (Transforms.empty()) add(Owner());
  for (const std::string& name : Transforms)
    if (const Ref<SceneObject> bone = Owner().FindBelow(name)) add(*bone);
  UpdateScale();
}

void TransformScaleRandomizer::UpdateScale() {
  if (!animal_) return;
  for (const Part& part : parts_) part.bone->SetLocalScale(part.scale * animal_->BoneScaleFor(type));
}

}  // namespace Wildmere
