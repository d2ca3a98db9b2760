/*
 * Declares the traveller, its parts and the manager that drives the travellers together. A
 * traveller owns its parts by value: the animator turns calls into controller parameters, while
 * the others handle gaze, touches, cloth, signs and eyes. The manager passes a call on to each
 * traveller in turn, and its two HasFullyStopped queries let a sequence wait for meals and signs.
 * StopEating only begins the end of a meal; it is over when HasFullyStoppedEating says so.
 */
#pragma once
// The two travellers at the table. They look at whatever goes on, are ticklish, and eat with their eyes:
// those fly to the food. On their coats they wear a sign for each puzzle that was ever solved.
#include "engine/animation/Animator.h"
#include "engine/render/Material.h"
#include "modules/Creakhall/monsters/Monster.h"
#include "modules/Creakhall/topfloor/AlphaLook.h"
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "modules/Creakhall/topfloor/Orbits.h"
#include "modules/Creakhall/topfloor/Plates.h"
#include "modules/Creakhall/topfloor/TopFloorMonsterEyes.h"

namespace Creakhall {

// The numbers reach the controller as ReactionPatternOption, as -1, 0 and 1, so their order must
// stay in step with it.
enum class TopFloorMonsterPatternReactionOption { None = -1, BodyReaction, HeadReaction };

enum class TopFloorMonsterOrbitLookDirection { RightFirst, LeftFirst };

// Tells the controller of its figure what happens; that one says how it looks.
class TopFloorMonsterAnimator : public TravellerPart {
 public:
  void Setup() override;
  void Tick() override;
  void OpeningSequence() { Trigger("OpeningSequence"); }
  void ReactionObject() { Trigger("ReactionObject"); }
  bool ReactionPoke();  // false when it has no time for that
  void ReactionPattern(TopFloorMonsterPatternReactionOption option);
  void ReactionOrbit(TopFloorMonsterOrbitLookDirection lookDirection);
  void StartEating(TopFloorMonsterEatingOption option);
  void StopEating();
  void SetIdleLow(bool low) { animator_->SetBool("IdleLow", low); }
  void Reset();
  // The flag covers the time from StartEating until the clip begins, and the tag the time from
  // StopEating until the clip is left.
  bool IsEating() const { return isEating_ || Is("Eating"); }
  // Orbit reactions need this tag, while pokes and idle breakers accept either kind of idling.
  bool IsIdlingHigh() const { return Is("IdlingHigh"); }
  bool IsIdling() const { return IsIdlingHigh() || Is("IdlingLow"); }

 private:
  // In seconds; NextIdleBreak multiplies it by 1 plus a random value, so 0.5 gives 60.
  static constexpr float IDLE_BREAKER_WAIT_TIME = 40;
  static constexpr int NUMB_IDLE_BREAK = 1;
  static float NextIdleBreak();
  // The tags are set in the controller, so a state that lacks the right one makes these queries
  // false.
  bool Is(const char* tag) const { return animator_->Current().IsTag(tag); }
  void Trigger(const char* name);
  void IdleBreaker();
  engine::Ref<engine::Animator> animator_;
  float idleBreakerTime_ = IDLE_BREAKER_WAIT_TIME;
  bool isEating_ = false;
};

class TopFloorMonsterHead : public TravellerPart, public HeadTurner {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  // Set from outside and by the meals, and the latest writer wins. When it is null the gaze rests
  // on its last point.
  engine::Ref<engine::SceneObject> targetLookAt;

 private:
  engine::Curve idleBobbingCurve{"0"};  // degrees, over the time
  // The share of the gap closed per second: at 60 frames a second, 5 closes a twelfth of it each
  // frame.
  float lookAtTargetSpeed = 5;
  // The eased point, which trails the target so that a new one does not make the head jump.
  engine::Vector3 lookAtTarget_;
  // proceduralWeight_ runs from 0, the clip alone, to 1, the full turn and bob; maxAngle_ keeps
  // the configured limit.
  float proceduralWeight_ = 0, maxAngle_ = 0;
};

class TopFloorMonsterTouch : public TravellerPart {
 public:
  void Setup() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
};

// The pattern of its cloth wanders.
class TopFloorMonsterRenderer : public TravellerPart {
 public:
  void Fields(engine::FieldVisitor& f) override { f("mainClothMaterial", mainClothMaterial); }
  void Tick() override;
  void SetClothFloat(std::string_view name, float value) const { mainClothMaterial->SetFloat(name, value); }

 private:
  engine::Ref<engine::Material> mainClothMaterial;
  float time_ = 0;
};

class TopFloorMonsterPatterns : public TravellerPart {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("patterns", patterns), f("patternAppearCurve", patternAppearCurve);
    f("patternBlinkCurve", patternBlinkCurve);
    f("startAnimatingDelay", startAnimatingDelay);
  }
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void ShowPattern(MagicObjectType type);
  // The delay counts as well: with the defaults a new sign takes 1 + 2 = 3 seconds and a blink 1 +
  // 0.8 = 1.8.
  bool IsAnimating() const { return shown_; }

