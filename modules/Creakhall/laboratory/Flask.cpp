/*
 * Keeps the mix in the flask and turns it into what is seen and heard. An ingredient goes into the
 * mix, the mixing controller makes a look of that, and the skin's colours then tint the flask's
 * particles. The order within a tick matters: the skin and the shown level are brought up to date
 * first, because the liquid's tilt and the particles read them. The sound component gives the
 * flask a pitch by how full it is. The grabber pulls it home with forces, stretches the rope after
 * it and tells the sound component when a drag ends.
 */
#include "modules/Creakhall/laboratory/Flask.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/laboratory/LabAudioHub.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

void Flask::Fields(FieldVisitor& f) {
  LiquidContainer::Fields(f);
  f("opening", opening), f("openingRadius", openingRadius), f("body", body);
  f("liquidBall", liquidBall);
}

void Flask::Setup() { skin_.Setup(Owner()); }

// Records and shows the ingredient but leaves the liquid level alone, unlike LoadLabMix, which
// fills the flask itself.
void Flask::MixItem(const LabMixItem& mixItem) {
  Laboratory& lab = Laboratory::Here();
  AudioManager::PlayEffect(mixItem.mixEffect, GetOpening());
  AudioManager::PlayEffect(Sound(&LabAudioHub::ingredientPutSmokeEffect), GetOpening());
  labMix_.Add(mixItem.componentType);
  lab.mixPanel->AddIngredient(mixItem.componentType);
  lab.flaskReactionController->DoEffectReaction(mixItem.flaskEffectReaction);
  // Counted with the new ingredient in it: a mix of 4 doesn't set this off, one of 5 does.
  if (labMix_.Components().size() > 4) lab.flaskReactionController->DoOverfillEffectReaction();
  lab.labLightingController->AddLightingColor(mixItem.color, LightingGroupEnum::Table);
  lab.labMonster->monsterLookAt.ItemAdded();
  SetCurrentMixResult();
  lab.Save();
}

// The look isn't worked out anew, so the skin keeps that of the last mix until the next ingredient
// or load.
void Flask::EmptyMix(DisappearDirectionEnum direction) {
  labMix_.Clear();
  Laboratory::Here().vialManager->ResetMixing();
  Laboratory::Here().mixPanel->EmptyAllIngredients(direction == DisappearDirectionEnum::Downwards);
  Laboratory::Here().Save();
}

void Flask::LoadLabMix(const LabMix& mix) {
  labMix_ = mix;
  if (mix.IsEmpty()) return;
  // The level isn't handed in but follows from the count: half of kMostComponents fills half the
  // capacity.
  Fill(liquidCapacity * kShareOfItem * static_cast<float>(mix.Components().size()), GetColor());
  Laboratory::Here().mixPanel->SetLabMix(mix);
  SetCurrentMixResult();
}

void Flask::SetCurrentMixResult() { skin_.SetLook(Laboratory::Here().mixingController->GetLook(labMix_)); }

void Flask::OnEmptied(float amount) {
  // An amount of zero doesn't count as suction and leaves the flask open for filling.
  if (amount > 0) lastSuction_ = Time::Now();
}
// Each suction holds off filling for 0.06 seconds. lastSuction_ starts at -1, so at time 0 the
// difference is already 1 and nothing is held off.
bool Flask::CanBeFilled() const { return Time::Now() - lastSuction_ > 0.06; }

bool Flask::IsOverOpening(const Vector3& place, float margin) const {
  // Up to 0.35 below the opening still counts, and there is no limit above. With a radius of 0.5
  // and a margin of 2, anything less than 1 away sideways is over it.
  return place.y > GetOpening().y - 0.35f && Utils::XZDistance(place, GetOpening()) < openingRadius * margin;
}

