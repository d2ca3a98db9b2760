/*
 * Moves, scales and feeds the material of a blob's picture, apart from its physics body. Events
 * such as hits, suction and shape changes merely set targets and restart clocks; the frame methods
 * then ease toward those targets. KitchenMonsterBody works in LateTick on the pivot, the
 * renderer's parent, while KitchenMonsterRenderer works in Tick on the scale of the renderer's own
 * object, so the two scales multiply. The floor direction comes in through KitchenMonsterRenderer
 * and also tells both whether the blob is on a wall.
 */
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterBody.h"

#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

// Keeps the direction and caps the length: a way of length 3 with most 0.3 is scaled by 0.1. A
// zero way passes through undivided, since its length isn't above the cap.
static Vector3 Shortened(const Vector3& way, float most) {
  const float length = way.Length();
  return length > most ? way * (most / length) : way;
}

static Vector4 With(const Vector3& v, float w) { return {v.x, v.y, v.z, w}; }

void KitchenMonsterBody::Fields(FieldVisitor& f) {
  f("targetRenderer", targetRenderer), f("highlightRenderer", highlightRenderer);
  f("forceCurve", forceCurve), f("suctionCurve", suctionCurve), f("suctionSizeCurve", suctionSizeCurve);
  f("_springFactor", _springFactor), f("_damp", _damp);
}

// The pivot's place and scale at this moment become the rest that later offsets are added to, so
// it has to run before anything moves the pivot.
void KitchenMonsterBody::Setup() {
  originalLocalPos_ = Pivot().LocalPosition();
  originalLocalScale_ = Pivot().LocalScale();
  pos_ = prevPos_ = trans->Position();
  OnShapeChange();
}

// The material learns of the shape here alone, so this has to be called again whenever nodeShape
// changes.
void KitchenMonsterBody::OnShapeChange() {
  targetRenderer->OwnMaterial().SetFloat("_Heavy", monster->nodeShape == NodeShapeEnum::Heavy ? 1 : 0);
}

// --- What acts on it

void KitchenMonsterBody::ApplyForce(const Vector3& force) {
  forceTarget_ = force;
  // A factor of 0 means that no wobble is showing, so the new direction can be taken at once. In
  // the middle of a wobble a jump would be seen, and Squash turns force_ over gradually instead.
  if (forceFactor_ == 0) force_ = force;
  forceAnimationTime_ = 0;
}

void KitchenMonsterBody::OnSuctionUpdate(const SuctionInfo& info) {
  // Aims 2.5 units behind the reported position, against the suction's direction, so the pull
  // still has a way to point when the blob is close to that position.
  suctionOrigin_ = info.position - info.direction * 2.5f;
  isSuctioning_ = true;
  suctionTime_ = info.suctionTime;
}

void KitchenMonsterBody::OnSuctionEnd(const SuctionInfo&) {
  // suctionLerp_ is left alone, and Stretch lets it run back to 0, so the body doesn't snap out of
  // its drawn shape.
  isSuctioning_ = false;
  suctionTime_ = 0;
}

void KitchenMonsterBody::Reset(bool atBigMonster) {
  // Both places move along with the blob. With the old prevPos_, ShowSpeed would take the jump for
  // a huge speed within one frame.
  pos_ = prevPos_ = trans->Position();
  velocity_ = springVelocity_ = force_ = forceTarget_ = {};
  // Far past the last key of the default forceCurve at 0.3, where the force has died away.
  forceAnimationTime_ = 10;
  suctionLerp_ = 0;
  floorDirectionTarget_ = {0, -0.1f, 0};
  atBigMonster_ = atBigMonster;
  // In there it glows, and is seen only through the window.
  static constexpr float kNoTest = 0, kEqual = 3;
  targetRenderer->OwnMaterial().SetFloat("_Inside", atBigMonster ? 1 : 0);
  targetRenderer->OwnMaterial().SetFloat("_StencilOp", atBigMonster ? kEqual : kNoTest);
}

// --- Every frame