 private:
  // Woven into its cloth, and unseen until it fades in.
  struct Pattern {
    void SetPatternFade(float fade);
    MagicObjectType magicObjectType = MagicObjectType::None;
    engine::Ref<engine::SceneObject> sign;
    // Setup prepares it from the sign and LateSetup makes the first fade, so that order must hold.
    AlphaLook look;
    TopFloorMonsterPatternReactionOption patternReactionOption =
        TopFloorMonsterPatternReactionOption::BodyReaction;
    void Fields(engine::FieldVisitor& f) {
      f("magicObjectType", magicObjectType), f("sign", sign);
      f("patternReactionOption", patternReactionOption);
    }
  };
  std::vector<Pattern> patterns;
  // How much of it is seen, over the seconds.
  engine::Curve patternAppearCurve{"0:0 0.25:0.9 0.45:0.35 0.9:1 2:1"},
      patternBlinkCurve{"0:1 0.2:0.15 0.4:1 0.6:0.15 0.8:1"};
  float startAnimatingDelay = 1, time_ = 0;
  engine::Ref<engine::ParticleSystem> appearPatternParticles_;
  // Points into the patterns vector, which must not grow or shrink while a sign is animated.
  Pattern* shown_ = nullptr;  // that is animated now
  bool blinks_ = false;       // it was there already
};

class TopFloorMonster : public Monster, public ITopFloorOrbitable {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;

  engine::SceneObject& GetOrbitable() override { return Owner(); }
  Vector3 GetOrbitLocation() const override { return orbitTransform->Position(); }
  Vector3 GetOrbitNormal() const override { return orbitTransform->Up(); }
  float GetOrbitRadius() const override { return orbitRadius; }
  void OnOrbitStart(TopFloorOrbitObject& object) override;

  void StartEating(TopFloorMonsterEatingOption eatingOption);
  void StopEating();
  void PopEyesOut() { eyes.PopEyesOut(); }  // the clip of its meal says when
  void ShowPattern();
  void Reset() { animator.Reset(); }
  // With flying eyes this stays false until they are back and the clip has been left.
  bool HasFullyStoppedEating() const { return !animator.IsEating(); }

  TopFloorMonsterHead head;
  TopFloorMonsterEyes eyes;
  TopFloorMonsterTouch touch;
  TopFloorMonsterRenderer monsterRenderer;
  TopFloorMonsterAnimator animator;
  TopFloorMonsterPatterns patterns;
  engine::Ref<engine::Collider3D> monsterCollider;
  engine::Ref<engine::SceneObject> foodTargetAnimatedTransform;  // kept at its food during the meal

 private:
  TopFloorPlateTarget plateTarget = TopFloorPlateTarget::None;
  engine::Ref<TopFloorPlate> plate_;
  engine::Ref<engine::SceneObject> orbitTransform;
  float orbitRadius = 1.9f;
  int orbitCounter_ = 3;  // until the next orbiter is worth a look
  // True from the start of a meal with flying eyes, even before the clip lets them out, until
  // StopEating.
  bool eyesOut_ = false;
};

class TopFloorMonsterManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("travellers", travellers); }
  void OpeningSequence() {
    Each([](TopFloorMonster& monster) { monster.animator.OpeningSequence(); });
  }
  void ReactionObject() {
    Each([](TopFloorMonster& monster) { monster.animator.ReactionObject(); });
  }
  void Reset() {
    Each([](TopFloorMonster& monster) { monster.Reset(); });
  }
  void SetIdleLow(bool low) {
    Each([=](TopFloorMonster& monster) { monster.animator.SetIdleLow(low); });
  }
  void ReactionOrbit(TopFloorMonsterOrbitLookDirection lookDirection) {
    Each([=](TopFloorMonster& monster) { monster.animator.ReactionOrbit(lookDirection); });
  }
  void StartEating(TopFloorMonsterEatingOption option) {
    Each([=](TopFloorMonster& monster) { monster.StartEating(option); });
  }
  void StopEating() {
    Each([](TopFloorMonster& monster) { monster.StopEating(); });
  }
  void ShowPattern() {
    Each([](TopFloorMonster& monster) { monster.ShowPattern(); });
  }
  // Holds until a meal starts or stops, as both set the gaze themselves.
  void SetTargetToLookAt(const engine::Ref<engine::SceneObject>& target) {
    Each([&](TopFloorMonster& monster) { monster.head.targetLookAt = target; });
  }
  // True for an empty list too, so waiting on it cannot hang.
  bool HasFullyStoppedEating() const {
    return std::ranges::all_of(travellers,
                               [](const auto& monster) { return monster->HasFullyStoppedEating(); });
  }
  bool HasFullyStoppedShowingPattern() const {
    return std::ranges::none_of(travellers,
                                [](const auto& monster) { return monster->patterns.IsAnimating(); });
  }
  std::vector<engine::Ref<TopFloorMonster>> travellers;

 private:
  template <class F>
  void Each(const F& call) {
    // Dereferences each entry, so travellers must hold no empty reference.
    for (const engine::Ref<TopFloorMonster>& monster : travellers) call(*monster);
  }
};

}  // namespace Creakhall
