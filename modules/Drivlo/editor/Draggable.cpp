#include "modules/Drivlo/editor/Draggable.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/creatures/LivingObject.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/editor/Shelf.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Drivlo {

static constexpr float kPlopScale = 1.3f;  // when it is picked up
static constexpr float kCarriedHeight = 2.5f;

void QVDraggable::Settle() {
  scale_ = Owner().LocalScale();
  SetHome();
}
void QVDraggable::SetHome() {
  homePosition = lerpPos < 1 ? lerpToPos : Owner().Position();
  homeRotation = Owner().Rotation();
}
QVItemConfig QVDraggable::Stored() const {
  QVItemConfig stored = itemConfig;
  stored.position = homePosition;
  stored.rotation = homeRotation;
  return stored;
}

// --- The way home

void QVDraggable::StartHoming() {
  SetEditing(true);
  startPosition = Owner().Position();
  startRotation = Owner().Rotation();
}
void QVDraggable::FlyHome(float share) {
  Owner().SetPosition(share < 1 ? Slerp(startPosition, homePosition, share) : homePosition);
  Owner().SetRotation(Slerp(startRotation, homeRotation, share));
}

void QVDraggable::SetEditing(bool editing) {
  if (editing_ == editing) return;
  editing_ = editing;
  Ref<QVLivingObject> creature = Get<QVLivingObject>();
  if (creature && editing) creature->doDeactivate(true);
  HoldStill(editing);
  if (creature && !editing) creature->doActivate(true);
}

void QVDraggable::HoldStill(bool still) {
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  if (!body) return;
  if (still) isKinematic_ = body->IsKinematic();
  body->SetIsKinematic(still || isKinematic_);
  if (body->IsKinematic()) return;
  body->SetVelocity({});
  body->SetAngularVelocity({});
  body->WakeUp();
}

// --- Under a finger

void QVDraggable::DragBegin(const Vector3& finger) {
  isDragging = true;
  lerpScale = 0;
  lerpPos = 1;
  dragOffset_ = Owner().Position() - finger;
  dragOffset_.y = kCarriedHeight;
  if (float above = AboveFinger()) {
    dragOffset_.x = 0;
    dragOffset_.z = above;
  }
  QVGameSettings::Play("Sounds/pick", 0.6f);
  DragTo(finger);
}
Bounds QVDraggable::Seen() const {
  Bounds all{Owner().Position(), {}};
  for (const Ref<MeshRenderer>& part : Owner().GetAllBelow<MeshRenderer>())
    all.Encapsulate(part->WorldBounds());
  return all;
}

// A finger would hide small things.
float QVDraggable::AboveFinger() const {
  constexpr float kSmall = 3, kOffset = 3;
  Vector3 size = Seen().Size();
  float half = std::min(size.x, size.z) / 2;
  return half <= kSmall ? half + kOffset : 0;
}

void QVDraggable::DragTo(const Vector3& finger) {
  lerpToPos = QVEditor::Inside({finger.x + dragOffset_.x, kCarriedHeight, finger.z + dragOffset_.z}, 3);
}
void QVDraggable::Turn(float degrees) { Owner().Rotate({0, degrees, 0}, true); }

void QVDraggable::DragEnd() {
  isDragging = false;
  lerpToPos.y = FloorBelow();
  lerpPos = 0;
  restless_ = 1;
  QVGameSettings::Play("Sounds/drop", 0.7f);
}

// The highest thing under its middle that isn't itself.
float QVDraggable::FloorBelow() const {
  RaycastHit3D hits[16];
  int count = Physics3D::Raycast({{lerpToPos.x, 60, lerpToPos.z}, {0, -1, 0}}, 100, hits,
                                 {kDefaultQueryLayers, false});
  for (int i = 0; i < count; ++i)
    if (!hits[i].collider->Owner().IsBelow(Owner())) return std::max(hits[i].point.y, 0.0f);
  return 0;
}

