#pragma once
// For developers: tries out a clip with what the face does to it, and writes it down as the catalogue has it.
#include "modules/Facelet/doll/AnimControl.h"

namespace Facelet {

class AnimationMaker : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnGui() override;
  void PlayAnim();
  void StopAnim();
  void Save() const;  // adds it to AnimSave.txt, where saves are

 private:
  engine::Ref<AnimControl> anim;
  engine::Ref<engine::AudioClip> sound;
  std::string clip_ = "CharacterIdle6WaveRHand", eyes_ = "0.2 Happy, 1.8 Neutral",
              mouth_ = "0.2 Happy, 1.8 Neutral";
  float soundDelay_ = 0;
  Animations3DClass trial_;
};

}  // namespace Facelet
