/*
 * Runs the tea glasses from their flight off the machine until they are drunk. The manager hands
 * each new press to the glass under the finger, and a glass that isn't served yet flies, follows
 * its finger or falls, frame by frame. On the table it asks the manager where it may be, as that
 * knows the other glasses, travellers, machine and plates. The stream finds the glass beneath it
 * and raises its fill count, which the shown level then follows. Between two rounds Reset is
 * needed, as nothing else turns a glass upside down again.
 */
#include "modules/Creakhall/topfloor/teamachine/Glasses.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouchState;
using Fx = Creakhall::TopFloorTeaMachineSoundFx;

namespace Creakhall {

static TopFloorGlassManager& Manager() { return *TopFloor::Here().glassManager; }
static float TableHeight() { return TopFloor::Table().Position().y; }

// --- One glass

void TopFloorGlass::Fields(FieldVisitor& f) {
  f("drinkingSequence", drinkingSequence), f("flipPivot", flipPivot), f("liquid", liquid);
  f("maxFills", maxFills), f("notePitch", notePitch), f("pickUpCurve", pickUpCurve);
  f("releaseCurve", releaseCurve), f("releaseHitGroundTime", releaseHitGroundTime);
  f("rotationToScaleCurve", rotationToScaleCurve), f("rotationToOffsetCurve", rotationToOffsetCurve);
}

void TopFloorGlass::Setup() {
  // Kept because the flight squashes the scale; SetTargetPosition puts this one back.
  originalScale_ = Owner().LocalScale();
  liquidPlace_ = liquid->LocalPosition();
  liquidParticles_ =
      Instantiate(&TopFloor::Here().particlesHub->teaMachineParticles.teaGlassParticlesTemplate->Owner())
          ->Get<ParticleSystem>();
  // With no time passed the level stays at 0, so this hides the liquid and gives it its first
  // pose.
  ShowLiquid(0);
}

// Makes the glass empty, upside down and free of any finger. An appear time of -1 means that no
// flight is running. A release time of 10 lies long past the landing, so Fall neither drops the
// glass from a height nor reports a hit.
void TopFloorGlass::Reset() {
  drinkingSequence.Reset();
  touch_ = nullptr;
  fillCount_ = 0;
  isUpsideDown_ = true;
  isServed_ = hasDoneTouchPress_ = false;
  upsideDownAnimationTime_ = level_ = 0;
  upsideDownWeight_ = 1;
  appearTime_ = -1;
  releaseTime_ = 10;
  Owner().SetRotation({});
  if (liquidParticles_) liquidParticles_->Stop();
  // A shadow that by now belongs to something else is left alone, and just the pointer to it is
  // dropped.
  if (shadow_ && shadow_->IsOf(Owner())) shadow_->Destroy();
  shadow_ = nullptr;
}

void TopFloorGlass::Appear(const Vector3& from, const Vector3& to) {
  Owner().SetActive(true);
  appearStartPosition_ = from;
  appearEndPosition_ = to;
  appearTime_ = 0;
  up_.RestAt({0, 1, 0});
  Owner().SetPosition(from);
}

// Ends a flight if one is running, restores the full scale and puts the spring to rest, so that no
// earlier speed carries the glass away from its new place.
void TopFloorGlass::SetTargetPosition(const Vector3& place) {
  appearTime_ = -1;
  Owner().SetLocalScale(originalScale_);
  place_.RestAt(place);
  Owner().SetPosition(place);
}

void TopFloorGlass::PlayEffect(const AudioManager::Effect& effect, float semitones) const {
  AudioManager::PlayEffect(effect, Owner().Position(), AudioManager::kOwnVolume,
                           Utils::ComputeNotePitch(static_cast<float>(notePitch) + semitones));
}

// --- Fingers

// A finger above the horizon wants it at the table's far end.
Vector3 TopFloorGlass::TouchToPosition(const STTouch& touch) const {
  static constexpr float kLeastSlope = 0.05f;
  Ray ray = touch.ToRay();
  // Bending the ray down by at least this slope makes it meet the plane below. A finger that
  // points upwards from 5 units above the plane meets it after 5 / 0.05 = 100 units of the ray,
  // and the clamp to the table then pulls that point in.
  ray.direction.y = std::min(ray.direction.y, -kLeastSlope);
  return Toolkit::WhereRayMeets(ray, Plane({0, 1, 0}, {0, planeHeight_, 0})) + startingOffset_;
}

// The first touch turns the glass up with its own sound; later ones count as a press, which
// DropGlass answers with a release sound. The press sound is held back when the last press was
// less than 0.2 seconds ago.
void TopFloorGlass::OnTouchStart(STTouch& touch) {
  pickUpPosition_ = Owner().Position();
  if (IsUpsideDown()) {
    PlayEffect(TeaMachineSound(&Fx::pouring_glassesFlipEffect));
  } else {
    hasDoneTouchPress_ = true;
    if (sincePress_ > 0.2f) PlayEffect(TeaMachineSound(&Fx::pouring_glassesTouchPressEffect));
    sincePress_ = 0;
  }
  isUpsideDown_ = false;
  touch_ = &touch;
  touch.Used = true;
  sinceTouch_ = 0;
  planeHeight_ = Owner().Position().y + 0.5f * Height();
  // The offset must be zero while the touch is measured, as TouchToPosition adds it. Afterwards
  // the finger's place yields the glass's own z and the table's height, so the glass doesn't jump
  // in depth; in x it slides to the finger.
  startingOffset_ = {};
  const Vector3 at = TouchToPosition(touch);
  startingOffset_ = {0, TableHeight() - at.y, Owner().Position().z - at.z};
}

void TopFloorGlass::DropGlass() {
  // Clears the finger and tells whether there was one, so a glass that nobody holds is left as it
  // is. SetGlassesMoveble relies on that.
  if (!std::exchange(touch_, nullptr)) return;
  // The exchange comes first, so the press flag is cleared even after a tap too short for the
  // sound.
  if (std::exchange(hasDoneTouchPress_, false) && sinceTouch_ > 0.1f)
    PlayEffect(TeaMachineSound(&Fx::pouring_glassesTouchReleaseEffect));
  releaseTime_ = 0;
  releasePosition_ = Owner().Position();
}

// --- Tea

void TopFloorGlass::Fill(const Color& color) {
  static constexpr float kGulp = 0.3f;  // seconds
  // A glass takes tea once it is more than nine tenths turned up, and then one gulp in 0.3
  // seconds. With three fills the last one comes 0.6 seconds after the first at the earliest.
  if (upsideDownWeight_ >= 0.1f || sinceFill_ < kGulp) return;
  ++fillCount_;
  sinceFill_ = 0;
  liquid->Get<MeshRenderer>()->OwnMaterial().SetMainColor(color);
  const TopFloorParticlesHub::Particles& splash =
      TopFloor::Here().particlesHub->teaMachineParticles.waterFillParticles;
  splash->main.startColor = color;
  TopFloorParticlesHub::PlayAt(splash, Owner().Position() + Vector3(0, Height(), 0));
  // The pitch follows the level shown so far: one semitone down for an empty glass, a third of one
  // down at a level of 1/3, and up towards one as it gets full.
  PlayEffect(TeaMachineSound(&Fx::pouring_glassesLiquidFillEffect), Lerp(-1, 1, level_));
}

void TopFloorGlass::ShowLiquid(float seconds) {
  // The count may exceed maxFills, as neither Fill nor FillCompletely stops there, so the share is
  // cut at 1.
  const float share = Clamp01(static_cast<float>(fillCount_) / static_cast<float>(maxFills));
  level_ = Lerp(level_, share, 10 * seconds);
  liquid->SetActive(level_ > 0.02f);
  // The surface swings back to level over several frames, so the tea sloshes a little behind the
  // glass when that tilts.
  const Vector3 up = Lerp(liquid->Up(), {0, 1, 0}, Clamp01(10 * seconds));
  liquid->SetRotation(Quaternion::FromTo({0, 1, 0}, up));
  const float leans = Angle(flipPivot->Up(), {0, 1, 0});
  // Less tea is narrower, and so is tea in a leaning glass. Upright and half full gives 0.82 +
  // 0.09 = 0.91; full but leaning by 45 degrees gives 1 * 0.7, with the default curve.
  const float wide = (0.82f + 0.18f * level_) * rotationToScaleCurve(leans);
  liquid->SetLocalScale({wide, level_, wide});
  liquid->SetLocalPosition(liquidPlace_ + Vector3(0, rotationToOffsetCurve(leans), 0));
}

// It is hot, until it is drunk.
void TopFloorGlass::Steam() const {
  liquidParticles_->Owner().SetPosition(liquid->TransformPoint({0, 0.7f, 0}) + Vector3(0, 0.1f, 0));
  // With three fills, one gulp reaches a level of 1/3 and gives no steam, while two reach 2/3 and
  // do. The second test ends it when the glass has shrunk away.
  if (level_ > 0.5f && drinkingSequence.graphicsPivot->LocalScale().y > 0.05f)
    liquidParticles_->Play();
  else if (liquidParticles_->IsEmitting())
    liquidParticles_->Stop();
}

void TopFloorGlass::LateTick() {
  ShowLiquid(Time::DeltaTime());
  Steam();
}

// --- Every frame

void TopFloorGlass::Tick() {
  const float seconds = Time::DeltaTime();
  for (float* clock : {&sinceFill_, &sinceTouch_, &sincePress_}) *clock += seconds;
  Flip(seconds);
  // Cutting the surplus before taking one away makes the first sip show at once: a count of 5 with
  // three fills becomes 2, not 4.
  if (drinkingSequence.IsEating()) fillCount_ = std::max(0, std::min(fillCount_, maxFills) - 1);
  CastShadow();
  if (isServed_) return;  // the meal moves it
  if (appearTime_ >= 0)
    Fly();
  else
    Move(seconds);
}

// One clock runs forwards to turn the glass up and back to turn it over. The weight is 1 upside
// down and 0 upright: after 0.15 of the 0.45 seconds it is 2/3.
void TopFloorGlass::Flip(float seconds) {
  const float longest = upsideDownOffsetCurve_.Duration();
  upsideDownAnimationTime_ = MoveTowards(upsideDownAnimationTime_, isUpsideDown_ ? 0 : longest, seconds);
  upsideDownWeight_ = 1 - upsideDownAnimationTime_ / longest;
  flipPivot->SetLocalRotation(Quaternion::Euler(upsideDownRotationCurve_(upsideDownAnimationTime_), 0, 0));
  // The pivot sits at 0.45, half of kHeight, so the glass turns about its middle and stands
  // equally high either way. The curve makes it hop meanwhile.
  flipPivot->SetLocalPosition({0, 0.45f + upsideDownOffsetCurve_(upsideDownAnimationTime_) * kHeight, 0});
}

void TopFloorGlass::CastShadow() {
  if (shadow_ && !shadow_->IsOf(Owner())) shadow_ = nullptr;
  const bool isGone = drinkingSequence.IsDisappearing() && GetAnimatedTransform().LossyScale().y < 0.1f;
  // If no shadow could be had, the pointer stays null and the next frame asks again.
  if (isGone && shadow_) {
    shadow_->DestroyWithAnimation();
    shadow_ = nullptr;
  } else if (!isGone && !shadow_) {
    shadow_ = Toolkit::ShadowManager::DoShadowFor(Owner(), {2.1f * Radius(), 0.01f, 2.1f * Radius()});
    if (shadow_) shadow_->LockShadowPlane(TopFloor::ShadowPlane());
  }
}

// The curves tell how much of the way from the end back to the start is left. From a start 2 units
// higher the glass is 1.7 * 2 = 3.4 above its goal after 0.3 seconds, touches down at 0.75 and
// hops once more before 0.9.
void TopFloorGlass::Fly() {
  const float time = appearTime_ += Time::DeltaTime(), aside = appearPositionCurve_(time);
  const Vector3 way = appearStartPosition_ - appearEndPosition_;
  Owner().SetPosition(appearEndPosition_ +
                      Vector3(way.x * aside, way.y * appearHeightCurve_(time), way.z * aside));
  // The axis is level and at right angles to the flight, so the glass tumbles along its way.
  Owner().SetRotation(
      Quaternion::AngleAxis(appearRotationCurve_(time), Vector3(-way.z, 0, way.x).Normalized()));
  // It begins squashed to a hundredth of its height, is 1.15 times as high after 0.2 seconds and
  // has its own height from 0.35 on.
  const float flat = appearScaleCurve_(time);
  Owner().SetLocalScale({originalScale_.x, originalScale_.y * std::max(0.01f, 1 - flat), originalScale_.z});
  if (time < appearPositionCurve_.Duration()) return;
  SetTargetPosition(appearEndPosition_);
  PlayEffect(TeaMachineSound(&Fx::pouring_glassesHitEffect));
}

void TopFloorGlass::Move(float seconds) {
  bool lands = false;
  // The clamp is applied to the result as well, since a spring or leftover speed can carry the
  // glass past a limit that its goal respects.
  const Vector3 wanted = touch_ ? Follow(seconds) : Fall(seconds, lands),
                place = Manager().ClampGlassPosition(*this, wanted);
  if (lands && !hasDoneTouchPress_) PlayEffect(TeaMachineSound(&Fx::pouring_glassesHitEffect));
  Owner().SetPosition(place);
  Tilt(place, seconds);
}

Vector3 TopFloorGlass::Follow(float seconds) {
  // The spring goes on from where the clamp left the glass last frame, but keeps its speed.
  place_.value = Owner().Position();
  Vector3 place =
      place_.Tick(Manager().ClampGlassPosition(*this, TouchToPosition(*touch_)), seconds, toFinger_);
  // The height skips the spring and depends on the time since the touch. It doesn't go below where
  // the glass was picked up, so one taken from a plate doesn't dip first.
  place.y = std::max(pickUpPosition_.y, TableHeight() + pickUpCurve(sinceTouch_));
  return place;
}

// What still turns over stays on the table.
Vector3 TopFloorGlass::Fall(float seconds, bool& lands) {
  // The glass glides on with the speed the finger gave it, which soon dies down.
  place_.speed = Lerp(Vector3(place_.speed.x, 0, place_.speed.z), Vector3(), 10 * seconds);
  const float before = std::exchange(releaseTime_, releaseTime_ + seconds);
  // True in the one frame that crosses the landing time: a step from 0.11 to 0.126 passes 0.12,
  // and the next begins beyond it.
  lands = before < releaseHitGroundTime && releaseTime_ >= releaseHitGroundTime;
  Vector3 place = Owner().Position() + (place_.speed + Manager().WayIntoSight(*this)) * seconds;
  place.y = TableHeight() + 0.02f;
  const float floor = Lerp(place.y, Manager().GetGlassHeight(place, *this), 1 - upsideDownWeight_);
  // The curve gives the share of the drop that is left. Let go 0.3 above the floor, the glass is
  // back up at 0.3 * 0.25 = 0.075 after 0.18 seconds, its one bounce.
  place.y = floor + (std::max(releasePosition_.y, floor) - floor) * releaseCurve(releaseTime_);
  return place;
}

// It leans the way it goes, and stands straight on the table.
void TopFloorGlass::Tilt(const Vector3& place, float seconds) {
  // At 2 units a second this gives a sideways lean of 0.05 against an up of 1. A frame without
  // time gives none, instead of a division by zero.
  const Vector3 way = (place - std::exchange(prevPosition_, place)) * (seconds > 0 ? 0.025f / seconds : 0);
  up_.Tick(way, seconds, tilt_);
  // No lean up to 0.02 above the table, where glasses stand, half of it at 0.03 and all of it from
  // 0.04.
  const float lifted = Clamp01((place.y - TableHeight() - 0.02f) / 0.02f);
  up_.value = {up_.value.x * lifted, 1, up_.value.z * lifted};
  Owner().SetRotation(Quaternion::FromTo({0, 1, 0}, up_.value));
}

// --- What fills them

void TopFloorWaterStreamParticles::OnStart() {
  fadeStart_ = defaultFadeStart_ = Get<ParticleSystem>()->OwnMaterial().GetFloat("_FadeStart");
}

void TopFloorWaterStreamParticles::OnFrame() {
  // Without a glass beneath it, the stream's end sinks back to its default height.
  fadeStart_ = Lerp(fadeStart_, defaultFadeStart_, Clamp01(5 * Time::DeltaTime()));
  Get<ParticleSystem>()->OwnMaterial().SetFloat("_FadeStart", fadeStart_);
}

void TopFloorWaterStreamParticles::FillClosestGlass(const Vector3& place) {
  const Ref<TopFloorGlass> glass = Manager().GetGlassUnderStream(place);
  if (!glass || glass->IsUpsideDown()) return;
  glass->Fill(Get<ParticleSystem>()->main.startColor.Evaluate(0, 0.5f));
  // Set even if Fill refuses the gulp, so the stream keeps ending at the rim between two gulps.
  fadeStart_ = glass->GetTopY();
}

// --- All of them

void TopFloorGlassManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &TopFloorGlassManager::OnTouch},
                                                     STTouchPriority::PLAYER - 1);
}

