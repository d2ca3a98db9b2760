#pragma once
// Decides what the doll does: it greets, idles, holds a pose while a part is worked on, reacts, and says
// goodbye.
#include <string>
#include <vector>

#include "modules/Facelet/doll/AnimControl.h"
#include "modules/Facelet/game/Game.h"

namespace Facelet {

class CharacterAnimation : public engine::Component {
 public:
  using Entry = Animation3D::Entry;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  // Out of the box and into it, each once before any comes again. They give the clip's name.
  std::string PlayIntroAnimation();
  std::string PlayOutroAnimation();
  void PlayReaction(const std::string& bodyPart);
  void PlayCharacterPose();
  void StopCharacterPose(GameState prevGameState);
  void PlayFaceReaction(std::string_view kind);         // "Eye", "Eyebrow" or "Mouth" was put on its face
  void FreezeAnimationInPose(const std::string& part);  // while a finger works on it
  void ResumeAnimation();                               // nothing when no finger held it still
  void PlayStartRotation();
  void PlayRotationReaction();
  void ResetRotation() { resetRotation_ = true; }
  void HideCharacter() { Show(false); }
  void ShowCharacter() { Show(true); }

  bool isZooming = false, isFrozen = false;
  bool isTutorial = true;  // until a part was looked at it points at what can be touched
  bool isRotating = false;

 private:
  void Show(bool shown);
  void ResetIdleTimer();
  void FaceTheCamera();
  Entry Draw(const std::string& set) const;  // none when there is no such set
  std::string IdleSet() const;
  std::string PlayFromBag(std::vector<Entry>& bag, const std::string& set);
  void PlayVoice(const std::string& mouthAnim);
  engine::Ref<AnimControl> animControl_;
  std::vector<engine::Ref<engine::AudioClip>> happyClips, surprisedClips, pleasedClips;
  std::vector<Entry> randomBoxCharInAnimations_, randomBoxCharOutAnimations_;
  bool isPreview = false;  // in the menu: nobody works on it, and something else lets it act, too
  float timeSinceLastIdle_ = 0;
  int timeUntilNextIdle_ = 5;
  bool playingIdleAnim_ = false, playingReaction_ = false, resetRotation_ = false, holdsPose_ = false;
};

}  // namespace Facelet