void KitchenMonsterBody::LateTick() {
  const float seconds = Time::DeltaTime();
  // ShowSpeed divides by this time, so a paused frame has to end here.
  if (seconds <= 0) return;
  SceneObject& pivot = Pivot();
  const Vector3 rest = pivot.Parent()->TransformPoint(originalLocalPos_);
  // 1 at rest, falling to 0 once the squared speed reaches 10. At speed 2 it is 1 - 4 / 10 = 0.6.
  // It fades out the lean on the floor while the blob flies.
  const float slowness = 1 - std::min(monster->Body().Velocity().SqrLength() / 10, 1.0f);
  Follow(rest, slowness);
  Vector3 soft = pos_ + Squash();
  // Three quarters of the offset in depth are taken back, so the wobble stays mostly in the plane
  // of play.
  soft.z = Lerp(soft.z, rest.z, 0.75f);
  // Heavy ones don't wobble, but soft is still worked out for them, as the material's values below
  // need it.
  pivot.SetPosition(monster->nodeShape == NodeShapeEnum::Heavy ? rest : soft);
  floorDirection_ = Lerp(floorDirection_, floorDirectionTarget_, Clamp01(seconds * 30));
  floorDirection_.z = 0;
  squishFactor_ = Lerp(squishFactor_, floorDirection_.Length() > 0 ? 1 : 0, Clamp01(seconds * 10));
  Stretch(soft, pivot.InverseTransformVector(floorDirection_ * (0.05f * slowness)));
  ShowSpeed(soft);
  if (highlightRenderer) ShowHighlight();
  ChangeSize();
}

// A damped spring that never trails far behind.
void KitchenMonsterBody::Follow(const Vector3& rest, float slowness) {
  // The spring's step is capped at a thirtieth of a second; a long frame with so stiff a spring
  // would throw it far past its target.
  const float seconds = Time::DeltaTime(), step = std::min(seconds, 1 / 30.0f);
  const Vector3 target = rest - floorDirection_ * (slowness * 0.25f);
  pos_ = Lerp(pos_, target, Clamp01(seconds * 10)) + springVelocity_ * step;
  const Vector3 way = target - pos_;
  // The farther off, the stiffer: with _springFactor 1500 and a way of 0.3, a fifth of 1.5, it is
  // about 301, and next to the target just 1.
  const float stiffness = Lerp(1, _springFactor, std::min(way.Length() / 1.5f, 1.0f));
  springVelocity_ =
      Shortened(springVelocity_ * (1 - Clamp01(_damp * seconds)) + way * (stiffness * step), 30);
  // Measured from the target, so pos_ ends at most 0.3 away from it. The way is the one from
  // before the new spring velocity, which thus shows in the next frame.
  pos_ = target - Shortened(way, 0.3f);
}

Vector3 KitchenMonsterBody::Squash() {
  force_ = Lerp(force_, forceTarget_, Clamp01(Time::DeltaTime() * 20));
  // Read before the clock moves on, so the first frame after ApplyForce gets the curve's value at
  // 0, the full force. The factor is kept because ApplyForce asks whether a wobble is still going.
  forceFactor_ = forceCurve(forceAnimationTime_);
  forceAnimationTime_ += Time::DeltaTime();
  return force_ * forceFactor_;
}

// Toward the nozzle that has it.
void KitchenMonsterBody::Stretch(const Vector3& soft, const Vector3& softLocal) {
  // Takes an eighth of a second from one end to the other.
  suctionLerp_ = MoveTowards(suctionLerp_, isSuctioning_ ? 1 : 0, Time::DeltaTime() * 8);
  const Vector3 way = Shortened(suctionOrigin_ - soft, suctionSizeCurve(suctionTime_));
  // Turned round to match the floor direction, which the sticker gives as pointing from the wall
  // to the blob. Both then point away from what the body leans toward and can be blended.
  const Vector3 pulled = Pivot().InverseTransformVector(way) * -1;
  // Maps the curve's -1 to 1 onto 0.8 to 1, so the strength throbs without letting go.
  const float pulse = 0.8f + 0.2f * Clamp01(suctionCurve(static_cast<float>(Time::Now())) * 0.5f + 0.5f);
  const float strength =
      monster->nodeShape == NodeShapeEnum::Heavy ? 0.1f : Lerp(squishFactor_, pulse, suctionLerp_);
  targetRenderer->OwnMaterial().SetVector("_LocalPosition",
                                          With(Lerp(softLocal, pulled, suctionLerp_), strength));
}