void TopFloorGlassManager::HideGlasses() {
  for (const Ref<TopFloorGlass>& glass : glasses) {
    glass->Reset();
    glass->Owner().SetActive(false);
  }
}

// All to one place beside the machine.
void TopFloorGlassManager::SpawnGlasses(const Vector3& from) {
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_glassesJumpOffTopOfMachineEffect));
  const Vector3 table = TopFloor::Table().Position();
  // The angle is measured from the table's -z side, and one throw in four goes to the left. At 4
  // units and 30 degrees the place is 2 to the side and about 3.5 forward; wide throws are cut at
  // an x of 3.
  const float far = Random::Range(4.0f, 4.5f),
              angle = Random::Range(30.0f, 85.0f) * kDegToRad * (Random::Value() < 0.25f ? -1 : 1);
  const Vector3 place(Clamp(table.x + far * std::sin(angle), -3.0f, 3.0f), table.y + 0.02f,
                      table.z - far * std::cos(angle));
  for (const Ref<TopFloorGlass>& glass : glasses) glass->Appear(from, place);
}

void TopFloorGlassManager::SetGlassesMoveble(bool movable) {
  movable_ = movable;
  // Held glasses are let go in either case: while movable_ is false OnTouch returns early and
  // wouldn't notice a finger that lifts.
  for (const Ref<TopFloorGlass>& glass : glasses) glass->DropGlass();
}

