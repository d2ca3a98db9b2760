#pragma once
// A customer's voice and the noises that it makes: as loud as it is near, and from where it is. Sounds are
// loaded ahead of the part of the visit that needs them.
#include "modules/Rollmira/customers/CharacterSubComponent.h"
#include "toolkit/sound/SASource.h"

namespace Rollmira {

class CharacterAudioPack final : public engine::Asset {
 public:
  struct Sound {
    std::string name;
    engine::Ref<Toolkit::SAEffect> voice, fx;  // played together
    engine::Ref<Toolkit::SALoop> loop;
    void Fields(engine::FieldVisitor& f) { f("name", name), f("voice", voice), f("fx", fx), f("loop", loop); }
    void Load(bool load) const;
  };
  using Group = std::vector<Sound>;
  void Fields(engine::FieldVisitor& f) override;
  const Sound* Find(std::string_view name) const;  // null when there is none
  static void Load(const Group& group, bool load);

  Group locomotion, idle, entrance, plateServing, tasting, exiting, handImpacts;
};

class CharacterAudio final : public CharacterSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;

  // --- The visit goes on
  void Activte();
  void MovingToServing();
  void SitDownCompleted();
  void StandUp();
  void StandUpCompleted();
  void ExetingComplete();
  void OnCharacterDeactivate();
  void StopAllAudio();

  // The voice ends what it said before, and so does the noise beside it.
  void PlayCharacterEffect(std::string_view name);
  void Say(std::string name) { PlayCharacterEffect(name); }
  void PlayPhoneFX() { PlayPhone("phoneFX"); }
  void PlayPhonePhotoFX() { PlayPhone("phonePhotoFX"); }
  void SetWalkLoop(bool walks) { walkLoop_ = walks; }
  void PlayIdleLoop() { KeepLoop("idleLoop", idleLoopSource_); }
  void PlayChewingLoop() { KeepLoop("chewingLoop", chewingLoopSource_); }
  float GetAudioVolume() const { return currentAudioVolume_; }
  float GetAudioPan() const { return currentAudioPan_; }

 private:
  using Source = engine::Ref<Toolkit::SASource>;
  struct Last {
    Source soundSource;
    engine::Ref<Toolkit::SAEffect> effect;
    int playID = -1;
    bool IsPlaying() const;
    void FadeOut();
    void Follow(float volume, float pan) const;
  };
  void Play(const engine::Ref<Toolkit::SAEffect>& effect, Last& last);
  void PlayPhone(const char* name);
  void KeepLoop(const char* name, Source& source);
  float VolumeAt(const engine::Vector3& listener) const;
  void TickLevel();
  engine::Ref<CharacterAudioPack> audioPack;
  float voicePitch = 1, currentAudioVolume_ = 0, currentAudioPan_ = -1;
  Last lastSound_, lastSFX_;
  Source idleLoopSource_, chewingLoopSource_, walkingLoopSource_;
  bool walkLoop_ = false;
};

}  // namespace Rollmira
