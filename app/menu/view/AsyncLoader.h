#pragma once
// Brings the heavier parts of a menu screen: loads their templates without holding up a frame, then shows all
// of them at once. It does so one time; when it is switched off on the way, it goes on from there the next
// time.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace VornaletBundle {

// Wants to know when everything is there. Implemented by components.
class IAsyncLoaderItem {
 public:
  virtual ~IAsyncLoaderItem() = default;
  virtual void OnAsyncSpawn() = 0;
};

class AsyncLoader : public engine::Component {
 public:
  struct ResourceTemplateEntry {
    std::string m_TemplateResourceGuid;
    engine::Ref<engine::SceneObject> m_Root;                  // where it goes; none: under the loader
    engine::Ref<engine::SceneObject> m_PlaceholderToDisable;  // stood there until now
    void Fields(engine::FieldVisitor& f);
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override { StartRoutine(LoadAndSpawn()); }
  void OnDisable() override { StopAllRoutines(); }
  bool IsSpawningComplete() const { return m_IsSpawningComplete; }

 private:
  engine::Routine LoadAndSpawn();
  void Spawn(const ResourceTemplateEntry& entry, engine::SceneObject& objectTemplate);
  static void Tell(const std::vector<engine::Ref<IAsyncLoaderItem>>& items);
  std::vector<ResourceTemplateEntry> m_ResourceTemplateEntries;
  std::vector<std::string> m_AdditionalResources;       // guids of what the parts will need
  engine::Ref<engine::SceneObject> m_NotificationRoot;  // everything active below it is told as well
  std::vector<engine::Ref<engine::SceneObject>> m_LoadedTemplates;
  bool m_IsSpawningComplete = false;
};

}  // namespace VornaletBundle
