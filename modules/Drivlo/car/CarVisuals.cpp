/*
 * Measures what the wheels and the body go through and keeps it in public fields for readers such
 * as CarSound. OnStep updates each wheel's spin, skid and spring stress, while the contact
 * callbacks keep the strongest impact and drag. OnLateFrame clears stress and impact once the
 * frame has been shown. Drag is emptied by OnStep instead and filled again by lasting contacts, so
 * it stays readable in frames between two steps.
 */
#include "modules/Drivlo/car/CarVisuals.h"

#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/world/Roads.h"

using namespace engine;

namespace Drivlo {

static constexpr float kWheelRadius = 0.75f;

void CarVisuals::Fields(FieldVisitor& f) { f("m_Dust", m_Dust); }

void CarVisuals::OnStart() {
  car_ = Get<CarController>();
  roads_ = World::FindFirst<Roads>();
  // The controller must have at least as many wheels as this array, since at() throws otherwise.
  for (size_t i = 0; i < wheels.size(); ++i) wheels[i].pivot = car_->Wheels.at(i);
}

// --- Wheels

void CarVisuals::OnStep() {
  localDragVelocity = {};
  if (!car_ || Get<Rigidbody3D>()->IsKinematic()) return;
  for (WheelVisualData& wheel : wheels) Update(wheel);
}

// In the air the motor alone turns it. Where it lands, its spring takes the fall.
void CarVisuals::Update(WheelVisualData& wheel) {
  constexpr float kSlides = 3, kMostSliding = 12, kStressOfFall = 2500;
  const Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  const Vector3 place = wheel.pivot->Position(), velocity = body->PointVelocity(place);
  const bool touches = car_->TouchesGround(place);
  // On the ground a speed of 15 means 20 radians a second. In the air full motor input aims for
  // the spin of top speed, which is approached ten times more slowly.
  const float wanted = touches
                           ? car_->Speed() / kWheelRadius
                           : car_->motorInput / CarController::kFullMotor * car_->TopSpeed() / kWheelRadius;
  wheel.angularVelocity += (wanted - wheel.angularVelocity) * Clamp01(Time::DeltaTime() * (touches ? 30 : 3));
  if (!touches) {
    wheel.fallSpeed = std::max(0.0f, -velocity.y);
    wheel.skidValue = 0;
    return;
  }
  // Taking fallSpeed out makes a landing count once: a fall at 4 gives 10000. The maximum keeps it
  // until OnLateFrame, even if more steps follow within the frame.
  wheel.suspensionStress =
      std::max(wheel.suspensionStress, kStressOfFall * std::exchange(wheel.fallSpeed, 0));
  const float sideways = std::abs(Dot(velocity, Owner().Right()));
  // The ground is tested at the foot of the wheel. Soft ground is told apart by the sign, and on
  // hard ground a sideways speed of 7.5 is half the range, so 0.125.
  if (roads_ && roads_->IsSoftAt(place - Vector3(0, kWheelRadius, 0)))
    wheel.skidValue = -std::hypot(velocity.x, velocity.z);
  else
    wheel.skidValue = Clamp01((sideways - kSlides) / (kMostSliding - kSlides)) / 4;
}

void CarVisuals::OnLateFrame() {
  float slides = 0;
  for (WheelVisualData& wheel : wheels) {
    slides += std::max(0.0f, wheel.skidValue);
    wheel.suspensionStress = 0;
  }
  if (m_Dust) m_Dust->emission.rateOverTime = slides * 40;
  localImpactVelocity = {};
}

// --- Body

bool CarVisuals::IsWheel(const Contact3D& contact) const {
  return std::any_of(wheels.begin(), wheels.end(), [&](const WheelVisualData& wheel) {
    return wheel.pivot && &contact.collider->Owner() == wheel.pivot.Get();
  });
}

// Only what meets it head on; its wheels touch the ground all the time.
void CarVisuals::OnContactBegin(const Contact3D& contact) {
  for (int i = 0; i < contact.count; ++i) {
    const ContactPoint3D& at = contact.points[i];
    const Vector3 impact = at.normal * Dot(at.normal, contact.relativeVelocity);
    // A wheel that hits something steeper than about 45 degrees, such as a kerb or a wall, still
    // counts as an impact.
    const bool isGround = IsWheel(contact) && at.normal.y > 0.7f;
    if (isGround || impact.SqrLength() <= localImpactVelocity.SqrLength()) continue;
    localImpactVelocity = Owner().InverseTransformDirection(impact);
    localImpactPosition = Owner().InverseTransformPoint(at.point);
  }
}

// It scrapes along walls, and lies on its roof.
void CarVisuals::OnContactStay(const Contact3D& contact) {
  if (IsWheel(contact)) return;
  for (int i = 0; i < contact.count; ++i) {
    const ContactPoint3D& at = contact.points[i];
    // Without the part along the normal, what remains is the sliding along the surface.
    const Vector3 drag = contact.relativeVelocity - at.normal * Dot(at.normal, contact.relativeVelocity);
    if (drag.SqrLength() <= localDragVelocity.SqrLength()) continue;
    localDragVelocity = Owner().InverseTransformDirection(drag);
    localDragPosition = Owner().InverseTransformPoint(at.point);
    localDragSoftSurface = roads_ && roads_->IsSoftAt(at.point);
  }
}

}  // namespace Drivlo