void KitchenMonsterBody::ShowSpeed(const Vector3& soft) {
  const float seconds = Time::DeltaTime();
  velocity_ = Lerp(velocity_, (soft - prevPos_) / seconds, Clamp01(seconds * 20));
  prevPos_ = soft;
  const float speed = velocity_.XY().Length();
  const Vector3 way = Pivot().InverseTransformDirection(Vector3(velocity_.XY().Normalized(), 0));
  Material& material = targetRenderer->OwnMaterial();
  material.SetVector("_LocalVelocity", {way.x, way.y, speed, 0});
  // Chosen in world axes and then turned into the blob's own, so the direction holds while the
  // blob rolls.
  const Vector3 impact = trans->InverseTransformDirection(IsOnWall() ? Vector3(1, 0, 0) : Vector3(0, 1, 0));
  const float share = std::min(speed / 10, 1.0f);
  // A smooth step that fades the impact out with speed: at speed 5 the share is 0.5 and half of
  // beadedFactor is left, from speed 10 on nothing.
  material.SetVector("_ImpactDirection",
                     With(impact, (1 - share * share * (3 - 2 * share)) * monster->beadedFactor));
}

// One of each group wears it.
void KitchenMonsterBody::ShowHighlight() {
  const bool isWanted = !atBigMonster_ && monster->group && monster->group->ShouldHaveHighlight(*monster);
  highlightLerp_ = Lerp(highlightLerp_, isWanted ? 1 : 0, Clamp01(Time::DeltaTime() * 15));
  // Below a hundredth it is switched off, since the easing comes close to 0 without quite getting
  // there.
  highlightRenderer->SetEnabled(highlightLerp_ > 0.01f);
  highlightRenderer->Owner().SetLocalScale(highlightLerp_);
}

// --- Shape changes

void KitchenMonsterBody::StartShapeChange() {
  // Below 0 means that no loop is running. One that runs already isn't started over, so repeated
  // calls don't make it jerk.
  if (shapeChangeLoopAnimationTime_ < 0) shapeChangeLoopAnimationTime_ = 0;
}

// Ends the loop and starts the closing animation. shapeChangeScale_ keeps the loop's last value,
// for ChangeSize to fade out from there.
void KitchenMonsterBody::StopShapeChange() {
  shapeChangeLoopAnimationTime_ = -1;
  shapeChangeAnimationTime_ = 0;
}

void KitchenMonsterBody::ChangeSize() {
  const KitchenNodeMonsterManager& feel = monster->Manager();
  if (shapeChangeLoopAnimationTime_ >= 0) {
    shapeChangeLoopAnimationTime_ += Time::DeltaTime();
    const float phase = feel.shapeChangeLoopSizeTimeSpeedCurve(shapeChangeLoopAnimationTime_);
    shapeChangeScale_ = feel.shapeChangeLoopSizeCurve(phase);
    Pivot().SetLocalScale(originalLocalScale_ + Vector3(shapeChangeScale_, shapeChangeScale_, 0));
  }
  if (shapeChangeAnimationTime_ < 0) return;
  shapeChangeAnimationTime_ += Time::DeltaTime();
  const float duration = feel.onShapeChangeSizeCurve.Duration();
  const float size = feel.onShapeChangeSizeCurve(shapeChangeAnimationTime_);
  // What the loop left is gone after the first quarter: with a duration of 0.4, half of it is left
  // at 0.05 and none from 0.1 on.
  const float left = shapeChangeScale_ * (1 - Clamp01(shapeChangeAnimationTime_ / (duration * 0.25f)));
  const float wide = monster->nodeShape == NodeShapeEnum::Heavy ? size / 2 : size;
  Pivot().SetLocalScale(originalLocalScale_ + Vector3(left + wide, left + size, 0));
  // The scale set just above is the last one, so the curve has to end at 0 for the pivot to come
  // to rest at its original scale.
  if (shapeChangeAnimationTime_ < duration) return;
  shapeChangeAnimationTime_ = -1;
  shapeChangeScale_ = 0;
}

// --- How large it looks

void KitchenMonsterRenderer::Setup() {
  TakeRestScale();
  Reset(false);
}

