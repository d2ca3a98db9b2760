#include "modules/Wildmere/animals/TransformScaleRandomizer.h"

using namespace engine;

namespace Wildmere {

void TransformScaleRandomizer::OnStart() {
  animal = GetAbove<AnimalGameObject>(Inactive::kInclude);
  auto add = [this](SceneObject& bone) { parts_.push_back({&bone, bone.LocalScale()}); };
  if (Transforms.empty()) add(Owner());
  for (const std::string& name : Transforms)
    if (const Ref<SceneObject> bone = Owner().FindBelow(name)) add(*bone);
  UpdateScale();
}

void TransformScaleRandomizer::UpdateScale() {
  if (!animal) return;
  for (const Part& part : parts_) part.bone->SetLocalScale(part.scale * animal->BoneScaleFor(type));
}

}  // namespace Wildmere
