#pragma once
// What is heard of a character, and the splashes that go with it: its own voice and feet, and the jellies
// that it touches.
#include "modules/Jiggum/characters/JCharacterController.h"
#include "modules/Jiggum/sound/JelliesAudioHubGame.h"

namespace Jiggum {

class CharacterSounds : public engine::Object {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEvent(const JCharacterController& character, CharacterEvent event);
  void Tick(const JCharacterController& character);  // what goes on as long as it does something

  // --- Told by the figure, as it moves
  void PlayFootstep(const JCharacterController& character);
  void PlaySelected();
  bool shouldPlaySelect = false;
  using Effect = engine::Ref<Toolkit::SAEffect>;
  Effect footstepSound, danceFootstepSound, crawlSound, climbingGrabSound, climbObjectFootSound,
      climbObjectHandSound, armFlapSound, greetingSound, openMouthSound, tappedSound, surprisedSound,
      landingSound, punchSound, jumpSound, jumpWaterSound, gruntSound, climbingStartSound,
      climbingEndJumpSound;
  void Say(const Effect& sound);  // one thing at a time

 private:
  using Source = JelliesAudioHubGame::Source;
  void PlayBounce(JelliesAudioHubGame::Effect JelliesAudioHubGame::*sound);
  int voiceEffectPlayId_ = -1, tappedEffectPlayId_ = -1, bounceEffectPlayId_ = -1;
  Source isInWaterSoundSource_, transportSoundSource_;
  // Two on belts keep one sound going.
  static inline Source conveyorLeftSoundSource_, conveyorRightSoundSource_;
};

}  // namespace Jiggum