void TopFloorGlassManager::FillAllGlasses() {
  for (const Ref<TopFloorGlass>& glass : glasses) glass->FillCompletely();
}

bool TopFloorGlassManager::AreAllGlassesFilled() const {
  return std::ranges::all_of(glasses, [](const Ref<TopFloorGlass>& glass) { return glass->IsFilled(); });
}

Ref<TopFloorGlass> TopFloorGlassManager::GetGlassUnderStream(const Vector3& place) const {
  auto distance = [&](const Ref<TopFloorGlass>& glass) {
    return Utils::XZDistance(glass->Owner().Position(), place);
  };
  // There must be at least one glass, as the result of the search is read unchecked.
  const Ref<TopFloorGlass>& nearest = *std::ranges::min_element(glasses, {}, distance);
  return distance(nearest) < nearest->Radius() + 0.35f ? nearest : nullptr;
}

void TopFloorGlassManager::PutGlassesOnPlates() {
  const auto& plates = TopFloor::Here().plateManager->plates;
  for (size_t i = 0; i < std::min(plates.size(), glasses.size()); ++i) {
    glasses[i]->SetTargetPosition(plates[i]->Owner().Position() + Vector3(0, 0.1f, 0));
    plates[i]->SetPlateObject(*glasses[i]);
  }
}

