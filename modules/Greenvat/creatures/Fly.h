#pragma once
// Sits on perches and sleeps there, circles heads, and is food for one species.
#include "modules/Greenvat/loop/UpdateManager.h"
#include "modules/Greenvat/sound/SceneAudioHub.h"
#include "toolkit/bodies/LivingBody.h"
#include "toolkit/visit/Visit.h"

namespace Greenvat {

class Fly : public UpdateManagedBehaviour, public ILateSetuppable, public ITickable {
 public:
  using Vector3 = engine::Vector3;
  enum class State { None, Idle, Flying, Eaten };
  void Fields(engine::FieldVisitor& f) override;
  void LateSetup() override;
  void Tick() override;
  // On weekdays it rises early.
  static bool SleepsAt(int64_t utcSeconds);

 private:
  void StartIdling();
  void Sit(float seconds);
  void StartFlying();
  void FlyAbout(float seconds);
  void BeEaten();
  void Digest(float seconds);
  Vector3 Orbit(float radius, float seconds);
  void Place(const Vector3& at);

  engine::Ref<Toolkit::LivingBody> body;
  std::vector<engine::Ref<engine::SceneObject>> perches;
  float damp = 0.9f, maxSpeed = 20, orbitSpeed = 10, orbitRadius = 2, mouthOffset = 2;
  SceneAudioHub::Source flyingLoop_;
  State _state = State::None;
  Vector3 _velocity, _followPos, position_;
  bool isHunted_ = false, _isSleeping = false;
  size_t _currentIdlePOI = 0;
  float _closeToTargetTime = 0, _closeToMouthTime = 0, _orbitTime = 0, _orbitWeight = 0, _stateTime = 0,
        _movementFactor = 1, _nextBuzz = 1;
  static inline Toolkit::PerVisit<int> appearCount{0};
};

}  // namespace Greenvat
