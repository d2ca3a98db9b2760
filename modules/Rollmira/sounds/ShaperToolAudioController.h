#pragma once
// How the shape machine sounds: it chews, clicks and spits, higher the more its levers are up.
#include "toolkit/sound/SASource.h"

namespace Rollmira {

class ShaperToolAudioController {
 public:
  void ExtrudingStart();
  void ExtrudingUpdate(bool isExtruding, float speed);  // every frame; speeds and levels: 0 to 1
  void ExtrudingEnd();
  void SpitShape() const;

  void RiceButtonTouchStart() const;
  void RiceButtonTouchUpdate();
  void RiceButtonTouchEnd() const;
  void SpitRice() const;
  void RiceNotification() const;

  void NextShapeButton() const;
  void PreviousShapeButton() const;

  void GirthLeverTouchStart() const;
  void GirthLeverTouchUpdate(float level);  // a click now and then on its way
  void GirthLeverTouchEnd(float level) const;
  void TwistTouchStart() const;
  void TwistTouchUpdate(float level);
  void TwistTouchEnd(float level) const;

 private:
  using Source = engine::Ref<Toolkit::SASource>;
  Source extruding_, extrudingEmpty_, riceHose_;
  float extrusionExtraPitch_ = 0, girthLastLevel_ = 0, twistLastLevel_ = 0;
  int startId_ = -1, endId_ = -1;
};

}  // namespace Rollmira
