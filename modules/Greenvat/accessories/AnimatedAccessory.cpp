/*
 * Turns the states of a face animator into blend shapes for eyes and mouths. A state is chosen
 * first; Tick then advances the animator and eases the shapes towards its weights, partly on the
 * accessory's own skin and partly on the face around it. The gaze takes its own path:
 * UpdateLookAtPosition moves the pupil, and the eye's Tick draws it. A mouth also gets its scale
 * from the eased looks.
 */
#include "modules/Greenvat/accessories/AnimatedAccessory.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "modules/Greenvat/effects/ParticleSystemHub.h"

using namespace engine;

namespace Greenvat {

static constexpr float kGoesOnLooking = 1, kMostAside = 33, kMostUp = 25;  // degrees
static constexpr int kNoPersonality = 5;

AnimatedAccessory::AnimatedAccessory(const AccessoryBlueprint& what, SceneObject& place,
                                     std::span<const FaceState> states)
    : Accessory(what, place), animator(states), face_(place.GetAbove<SkinnedMeshRenderer>()) {}

void AnimatedAccessory::SetPersonality(int personality) {
  // The clamp keeps the index inside the six entries of both rest tables: 9 becomes 5, which rests
  // in Idle, and -1 becomes 0, which rests angry.
  animator.Play(RestOf(Clamp(personality, 0, kNoPersonality)));
}

AnimatedAccessory::Look AnimatedAccessory::LookNamed(std::string_view name) const {
  return {name, Greenvat::ShapeNamed(face_.Get(), name)};
}

void AnimatedAccessory::Show(Look& look, float wanted, float seconds) const {
  // A look that the face lacks is never eased, so in a mouth it stays at 0 and adds nothing to the
  // size.
  if (look.shape < 0) return;
  // A frame of 0.05 s covers 0.7 of what is left. Longer frames are clamped to 1, so that the
  // weight arrives instead of overshooting.
  look.weight = Lerp(look.weight, wanted, Clamp01(seconds * 14));
  face_->SetBlendShapeWeight(look.shape, look.weight * 100);
}

// --- Eyes

EyeAccessory::EyeAccessory(const AccessoryBlueprint& what, SceneObject& place, uint32_t seed)
    : AnimatedAccessory(what, place, EyeAnimations()),
      blink_(ShapeNamed("EyeBlink")),
      aside_(ShapeNamed("EyeLookRight")),
      up_(ShapeNamed("EyeLookUp")),
      surprised_(ShapeNamed("EyeReactSurprised")),
      brows_{LookNamed("EyeSadLoop"), LookNamed("EyeAngryLoop"), LookNamed("EyeReactSurprised")},
      blinks_(skin_, blink_, seed),
      idle_(seed) {}

std::string_view EyeAccessory::RestOf(int personality) const {
  static constexpr std::array<std::string_view, kNoPersonality + 1> kRest{
      "EyeAngryLoop", "EyeSquintLoop", "Idle", "Idle", "Idle", "Idle"};
  return kRest[static_cast<size_t>(personality)];
}

void EyeAccessory::UpdateLookAtPosition(bool doLookAt, const Vector3& position, float seconds) {
  // It starts at 100, so a new eye wanders at once instead of looking at a position that it was
  // never given.
  sinceLook_ = doLookAt ? 0 : sinceLook_ + seconds;
  if (doLookAt) lastLookAtPosition_ = position;
  const bool looks = sinceLook_ < kGoesOnLooking;
  // Full attention takes a sixth of a second to come and a third to fade.
  weight_ = MoveTowards(weight_, looks ? 1.0f : 0.0f, seconds * (looks ? 6.0f : 3.0f));
  if (!object_) return;
  const Vector3 way = object_->InverseTransformPoint(lastLookAtPosition_);
  const float ahead = std::max(0.001f, std::sqrt(way.x * way.x + way.z * way.z));
  // Angles become parts of the furthest turn: a target 1 aside and 2 ahead is at 26.6 degrees,
  // which gives 0.81 of 33. Anything further round stays at 1.
  const Vector2 wanted(Clamp(std::atan2(way.x, way.z) * kRadToDeg / kMostAside, -1.0f, 1.0f),
                       Clamp(std::atan2(way.y, ahead) * kRadToDeg / kMostUp, -1.0f, 1.0f));
  // Ticked while it looks at something too, so that the wandering fades out rather than stopping
  // with a jump.
  const Vector2 idle = idle_.Tick(!looks, seconds);
  const Vector2 wanders(Clamp(idle.x / kMostAside, -1.0f, 1.0f), Clamp(idle.y / kMostUp, -1.0f, 1.0f));
  pupil_ = Lerp(pupil_, wanted * weight_ + wanders, Clamp01(16 * seconds));
}

// Otherwise it blinks by itself.
void EyeAccessory::Tick(float shut, float seconds) {
  animator.Tick(seconds);
  for (Look& brows : brows_) Show(brows, animator.WeightOf(brows.name), seconds);
  // Brows belong to the face and are shown above even for an eye without a skin; the rest needs
  // one.
  if (!skin_) return;
  SetShape(aside_, Clamp(pupil_.x + animator.WeightOf("EyeLookRight"), -1.0f, 1.0f));
  SetShape(up_, pupil_.y);
  wide_ = Lerp(wide_, animator.WeightOf("EyeReactSurprised"), Clamp01(seconds * 14));
  SetShape(surprised_, wide_);
  shut = std::max(shut, animator.WeightOf("EyeBlink"));
  // The blinks were given this same shape, so they pause until a forced lid has opened fully
  // again. Closing or opening takes a twelfth of a second.
  if (shut > 0 || shut_ > 0) {
    shut_ = MoveTowards(shut_, shut, seconds * 12);
    return SetShape(blink_, shut_);
  }
  blinks_.Tick(seconds);
}

// --- Mouths

MouthAccessory::MouthAccessory(const AccessoryBlueprint& what, SceneObject& place)
    : AnimatedAccessory(what, place, MouthAnimations()),
      place_(&place),
      looks_{Size{LookNamed("MouthReactHappy"), {0.5f, 0.6f}},
             Size{LookNamed("MouthSadLoop"), {-0.1f, -0.58f}},
             Size{LookNamed("MouthReactSurprised"), {-0.38f, -0.05f}},
             Size{LookNamed("MouthChewClosed"), {-0.6f, -0.65f}}},
      bred_(LookNamed("MouthSize")) {}

std::string_view MouthAccessory::RestOf(int personality) const {
  static constexpr std::array<std::string_view, kNoPersonality + 1> kRest{
      "MouthAngryLoop", "MouthHappyLoop", "Idle", "MouthHappyLoop", "MouthHappyLoop", "Idle"};
  return kRest[static_cast<size_t>(personality)];
}

// Chewing goes before its rest, and so does a treat that it still tastes.
void MouthAccessory::AnimateID(std::string_view state) {
  // Requests made while it speaks are dropped, not kept for later. AnimateVoice gets past this by
  // playing on the animator directly.
  if (speaks_ > 0) return;
  if (state == "Idle" && chews_ && IsPlaying("MouthChewClosed")) return;
  const bool rests = state == "Idle" || state == "MouthReactHappy";
  if (rests && IsPlaying("MouthReactTasty")) return;
  animator.Play(state);
}

void MouthAccessory::AnimateChewing(bool on) {
  // Must be set before the call: were it still true, AnimateID would ignore the Idle that ends the
  // chewing.
  chews_ = on;
  AnimateID(on ? "MouthChewClosed" : "Idle");
}

void MouthAccessory::AnimateVoice(std::string_view state, float seconds) {
  speaks_ = seconds;
  animator.Play(state, seconds);
}

void MouthAccessory::SetSize(float attribute) {
  bred_.weight = attribute;
  // With no seconds to ease over, Show leaves the weight as just set and only writes it to the
  // face. Tick uses that weight for the size even when the face has no such shape.
  Show(bred_, attribute, 0);
}

void MouthAccessory::Tick(float open, float seconds) {
  speaks_ -= seconds;
  animator.Tick(seconds);
  const Vector3 before = place_->Position() + Vector3(0, 0, -0.5f);
  if (chews_) ParticleSystemHub::Emit(&ParticleSystemHub::chewingParticles, before);
  if (IsPlaying("MouthReactPuke")) ParticleSystemHub::Emit(&ParticleSystemHub::pukeParticles, before);
  static constexpr float kBred = 0.4f;  // as much as the look does
  Vector2 size = Vector2(1, 1) * (1 + kBred * bred_.weight);
  for (Size& part : looks_) {
    // Only the happy look opens the mouth from outside, and the larger value wins: playing at 0.8
    // with open at 0.5 stays at 0.8.
    const float gapes = part.look.name == "MouthReactHappy" ? open : 0;
    Show(part.look, std::max(animator.WeightOf(part.look.name), gapes), seconds);
    size += part.more * part.look.weight;
  }
  // The floors keep the scale from reaching zero or turning over: bred at -1 and chewing fully,
  // the height would be 0.6 - 0.65 = -0.05, and becomes 0.25.
  if (object_) object_->SetLocalScale({std::max(0.3f, size.x), std::max(0.25f, size.y), 1});
}

}  // namespace Greenvat
