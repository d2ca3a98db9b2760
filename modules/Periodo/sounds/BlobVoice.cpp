/*
 * Speaks for the blob in two ways: reactions go through AudioManager's shared sources, the full
 * name through a source of its own. OnCreate must come first, since it makes that source and turns
 * the entries of the groups into full sound names. SetSymbol then chooses what SayName and
 * SayMiniName say.
 */
#include "modules/Periodo/sounds/BlobVoice.h"

#include "engine/core/Random.h"
#include "modules/Periodo/sounds/Music.h"

using namespace engine;

namespace Periodo {

void BlobVoice::Fields(FieldVisitor& f) {
  f("folder", folder), f("happy", happy), f("hit", hit), f("pickedUp", pickedUp);
  f("anticipation", anticipation), f("tickle", tickle), f("mainPitch", mainPitch);
}

void BlobVoice::OnCreate() {
  Owner().SetName("Voice " + OwnerName());
  for (Group* group : {&happy, &hit, &pickedUp, &anticipation, &tickle})
    for (std::string& entry : *group) {
      // Changed in place, so PlayFrom and SetSymbol can use the entries as they are.
      entry = folder + entry;
      AudioManager::PreLoad(entry);
    }
  symbolSource_ = Owner().GetOrAdd<AudioSource>();
  symbolSource_->SetPlayOnStart(false);
}

void BlobVoice::SetSymbol(const std::string& symbol, bool noNameSound) {
  // Without any pickedUp sound the name is used even if noNameSound is set.
  symbol_ = noNameSound && !pickedUp.empty() ? pickedUp.front() : "voices/symbolNames/" + symbol;
  symbolSource_->SetClip(AudioManager::LoadClip(symbol_));
}

void BlobVoice::PlayFrom(const Group& group) {
  if (group.empty()) return;
  // With a mainPitch of 1 the pitch lies between 0.9 and 1.1, so repeats don't sound alike.
  Play(group[static_cast<size_t>(Random::Range(0, static_cast<int>(group.size())))],
       mainPitch + Random::Range(-0.1f, 0.1f), 0.5f);
}

void BlobVoice::Play(const std::string& sound, float pitch, float volume) {
  // Must come before lastSound_ changes, as it needs the old name to know its own sound.
  KillLastSoruce();
  lastSound_ = sound;
  lastSource_ = AudioManager::Play(sound, pitch, volume);
}

// Its channel may play something else by now.
void BlobVoice::KillLastSoruce() {
  if (lastSource_ && AudioManager::IsSourcePlaying(lastSource_, lastSound_)) lastSource_->Stop();
  lastSource_ = {};
  if (symbolSource_) symbolSource_->Stop();
}

Ref<AudioClip> BlobVoice::SayName() {
  symbolSource_->SetPitch(mainPitch);
  CallAfter(0.001f, Action(this, [this] { symbolSource_->Play(); }));
  // A higher pitch plays faster: a clip of 2 seconds at pitch 2 keeps the music down for 1.
  if (symbolSource_->Clip()) MusicLevel::StepBackFor(symbolSource_->Clip()->Length() / mainPitch);
  return symbolSource_->Clip();
}

void BlobVoice::SayMiniName(float distanceFromCamera, float size) {
  // Half volume up to a distance of 31, a quarter at 32, silent from 33 on. Below, a size larger
  // by 1 lowers the pitch by 1.2.
  const float volume = 0.5f * (1 - Clamp01((distanceFromCamera - 31) / 2));
  Play(symbol_, mainPitch + 1.5f + Random::Range(0.0f, 0.4f) - 1.2f * (size - 1.6f), volume);
}

}  // namespace Periodo
