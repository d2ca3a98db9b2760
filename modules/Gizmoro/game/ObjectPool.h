#pragma once
// Copies of templates that come and go often, kept by the templates' names. Each scene has its own.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace Gizmoro {

class ObjectPool : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;

  static const engine::Ref<ObjectPool>& Instance() { return instance_; }
  // The one that has waited longest, or a new one. None when there is no such template, or when only those
  // that wait are wanted and none does.
  engine::Ref<engine::SceneObject> GetObjectForType(const std::string& objectType, bool onlyPooled = false);
  // Takes a copy back; what isn't one is left alone.
  void PoolObject(engine::SceneObject& object);

 private:
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;
  int KindOf(const std::string& name) const;  // -1: none
  engine::Ref<engine::SceneObject> MakeOne(size_t kind) const;
  Objects objectTemplates;
  std::vector<int> amountToBuffer;  // of the first templates
  int defaultBufferAmount = 3;      // of the others
  std::vector<Objects> pooledObjects_;
  engine::Ref<engine::SceneObject> containerObject_;
  static inline engine::Ref<ObjectPool> instance_;
};

}  // namespace Gizmoro
