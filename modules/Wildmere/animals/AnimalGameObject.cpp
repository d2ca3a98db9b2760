#include "modules/Wildmere/animals/AnimalGameObject.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

// What grows at its own pace: a kid has a large head and a short tail.
static constexpr struct {
  const char* path;
  float kid, teenage;
} kGrowing[] = {{"", 0.7f, 0.88f},
                {"Pose/Head", 1.22f, 1.08f},
                {"Pose/Head/Ears", 0.75f, 0.85f},
                {"Pose/Tail", 0.6f, 0.75f}};

void AnimalGameObject::Fields(FieldVisitor& f) {
  f("Category", Category), f("m_Radius", m_Radius), f("m_OverViewScale", m_OverViewScale),
      f("m_Model", m_Model), f("m_Simple", m_Simple), f("m_Shadow", m_Shadow);
  f("m_Coats", m_Coats), f("m_PolarCoat", m_PolarCoat), f("m_VariantCoat", m_VariantCoat),
      f("m_ScaleRange", m_ScaleRange), f("m_Voice", m_Voice);
}

AnimalBehaviour& AnimalGameObject::Behaviour() const { return *behaviour_; }
Movement& AnimalGameObject::Mover() const { return *movement_; }

void AnimalGameObject::OnCreate() {
  behaviour_ = Get<AnimalBehaviour>();
  movement_ = Get<Movement>();
  growth_ = Random::Range(0, 2);
  for (size_t i = 0; i < kParts; ++i) {
    parts_[i].base = Random::Range(m_ScaleRange.x, m_ScaleRange.y);
    parts_[i].scale = TargetOf(i);
  }
  if (!m_Coats.empty())
    Wear(m_Coats[static_cast<size_t>(Random::Range(0, static_cast<int>(m_Coats.size())))]);
  m_Shadow->SetSharedMesh(ShadowDisc());
  ShowVersion(NatureController::Instance()->ViewMode() == NatureViewMode::OverView);
}

void AnimalGameObject::Wear(const Ref<Material>& coat) {
  if (!coat) return;
  for (const Ref<SceneObject>& model : {m_Model, m_Simple})
    for (const Ref<MeshRenderer>& renderer : model->GetAllBelow<MeshRenderer>(Inactive::kInclude))
      renderer->SetSharedMaterial(coat);
}

void AnimalGameObject::ShowVersion(bool forOverView) {
  m_Model->SetActive(!forOverView);
  m_Simple->SetActive(forOverView);
  behaviour_->SwitchAnimationComponent(forOverView);
  ShowScales();
}

bool AnimalGameObject::AnimateFx() const {
  if (!m_Model->IsActive()) return false;
  Ref<MeshRenderer> body = m_Model->GetBelow<MeshRenderer>();
  return body && body->IsVisible();
}

Vector3 AnimalGameObject::PlaceOf(const char* part) const {
  Ref<SceneObject> found = m_Model->FindBelow(part);
  return m_Model->IsActive() && found ? found->Position() : Owner().Position() + Vector3(0, Radius(), 0);
}
SceneObject& AnimalGameObject::Top() const {
  Ref<SceneObject> top = m_Model->FindBelow("Top");
  return top ? *top : Owner();
}

// --- Life

void AnimalGameObject::OnFrame() {
  if (leaves_ ? life_ <= 0 : life_ >= 1) {
    if (leaves_) AnimalController::Instance()->RemoveAnimal(*this);
    return;
  }
  const bool wasThere = life_ > 0;
  life_ += Time::DeltaTime() * (leaves_ ? -2.0f : life_ < 0 ? 1.0f : 1.8f);
  if (!leaves_ && !wasThere && life_ > 0) {
    AudioHub::Play("NewAnimalAppeardBoom");
    Call();
  }
  ShowScales();
}

void AnimalGameObject::RemoveMe() {
  if (!leaves_) {
    leaves_ = true;
    life_ = std::min(life_, 1.0f);
  }
}

void AnimalGameObject::ShowScales() {
  const float shown = life_ <= 0 ? 0.001f
                      : leaves_  ? life_
                                 : std::max(0.001f, EaseOut(Easing::kBack, Clamp01(life_)));
  m_Simple->SetLocalScale(parts_[0].scale * m_OverViewScale * shown);
  m_Shadow->Owner().SetLocalScale(m_Radius * shown * (m_Simple->ActiveSelf() ? m_OverViewScale : 1.2f));
  m_Model->SetLocalScale(parts_[0].scale * shown);
  for (size_t i = 1; i < kParts; ++i)
    if (Ref<SceneObject> part = m_Model->FindChild(kGrowing[i].path)) part->SetLocalScale(parts_[i].scale);
}

float AnimalGameObject::TargetOf(size_t part) const {
  return parts_[part].base * (growth_ == 0 ? kGrowing[part].kid : growth_ == 1 ? kGrowing[part].teenage : 1);
}

void AnimalGameObject::Grow() {
  AudioHub::Play(IsAdult() ? "AnimalFullGrow" : "AnimalGrow", Owner().Position());
  const bool pops = IsAdult();
  if (!pops) ++growth_;
  for (Part& part : parts_) part.from = part.scale;
  StopRoutine("GrowUp");
  StartRoutine(GrowUp(), "GrowUp");
}

// An adult only swells for a moment, and everybody does on the way.
Routine AnimalGameObject::GrowUp() {
  constexpr float kSeconds = 1.48f;
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / kSeconds);
    Vector2 beside = Random::InsideCircle() * (0.75f * Radius());
    Effects::Mark("AnimalGlow", Owner().Position() + Vector3(beside.x, Radius(), beside.y), 20);
    for (size_t i = 0; i < kParts; ++i)
      parts_[i].scale =
          LerpUnclamped(parts_[i].from, TargetOf(i), EaseOut(Easing::kElastic, t)) + 0.1f * std::sin(t * kPi);
    ShowScales();
  }
}

// --- Voice

void AnimalGameObject::Call() const {
  Toolkit::VezaraVeved::Instance()->PlayEffect(m_Voice, Owner().Position());
}

void AnimalGameObject::Targeted() {
  if (behaviour_->IsSleeping() || Time::Now() - lastCall_ < 1) return;
  lastCall_ = Time::Now();
  Call();
}

void AnimalGameObject::UpdateAudio() {
  if ((soundTimer_ -= Time::DeltaTime()) > 0) return;
  soundTimer_ = behaviour_->IsSleeping() ? 5 : Random::Range(4.0f, 9.0f);
  if (behaviour_->IsSleeping())
    AudioHub::Play("AnimalSleeping", Owner().Position());
  else
    Call();
}

}  // namespace Wildmere