// Pushes the glass out of each obstacle in turn and then onto the table, so the table's edge has
// the last word. A glass that is upside down skips the obstacles, which lets the glasses stay
// nested. The height passes through unchanged.
Vector3 TopFloorGlassManager::ClampGlassPosition(const TopFloorGlass& moving, Vector3 position) const {
  static constexpr float kMachine = 1.5f, kTraveller = 1.2f, kTable = 5;
  auto pushOff = [&](const Vector3& other, float radius) {
    const Vector3 away{position.x - other.x, 0, position.z - other.z};
    const float overlap = radius + moving.Radius() - away.Length();
    if (overlap > 0) position += away.Normalized() * overlap;
  };
  TopFloor& room = TopFloor::Here();
  if (!moving.IsUpsideDown()) {
    for (const Ref<TopFloorMonster>& traveller : room.travellersManager->travellers)
      pushOff(traveller->Owner().Position(), kTraveller);
    pushOff(room.teaMachine->Owner().Position(), kMachine);
    // The smaller glass gives way to the larger one, so two of them don't shove each other back
    // and forth.
    for (const Ref<TopFloorGlass>& glass : glasses)
      if (&*glass != &moving && glass->Radius() > moving.Radius())
        pushOff(glass->Owner().Position(), glass->Radius());
  }
  const Vector3 table = TopFloor::Table().Position(), out{position.x - table.x, 0, position.z - table.z};
  // A length is at least 0, so of this range just the upper end, the table's radius, has an
  // effect.
  const Vector3 within = out.Normalized() * Utils::SoftClampPositional(out.Length(), {-42, kTable}, 0.1f);
  return {table.x + within.x, position.y, table.z + within.z};
}

