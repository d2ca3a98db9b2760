/*
 * Decides from the finger's movement when the knife sounds. KnifeSoundsStart resets the state of a
 * touch, then each update measures the move against the screen and passes quick ones to
 * FollowQuickStroke. Whistles in close succession lower the volume for those that follow.
 */
#include "modules/Rollmira/cutting/SlicingToolAudioController.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Rollmira/sounds/PlayAgain.h"

using namespace engine;

namespace Rollmira {

void SlicingToolAudioController::Fields(FieldVisitor& f) {
  f("knifeSwooshEffect", knifeSwooshEffect), f("cuttingBoardHitEffect", cuttingBoardHitEffect);
}

// prevTouchDir_ survives from the last touch, but with hasWhistled_ cleared the first quick stroke
// whistles whatever its direction.
void SlicingToolAudioController::KnifeSoundsStart() {
  timeOnLastSwoosh_ = atRestTime_ = 0;
  touchFrames_ = 0;
  hasWhistled_ = false;
  swooshVolumeTarget_ = 1;
}

void SlicingToolAudioController::KnifeSoundsUpdate(const STTouch& touch) {
  constexpr float kQuick = 0.05f, kPause = 0.5f, kChopping = 0.6f;  // of the screen in a frame
  // Glides at 6 a second, so the drop from 1 to 0.6 takes about 0.07 s.
  swooshVolume_ = MoveTowards(swooshVolume_, swooshVolumeTarget_, 6 * Time::DeltaTime());
  Vector2 way = touch.Position - touch.PrevPosition;
  Vector2 share(way.x / static_cast<float>(Screen::Width()), way.y / static_cast<float>(Screen::Height()));
  // The first two updates of a touch never count as quick.
  if (touchFrames_ > 1 && share.Length() > kQuick)
    FollowQuickStroke(touch);
  else
    atRestTime_ += Time::DeltaTime();
  // Half a second without a whistle restores full volume; the third whistle without such a gap
  // lowers it.
  if (static_cast<float>(Time::Now()) - timeOnLastSwoosh_ > kPause) {
    swooshSpamCount_ = 0;
    swooshVolumeTarget_ = 1;
  } else if (swooshSpamCount_ > 2) {
    swooshVolumeTarget_ = kChopping;
  }
  ++touchFrames_;
}

void SlicingToolAudioController::FollowQuickStroke(const STTouch& touch) {
  constexpr float kLeastTurn = 0.7071f, kRest = 0.3f, kBoard = 0.3f;  // 45 degrees
  Vector2 back = (touch.PrevPosition - touch.Position).Normalized();
  bool turns = prevTouchDir_.Length() > 0 && Dot(back, prevTouchDir_) < kLeastTurn;
  // A steady stroke whistles once; it takes a turn of more than 45 degrees or over 0.3 s of slow
  // updates to whistle again.
  if (turns || atRestTime_ > kRest || !hasWhistled_) {
    PlayAgain(knifeSwooshEffectID_, knifeSwooshEffect, &touch, swooshVolume_);
    timeOnLastSwoosh_ = static_cast<float>(Time::Now());
    hasWhistled_ = true;
    ++swooshSpamCount_;
  }
  // back points against the movement, so a positive y means that the finger's y is falling.
  if (touch.Position.y < kBoard * static_cast<float>(Screen::Height()) && back.y > 0)
    PlayAgain(cuttingBoardHitEffectID_, cuttingBoardHitEffect, &touch);
  atRestTime_ = 0;
  prevTouchDir_ = back;
}

}  // namespace Rollmira
