#pragma once
// What is on the screen where: over the land, on the ground, and high up at home.
#include "modules/Wildmere/gui/GuiElement.h"
#include "modules/Wildmere/gui/LogoController.h"
#include "modules/Wildmere/gui/ToolBars.h"

namespace Wildmere {

class GuiController final : public Toolkit::SingleBehaviour<GuiController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void ShowHomeScreen();
  void HideHomeScreen();
  bool WantsToPlay() const { return plays_; }
  void ShowOverView(bool show);
  void ShowZoomView(bool show);

 private:
  using Elements = std::vector<engine::Ref<GuiElement>>;
  void OnTouch(const Toolkit::TouchList& touches);
  void OnPlayButton() { plays_ = true; }
  void OnHomeButton();
  void OnBackButton();
  void OnBackKey();
  void OnCameraButton();
  Elements m_OverView, m_ZoomView;
  engine::Ref<OverViewToolBar> m_OverViewToolBar;
  engine::Ref<CameraTool> m_CameraTool;
  engine::Ref<LogoController> m_Logo;
  float m_HomeScreenSeconds = 3.2f;  // then it goes on by itself
  bool plays_ = false;
};

}  // namespace Wildmere
