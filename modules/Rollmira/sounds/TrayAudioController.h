/*
 * Declares the component that gives the tray its sounds and holds what they need between calls.
 * Most calls are heard at once, but thrown food waits for OnFrame, so the component must receive
 * its frames. The scrolling and trash mode loops are renewed only when the caller repeats their
 * update calls.
 */
#pragma once
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/tray/CondimentType.h"
#include "toolkit/sound/SASource.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class FoodInstance;

class TrayAudioController : public engine::Component {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void OnFrame() override;

  void OpenTray() const;
  void CloseTray() const;
  void SwitchBetweenFoodCondiments() const;
  void TrayScrollStart(const STTouch& touch) const;
  void TrayScrollUpdate(float draggingSpeed);
  void TrayIndication(const Vector3& position) const;
  void OpenTrashCan();
  void CloseTrashCan();
  void TrashCanModeOn() const;
  void TrashCanModeLoop();
  void TrashCanModeOff() const;
  void ThrowFoodIntoTrashCan(const FoodInstance& food);  // several at once make one sound
  void MagicButtonAppear() const;
  void MagicButtonDisappear() const;
  void MagicButtonClick(const STTouch& touch) const;
  void LiftCondiment(CondimentType type, const STTouch& touch) const;
  void PutBackCondiment(CondimentType type, const STTouch& touch) const;
  void ShakeCondiment(CondimentType type, const STTouch& touch) const;

 private:
  void PlayTrash();
  // An id of -1 means there is no earlier play to stop. thrownFood_ counts the pieces since the
  // last trash sound.
  int trashCanOpenId_ = -1, trashCanCloseId_ = -1, thrownFood_ = 0, trashMusicalityIndex_ = -1;
  // interval_ is in seconds, and thrownSize_ is cleared along with thrownFood_.
  float interval_ = 0, thrownSize_ = 0, scrollVolume_ = 0, scrollPitch_ = 1;
  engine::Ref<Toolkit::SASource> scrolling_, trashMode_;
};

}  // namespace Rollmira