Vector3 Flask::GetLiquidLevelPosition() const {
  // Levels from 0 to 1 become heights from -1 to 1 in the ball's own space: a shown level of 0.42
  // lies at -0.16.
  return liquidBall->Owner().TransformPoint({0, 2 * shownLevel_ - 1, 0});
}

void Flask::Explode(float strength) {
  // Added to the spin it already has, so several in a row can build up or cancel out.
  const float push = 4 * strength * (Random::Value() > 0.5f ? 1.0f : -1.0f);
  body->SetAngularVelocity(body->AngularVelocity() + Vector3(0, 0, push));
}

void Flask::Tick() {
  LiquidContainer::Tick();
  const float seconds = Time::DeltaTime();
  skin_.Tick(seconds);
  ShowLevel(seconds);
  ShowLiquid(seconds);
  ColorParticles(seconds);
}

// In the colours of the mix, which are gone when there is hardly anything left.
void Flask::ColorParticles(float seconds) {
  static constexpr float kHardly = 0.1f;
  const float level = GetNormalizedLiquidLevel();
  // Near empty it follows twenty times more slowly, so the colours linger: a frame of 0.02 seconds
  // covers 0.008 of the way instead of 0.16.
  lerpedNormalizedLiquidLevel_ =
      Lerp(lerpedNormalizedLiquidLevel_, level, Clamp01((level < kHardly ? 0.4f : 8) * seconds));
  const Laboratory& lab = Laboratory::Here();
  const std::vector<Color>& empty = lab.colorSets->ColorSetToColors(-1).colors;
  // At a followed level of 0.05 the colour is halfway between empty and mix, from 0.1 on it is the
  // mix's alone. The empty set needs at least kColors colours, or at() throws.
  for (size_t i = 0; i < LabSkin::kColors; ++i)
    lab.flaskReactionController->SetColor(
        LabSkin::kColorNames[i],
        Lerp(empty.at(i), skin_.ShownColor(i), Clamp01(lerpedNormalizedLiquidLevel_ / kHardly)),
        LabFlaskReactionController::MaterialType::Flask);
}

// Sucked up, its surface stays where it is, and it vanishes from below.
void Flask::ShowLevel(float seconds) {
  const float level = 0.84f * GetNormalizedLiquidLevel();
  // shownLevel_ is left as it was while the lower edge rises: shown 0.84 with 0.42 left gives
  // 0.42.
  if (emptyingDirection_ == DisappearDirectionEnum::Upwards && level > 0)
    return liquidBall->Show(shownLevel_, std::max(0.0f, shownLevel_ - level));
  // Once sucked dry it drops to 0 at once; easing down would let the liquid show again and sink.
  shownLevel_ = emptyingDirection_ == DisappearDirectionEnum::Upwards
                    ? 0
                    : Lerp(shownLevel_, level, Clamp01(10 * seconds));
  liquidBall->Show(shownLevel_);
}

// It stays level for longer than the glass does.
void Flask::ShowLiquid(float seconds) {
  // DeltaAngle makes the angle signed, so 350 counts as -10 and the liquid doesn't swing the long
  // way round.
  tilt_ = Lerp(tilt_, DeltaAngle(0, body->Owner().EulerAngles().z), Clamp01(8 * seconds));
  const float wave = shownLevel_ > 0.01f ? 1.5f * std::sin(static_cast<float>(Time::Now()) * 2.2f) : 0;
  // At a settled tilt of 10 this sways between -9.5 and -6.5.
  liquidBall->Owner().SetEulerAngles({0, 0, wave - 0.8f * tilt_});
}

// --- Its sound

void MixingFlask::Fields(FieldVisitor& f) {
  f("flask", flask), f("toneCurveToFillAmmount", toneCurveToFillAmmount);
  f("velocityToSound", velocityToSound);
}

float MixingFlask::CalculatePitch() const {
  const AudioManager::Effect& tapped = Sound(&LabAudioHub::mixFlaskTapped);
  return toneCurveToFillAmmount(flask->GetNormalizedLiquidLevel()) * (tapped ? tapped->GetPitch() : 1);
}

