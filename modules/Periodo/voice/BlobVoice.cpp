/*
 * Plays the sung name of one element. SetSymbol picks the clip and the pitch, and both ways of
 * saying it go through Play, which stops the last sound first. last_ holds the player in use, so
 * that Stop can reach it.
 */
#include "modules/Periodo/voice/BlobVoice.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/mirelcore/ResourceReferenceLoader.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"

using namespace engine;

namespace Periodo {

void BlobVoice::SetSymbol(const BlobDescription& element) {
  // Has to come before symbolClip_ changes, since Stop knows its own sound by that clip.
  Stop();
  mainPitch_ = element.VoicePitch;
  // Emptied before the search, so an element without a clip stays silent instead of singing the
  // previous name.
  symbolClip_ = {};
  Ref<MirelCore::ResourceReference> name = VornaletApp::ScopedAssetMap::GetResourceReference(
      "Audio/voices/symbolNames/" + element.Symbol + ".tune");
  if (name) symbolClip_ = MirelCore::ResourceReferenceLoader::Load<AudioClip>(name.Get())->Asset<AudioClip>();
}

float BlobVoice::SayName() { return Play(mainPitch_, 1); }
void BlobVoice::SayMiniName() { Play(mainPitch_ * Random::Range(1.5f, 1.8f), 0.4f); }

float BlobVoice::Play(float pitch, float volume) {
  Stop();
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  // With no manager or no clip nothing sounds, and the caller gets 0 seconds to wait.
  if (!audio || !symbolClip_) return 0;
  last_ = audio->Play(symbolClip_);
  if (!last_) return 0;
  last_->Source().SetPitch(pitch);
  last_->SetVolume(volume);
  // A higher pitch plays faster: a clip of 2 seconds at pitch 1.6 takes 1.25.
  return symbolClip_->Length() / pitch;
}

// Its player may sing something else by now.
void BlobVoice::Stop() {
  if (last_ && last_->Source().Clip() == symbolClip_) last_->Stop(true);
  last_ = {};
}

}  // namespace Periodo
