#pragma once
// The controls on the screen: who shows at which station, and what they do.
#include "engine/ui/Image.h"
#include "modules/Rollmira/stations/StationType.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/pictures/Popup.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Rollmira {

class GUIManager final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  void PressBackButton();
  void PressLeftButton() { PressArrow(-1); }
  void PressRightButton() { PressArrow(1); }
  void ChangeCustomer();
  void TakePhoto();
  void ExitFromContent();
  void SetBackButtonEnabled(bool enabled) { hasBackButton_ = enabled; }
  void SetNavigationBarEnabled(bool enabled) { hasArrows_ = enabled; }

 private:
  using Button = engine::Ref<Pictures::Popup>;
  void OnTouch(const Toolkit::TouchList& touches);
  void PressArrow(int delta);
  void ShowArrow(const Button& arrow, StationNavigationButtonType type, bool show);
  Button homeButton, backButton, photoButton, changeCustomerButton, leftButton, rightButton;
  std::vector<engine::Ref<engine::Sprite>> arrows;  // a picture for each type
  bool hasBackButton_ = false, hasArrows_ = true;
  StationType lastStation_ = StationType::None;
  float secondsHere_ = 0;
};

}  // namespace Rollmira
