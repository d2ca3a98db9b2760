#pragma once
// Eyes and mouths: each plays states of its own, and may move what is drawn of it in the face that it sits
// in, as brows and carved mouths are.
#include <array>

#include "modules/Greenvat/accessories/Accessory.h"
#include "modules/Greenvat/accessories/IdleGaze.h"
#include "modules/Greenvat/figure/FaceAnimations.h"
#include "toolkit/bodies/living/Blinks.h"

namespace Greenvat {

class AnimatedAccessory : public Accessory {
 public:
  virtual void AnimateID(std::string_view state) { animator.Play(state); }  // see FaceAnimations.h
  void SetPersonality(int personality);                                     // how it rests
  virtual void AnimateHappyReaction() = 0;
  bool IsPlaying(std::string_view state) const { return animator.IsPlaying(state); }

 protected:
  AnimatedAccessory(const AccessoryBlueprint& blueprint, engine::SceneObject& place,
                    std::span<const FaceState> states);
  // A look of the face around it, which comes and goes softly.
  struct Look {
    std::string_view name;
    int shape = -1;
    float weight = 0;
  };
  Look LookNamed(std::string_view name) const;
  void Show(Look& look, float wanted, float seconds) const;

  FaceAnimation animator;

 private:
  virtual std::string_view RestOf(int personality) const = 0;
  engine::Ref<engine::SkinnedMeshRenderer> face_;
};

// Looks at things, blinks, and shows how its plant feels.
class EyeAccessory final : public AnimatedAccessory {
 public:
  // Eyes with the same seed blink together.
  EyeAccessory(const AccessoryBlueprint& blueprint, engine::SceneObject& place, uint32_t seed);
  void AnimateHappyReaction() override { AnimateID("EyeReactionHappy"); }
  // Goes on looking for a second when there is nothing to look at any more, then wanders about.
  void UpdateLookAtPosition(bool doLookAt, const engine::Vector3& position, float seconds);
  void Tick(float shut, float seconds);

 private:
  std::string_view RestOf(int personality) const override;
  int blink_, aside_, up_, surprised_;
  std::array<Look, 3> brows_;
  Toolkit::Blinks blinks_;
  IdleGaze idle_;
  engine::Vector3 lastLookAtPosition_;
  float sinceLook_ = 100, weight_ = 0, shut_ = 0, wide_ = 0;
  engine::Vector2 pupil_;
};

// Chews, tastes, and speaks: while the voice moves it, it does nothing else. What makes it another mouth,
// teeth, lips or a moustache, goes along as it opens.
class MouthAccessory final : public AnimatedAccessory {
 public:
  MouthAccessory(const AccessoryBlueprint& blueprint, engine::SceneObject& place);
  void AnimateID(std::string_view state) override;
  void AnimateHappyReaction() override { AnimateID("MouthReactHappy"); }
  void AnimateChewing(bool on);  // crumbs fly as long as it does
  void AnimateVoice(std::string_view state, float seconds);
  void SetSize(float attribute);         // of a bred plant: from -1 to 1
  void Tick(float open, float seconds);  // 1: it gapes, whatever it plays

 private:
  std::string_view RestOf(int personality) const override;
  struct Size {
    Look look;
    engine::Vector2 more;  // against its rest
  };
  engine::Ref<engine::SceneObject> place_;  // also of a mouth that is carved into the face
  std::array<Size, 4> looks_;
  Look bred_;
  float speaks_ = 0;  // for so many seconds
  bool chews_ = false;
};

}  // namespace Greenvat
