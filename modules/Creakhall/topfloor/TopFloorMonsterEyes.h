#pragma once
// A traveller eats with its eyes: they leave their sockets, dance around the food, and fly home.
#include "engine/animation/Curve.h"
#include "modules/Creakhall/monsters/Monster.h"
#include "modules/Creakhall/sounds/AudioManager.h"

namespace Creakhall {

class TopFloorMonster;
using TravellerPart = MonsterSubComponent<TopFloorMonster>;

class TopFloorMonsterEyes : public TravellerPart {
 public:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using Object = engine::Ref<engine::SceneObject>;
  enum class State { None, PopOut, PopIn };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;
  void StartEating(engine::SceneObject& eatingPivot, engine::SceneObject& eyesPivot);
  void PopEyesOut();
  void StopEating();
  bool AreOut() const { return state_ != State::None; }

 private:
  // One eye. Its own stays in its socket, unseen, while a free copy flies.
  struct TopFloorMonsterEye {
    void Fields(engine::FieldVisitor& f);
    void Show(bool flies) const;
    void PopEyeOut();
    void PopEyeIn();
    void Chase(float seconds);
    void FlyHome(const TopFloorMonsterEyes& eyes, float seconds);
    void MoveTo(const Vector3& place, float seconds);

    Object transform;          // its socket
    Object animatedTransform;  // where it is pulled to while it is out; the meal's clip moves it
    float startingDirection = 0.6f;
    Object proceduralEye;
    Vector3 velocity_, startVelocity_, startPosition_, prevPos_;
    Quaternion startRotation_;
    float eyePopOutAnimationTime_ = -1;
  };
  void FollowFood(float seconds);

  std::vector<TopFloorMonsterEye> eyes;
  Object freeEyeTemplate;
  engine::Curve popInCurve{"0:0 0.3:0.1 0.9:1"}, popInScaleCurve{"0:1 0.8:1.15 1:1"};
  float audioPan = 0;

  AudioManager::Source eatingAudioLoop_;
  float smoothAudioEatingPitch_ = 0.5f, stateAnimationTime_ = 0;
  Object eyesTarget_, eatingTarget_;
  Vector3 eatingTargetPosition_;
  State state_ = State::None;
};

}  // namespace Creakhall
