/*
 * Voices the shape machine: extruding, rice, shape buttons and its two levers. The effects have
 * fixed pans, so the machine stays in one place in the stereo picture, and pitch rises with speed
 * or lever level through PitchAt. Extruding keeps a smoothed extra pitch between frames, and each
 * lever remembers the level of its last click, so the update methods depend on earlier calls.
 */
#include "modules/Rollmira/sounds/ShaperToolAudioController.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/sounds/PlayAgain.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

// Where its mouth and its levers are heard.
static constexpr float kMouth = -0.1f, kLevers = 0.1f;

static const ShaperToolSounds& Sounds() { return TheGame().restaurantAudioHub->shaperTool; }
// Level 0 gives 1, 0.5 gives 1.1, and anything above 1 stays at 1.2.
static float PitchAt(float level) { return 1 + 0.2f * Clamp01(level); }

// --- Its mouth

void ShaperToolAudioController::ExtrudingStart() { PlayAgain(startId_, Sounds().StartExtruding_effect); }

void ShaperToolAudioController::ExtrudingUpdate(bool isExtruding, float speed) {
  constexpr float kPan = -0.2f;
  float seconds = Time::DeltaTime();
  // The extra pitch sinks towards -0.1 while a shape comes out and climbs towards 0.2, at half the
  // rate, when the machine runs empty. From 0.2 with a frame of 0.05 s, extruding brings it to
  // 0.08.
  extrusionExtraPitch_ =
      Lerp(extrusionExtraPitch_, isExtruding ? -0.1f : 0.2f, (isExtruding ? 8 : 4) * seconds);
  // This is a reference, so the assignment below stores the new source in the member that belongs
  // to the chosen loop.
  Source& source = isExtruding ? extruding_ : extrudingEmpty_;
  source =
      AudioManager::PlayLoop(isExtruding ? Sounds().ExtrudingLoop_loop : Sounds().ExtrudingLoopEmpty_loop,
                             source, kPan, 1, PitchAt(speed) + extrusionExtraPitch_);
}

// Start and end have separate ids, so an end replaces an earlier end but does not cut off the
// start.
void ShaperToolAudioController::ExtrudingEnd() { PlayAgain(endId_, Sounds().endExtruding_effect, kMouth); }
void ShaperToolAudioController::SpitShape() const {
  AudioManager::PlayEffect(Sounds().SpitOutShape_effect, kMouth);
}

// --- Rice

void ShaperToolAudioController::RiceButtonTouchStart() const {
  AudioManager::PlayEffect(Sounds().RiceHoseOnTouch_effect, kMouth);
}
void ShaperToolAudioController::RiceButtonTouchUpdate() {
  riceHose_ = AudioManager::PlayLoop(Sounds().RiceHoseLoop, riceHose_);
}
void ShaperToolAudioController::RiceButtonTouchEnd() const {
  AudioManager::PlayEffect(Sounds().RiceHoseTouchRelease_effect, kMouth);
}
void ShaperToolAudioController::SpitRice() const {
  AudioManager::PlayEffect(Sounds().RiseHoseSpitRice_effect, -0.2f);
}
void ShaperToolAudioController::RiceNotification() const {
  AudioManager::PlayEffect(Sounds().RiceNotification_effect, kMouth);
}

// --- Its shapes

static void Click() {
  // The slight random pitch keeps repeated clicks from sounding identical. No id is kept, so a
  // click never stops the sound of a finished extrusion.
  AudioManager::PlayEffect(Sounds().endExtruding_effect, kMouth, 0.6f, Random::Range(1.01f, 1.05f));
}
void ShaperToolAudioController::NextShapeButton() const {
  AudioManager::PlayEffect(Sounds().SelectShape_1_effect);
  Click();
}
void ShaperToolAudioController::PreviousShapeButton() const {
  AudioManager::PlayEffect(Sounds().SelectShape_2_effect);
  Click();
}

// --- Its levers

static void ClickOnTheWay(const SoundEffect& click, float level, float& lastLevel, float step) {
  // The level is compared with that of the last click, not of the last call, so slow drags add up.
  // With a step of 0.1 and a last click at 0.3, 0.36 is silent and 0.42 clicks. A big jump still
  // makes one click.
  if (std::abs(Clamp01(level) - lastLevel) <= step) return;
  lastLevel = Clamp01(level);
  AudioManager::PlayEffect(click, kLevers, 0.8f, PitchAt(level));
}

void ShaperToolAudioController::GirthLeverTouchStart() const {
  AudioManager::PlayEffect(Sounds().SliderTouchStart_effect, kLevers);
}
void ShaperToolAudioController::GirthLeverTouchUpdate(float level) {
  ClickOnTheWay(Sounds().SliderTouchSingleClick_NEW_effect, level, girthLastLevel_, 0.1f);
}
void ShaperToolAudioController::GirthLeverTouchEnd(float level) const {
  AudioManager::PlayEffect(Sounds().SliderTouchStartEnd_effect, kLevers, 1, PitchAt(level));
}
void ShaperToolAudioController::TwistTouchStart() const {
  AudioManager::PlayEffect(Sounds().ShapeMachineRoundKnobTouchStart_effect, kLevers);
}
void ShaperToolAudioController::TwistTouchUpdate(float level) {
  // The step is finer than the girth lever's, so the same travel clicks more often.
  ClickOnTheWay(Sounds().RoundKnobSpinDragging, level, twistLastLevel_, 0.08f);
}
void ShaperToolAudioController::TwistTouchEnd(float level) const {
  AudioManager::PlayEffect(Sounds().ShapeMachineRoundKnobTouchEnd_effect, kLevers, 1, PitchAt(level));
}

}  // namespace Rollmira
