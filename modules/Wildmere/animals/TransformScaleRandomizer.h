#pragma once
// Scales parts of an animal's body by how large they are on this animal.
#include <string>
#include <vector>

#include "modules/Wildmere/animals/AnimalGameObject.h"

namespace Wildmere {

class TransformScaleRandomizer final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("type", type), f("Transforms", Transforms); }
  void OnStart() override;
  void UpdateScale();

 private:
  struct Part {
    engine::Ref<engine::SceneObject> bone;
    engine::Vector3 scale;  // as it was made
  };
  TransformType type = TransformType::Overall;
  std::vector<std::string>
      Transforms;  // bones of the figure; those that it has count. None: the object itself
  engine::Ref<AnimalGameObject> animal_;  // none where only the figure is shown
  std::vector<Part> parts_;
};

}  // namespace Wildmere