// Behind means a larger z, as the machine faces -z. The glass slides at 3 units a second to the
// side it is already on. Fall adds this to the step but not to the spring's speed, so it doesn't
// build up.
Vector3 TopFloorGlassManager::WayIntoSight(const TopFloorGlass& glass) const {
  static constexpr float kMachine = 2, kSpeed = 3;
  const TopFloorTeaMachine& machine = *TopFloor::Here().teaMachine;
  const Vector3 off = glass.Owner().Position() - machine.Owner().Position();
  const bool isHidden = off.z > 0 && std::abs(off.x) < kMachine;
  if (!isHidden || glass.IsUpsideDown() || machine.locomotion.speed > 0.1f) return {};
  return {std::copysign(kSpeed, off.x), 0, 0};
}

float TopFloorGlassManager::GetGlassHeight(const Vector3& position, const TopFloorGlass& glass) const {
  if (glass.IsUpsideDown()) return position.y;
  float height = TopFloor::Here().plateManager->GetPlateAt(position, 1.1f * glass.Radius()).y;
  for (const Ref<TopFloorGlass>& other : glasses) {
    const Vector3 place = other->Owner().Position();
    // The other glass must be lower, or two overlapping ones would lift each other. At scale 1
    // they count as stacked when closer than 0.72 * 0.88, about 0.63.
    if (&*other != &glass && other->IsUpsideDown() &&
        Utils::XZDistance(place, position) < 0.72f * (other->Radius() + glass.Radius()) &&
        place.y < glass.Owner().Position().y)
      height = std::max(height, place.y + other->Height());
  }
  return height;
}

