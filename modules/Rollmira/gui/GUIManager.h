/*
 * Holds the screen's controls, the calls that show or hide them, and the actions behind them.
 * Back, change customer and photo share one record type, which ties a button to its action and the
 * finger on it, so the same touch code serves all three. The home button has no such record and is
 * just shown or hidden here.
 */
#pragma once
// The controls on the screen. They see each finger before anybody else does.
#include <array>

#include "engine/render/Camera.h"
#include "modules/Rollmira/gui/StationNavigationCornerButtons.h"
#include "modules/Rollmira/photo/PhotoCaptureController.h"
#include "toolkit/pictures/Popup.h"

namespace Rollmira {

class GUIManager final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;

  void PressBackButton();
  void PressHomeButton();
  void ChangeCustomer();
  void ExitFromContent();
  void SetBackButtonEnabled(bool enabled);
  void SetChangeCustomerButtonEnabled(bool enabled, bool overrideRemoveByPress = false);
  void SetExitToStartButtonEnabled(bool enabled) { homeButton->Show(enabled); }
  void SetPhotoButtonEnabled(bool enabled, float startDelay);
  bool IsPhotoButtonEnabled() const { return isPhotoButtonEnabled_; }
  void SetNavigationBarEnabled(bool enabled) { stationNavigationCornerButtons->Enable(enabled); }

  engine::Ref<engine::Camera> guiCamera;

 private:
  using Button = engine::Ref<Toolkit::UiAnimationCurveButton>;
  // The touch is null while the button is free.
  struct Held {
    Button button;
    void (GUIManager::*act)();
    // When false, the button's Press isn't called as the finger lands; the finger is still taken.
    bool playsPress = true;
    engine::Ref<Toolkit::STTouch> touch;
  };
  void OnTouch(const Toolkit::TouchList& touches);
  void TouchButton(Held& held, const Toolkit::TouchList& touches);
  bool IsOn(const Held& held, const Toolkit::STTouch& touch) const;
  static void GiveUp(Held& held);
  // The release goes to the PhotoButton above this button, which must exist.
  void TakePhoto() { photo_.button->GetAbove<PhotoButton>()->Release(); }

  engine::Ref<Pictures::Popup> homeButton;
  engine::Ref<StationNavigationCornerButtons> stationNavigationCornerButtons;
  // Buttons are filled in by Fields; just the actions are fixed here.
  Held back_{.act = &GUIManager::PressBackButton},
      changeCustomer_{.act = &GUIManager::ChangeCustomer, .playsPress = false},
      photo_{.act = &GUIManager::TakePhoto};
  // True as soon as the button is asked for, even while its start delay still runs.
  bool isPhotoButtonEnabled_ = false;
};

}  // namespace Rollmira
