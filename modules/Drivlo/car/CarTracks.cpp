#include "modules/Drivlo/car/CarTracks.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/car/CarController.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "modules/Drivlo/world/SkidMarks.h"

using namespace engine;

namespace Drivlo {

static const Color kRubber{0.169f, 0.141f, 0.251f};

void CarTracks::Fields(FieldVisitor& f) {
  f("m_Body", m_Body), f("m_Splash", m_Splash), f("m_Squish", m_Squish);
}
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
  Color color = alpha_ > 0 ? color_.WithAlpha(alpha_) : kRubber.WithAlpha(0.35f);
  for (size_t i = 0; i < tyres_.size() && marks_; ++i) {
    Vector3 place = car->Wheels[i]->Position();
    bool touches = place.y < 0.95f && !body->IsKinematic();
    if (touches && (slides || alpha_ > 0))
      Leave(tyres_[i], place, color);
    else
      tyres_[i].leaves = false;
  }
  float speed = Clamp01(std::abs(car->Speed()) / 20), heard = Clamp01(2 * alpha_);
  m_Squish->SetVolume(0.35f * speed * heard);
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
void CarTracks::PaintBody(const Color& color) {
  m_Body->Get<MeshRenderer>()->OwnMaterial().SetMainColor(color);
}

void CarTracks::Splash(const Color& color) {
  float speed = Get<Rigidbody3D>()->Velocity().Length(), strength = Clamp(speed / 15, 0.5f, 2.0f);
  for (int i = 0; i < 34; ++i) {
    EmitParams drop;
    Vector2 way = Random::InsideCircle() * (4 + 4 * strength);
    drop.startColor = color;
    drop.position = Owner().Position() + Vector3(way.x * 0.25f, 0.4f, way.y * 0.25f);
    drop.velocity =
        Get<Rigidbody3D>()->Velocity() * 0.4f + Vector3(way.x, Random::Range(4.0f, 10.0f) * strength, way.y);
    m_Splash->Emit(drop);
  }
  QVGameSettings::Play("Sounds/splash", 0.4f * strength, Random::Range(0.9f, 1.15f));
}

}  // namespace Drivlo
