/*
 * Links the menu to the store facade and keeps touch and the store observers in step with it. The
 * menu's two actions arrive here while the component is enabled. A download error opens as an
 * overlay, while the parents' area replaces the menu and gets a temporary camera. Each way out of
 * a screen ends in a handler that turns touch back on.
 */
#include "app/menu/scene/MenuStoreController.h"

#include "app/store/VornaletBundleStoreFacade.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "framework/play/touch/TouchDispatcher.h"

using namespace engine;

namespace VornaletBundle {

void MenuStoreController::Subscribe() {
  // Ends the earlier listening first, so a repeated call doesn't make one action open two screens.
  Unsubscribe();
  if (!m_MenuController) return;
  heard_.To(m_MenuController->DownloadErrorAction, this, &MenuStoreController::OpenAndGoToDownloadError);
  heard_.To(m_MenuController->OpenParentsAreaAction, this, &MenuStoreController::OpenParentsArea);
}

void MenuStoreController::Unsubscribe() { heard_.End(); }

void MenuStoreController::NotifyStoreOpen(bool isOverlay) {
  MirelTouch::TouchDispatcher::SetTouchEnabled(false);
  for (const Ref<IStoreObserver>& observer : GetAllBelow<IStoreObserver>()) observer->OnStoreOpen(isOverlay);
}

void MenuStoreController::NotifyStoreClose() {
  MirelTouch::TouchDispatcher::SetTouchEnabled(true);
  for (const Ref<IStoreObserver>& observer : GetAllBelow<IStoreObserver>()) observer->OnStoreClose();
}

// Touch goes off only when a screen really opens: it comes back on when that one closes.
void MenuStoreController::OpenAndGoToDownloadError(MirelContentDownloader::DownloadError error) {
  if (VornaletBundleStoreFacade::Instance().OpenAndGoToDownloadError(
          error, {this, &MenuStoreController::NotifyStoreClose}))
    NotifyStoreOpen(true);
}

// --- The parents' area

Ref<SceneObject> MenuStoreController::CreateTemporaryCamera() {
  Ref<SceneObject> object = SceneObject::Create("TemporaryCamera");
  Ref<Camera> camera = object->Add<Camera>();
  camera->clearMode = ClearMode::kColor;
  camera->backgroundColor = Color{1, 1, 1, 1};
  // No layer is drawn, so the camera gives just its white background.
  camera->cullingMask = 0;
  return object;
}

void MenuStoreController::OpenParentsArea() {
  // Checked before touch goes off: with no screen open, no closing handler would turn it on again.
  if (!VornaletBundleStoreFacade::Instance().IsReady()) return;
  NotifyStoreOpen(false);
  m_TemporaryCamera = CreateTemporaryCamera();
  Action closed{this, &MenuStoreController::ParentsAreaClosed};
  VornaletBundleStoreFacade::Instance().OpenAndGoToParentsArea(
      "Menu", {closed,
               closed,
               {this, &MenuStoreController::SignedOut},
               {this, &MenuStoreController::NavigateToContent}});
}

// The camera goes last, after the menu has been asked to come back.
void MenuStoreController::ParentsAreaClosed() {
  NotifyStoreClose();
  if (m_MenuController) m_MenuController->NavigateToMenuAfterStoreClose();
  Destroy(m_TemporaryCamera);
}

void MenuStoreController::SignedOut() {
  // False means that the facade leads nowhere, so the menu comes back as after a plain close.
  // Otherwise the menu isn't called, and what is left is to restore touch and drop the camera.
  if (!VornaletBundleStoreFacade::Instance().NavigateAfterSignOut()) return ParentsAreaClosed();
  MirelTouch::TouchDispatcher::SetTouchEnabled(true);
  Destroy(m_TemporaryCamera);
}

void MenuStoreController::NavigateToContent(const std::string& identifier) {
  NotifyStoreClose();
  if (m_MenuController) {
    // Set before the navigation, so the menu already has the new default when it is called.
    m_MenuController->SetDefaultMenuModule(identifier);
    m_MenuController->NavigateToContentAfterStoreClose();
  }
  Destroy(m_TemporaryCamera);
}

}  // namespace VornaletBundle
