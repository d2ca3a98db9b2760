#pragma once
// Opens the store's screens for the menu. While one is open, nothing on the menu can be touched.
#include "app/menu/scene/MenuController.h"
#include "framework/delivery/downloads/Downloadable.h"

namespace VornaletBundle {

class MenuStoreController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_MenuController", m_MenuController); }
  void OnEnable() override { Subscribe(); }
  void OnDisable() override { Unsubscribe(); }

  void Subscribe();
  void Unsubscribe();
  void OpenParentsArea();
  void OpenAndGoToDownloadError(MirelContentDownloader::DownloadError error);
  void NotifyStoreOpen(bool isOverlay);
  void NotifyStoreClose();
  // White, behind everything, for while the menu is hidden.
  static engine::Ref<engine::SceneObject> CreateTemporaryCamera();

 private:
  void ParentsAreaClosed();
  void SignedOut();
  void NavigateToContent(const std::string& identifier);
  engine::Ref<MenuController> m_MenuController;
  engine::Ref<engine::SceneObject> m_TemporaryCamera;
  engine::Listening heard_;
};

}  // namespace VornaletBundle
