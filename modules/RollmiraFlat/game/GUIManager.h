#pragma once
// The controls on the screen: who shows at which station, and what they do.
#include "engine/ui/Image.h"
#include "modules/RollmiraFlat/stations/Station.h"
#include "toolkit/pictures/PhotoFrame.h"
#include "toolkit/pictures/Popup.h"

namespace RollmiraFlat {

class GUIManager : public Toolkit::MasterBehaviour {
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
  bool DismissPhoto();  // false when there is none

  void ShowHomeButton(bool show) { homeShown_ = show; }
  void SetFade(const engine::Color& color, float alpha);  // over everything

 private:
  void PressArrow(int delta);
  void ShowArrow(const engine::Ref<Pictures::Popup>& arrow, StationNavigationButtonType type);
  engine::Ref<Pictures::Popup> homeButton, backButton, photoButton, changeCustomerButton, leftButton,
      rightButton;
  std::vector<engine::Ref<engine::Sprite>> arrows;  // a picture for each type
  engine::Ref<Pictures::PhotoFrame> photoFrame;
  engine::Ref<engine::Graphic> fadeQuad;
  bool homeShown_ = true, inPhoto_ = false;
};

}  // namespace RollmiraFlat
