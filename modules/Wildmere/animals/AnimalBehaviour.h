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

// Something to look at, from so far away.
struct Interest {
  engine::Vector3 at;
  float reach = 0;  // 0: there is nothing
};

class AnimalBehaviour : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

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
  bool IsBusy() const { return IsPlaying() || IsSleeping(); }  // with something that its head takes part in
  void SwitchAnimationComponent(bool toSimple);
  virtual Interest GetPointOfInterest() const;
  // Its clip says when.
  void OnBreathIn();
  void OnBreathOut();
  float WalkBlend() const { return walkBlend_; }
  float RunBlend() const { return runBlend_; }

  std::vector<AnimalCategory> FleeFromAnimalCategories, ChaseAnimalCategories, FlockAnimalCategories;

 protected:
  virtual void Begin();  // the state that it has just switched to
  virtual void Run();    // each frame
  virtual void End() {}
  virtual void ShowMotion();
  virtual Vector3 GetPositionInRange(float range);  // somewhere to go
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
  engine::Ref<engine::Animation> m_Animation, m_SimpleAnimation;
  std::vector<std::string> m_LookAnimations{"Look"};
  std::vector<DayTime> m_SleepTimes;
  float m_MaxTimeOutHome = 12, m_MaxOutHomeDistance = 2, m_OutsideHomeProbability = 0.3f;

  engine::Ref<Movement> movement_;
  engine::Ref<AnimalGameObject> animal_;
  engine::Ref<engine::Animation> active_;
  std::string playing_;
  float walkBlend_ = 0, runBlend_ = 0;
  AnimationState state_ = AnimationState::NONE;
  Sleeping sleeping_ = Sleeping::Goes;
  Vector3 goal_;  // a new home, the edge of the map, or a place to sleep
  float goalRadius_ = 0, timeInState_ = 0, idleTime_ = 3, timeOutsideHome_ = 0, awayFromHome_ = 0;
  float moved_ = 0, moveTimer_ = 0, sleepOffset_ = 0, wakeTimer_ = 0;
  bool isStuck_ = false, snores_ = false;
};

}  // namespace Wildmere
