/*
 * Decides whether a plant in the tank walks or swims, and keeps it together with a physics body in
 * the water simulator. While swims_ is set, the body leads and the plant takes its position as
 * target; otherwise the body is carried to the plant at each physics step. UpdateShouldStartFlying
 * sets swims_. The body is fetched in the first Tick, and the methods that may run earlier return
 * without it.
 */
#include "modules/Greenvat/stations/watertank/WaterTankLocomotion.h"

#include "engine/core/Time.h"
#include "modules/Greenvat/stations/watertank/WaterTankController.h"

using namespace engine;

namespace Greenvat {

void WaterTankLocomotion::Setup() {
  LabLocomotion::Setup();
  waterTank_ = &WaterTankController::Station().Tank();
}

float WaterTankLocomotion::LegLength() const { return 0.25f * plant->Height(); }

// The heavier it is, the deeper it lies in the water.
void WaterTankLocomotion::ConfigureObject() {
  fakeObject_ = &waterTank_->Simulator().GetObject();
  const Vector3 half = plant->Extents();
  const float height = 2 * half.y;
  fakeObject_->collider->SetSize({1.8f * half.x, height, 1.8f * half.z});
  fakeObject_->collider->SetCenter({0, half.y, 0});
  const std::string& name = plant->Species().FigureName();
  // With a box as high as the plant the usual share is 0.25, the part that is legs.
  fakeObject_->floatingPointPercentage = name.starts_with("Algae")  ? 0.8f
                                         : name.starts_with("Moss") ? 0
                                                                    : Clamp01(LegLength() / height);
  fakeObject_->clampRotation = true;
  Rigidbody3D& body = *fakeObject_->rigidbody;
  body.SetMass(plant->Species().weight);
  body.SetAngularDrag(0.1f + 0.4f * Clamp01(plant->NormalizedWeight()));
  body.SetCenterOfMass({0, -0.5f * height, 0});
  body.Owner().SetPosition(plant->Movement().position);
}

bool WaterTankLocomotion::IsSwimming() const {
  // A plant of height 2 has legs of 0.5, so it swims once the surface is more than 0.6 above its
  // floor.
  return waterTank_->waterLevelPosition.y > plant->Movement().floorInfo.point.y + LegLength() + 0.1f;
}

void WaterTankLocomotion::Tick() {
  if (!fakeObject_) ConfigureObject();
  plant->Movement().waterLevel = waterTank_->waterLevelPosition.y;
  if (swims_) SetTarget(fakeObject_->rigidbody->Position(), {}, true);
  LabLocomotion::Tick();
}

// Who walks or hangs from a finger takes the swimming body along.
void WaterTankLocomotion::FixedTick() {
  if (!fakeObject_) return;
  // This comes before the check for swimming, so a swimming body is kept from turning as well.
  fakeObject_->rigidbody->MoveRotation({});
  if (swims_) return;
  fakeObject_->rigidbody->MovePosition(plant->Movement().position);
  fakeObject_->rigidbody->SetVelocity(plant->Movement().velocity);
}

// The body starts where the plant is, with 0.3 of its speed, so a fall at 10 goes on at 3.
void WaterTankLocomotion::OnSwimStart() {
  fakeObject_->rigidbody->Owner().SetPosition(plant->Movement().position);
  fakeObject_->rigidbody->SetVelocity(plant->Movement().velocity * 0.3f);
}

void WaterTankLocomotion::UpdateShouldStartFlying(FlyingState& flyingState) {
  if (!fakeObject_) return;
  CharacterMovement& movement = plant->Movement();
  const bool swims = !panState && IsSwimming();
  if (swims) {
    // swims_ still holds the previous answer here, which makes this run once per swim; it must not
    // be updated earlier.
    if (!swims_) OnSwimStart();
    flyingState.shouldStart = movement.state != CharacterMovement::State::Flying;
  } else {
    LabLocomotion::UpdateShouldStartFlying(flyingState);
  }
  flyingState.simmulatingSwimming = swims_ = swims;
  const bool isInWater = fakeObject_->hasAppliedWaterForce && fakeObject_->bellowWater;
  // At 10 per second a full change takes 0.1 seconds.
  flyingState.underWater = MoveTowards(flyingState.underWater, isInWater ? 1 : 0, 10 * Time::DeltaTime());
  const float surface = waterTank_->waterLevelPosition.y, legs = movement.position.y + LegLength() + 0.1f,
              density = plant->Species().weight;
  // For a held plant of weight 1, a surface level with legs gives 0.5 / 0.8, about 0.63, and one
  // 0.3 higher gives 1. More weight widens the range.
  plant->surfaceWeightModifier =
      panState ? Clamp01((surface - legs + 0.5f) / (0.8f + 0.9f * (density - 1) / 5)) : 0;
  if (!isInWater || movement.state != CharacterMovement::State::Flying) return;
  WaterTankController::Particles().swimmingSplashParticles.Emit(
      {movement.position.x, std::min(surface, legs), movement.position.z}, {}, movement.NormalizedSpeed());
}

}  // namespace Greenvat