// Tick writes to this same scale, so call it when the object bears the plain scale of its kind,
// not one that Tick has already changed.
void KitchenMonsterRenderer::TakeRestScale() {
  originalScale_ = monster->body.targetRenderer->Owner().LocalScale();
}

void KitchenMonsterRenderer::Reset(bool) {
  // Starts at half size and lets Tick ease it up to 1, so it grows into view.
  blobSuctionSize_ = 0.5f;
  blobSuctionSizeTarget_ = 1;
}

bool KitchenMonsterRenderer::IsVisible() const { return monster->body.targetRenderer->IsVisible(); }

void KitchenMonsterRenderer::Hit(float strength) {
  collisionStrength_ = strength;
  collisionBlobSizeAnimationTime_ = 0;
}

void KitchenMonsterRenderer::SetCollisionDirection(const Vector3& direction) const {
  monster->body.SetFloorDirection(direction);
}

void KitchenMonsterRenderer::OnSuctionUpdate(const SuctionInfo& info) {
  // Sets value and target together, so the size follows the curve without lag. After OnSuctionEnd
  // only the target is 1, and Tick eases back to it.
  blobSuctionSize_ = blobSuctionSizeTarget_ = monster->Manager().onSuctionBlobSizeCurve(info.suctionTime);
}

void KitchenMonsterRenderer::Tick() {
  const KitchenNodeMonsterManager& feel = monster->Manager();
  const float seconds = Time::DeltaTime();
  if (const bool hasTouch = monster->dragger.HasTouch(); hasTouch != hasTouch_) {
    hasTouch_ = hasTouch;
    touchBlobSizeAnimationTime_ = 0;
    // The clock and the curve are set together. The clock starts at -1, so the null curve isn't
    // read before the first touch.
    blobSizeCurve_ = hasTouch ? &feel.onTouchStartBlobSizeCurve : &feel.onTouchEndBlobSizeCurve;
  }
  if (touchBlobSizeAnimationTime_ >= 0) {
    touchBlobSizeAnimationTime_ += seconds;
    blobSize_ = (*blobSizeCurve_)(touchBlobSizeAnimationTime_);
    // blobSize_ keeps the curve's last value once the clock stops, which holds the swelling while
    // the finger stays.
    if (touchBlobSizeAnimationTime_ > blobSizeCurve_->Duration()) touchBlobSizeAnimationTime_ = -1;
  }
  collisionBlobSizeAnimationTime_ += seconds;
  blobCollisionSize_ = feel.onCollisionBlobSizeCurve(collisionBlobSizeAnimationTime_) * collisionStrength_;
  blobSuctionSize_ = Lerp(blobSuctionSize_, blobSuctionSizeTarget_, Clamp01(seconds * 20));
  SceneObject& body = monster->body.targetRenderer->Owner();
  const Vector2 deform = GetBlobNormalizedDeform();
  // The normalized size is 0 when blobSize_ is 0.5 and no hit is showing, which gives a factor of
  // 1. A blobSize_ of 1 gives 1.1.
  const float size = blobSuctionSize_ * (1 + 0.2f * GetNormalizedBlobSize());
  body.SetLocalScale(
      {originalScale_.x * size * deform.x, originalScale_.y * size * deform.y, originalScale_.z * size});
}

// Drawn out while it is sucked in; heavy ones spread where they have landed.
Vector2 KitchenMonsterRenderer::GetBlobNormalizedDeform() {
  // From a suction size of 0.5 up, half is 0.5 and the deform is 1 by 1. At 0.25 it is 1.25 wide
  // and 0.75 high.
  const float half = Clamp01(blobSuctionSize_ * 2) * 0.5f;
  Vector2 deform(1.5f - half, 0.5f + half);
  if (monster->nodeShape != NodeShapeEnum::Heavy) return deform;
  float& side = monster->body.IsOnWall() ? deform.x : deform.y;
  side = Lerp(side, 1.1f, Clamp01(monster->beadedFactor));
  // Each call for a heavy one moves the easing on by a frame, so a second call in the same frame
  // would make it run faster.
  return lerpedDeform_ = Lerp(lerpedDeform_, deform, Clamp01(Time::DeltaTime() * 20));
}

}  // namespace Creakhall
