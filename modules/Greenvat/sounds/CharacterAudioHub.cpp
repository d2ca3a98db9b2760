/*
 * Plays a clip that the caller has already picked from one of the lists, and tells how long it
 * sounds. Nothing is looked up by name here, and no state of the hub is used, so one static method
 * serves every voice.
 */
#include "modules/Greenvat/sounds/CharacterAudioHub.h"

#include "engine/audio/AudioClip.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace Greenvat {

void CharacterAudioHub::Fields(FieldVisitor& f) {
  f("annoyedGrunt", annoyedGrunt), f("anticipation", anticipation), f("disgusted", disgusted),
      f("dislike", dislike), f("eating", eating);
  f("feelNice", feelNice), f("feelReallyNice", feelReallyNice), f("happyEvolution", happyEvolution),
      f("hurtGrunt", hurtGrunt), f("jumpGrunt", jumpGrunt), f("powerup", powerup);
  f("puke", puke), f("singing", singing), f("surprisedHappy", surprisedHappy),
      f("surprisedScared", surprisedScared), f("tickledLaugh", tickledLaugh), f("yummy", yummy);
}

CharacterAudioHub::Sound CharacterAudioHub::Play(const Clip& clip, float pitch, float volume) {
  const Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  const Ref<MirelAudio::AudioPlayer> player = audio ? audio->Play(clip) : nullptr;
  if (player) {
    player->Source().SetPitch(pitch);
    player->SetVolume(volume);
  }
  // The length is read whether or not there is a player, so the clip must not be null. A clip of 2
  // s at pitch 0.8 gives 2.5 s.
  return {player, clip->Length() / pitch};
}

}  // namespace Greenvat