void MixingFlask::OnDragEnd(const Toolkit::ObjectDragger& dragger) const {
  // An empty flask has nothing to slosh, so it gets the tap sound even after a real drag.
  AudioManager::PlayEffect(dragger.IsTapped() || flask->IsEmpty()
                               ? Sound(&LabAudioHub::mixFlaskTapped)
                               : Sound(&LabAudioHub::mixFlaskWobbelingeffect),
                           0.0f, AudioManager::kOwnVolume, CalculatePitch());
}

void MixingFlask::OnContactBegin(const Contact3D& contact) {
  const AudioManager::Effect& tapped = Sound(&LabAudioHub::mixFlaskTapped);
  // Without a tap effect the volume is 0, which also keeps the next line from using it. By the
  // default curve a speed of 1 is silent and 6 has the effect's full volume.
  const float volume = tapped ? velocityToSound(contact.relativeVelocity.Length()) * tapped->GetVolume() : 0;
  if (volume > 0) AudioManager::PlayEffect(tapped, 0.0f, volume, CalculatePitch());
}

// --- On its rope

void FlaskGrabber::Fields(FieldVisitor& f) {
  f("rope", rope), f("tablePlane", tablePlane), f("flask", flask);
}

void FlaskGrabber::Setup() {
  body_ = Get<Rigidbody3D>();
  // Home is wherever it stands now, so it must be in its resting place before Setup.
  home_ = Owner().Position();
  originalScale_ = rope->LocalScale();
}

void FlaskGrabber::OnDragStart(const Vector3&, Toolkit::ObjectDragger&) {
  isDragged_ = true;
  body_->SetDrag(5);
}

void FlaskGrabber::OnDragEnd(const Vector3&, Toolkit::ObjectDragger& dragger) {
  isDragged_ = false;
  body_->SetDrag(1);
  if (dragger.IsTapped()) flask->Explode(1);
  Get<MixingFlask>()->OnDragEnd(dragger);
}

// Home, and upright.
void FlaskGrabber::FixedTick() {
  const Vector3 way = home_ - Owner().Position();
  // In the hand the pull is weak and undamped, so that it can be dragged away. Let go one unit
  // from home, it starts back with 90, and the velocity term brakes the swing.
  body_->AddForce(way * (isDragged_ ? 12.0f : 90.0f) - body_->Velocity() * (isDragged_ ? 0.0f : 7.0f),
                  ForceMode3D::kAcceleration);
  const float tilt = DeltaAngle(0, Owner().EulerAngles().z) * kDegToRad;
  body_->AddTorque({0, 0, -140 * tilt - 6 * body_->AngularVelocity().z}, ForceMode3D::kAcceleration);
}

// It gets thinner as it is stretched.
void FlaskGrabber::LateTick() {
  const Vector3 foot(home_.x, tablePlane->Position().y, home_.z),
      end = Owner().TransformPoint({0, -0.95f, 0});
  const Vector3 way = end - foot;
  // Never zero, since the rope's direction is divided by it below.
  const float length = std::max(way.Length(), 0.01f);
  // Negative means not measured yet: the first length seen becomes the rope's length at rest.
  if (originalRopeLength_ < 0) originalRopeLength_ = length;
  // Fully stretched at half its length more, or 0.5 more for a short rope. At rest length 2 and
  // now 2.5 this is 0.5, which makes the width 0.95 of the original.
  const float stretched =
      Clamp01((length - originalRopeLength_) / std::max(0.5f * originalRopeLength_, 0.5f));
  rope->SetPosition(foot + way / 2);
  rope->SetRotation(Quaternion::FromTo({0, 1, 0}, way / length));
  const float wide = originalScale_.x * (1.1f - 0.3f * stretched);
  rope->SetLocalScale({wide, length, wide});
}

}  // namespace Creakhall