// How far it can fall until any of it stands on something.
float QVDraggable::DropTest() const {
  constexpr float kInside = 0.8f, kAboveItsFoot = 0.3f;
  Vector3 here = Owner().Position(), half = Seen().Size() * (0.5f * kInside);
  float fall = here.y;
  for (Vector2 corner : {Vector2(0, 0), Vector2(1, 1), Vector2(-1, 1), Vector2(1, -1), Vector2(-1, -1)}) {
    RaycastHit3D hits[8];
    Vector3 from = here + Vector3(corner.x * half.x, kAboveItsFoot, corner.y * half.z);
    int count = Physics3D::Raycast({from, {0, -1, 0}}, 100, hits, {kDefaultQueryLayers, false});
    for (int i = 0; i < count; ++i)
      if (!hits[i].collider->Owner().IsBelow(Owner())) {
        fall = std::min(fall, hits[i].distance - kAboveItsFoot);
        break;
      }
  }
  return fall;
}

void QVDraggable::DropDownToFloor() {
  constexpr float kNothing = 0.1f;
  if (!CanMakeRoom() || Owner().Position().y < kNothing) return;
  float fall = DropTest();
  if (fall < kNothing) return;
  lerpToPos = Owner().Position() - Vector3(0, fall, 0);
  lerpPos = 0;
  SetHome();
}

void QVDraggable::OnFrame() {
  float seconds = Time::DeltaTime();
  if (lerpScale < 1) {
    lerpScale = std::min(lerpScale + seconds * 6, 1.0f);
    Owner().SetLocalScale(scale_ * Lerp(kPlopScale, 1, lerpScale));
  }
  if (isDragging) return Owner().SetPosition(Lerp(Owner().Position(), lerpToPos, seconds * 20));
  if (deleteShaking) return Shake();
  if (restless_ > 0) MakeRoom();
  if (lerpPos >= 1) return;
  lerpPos = std::min(lerpPos + seconds * 4, 1.0f);
  Owner().SetPosition(Lerp(Owner().Position(), lerpToPos, lerpPos));
}

// One that stands on the other only touches it.
bool QVDraggable::Overlaps(const QVDraggable& other) const {
  constexpr float kTouching = 0.15f;
  for (const Ref<Collider3D>& mine : Owner().GetAllBelow<Collider3D>())
    for (const Ref<Collider3D>& its : other.Owner().GetAllBelow<Collider3D>()) {
      if (mine->IsTrigger() || its->IsTrigger()) continue;
      Vector3 middle = mine->GetBounds().center, nearest = its->ClosestPoint(middle);
      Vector3 deeper = nearest + (nearest - middle).Normalized() * kTouching;
      if (Distance(mine->ClosestPoint(deeper), deeper) < 0.01f) return true;
    }
  return false;
}

void QVDraggable::MakeRoom() {
  constexpr float kSpeed = 9, kFar = 16;
  if (!CanMakeRoom()) return;
  restless_ -= Time::DeltaTime();
  for (const Ref<QVDraggable>& other : World::FindAll<QVDraggable>()) {
    Vector3 way = Owner().Position() - other->Owner().Position();
    if (other.Get() == this || !other->CanMakeRoom() || way.Length() > kFar || !Overlaps(*other)) continue;
    way.y = 0;
    if (way.Length() < 0.01f) way = {1, 0, 0};
    Vector3 step = way.Normalized() * kSpeed * Time::DeltaTime();
    Owner().SetPosition(QVEditor::Inside(Owner().Position() + step, 3));
    other->Owner().SetPosition(QVEditor::Inside(other->Owner().Position() - step, 3));
    restless_ = other->restless_ = 0.3f;
  }
  if (restless_ > 0) return;
  SetHome();
  QVEditor::activeEditor->Save();
}

// --- Away with it

void QVDraggable::SetDeleteShake(bool shake) {
  if (deleteShaking == shake) return;
  deleteShaking = shake;
  if (shake) SetHome();
  Owner().SetPosition(homePosition);
  Owner().SetRotation(homeRotation);
}
void QVDraggable::Shake() {
  auto phase = static_cast<float>(Time::Now() * 38) + homePosition.x;
  Owner().SetRotation(Quaternion::Euler(0, 0, 3 * std::sin(phase)) * homeRotation);
}

void QVDraggable::DestroyClean(bool showExplosion) {
  if (MyShelfItem) MyShelfItem->RestoreItem();
  if (showExplosion) {
    if (Ref<SceneObject> puff = Toolkit::Visit::Load<SceneObject>("things/Puff.template"))
      DestroyAfter(&*InstantiateAt(&*puff, Owner().Position() + Vector3(0, 2, 0), {}), 2);
    QVGameSettings::Play("Sounds/puff", 0.7f, Random::Range(0.85f, 1.2f));
  }
  Destroy(&Owner());
}

}  // namespace Drivlo
