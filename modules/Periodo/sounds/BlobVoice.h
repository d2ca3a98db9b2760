/*
 * Gives each reaction a call of its own that plays a random sound from the group of that name.
 * What was played last is remembered, so that the next sound, or the end of the voice, can stop
 * it.
 */
#pragma once
// The blob's voice: how it reacts, and its name. It says one thing at a time.
#include "modules/Periodo/sounds/AudioManager.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Periodo {

class BlobVoice : public Toolkit::SingleBehaviour<BlobVoice> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  // The shared source belongs to AudioManager and would play on without the voice.
  void OnDestroy() override { KillLastSoruce(); }

  void SetSymbol(const std::string& symbol, bool noNameSound);
  void Happy() { PlayFrom(happy); }
  void Hit() { PlayFrom(hit); }
  void PickedUp() { PlayFrom(pickedUp); }
  void Anticipation() { PlayFrom(anticipation); }
  void Tickle() { PlayFrom(tickle); }
  Ref<engine::AudioClip> SayName();  // in the next frame
  void SayMiniName(float distanceFromCamera, float size);
  const std::string& GetSymbolPath() const { return symbol_; }

  // SayName divides by it, so it must not be 0.
  float mainPitch = 1;

 private:
  using Group = std::vector<std::string>;
  void PlayFrom(const Group& group);
  void Play(const std::string& sound, float pitch, float volume);
  void KillLastSoruce();
  std::string folder = "voices/name/";
  Group happy, hit, pickedUp, anticipation, tickle;
  // lastSound_ is kept beside lastSource_ to tell whether that source still plays this voice's
  // sound.
  std::string symbol_, lastSound_;
  Ref<engine::AudioSource> lastSource_, symbolSource_;
};

}  // namespace Periodo
