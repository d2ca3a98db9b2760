/*
 * Turns a template into a sleeping copy with a view in it, and keeps that view until it is
 * invalidated or unloaded.
 */
#include "framework/parents/screens/views/ViewLoader.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"

using namespace engine;
using MirelCore::ResourceReferenceLoader;

namespace MirelStore {

void IViewLoader::UnloadView() {
  if (m_View) Destroy(&m_View->Owner());
  m_View = nullptr;
}

Routine IViewLoader::LoadView(TemplateReference viewTemplate) {
  // An invalidated view has to go first, since the next line returns while m_View is set.
  if (std::exchange(m_ViewInvalidated, false)) UnloadView();
  if (m_View || !viewTemplate) co_return;
  ResourceReferenceLoader::Request request = ResourceReferenceLoader::LoadAsync<SceneObject>(&*viewTemplate);
  co_await request;
  Ref<SceneObject> original = request->Asset<SceneObject>();
  if (!original) {
    Log::Error(Format("Loading the view template failed: {0}", viewTemplate->AssetPath()));
    co_return;
  }
  Ref<SceneObject> object = Instantiate(original, m_Transform.Get());
  m_View = FindView(*object);
  if (m_View) {
    object->SetActive(false);
  } else {
    Log::Error(Format("There is no {0} in the template {1}", Name(), viewTemplate->AssetPath()));
    // UnloadView only knows m_View, so a copy without the view would stay in the scene.
    Destroy(object);
  }
}

}  // namespace MirelStore
