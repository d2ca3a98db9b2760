/*
 * Loads templates one by one in a routine, then spawns them together and tells the listeners.
 * Loaded templates are kept in a member, so a routine stopped by OnDisable loses at most the
 * request it was waiting for. The completion flag then keeps later enables from spawning a second
 * set.
 */
#include "app/menu/view/AsyncLoader.h"

#include "app/menu/controls/Attach.h"
#include "engine/scene/World.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"

using namespace engine;
using MirelCore::ResourceReference;
using MirelCore::ResourceReferenceLoader;

namespace VornaletBundle {

void AsyncLoader::ResourceTemplateEntry::Fields(FieldVisitor& f) {
  f("m_TemplateResourceGuid", m_TemplateResourceGuid);
  f("m_Root", m_Root);
  f("m_PlaceholderToDisable", m_PlaceholderToDisable);
}

void AsyncLoader::Fields(FieldVisitor& f) {
  f("m_ResourceTemplateEntries", m_ResourceTemplateEntries);
  f("m_AdditionalResources", m_AdditionalResources);
  f("m_NotificationRoot", m_NotificationRoot);
}

Routine AsyncLoader::LoadAndSpawn() {
  if (m_IsSpawningComplete) co_return;
  // Keeps what an earlier, interrupted run has loaded; the loop below skips those entries.
  m_LoadedTemplates.resize(m_ResourceTemplateEntries.size());
  for (size_t i = 0; i < m_LoadedTemplates.size(); ++i) {
    if (m_LoadedTemplates[i] || m_ResourceTemplateEntries[i].m_TemplateResourceGuid.empty()) continue;
    auto reference = MakeAsset<ResourceReference>(m_ResourceTemplateEntries[i].m_TemplateResourceGuid);
    auto request = ResourceReferenceLoader::LoadAsync<SceneObject>(reference.Get());
    co_await request;
    m_LoadedTemplates[i] = request->Asset<SceneObject>();
  }
  // The results aren't kept here, so a run that starts again asks for all of these once more.
  for (const std::string& guid : m_AdditionalResources) {
    if (guid.empty()) continue;
    auto reference = MakeAsset<ResourceReference>(guid);
    auto request = ResourceReferenceLoader::LoadAsync<Object>(reference.Get());
    co_await request;
  }
  // Set before anything is spawned, so an item that asks in OnAsyncSpawn already gets true. From
  // here on nothing is awaited, and all parts appear in the same step.
  m_IsSpawningComplete = true;
  std::vector<Ref<SceneObject>> templates = std::exchange(m_LoadedTemplates, {});
  // The index still matches the entries, since a template that is missing leaves a null in its
  // place.
  for (size_t i = 0; i < templates.size(); ++i)
    if (templates[i]) Spawn(m_ResourceTemplateEntries[i], *templates[i]);
  if (m_NotificationRoot) Tell(m_NotificationRoot->GetAllBelow<IAsyncLoaderItem>());
}

void AsyncLoader::Spawn(const ResourceTemplateEntry& entry, SceneObject& objectTemplate) {
  SceneObject& parent = entry.m_Root ? *entry.m_Root : Owner();
  Ref<SceneObject> instance = Instantiate(&objectTemplate, &parent);
  AffixTo(*instance, parent);
  instance->SetLayerBelow(parent.Layer());  // to be seen by the same camera
  // The placeholder goes once the instance is in position, and before the items are told.
  if (entry.m_PlaceholderToDisable) entry.m_PlaceholderToDisable->SetActive(false);
  // Inactive items are included here, unlike in the call for m_NotificationRoot.
  Tell(instance->GetAllBelow<IAsyncLoaderItem>(Inactive::kInclude));
}

// What one throws doesn't keep the others from hearing.
void AsyncLoader::Tell(const std::vector<Ref<IAsyncLoaderItem>>& items) {
  for (const Ref<IAsyncLoaderItem>& item : items) {
    try {
      if (item) item->OnAsyncSpawn();
    } catch (...) {
      ReportException(item.Target());
    }
  }
}

}  // namespace VornaletBundle
