#pragma once
// The two travellers at the table. They look at whatever goes on, are ticklish, and eat with their eyes:
// those fly to the food. On their coats they wear a sign for each puzzle that was ever solved.
#include "engine/animation/Animation.h"
#include "modules/Creakhall/monsters/Monster.h"
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "modules/Creakhall/topfloor/Orbits.h"
#include "modules/Creakhall/topfloor/Plates.h"

namespace Creakhall {

class TopFloorMonster;
using TravellerPart = MonsterSubComponent<TopFloorMonster>;

// Plays a clip for each thing that can happen, and idles in between.
class TopFloorMonsterAnimator : public TravellerPart {
 public:
  void Setup() override;
  void Tick() override;
  void React(const char* clip);  // not during a meal
  void StartEating(TopFloorMonsterEatingOption option);
  void StopEating();
  void SetIdleLow(bool low);
  bool IsEating() const { return isEating_; }
  bool IsIdling() const { return animation_->IsPlaying("Idle") || animation_->IsPlaying("IdleLow"); }

 private:
  engine::Ref<engine::Animation> animation_;
  const char* idle_ = "Idle";
  float idleBreakerTime_ = 40;
  bool isEating_ = false;
};

class TopFloorMonsterHead : public TravellerPart, public HeadTurner {
 public:
  using HeadTurner::Fields;
  void Setup() override;
  void LateTick() override;
  engine::Ref<engine::SceneObject> targetLookAt;

 private:
  engine::Vector3 lookAt_;
  float weight_ = 0;
};

// They leave their sockets, dance around the food, and fly home.
class TopFloorMonsterEyes : public TravellerPart {
 public:
  void Fields(engine::FieldVisitor& f) { f("eyes", eyes), f("popInCurve", popInCurve); }
  void Setup() override;
  void LateTick() override;
  void StartEating(engine::SceneObject& food);
  void StopEating();
  bool AreOut() const { return state_ != State::None; }

 private:
  enum class State { None, PopOut, PopIn };
  struct Eye {
    engine::Ref<engine::SceneObject> socket;  // at home the eye is its child
    engine::Ref<engine::SceneObject> eye;
    engine::Vector3 position, velocity, home;
    engine::Quaternion rotation;
  };
  void Chase(Eye& eye, size_t index, float seconds);
  void FlyHome(Eye& eye, float seconds);
  std::vector<engine::Ref<engine::SceneObject>> eyes;
  engine::Curve popInCurve{"0:0 0.3:0.1 0.9:1"};
  std::vector<Eye> eyes_;
  engine::Ref<engine::SceneObject> food_;
  State state_ = State::None;
  float time_ = 0;
  AudioManager::Source eatingSource_;
};

class TopFloorMonsterPatterns : public TravellerPart {
 public:
  void Fields(engine::FieldVisitor& f) {
    f("patterns", patterns), f("patternAppearCurve", patternAppearCurve);
    f("startAnimatingDelay", startAnimatingDelay);
  }
  void LateSetup() override;
  void Tick() override;
  void ShowPattern(MagicObjectType type);
  bool IsAnimating() const { return shown_ && time_ < patternAppearCurve.Duration(); }

 private:
  struct Pattern {
    MagicObjectType magicObjectType = MagicObjectType::None;
    engine::Ref<engine::SceneObject> sign;
    void Fields(engine::FieldVisitor& f) { f("magicObjectType", magicObjectType), f("sign", sign); }
  };
  std::vector<Pattern> patterns;
  engine::Curve patternAppearCurve{"0:0 0.25:1.6 0.5:0.85 0.75:1.1 1:1 2:1"};
  float startAnimatingDelay = 0.7f, time_ = 0;
  engine::Ref<engine::SceneObject> shown_;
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
  void ShowPattern();
  bool HasFullyStoppedEating() const { return !eyes.AreOut() && !animator.IsEating(); }

  TopFloorMonsterAnimator animator;
  TopFloorMonsterHead head;
  TopFloorMonsterEyes eyes;
  TopFloorMonsterPatterns patterns;
  engine::Ref<engine::Collider3D> monsterCollider;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<TopFloorPlate> plate;
  engine::Ref<engine::SceneObject> orbitTransform;
  float orbitRadius = 1.9f;
  int orbitCounter_ = 3;  // until the next orbiter is worth a look
};

class TopFloorMonsterManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("travellers", travellers); }
  void OpeningSequence() { React("Greeting"); }
  void ReactionObject() { React("Object"); }
  void SetIdleLow(bool low) {
    Each([=](TopFloorMonster& monster) { monster.animator.SetIdleLow(low); });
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
  void SetTargetToLookAt(const engine::Ref<engine::SceneObject>& target) {
    Each([&](TopFloorMonster& monster) { monster.head.targetLookAt = target; });
  }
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
    for (const engine::Ref<TopFloorMonster>& monster : travellers) call(*monster);
  }
  void React(const char* clip) {
    Each([=](TopFloorMonster& monster) { monster.animator.React(clip); });
  }
};

}  // namespace Creakhall
