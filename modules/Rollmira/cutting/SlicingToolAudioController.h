#pragma once
// A quick knife whistles where it sets out or turns, and knocks on the board.
#include "toolkit/sound/SABase.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class SlicingToolAudioController {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f);
  void KnifeSoundsStart();
  void KnifeSoundsUpdate(const STTouch& touch);

 private:
  using Sound = engine::Ref<Toolkit::SAEffect>;
  void FollowQuickStroke(const STTouch& touch);
  Sound knifeSwooshEffect, cuttingBoardHitEffect;
  int knifeSwooshEffectID_ = -1, cuttingBoardHitEffectID_ = -1;
  engine::Vector2 prevTouchDir_;
  int touchFrames_ = 0, swooshSpamCount_ = 0;
  float atRestTime_ = 0, timeOnLastSwoosh_ = 0, swooshVolumeTarget_ = 1, swooshVolume_ = 1;
  bool hasWhistled_ = false;  // in this touch
};

}  // namespace Rollmira
