/*
 * Holds the basement's sound slots, which the monster picks by member pointer when it plays them,
 * and lists them for the field visitor after the base class has listed its own.
 */
#pragma once
// The sounds of the basement, beside its songs.
#include "modules/Creakhall/sounds/AudioHub.h"

namespace Creakhall {

class BasementAudioHub : public SceneAudioHub {
 public:
  void Fields(engine::FieldVisitor& f) override {
    SceneAudioHub::Fields(f);
    f("wakeupScream", wakeupScream), f("wakeupGrunt", wakeupGrunt);
    f("bodyPartGeneralGrab", bodyPartGeneralGrab), f("bodyPartGeneralRelease", bodyPartGeneralRelease);
    f("eyePopOut", eyePopOut), f("eyeSnapBack", eyeSnapBack), f("noseSnapBack", noseSnapBack);
    f("openTopHead", openTopHead), f("closeTopHead", closeTopHead);
    f("snoring", snoring), f("mouthDraggingLoop", mouthDraggingLoop), f("caveSpriteVoice", caveSpriteVoice);
  }
  Effect wakeupScream, wakeupGrunt, bodyPartGeneralGrab, bodyPartGeneralRelease, eyePopOut, eyeSnapBack,
      noseSnapBack, openTopHead, closeTopHead;
  // The snore goes through PlayLoop, asked for again in every LateTick while the monster sleeps.
  Loop snoring, mouthDraggingLoop, caveSpriteVoice;
};

}  // namespace Creakhall
