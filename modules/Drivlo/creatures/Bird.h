#pragma once
// Sits and tweets until the car or a dog comes near. Then it flies away from them, circles inside the world's
// edges, and lands when it has been left alone for a while.
#include "modules/Drivlo/creatures/LivingObject.h"

namespace Drivlo {

class QVBird final : public QVLivingObject {
 public:
  enum class BirdState { Idle, Fleeing, Landing };
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void doDeactivate(bool editMode) override;
  bool IsActive() const override { return MyState != BirdState::Idle; }

 private:
  void Think() override;
  bool Walks() const override { return false; }  // it is carried by its wings alone
  bool FindThreat();
  void Fly(float seconds);
  void Flap(float seconds);

  engine::Ref<engine::SceneObject> m_LeftWing, m_RightWing;
  engine::Vector3 threat_, flight_;
  BirdState MyState = BirdState::Idle;
  float ignoreDistance = 20, ignoreDistanceOthers = 10, ignoreCountdownTime = 3, flightSpeed = 15,
        flightHeight = 10;
  float flap_ = 0;
  double ignoreTimer = 0;
};

}  // namespace Drivlo
