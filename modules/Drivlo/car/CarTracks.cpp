#include "modules/Drivlo/car/CarTracks.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/world/SkidMarks.h"

using namespace engine;

namespace Drivlo {

static const Color kRubber{0.169f, 0.141f, 0.251f};

void CarTracks::Fields(FieldVisitor& f) { f("m_Splash", m_Splash), f("m_Squish", m_Squish); }
void CarTracks::OnStart() {
  marks_ = World::FindFirst<SkidMarks>();
  tyres_.resize(Get<CarController>()->Wheels.size());
}
void CarTracks::OnDisable() {
  for (Tyre& tyre : tyres_) tyre.leaves = false;
}

// --- On the ground

void CarTracks::OnFrame() {
  Ref<CarController> car = Get<CarController>();
  Ref<Rigidbody3D> body = Get<Rigidbody3D>();
  bool slides = car->IsGrounded() && std::abs(Dot(body->Velocity(), Owner().Right())) > 5;
  Color color = alpha_ > 0 ? color_.WithAlpha(alpha_) : kRubber.WithAlpha(0.28f);
  for (size_t i = 0; i < tyres_.size() && marks_; ++i) {
    Vector3 place = car->Wheels[i]->Position();
    bool touches = place.y < 0.95f && !body->IsKinematic();
    if (touches && (slides || alpha_ > 0))
      Leave(tyres_[i], place, color);
    else
      tyres_[i].leaves = false;
  }
  float speed = Clamp01(std::abs(car->Speed()) / 20), heard = Clamp01(2 * alpha_);
  m_Squish->SetVolume(0.7f * speed * heard);
  m_Squish->SetPitch(0.73f + 0.57f * speed);
}

void CarTracks::Leave(Tyre& tyre, const Vector3& place, const Color& color) {
  constexpr float kAboveGround = 0.14f, kStep = 0.5f, kWidth = 0.36f;
  Vector3 here{place.x, kAboveGround, place.z}, way = here - tyre.last;
  if (tyre.leaves && way.Length() < kStep) return;
  Vector3 side = Vector3(way.z, 0, -way.x).Normalized() * kWidth;
  if (tyre.leaves && way.Length() < 4) {
    marks_->Add(tyre.last, here, tyre.side.SqrLength() > 0 ? tyre.side : side, side, color);
    FadeColor();
    tyre.side = side;
  } else {
    tyre.side = {};
  }
  tyre.last = here;
  tyre.leaves = true;
}

// --- Paint

void CarTracks::FadeColor() {
  if (alpha_ <= 0 || ++coloredMarks_ <= 200 || inPool_) return;
  alpha_ *= 0.99f;
  if (alpha_ < 0.05f) alpha_ = 0;
  ShowTyres();
}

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