// The outermost of those that stand in each other.
Ref<TopFloorGlass> TopFloorGlassManager::GlassUnder(const Toolkit::STTouch& touch) const {
  static constexpr float kFinger = 0.5f;
  const Ray ray = touch.ToRay();
  Ref<TopFloorGlass> nearest;
  float least = 100;
  for (const Ref<TopFloorGlass>& glass : glasses) {
    const Vector3 middle = glass->Owner().Position() + Vector3(0, 0.5f * glass->Height(), 0);
    // Taking off the radius favours the wider of two nested glasses: with both middles 10 away,
    // radii of 0.44 and 0.35 give 9.56 and 9.65, and the first wins.
    const float far = Dot(middle - ray.origin, ray.direction) - glass->Radius();
    if (!glass->Owner().IsActive() || far >= least ||
        Utils::DistanceToRay(middle, ray) > kFinger + 0.5f * glass->Radius())
      continue;
    nearest = glass;
    least = far;
  }
  return nearest;
}

void TopFloorGlassManager::OnTouch(const Toolkit::TouchList& touches) {
  if (!movable_) return;
  for (Toolkit::STTouch* touch : touches) {
    if (touch->State != STTouchState::Press || touch->Used) continue;
    // A second finger on a held glass changes nothing, and its touch stays unused for others.
    if (Ref<TopFloorGlass> glass = GlassUnder(*touch); glass && !glass->GetTouch())
      glass->OnTouchStart(*touch);
  }
  for (const Ref<TopFloorGlass>& glass : glasses)
    if (glass->GetTouch() && glass->GetTouch()->Ended()) glass->DropGlass();
}

}  // namespace Creakhall
