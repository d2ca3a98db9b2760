#pragma once
// How the roll mat sounds: the roll itself, the sheets beside it, and the rice.
#include "modules/Rollmira/food/FoodTypes.h"
#include "toolkit/sound/SASource.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class RollingAudioController {
 public:
  using STTouch = Toolkit::STTouch;
  void RollingTouchStart(const STTouch& touch) const;
  void RollingTouchUpdate(float magnitude);  // louder and higher the faster it rolls
  void RollingTouchEnd(const STTouch& touch) const;
  void Unroll() const;
  void RollingFinished() const;

  void RiceButtonTouch(const STTouch& touch);
  void RiceButtonUpdate();
  void RiceButtonTouchEnd(const STTouch& touch);
  void RiceSplash();

  void SheetDispenserTouchStart(const STTouch& touch, FoodType sheet) const;
  void SheetDispenserTouchUpdate(const STTouch& touch, float pull, FoodType sheet);
  void SheetDispenserAddToWorkArea(FoodType sheet) const;
  void SheetDispenserSwitch() const;

 private:
  void StopButtonSounds() const;
  using Source = engine::Ref<Toolkit::SASource>;
  Source rolling_, riceMill_, sheet_;
  float rollSmoothVolume_ = 0, rollSmoothPitch_ = 1;
  int ricePressId_ = -1, riceReleaseId_ = -1, riceSplashId_ = -1;
};

}  // namespace Rollmira
