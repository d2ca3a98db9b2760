#pragma once
// Makes the controls when they are first needed, and shows those that belong to where the child is.
#include "engine/animation/Curve.h"
#include "modules/Wildmere/gui/ModuleButtons.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class CameraRotation;
class LogoController;
class MagnifyingGlass;
class ToolBar;
class TreeBar;

class GuiController final : public Toolkit::SingleBehaviour<GuiController> {
 public:
  using STColliderButton = Toolkit::STColliderButton;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;

  // --- Above the land
  void ShowOverViewToolBar();
  void ShowHomeButton();
  void EnableOverViewToolBar();
  void HideOverViewToolBar();
  void ShowTreeBar();
  void HideTreeBar();
  void ToggleTreeBar();
  // --- On the ground
  void ShowZoomViewGUI();
  void HideZoomViewGUI();
  void EnablePhotoPreview();
  void ShowPhotoPreview();
  void HidePhotoPreview();
  // --- High in the sky
  void ShowHomeScreen();
  void HideHomeScreen();
  void OnPlayButton(STColliderButton*, STTouch*);
  void OnHomeButton(STColliderButton*, STTouch*) { DoHomeButton(); }
  void DoHomeButton();

  engine::Ref<engine::Camera> GuiCamera;
  engine::Ref<MagnifyingGlass> magnifyingGlass;
  engine::Ref<CameraButton> cameraButton;
  // How buttons slide in and out, and how much later each one comes than the one before.
  engine::Curve buttonIntroCurve = engine::Curve::Ease(0, 1), buttonOutroCurve = engine::Curve::Ease(0, 1),
                buttonsAppearanceCurve = engine::Curve::Linear(0, 1),
                buttonsDisappearanceCurve = engine::Curve::Linear(0, 1);
  float buttonIntroDuration = 0.4f, buttonOutroDuration = 0.25f, buttonsAppearanceDuration = 0.08f,
        buttonsDisappearanceDuration = 0.04f;

 private:
  using Template = engine::Ref<engine::SceneObject>;
  template <class T>
  void Make(engine::Ref<T>& part, const Template& from, const char* name = nullptr);
  Template OverViewToolBar, ZoomInToolBar, TreeBar, BackButton, CameraButton, HomeButton;
  engine::Ref<ToolBar> overViewToolBar_, zoomInToolBar_, currentToolBar_;
  engine::Ref<Wildmere::TreeBar> treeBar_;
  engine::Ref<Wildmere::BackButton> backButton_;
  engine::Ref<Wildmere::HomeButton> homeButton_;
  engine::Listening home_, play_;
  engine::Ref<PlayButton> playButton;
  engine::Ref<LogoController> Logo;
};

}  // namespace Wildmere
