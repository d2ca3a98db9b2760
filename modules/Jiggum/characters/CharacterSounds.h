#pragma once
// What is heard of a character, and the splashes that go with it: its own voice and feet, and the jellies
// that it touches.
#include <array>

#include "modules/Jiggum/characters/JCharacterController.h"
#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"

namespace Jiggum {

// What the clips of a figure ask for.
enum class FigureSound { OpenMouth, Footstep, HandGrab, ClimbFoot, ClimbHand, ArmFlap, Greeting, Count };

class CharacterSounds : public engine::Object {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEvent(const JCharacterController& character, CharacterEvent event);
  void Tick(const JCharacterController& character);  // while its place is in view
  // It sounds once, as soon as the character is seen.
  void Ask(FigureSound sound) { asked_[static_cast<size_t>(sound)] = true; }
  void PlaySelected();
  bool shouldPlaySelect = false;
  using Effect = engine::Ref<Toolkit::SAEffect>;
  Effect footstepSound, danceFootstepSound, crawlSound, climbingGrabSound, climbObjectFootSound,
      climbObjectHandSound, armFlapSound, greetingSound, openMouthSound, tappedSound, surprisedSound,
      landingSound, punchSound, jumpSound, jumpWaterSound, gruntSound, climbingStartSound,
      climbingEndJumpSound;

 private:
  void Say(const Effect& sound);  // one thing at a time
  void PlayAsked(const JCharacterController& character);
  void PlayFootstep(const JCharacterController& character);
  using Source = JelliesAudioHubGame::Source;
  void PlayBounce(JelliesAudioHubGame::Effect JelliesAudioHubGame::*sound);
  std::array<bool, static_cast<size_t>(FigureSound::Count)> asked_{};
  int voiceEffectPlayId_ = -1, tappedEffectPlayId_ = -1, bounceEffectPlayId_ = -1;
  Source isInWaterSoundSource_, transportSoundSource_;
  // Two on belts keep one sound going.
  static inline Source conveyorLeftSoundSource_, conveyorRightSoundSource_;
};

}  // namespace Jiggum
