#pragma once
// The monster's teeth are a keyboard. A finger may slide over them; a note fades when it leaves its tooth.
// Asleep, the monster has other teeth in its mouth.
#include "engine/animation/Animation.h"
#include "engine/animation/Curve.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Renderer.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouch.h"

namespace Creakhall {

class TeethPlayer : public Toolkit::MasterBehaviour {
 public:
  using Touch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  struct PlayableTooth {
    bool TryPlayNote(Touch& touch);  // true: struck anew
    void TryRemoveTouch(const Touch& touch);
    bool IsTouchingTooth(const Touch& touch) const;

    engine::Ref<engine::SceneObject> toothTransform;
    engine::Ref<engine::Collider3D> toothCollider;
    engine::Ref<engine::AudioSource> audioSource_;
    engine::Ref<Touch> touch_;  // the one that struck it last
    bool hasTouchOnNote_ = false;
    float touchVelocity_ = 0, touchT_ = 0;  // how loud it is; how far it is pressed
    engine::Quaternion initialRotation_;
    Vector3 rotationDirection_;
  };

  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void LateTick() override;
  bool TryPlayNote(Touch& touch);
  void TryRemoveTouchFromTeeth(const Touch& touch);
  bool IsTouchingTooth(const Touch& touch) const;
  void SwitchToPlayableTeeth();
  const std::vector<PlayableTooth>& Teeth() const { return playableTeeth_; }

 private:
  // Teeth of a jaw, from the monster's left.
  struct Row {
    engine::Ref<engine::AudioClip> note;  // of its first tooth
    std::vector<int> semitones;           // above it, a tooth each
    std::vector<std::string> toothNames;
    Vector3 colliderCenter, colliderSize{0.2f, 0.4f, 0.2f};
    void Fields(engine::FieldVisitor& f);
  };
  void AddRow(const Row& row, const Vector3& tiltAxis);
  void PlayNoteUpdate(PlayableTooth& tooth, float seconds) const;

  Row upper, lower;
  std::vector<engine::Ref<engine::Renderer>> mouthRenderers;  // teeth, gums, tongue
  engine::Ref<engine::AudioGroup> mixerGroup;
  engine::Curve panCurve = engine::Curve::Linear(0.35f, -0.35f),
                pressRotationCurve = engine::Curve::Ease(0, 16);
  float pressRotationTime = 0.5f, releaseRotationTime = 0.2f;
  std::vector<PlayableTooth> playableTeeth_;  // the upper ones first
};

class BasementMonsterStartTeeth : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void WakeUp();
  void SwitchTeeth();  // its clip calls this at its end

 private:
  engine::Ref<TeethPlayer> teethPlayer;
};

}  // namespace Creakhall
