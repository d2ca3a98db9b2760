#pragma once
// What an animal does: it stands, looks around, wanders near its home, sleeps at its time, moves to a new
// home, and leaves when there is none. Kinds of animals add to that.
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "modules/Wildmere/animals/Movement.h"
#include "modules/Wildmere/light/LightController.h"

namespace Wildmere {

enum class AnimationState { NONE, IDLE, LOOK, WALK, RUN, EAT, SLEEP, EMIGRATE, DIE };

class AnimalBehaviour : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

  AnimationState State() const { return state_; }
  void SwitchState(AnimationState state);
  void EmigrateTo(engine::Vector2 at, float radius);
  virtual void OnFleeFrom(const Vector3& position, float radius);
  virtual void OnCollision(AnimalGameObject& other);
  virtual bool IgnoreNeighbours() const {
    return state_ == AnimationState::DIE || state_ == AnimationState::EMIGRATE ||
           state_ == AnimationState::SLEEP;
  }
  bool IsSleeping() const { return state_ == AnimationState::SLEEP && sleeping_ != Sleeping::Goes; }
  void SwitchAnimationComponent(bool toSimple);

  std::vector<AnimalCategory> FleeFromAnimalCategories, ChaseAnimalCategories, FlockAnimalCategories;

 protected:
  virtual void Begin();  // the state that it has just switched to
  virtual void Run();    // each frame
  virtual void End() {}
  virtual void ShowMotion();
  virtual Vector3 GetPositionInRange(float range);     // somewhere to go
  virtual bool GetPointOfInterest(Vector3& at) const;  // what it looks at; false: nothing
  bool IsSleepingTime() const;
  bool TakesStuck() { return std::exchange(isStuck_, false); }

  // Once, over everything else.
  void PlayAnimation(const std::string& clip, float fade = 0.2f);
  bool IsPlaying() const;
  float PlayedSeconds() const;
  void StopAnimation();
  // What it does all the time, each as much as it should.
  void SetAnimationBlend(const std::string& clip, float weight, float speed = 1);

  Movement& Mover() const { return *movement_; }
  AnimalGameObject& Animal() const { return *animal_; }

 private:
  enum class Sleeping { Goes, FallsAsleep, Sleeps };
  void WatchHome();
  void BeginSleep();
  void Sleep();
  void Leave();
  void TurnHead();
  engine::Ref<engine::Animation> m_Animation, m_SimpleAnimation;
  std::vector<std::string> m_LookAnimations{"Look"};
  std::vector<DayTime> m_SleepTimes;
  float m_MaxTimeOutHome = 12, m_MaxOutHomeDistance = 2, m_OutsideHomeProbability = 0.3f;

  engine::Ref<Movement> movement_;
  engine::Ref<AnimalGameObject> animal_;
  engine::Ref<engine::Animation> active_;
  std::string playing_;
  engine::Ref<engine::SceneObject> head_;
  engine::Vector2 headTurn_;  // to the side and down, degrees
  AnimationState state_ = AnimationState::NONE;
  Sleeping sleeping_ = Sleeping::Goes;
  Vector3 goal_;  // a new home, the edge of the map, or a place to sleep
  float goalRadius_ = 0, timeInState_ = 0, idleTime_ = 3, timeOutsideHome_ = 0, awayFromHome_ = 0;
  float moved_ = 0, moveTimer_ = 0, sleepOffset_ = 0, wakeTimer_ = 0;
  bool isStuck_ = false;
};

}  // namespace Wildmere
