/*
 * Lays tyre marks behind the car and wears off the paint it has driven through. OnFrame hands each
 * wheel near the ground to Roll, which joins its last place to the present one and gives that
 * strip to SkidMarks. setSkidmarkColor sets alpha_ to 1, and the strips laid later thin it out
 * through FadeColor. alpha_ decides the colour of the marks, the tint of the wheels and the
 * loudness of the squish alike.
 */
#include "modules/Drivlo/car/CarTracks.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/car/CarController.h"

using namespace engine;

namespace Drivlo {

static const Color kRubber{0.169f, 0.141f, 0.251f};

void CarTracks::Fields(FieldVisitor& f) { f("m_Splash", m_Splash), f("m_Squish", m_Squish); }
void CarTracks::OnStart() {
  marks_ = World::FindFirst<SkidMarks>();
  // OnFrame uses one index for tyres_ and Wheels, so both need the same length.
  tyres_.resize(Get<CarController>()->Wheels.size());
}
void CarTracks::OnDisable() {
  for (Tyre& tyre : tyres_) tyre.rolls = false;
}

// --- On the ground

void CarTracks::OnFrame() {
  Ref<CarController> car = Get<CarController>();
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  bool slides = car->IsGrounded() && std::abs(Dot(body->Velocity(), Owner().Right())) > 5;
  for (size_t i = 0; i < tyres_.size() && marks_; ++i) {
    Vector3 place = car->Wheels[i]->Position();
    bool touches = place.y < 0.95f && !body->IsKinematic();
    if (touches)
      Roll(tyres_[i], place, slides || alpha_ > 0);
    else
      tyres_[i].rolls = false;
  }
  float speed = Clamp01(std::abs(car->Speed()) / 20), heard = Clamp01(2 * alpha_);
  m_Squish->SetVolume(0.7f * speed * heard);
  m_Squish->SetPitch(0.73f + 0.57f * speed);
}

// Marks come and go softly, over a few steps.
void CarTracks::Roll(Tyre& tyre, const Vector3& place, bool leaves) {
  constexpr float kAboveGround = 0.14f, kStep = 0.5f, kWidth = 0.28f, kSteps = 4;
  const Vector3 here{place.x, kAboveGround, place.z}, way = here - tyre.last.place;
  if (tyre.rolls && way.Length() < kStep) return;
  const Vector3 side = Vector3(way.z, 0, -way.x).Normalized() * kWidth;
  // A tyre that has just come down, or has jumped 4 or more, starts a new strip instead of being
  // joined across the gap.
  const bool goesOn = std::exchange(tyre.rolls, true) && way.Length() < 4;
  const float strength = goesOn ? MoveTowards(tyre.strength, leaves ? 1.0f : 0.0f, 1 / kSteps) : 0;
  const Color color = alpha_ > 0 ? color_.WithAlpha(alpha_) : kRubber.WithAlpha(0.28f);
  const SkidMarks::End end{here, goesOn ? side : Vector3(), color.WithAlpha(color.a * strength)};
  // Either end may be faint: a strip from 0 to 0.25 begins a mark, and one from 0.25 to 0 lets it
  // run out.
  if (goesOn && std::max(strength, tyre.strength) > 0) {
    marks_->Add(tyre.last, end);
    FadeColor();
  }
  tyre.last = end;
  tyre.strength = strength;
}

// --- Paint

void CarTracks::FadeColor() {
  // The first 200 strips, counted over all tyres and also inside the pool, keep the full colour.
  // After that each takes one percent, and some 300 more bring alpha_ below 0.05, where it is set
  // to 0 because shrinking alone would never end.
  if (alpha_ <= 0 || ++coloredMarks_ <= 200 || inPool_) return;
  alpha_ *= 0.99f;
  if (alpha_ < 0.05f) alpha_ = 0;
  ShowTyres();
}

// Dividing by kRubber cancels the tyres' own colour: at alpha_ 1 the tint times kRubber is color_,
// and at 0 the tint is white and changes nothing.
void CarTracks::ShowTyres() {
  // The tyres' own colour is in their mesh.
  Color tint(Lerp(1, color_.r / kRubber.r, alpha_), Lerp(1, color_.g / kRubber.g, alpha_),
             Lerp(1, color_.b / kRubber.b, alpha_));
  PropertyBlock look;
  look.SetColor("_Color", tint);
  for (const Ref<SceneObject>& wheel : Get<CarController>()->Wheels)
    wheel->Get<MeshRenderer>()->SetPropertyBlock(look);
}

void CarTracks::setSkidmarkColor(const Color& color) {
  color_ = color;
  alpha_ = 1;
  coloredMarks_ = 0;
  inPool_ = true;
  ShowTyres();
}

// With the speed of the car, but always some.
void CarTracks::Splash(const Color& color, float speed) {
  m_Splash->main.startSpeed = speed;
  m_Splash->main.startColor = color;
  m_Splash->Play();
}

}  // namespace Drivlo
