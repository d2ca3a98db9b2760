/*
 * Carries a toy through its life: it is shot out, bounces, can be caught and dragged, and flies
 * back if it is dropped at the box. OnTouch claims a finger and ties the body to it with a mouse
 * joint; OnStep moves the joint's target and cuts it once the finger is gone. introDone_ says who
 * may set the scale, OnFrame or one of the routines. Magnetic toys also exchange a pull with the
 * blob each frame.
 */
#include "modules/Periodo/toys/ToyDrag.h"

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/game/ExtensionMethods.h"
#include "modules/Periodo/toys/ToyBox.h"

using namespace engine;
using namespace Toolkit;

namespace Periodo {

void ToyDrag::Fields(FieldVisitor& f) { f("IsMiniBlob", IsMiniBlob); }

BodyHandle ToyDrag::Body() const {
  Ref<B2DBody> body = Get<B2DBody>();
  // ToyBox sets the speed right after making the toy, perhaps before the body component has
  // started, so it is started here on demand.
  if (body && !body->Started()) body->OnStart();
  return body ? body->body : BodyHandle();
}

void ToyDrag::Register() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &ToyDrag::OnTouch},
                                            IsMiniBlob ? TouchPriority::Blob : TouchPriority::Toys);
}

void ToyDrag::OnStart() {
  // A mouse joint needs two bodies; this one is the fixed end and lives as long as the toy.
  tempBody_ = B2D::CreateBody(B2DModule::Periodo().Instance->World(), BodyDef());
  orgScale_ = Owner().LocalScale().x;
  // Small blobs skip the protection and the bounce, and can be caught at once.
  introDone_ = IsMiniBlob;
  if (IsMiniBlob) return Register();
  StartRoutine(SpawnProtection());
  StartRoutine(IntroBounce());
}
void ToyDrag::OnDestroy() { B2D::DestroyBody(tempBody_); }

// What was just shot out flies past the blob, and can't be caught yet.
Routine ToyDrag::SpawnProtection() {
  for (const Ref<B2DShape>& shape : Owner().GetAll<B2DShape>())
    shape->SetFilterData(BodyLayer::FlyingToy, BodyLayer::Room | BodyLayer::ToyShield, 0);
  // For 15 steps the toy meets only the room and the shield. Then it takes on its normal layer,
  // and one step later it listens for touches.
  for (int i = 0; i < 15; ++i) co_await NextStep();
  for (const Ref<B2DShape>& shape : Owner().GetAll<B2DShape>())
    shape->SetFilterData(BodyLayer::Toy, ~(BodyLayer::FlyingToy | BodyLayer::ToyShield), 0);
  co_await NextStep();
  Register();
}

Routine ToyDrag::IntroBounce() {
  static constexpr float kSeconds = 0.8f;
  for (float t = 0; t < kSeconds;) {
    t += Time::DeltaTime();
    // A swing that dies out over 0.8 seconds. It shrinks first: at t = 0.1 the factor is 1 - 0.35
    // * 0.97 * 0.875, about 0.7.
    Owner().SetLocalScale(orgScale_ * (1 + 0.35f * std::sin(-18 * t) * std::max(0.0f, 1 - t / kSeconds)));
    co_await NextFrame();
  }
  Owner().SetLocalScale(orgScale_);
  introDone_ = true;
}

void ToyDrag::OnFrame() {
  if (IsMiniBlob || !introDone_) return;
  // A tenth of the way each frame: held over the box, the toy goes from 1 to 0.975, then 0.9525,
  // towards 0.75.
  scale_ += ((DestoyOnDrop && Draging ? 0.75f : 1) - scale_) * 0.1f;
  Owner().SetLocalScale(scale_ * orgScale_);
}

void ToyDrag::OnTouch(const TouchList& touches) {
  // While a finger holds the toy, others are ignored. Clearing touch_ here keeps OnStep from
  // announcing the same end twice; the joint itself is cut in OnStep.
  if (touch_) {
    if (!touch_->Ended()) return;
    touch_ = {};
    OnToyStopDrag();
    return;
  }
  Ref<Renderer> renderer = GetRequiredComponentInChildren<Renderer>(*this);
  if (!renderer) return;
  Bounds area = renderer->WorldBounds();
  // Widens the area by 0.75 on every side for small toys and thick fingers. Depth doesn't count,
  // as the point tested below borrows the area's own z.
  area.extents += {0.75f, 0.75f, 0};
  for (STTouch* touch : touches) {
    const Vector3 at = touch->ScreenPositionAtDepthOnPlane(0);
    if (touch->State != STTouchState::Press || touch->Used || !area.Contains({at.x, at.y, area.center.z}))
      continue;
    touch_ = touch;
    touch->Used = Draging = true;
    StartDrag(at.XY());
    OnToyDrag();
    return;
  }
}

