#pragma once
// Small things that answer a touch: they play a clip, turn, or follow curves. A finger that moves on walks
// on.
#include "engine/animation/Animation.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/touch/STTouchProxy.h"
#include "toolkit/visit/Visit.h"

namespace Creakhall {

class SimpleAnimationInteractible : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  virtual void OnTouchStart(STTouch* /*touch*/) {}  // none when something else set it off
  virtual void OnTouchUpdate(STTouch& touch);
  virtual void OnTouchEnd(STTouch& /*touch*/) { touch_ = nullptr; }
  virtual bool IsInterestedInTouch(const STTouch& touch) const;

 protected:
  engine::Ref<engine::Animation> animationRef;  // none: the first one below
  engine::Ref<engine::Collider3D> touchCollider;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<engine::SceneObject> compoundColliderParent;  // then all below it count
  std::vector<engine::Ref<engine::Collider3D>> touchColliders_;
  STTouchPriorityEnum touchPriority = STTouchPriorityEnum::Prio8;
  float distToSendToNavigation = 0.05f;  // shares of the screen
  bool markTouchAsUsed = true;
  engine::Ref<STTouch> touch_;
};

struct SimpleAnimationClip {
  engine::Ref<engine::AnimationClip> animationClip;
  bool playOnStart = false;
  void Fields(engine::FieldVisitor& f) { f("animationClip", animationClip), f("playOnStart", playOnStart); }
};

// Plays its clip "Touch", and "Idle" when it has nothing else to do.
class SimplePlayInteractible : public SimpleAnimationInteractible {
 public:
  enum class TouchInteractionBehaviour { None, OnTouch, OnRelease };
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void OnTouchStart(STTouch* touch) override;
  void OnTouchEnd(STTouch& touch) override;
  void TryPlayAll(const STTouch* touch);

 private:
  bool PlayTouchAnimation(const STTouch* touch);
  void PlaySound(const STTouch* touch);
  bool MayPlay(bool spammable) const;
  TouchInteractionBehaviour touchBehaviour = TouchInteractionBehaviour::OnTouch;
  // Whether it may begin anew before it is over.
  bool spammableAnimation = false, spammableParticles = false, spammableSound = false;
  SimpleAnimationClip touchAnimation, idleAnimationLoop;
  engine::Ref<engine::ParticleSystem> particles;
  engine::Ref<Toolkit::SAEffect> soundEffect;
  bool playChildren = false, playSoundInSyncWithAnimation = false, alterPitchWithY = false,
       alterWithDepth = false;               // louder when it is nearer
  float originalMinZDepth = -2;              // from here on
  double lastPlayedTouchAnimationTime_ = 0;  // when it is over
};

class SimpleTriggerInteractible : public Toolkit::MasterBehaviour {
 public:
  virtual void Trigger() {}
};

// Plays once in a visit; who comes back finds it as it was left.
class SimpleTriggerInteractibleAnim : public SimpleTriggerInteractible {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("triggerClip", triggerClip), f("triggerIndex", triggerIndex);
  }
  void Setup() override;
  void Trigger() override;

 private:
  bool& HasTriggered() const { return (*hasTriggered_)[static_cast<size_t>(triggerIndex)]; }
  static inline Toolkit::PerVisit<std::array<bool, 2>> hasTriggered_;
  engine::Ref<engine::AnimationClip> triggerClip;
  int triggerIndex = 0;  // 0 or 1
  engine::Ref<engine::Animation> animation_;
};

// Spins, or swings like a lamp.
class SimpleRotateInteractible : public SimpleAnimationInteractible {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch* touch) override;
  void ApplyVelocity(float velocity);
  float GetNormalizedAngularVelocity() const { return angularVelocity_ / maxAngularVelocity; }
  // For others to turn by; only when it doesn't turn something itself.
  const engine::Quaternion& GetCurrentAppliedRotation() const { return appliedRotation_; }

 private:
  void PlayLoop();
  engine::Ref<engine::SceneObject> rotationTransform;  // none: its own object
  engine::Vector2 velocityOnTouch{100, 200};           // degrees a second
  float directionMultiplier = 1, maxAngularVelocity = 1000, dampening = 100, pendulumSpeed = 10;
  bool spammable = false, applyOnTransform = true, hasPendulumMotion = false, playContinousLoop = false;
  engine::Vector3 rotationAxis{0, 0, 1};
  engine::Ref<Toolkit::SALoop> soundEffectLoop;
  engine::Ref<Toolkit::SAEffect> soundEffect;
  std::vector<engine::Ref<SimpleTriggerInteractible>> triggerInteractible;

  engine::Quaternion initLocalRot_, appliedRotation_;
  float angularVelocity_ = 0, currentRotationAngle_ = 0;
  double timeOnTouch_ = 0;
  AudioManager::Source effectSource_, soundEffectSource_;
};

// Moves parts along curves: away from where they are, turns, and grows.
class SimpleTransformation : public SimpleAnimationInteractible {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void OnTouchStart(STTouch*) override { Play(); }
  void Play();
  bool IsAnimating() const;

 private:
  struct CurveTransformer {
    engine::Ref<engine::SceneObject> curveTransform;
    float animationTime = 1, delayedStartTime = 0;
    bool setPosition = false, setRotation = false, setScale = false;
    Toolkit::VectorCurve3D positionCurve, rotationCurve, scaleCurve;  // rotations in turns
    engine::Ref<engine::ParticleSystem> particles;
    engine::Ref<SimpleTransformation> externalTransformer;  // begins at that share of the time
    float playOnNormalizedTime = 0;
    void Fields(engine::FieldVisitor& f);
    void Init();
    void Play();
    void Reset() const;
    void Update();
    void AnimateTransformation(float normalizedTime) const;

    bool isAnimating = false;

   private:
    engine::Vector3 initLocalPosition_, initLocalScale_;
    engine::Quaternion initLocalRotation_;
    float currentAnimationTime_ = 0, delayedStartingT_ = 0;
    bool didCallExternalSequence_ = false, didPlayParticleEffect_ = false;
  };
  bool spammable = false, resetAllOnSpam = false;
  float minSpammDelay = 0, currentPlayTime_ = 0;
  std::vector<CurveTransformer> transformers;
  engine::Ref<engine::ParticleSystem> particles;
  engine::Ref<Toolkit::SAEffect> SAEffect;
  AudioManager::Source currentSASource_;
};

// A lamp that swings with whatever of it was pushed.
class FluorecescentLight : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("rotationTransform", rotationTransform), f("rotationInteractibles", rotationInteractibles);
  }
  void Setup() override { initRotation_ = rotationTransform->LocalRotation(); }
  void Tick() override;

 private:
  engine::Ref<engine::SceneObject> rotationTransform;
  std::vector<engine::Ref<SimpleRotateInteractible>> rotationInteractibles;
  engine::Quaternion initRotation_;
};

// Plays a clip whenever the player walks past.
class SimpleTriggerAnimation : public Toolkit::MasterBehaviour {
 public:
  enum class SimpleAnimationPlayType { None, Play, Crossfade };
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  void Tick() override;

 private:
  engine::Ref<engine::Animation> animationRef;  // none: the first one below
  engine::Ref<engine::AnimationClip> animationClip;
  float splineTriggerTime = -1;  // of the rail; below 0: where it stands
  SimpleAnimationPlayType playType = SimpleAnimationPlayType::Crossfade;
  float crossfadeTime = 0.2f;
  engine::Ref<Toolkit::SAEffect> triggerSoundEffect;
  float previousDelta_ = 0;
};

}  // namespace Creakhall
