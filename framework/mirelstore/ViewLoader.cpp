#include "framework/mirelstore/ViewLoader.h"

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/scene/World.h"

using namespace engine;

namespace MirelStore {

Routine ViewLoader::LoadView(Ref<SceneObject> parent) {
  if (m_View) co_return;
  std::shared_ptr<AssetRequest> request = Resources::LoadAsync<SceneObject>("store/" + m_Name);
  co_await request;
  Ref<SceneObject> original = request->As<SceneObject>();
  if (!original || !parent) {
    Log::Error("[Store] Could not load the view " + m_Name);
    co_return;
  }
  Ref<SceneObject> object = Instantiate(original, parent.Get());
  m_View = object->Get<MirelStore::View>();
  if (m_View) {
    object->SetActive(false);
  } else {
    Log::Error("[Store] There is no view in " + m_Name);
    Destroy(object);
  }
}

void ViewLoader::OnViewDidLoad() {
  if (m_View) OnViewDidLoadAction(*m_View);
}
void ViewLoader::OnViewWillAppear(bool animated) {
  if (!m_View) return;
  OnViewWillAppearAction(*m_View);
  m_View->OnWillAppear(animated);
  m_View->Repaint();
}
void ViewLoader::OnViewDidAppear(bool animated) {
  if (!m_View) return;
  OnViewDidAppearAction(*m_View);
  m_View->OnDidAppear(animated);
}
void ViewLoader::OnViewWillDisappear(bool animated) {
  if (!m_View) return;
  OnViewWillDisappearAction(*m_View);
  m_View->OnWillDisappear(animated);
}
void ViewLoader::OnViewDidDisappear(bool animated) {
  if (!m_View) return;
  OnViewDidDisappearAction(*m_View);
  m_View->OnDidDisappear(animated);
}

}  // namespace MirelStore
