#pragma once
// What can grow on a plant: eyes, mouths, and what its species grows on top and at the sides. Plants are bred
// with those of both parents.
#include <cstdint>

#include "engine/scene/SceneObject.h"
#include "toolkit/registry/BlueprintHub.h"

namespace Greenvat {

enum class AttachmentPointType { None, Branch, Blob, Eye, Mouth };

struct AccessoryBlueprint {
  int32_t id = 0;
  engine::Ref<engine::SceneObject> basePrefab;  // none: there is nothing to see of it
  AttachmentPointType attachmentPointType = AttachmentPointType::None;
  float weight = 0, stiffness = 1;  // how it swings; from 1 on it doesn't
  void Fields(engine::FieldVisitor& f) {
    f("id", id), f("basePrefab", basePrefab), f("attachmentPointType", attachmentPointType);
    f("weight", weight), f("stiffness", stiffness);
  }
  int32_t GetBlueprintID() const { return id; }
};

class AccessoryHub : public Toolkit::BlueprintHub<AccessoryBlueprint> {
 public:
  // One after the other, from the second on.
  int32_t GetRandomAccessoryID() {
    it_ = it_ + 1 < m_Blueprints.size() ? it_ + 1 : 0;
    return m_Blueprints.at(it_).id;
  }

 private:
  size_t it_ = 0;
};

}  // namespace Greenvat
