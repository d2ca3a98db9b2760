#pragma once
// The menu's page in the developers' overlay: another day, and which modules that shows.
#include <string>

#include "app/menu/scene/MenuController.h"
#include "framework/debug/overlay/DevUIPage.h"

namespace VornaletBundle {

class MenuDevUI : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_MenuController", m_MenuController); }
  void OnReset() override { m_MenuController = GetBelow<MenuController>(engine::Inactive::kInclude); }
  void OnStart() override;
  void OnDrawDevUI(MirelDebug::DevUIPage& page);
  std::string CustomDateTime;  // as it was typed; the device's clock holds unless it is a date

 private:
  void DrawDateTime();
  void DrawActionButtons();
  void DrawLibrary();
  engine::Ref<MenuController> m_MenuController;
};

}  // namespace VornaletBundle