void ToyDrag::StartDrag(Vector2 at) {
  const BodyHandle body = Body();
  B2D::SetAwake(body, true);
  MouseJointDef def(tempBody_, body);
  def.target = at;
  // Scales with the mass, so that heavy toys follow the finger too: a mass of 2 gives a force of
  // up to 200.
  def.maxForce = def.frequencyHz = def.dampingRatio = 100 * B2D::GetMass(body);
  mouseJoint_ = B2D::CreateMouseJoint(def);
}

void ToyDrag::OnStep() {
  if (touch_ && touch_->Ended()) {
    touch_ = {};
    OnToyStopDrag();
  }
  if (!touch_) {
    Draging = false;
    // Runs in every step without a finger, but StopDrag returns at once when there is no joint.
    return StopDrag();
  }
  touch_->Used = true;
  const Vector2 at = touch_->ScreenPositionAtDepthOnPlane(0).XY();
  Ref<BlobController> blob = BlobController::Instance();
  // With a blob in the scene the target is what its Inside makes of the finger's position, not the
  // position itself.
  if (mouseJoint_) B2D::MouseJointSetTarget(mouseJoint_, blob ? blob->Inside(at) : at);
}

void ToyDrag::StopDrag() {
  if (!mouseJoint_) return;
  B2D::DestroyJoint(mouseJoint_);
  mouseJoint_ = {};
  if (IsMiniBlob || !DestoyOnDrop || !Box) return;
  // Keeps OnFrame from setting the scale during the flight home; without its delegate the toy
  // can't be caught on the way.
  introDone_ = false;
  RoradeVoriz::Instance()->RemoveTouchDelegate({this, &ToyDrag::OnTouch});
  StartRoutine(OutroSeq(Box->Opening->Position()));
}

Routine ToyDrag::OutroSeq(Vector3 target) {
  static constexpr float kSeconds = 0.2f;
  Ref<B2DBody> body = Get<B2DBody>();
  // The body is taken down in stages with a step between them: first it is switched off, then the
  // blob lets go of it, which still needs its handle, and only then are shapes and body destroyed.
  // After that nothing but this routine moves the toy.
  body->SetBodyActive(false);
  co_await NextStep();
  if (Ref<BlobController> blob = BlobController::Instance()) blob->RemoveStickConnectedTo(body->body);
  co_await NextStep();
  for (const Ref<B2DShape>& shape : Owner().GetAll<B2DShape>()) Destroy(shape);
  Destroy(body);
  co_await NextStep();
  const Vector3 from = Owner().Position();
  const float size = Owner().LocalScale().x;
  for (float t = 0; t < kSeconds;) {
    t += Time::DeltaTime();
    const float share = EaseIn(Easing::kQuadratic, Clamp01(t / kSeconds));
    Owner().SetPosition(Lerp(from, {target.x, target.y, 0}, share));
    Owner().SetLocalScale(Lerp(size, 0.2f * orgScale_, share));
    co_await NextFrame();
  }
  // Must come before Destroy, since the box reads the toy's Template and looks it up by address.
  // The box is tested again because it may have gone during the waits.
  if (Box) Box->RemoveToy(*this);
  Destroy(&Owner());
}

// Half of what is seen of it, from side to side.
float ToyMagnetic::Radius() {
  // Zero means not measured yet; later calls return the first result. The smaller extent is used,
  // so a long toy may come closer.
  if (radius_ == 0) {
    Bounds all{Owner().Position(), {}};
    for (const Ref<Renderer>& part : Owner().GetAllBelow<Renderer>()) all.Encapsulate(part->WorldBounds());
    radius_ = std::min(all.extents.x, all.extents.y);
  }
  return radius_;
}

void ToyMagnetic::OnFrame() {
  static constexpr float kReach = 8, kPull = 2.5f;
  Ref<BlobController> blob = BlobController::Instance();
  Ref<ToyDrag> toy = Get<ToyDrag>();
  // The body component is gone once the toy flies back to the box.
  if (!blob || !Get<B2DBody>()) return;
  if (!blob->MainDescription->Magnetic && (blob->StatusData().Voltage <= 0 || blob->IsGas())) return;
  const BodyHandle body = toy->Body();
  const float mass = B2D::GetMass(body), blobMass = blob->GetMass(),
              total = std::max(0.001f, mass + blobMass);
  // Points from the blob to the toy: subtracted it draws the toy in, added it draws the blob
  // towards the toy.
  const Vector2 away = (Owner().Position() - blob->Position()).XY();
  // Once they touch they rest: a soft skin would give way to a pull that goes on.
  if (away.Length() >= kReach || away.Length() <= blob->ShadowWidth / 2 + Radius()) return;
  const Vector2 force = away.Normalized() * kPull;
  B2D::SetAwake(body, true);
  // Each side gets the other's share of the mass. With a toy of 1 and a blob of 3, the toy's speed
  // changes by 2.5 * 3/4 = 1.875 and the blob gets a force of 0.625, so the lighter one moves
  // more.
  B2D::SetLinearVelocity(body, B2D::GetLinearVelocity(body) - force * (blobMass / total));
  blob->AddForce(force * (mass / total));
}

}  // namespace Periodo
