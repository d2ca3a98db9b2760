#include "modules/Wildmere/animals/AnimalGameObject.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/AnimalFade.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;

namespace Wildmere {

static float Within(const Vector2& range) { return Random::Range(range.x, range.y); }

void AnimalGameObject::Fields(FieldVisitor& f) {
  f("Category", Category), f("m_Radius", m_Radius), f("m_OverViewScale", m_OverViewScale),
      f("m_Model", m_Model), f("m_Simple", m_Simple), f("m_Shadow", m_Shadow);
  f("m_PolarCoat", m_PolarCoat), f("m_VariantCoat", m_VariantCoat), f("m_PolarBody", m_PolarBody),
      f("m_VariantBody", m_VariantBody), f("AnimalTintColor", AnimalTintColor);
  f("m_ScaleRange", m_ScaleRange), f("m_Teenage", m_Teenage), f("m_Kid", m_Kid), f("m_Audio", m_Audio);
}

AnimalBehaviour& AnimalGameObject::Behaviour() const { return *behaviour_; }
Movement& AnimalGameObject::Mover() const { return *movement_; }

void AnimalGameObject::OnCreate() {
  behaviour_ = Get<AnimalBehaviour>();
  movement_ = Get<Movement>();
  fade_ = Owner().GetOrAdd<AnimalFade>();
  growth_ = Random::Range(0, 2);
  const std::array ranges = m_ScaleRange.All();
  std::transform(ranges.begin(), ranges.end(), base_.begin(), Within);
  scales_ = TargetScales();
  finalColor = AnimalTintColor(Random::Value());
  underwaterColor = Lerp(finalColor, Color(0, 0, 0), Random::Range(0.4f, 0.5f)).WithAlpha(1);
  FindParts();
  m_Shadow->SetSharedMesh(ShadowDisc());
  ShowVersion(NatureController::Instance()->ViewMode() == NatureViewMode::OverView);
  fade_->FadeIn(1);
}

void AnimalGameObject::OnStart() {
  if (shown_ >= 1) return;  // it was always there
  Play(m_Audio.Appear);
  CallAfter(1, [] { AudioHub::Play("NewAnimalAppeardBoom"); });
}

// --- How it looks

void AnimalGameObject::Wear(const Ref<Mesh>& body, const Ref<Material>& coat) {
  if (body)
    for (const Ref<MeshRenderer>& renderer : m_Model->GetAllBelow<MeshRenderer>(Inactive::kInclude))
      renderer->SetSharedMesh(body);
  if (coat)
    for (const Ref<MeshRenderer>& renderer : m_Simple->GetAllBelow<MeshRenderer>(Inactive::kInclude))
      renderer->SetSharedMaterial(coat);
}

void AnimalGameObject::ShowLook() {
  PropertyBlock look;
  look.SetColor("_Color", Lerp(finalColor, underwaterColor, SmoothStep(0, 1, colorBlend)));
  look.SetFloat("_Fade", shown_);
  for (const Ref<SceneObject>& model : {m_Model, m_Simple})
    for (const Ref<MeshRenderer>& renderer : model->GetAllBelow<MeshRenderer>(Inactive::kInclude))
      renderer->SetPropertyBlock(look);
}

void AnimalGameObject::SetFade(float shown) {
  shown_ = shown;
  ShowLook();
  ShowScales();
}

// Darker under water, and soon so.
void AnimalGameObject::OnFrame() {
  const float wet = Clamp01(movement_->SwimingBlend());
  if (colorBlend == wet) return;
  colorBlend = MoveTowards(colorBlend, wet, Time::DeltaTime() * (wet == 0 ? 0.5f : 5));
  ShowLook();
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
Vector3 AnimalGameObject::Wettest() const {
  Ref<Bones> bones = m_Model->GetBelow<Bones>();
  return bones ? bones->GetRandomDripplePosition() : Owner().Position();
}
SceneObject& AnimalGameObject::Top() const {
  Ref<SceneObject> top = m_Model->FindBelow("ThinkBubble");
  return top ? *top : Owner();
}

// --- Life

void AnimalGameObject::BeThere() { fade_->Finish(); }

void AnimalGameObject::RemoveMe() {
  if (std::exchange(destroyed, true)) return;
  fade_->FadeOut(0.5f);
  CallAfter(0.5f, [this] { AnimalController::Instance()->RemoveAnimal(*this); });
}

void AnimalGameObject::FindParts() {
  static constexpr std::initializer_list<const char*> kBones[] = {
      {},       {"Head"}, {"RightFront", "LeftFront", "RightBack", "LeftBack"}, {"RightEar", "LeftEar"},
      {"Tail"}, {"Neck"}};
  for (size_t part = 0; part < parts_.size(); ++part)
    for (const char* name : kBones[part])
      if (Ref<SceneObject> bone = m_Model->FindBelow(name)) parts_[part].push_back(bone);
}

void AnimalGameObject::ShowScales() {
  m_Simple->SetLocalScale(scales_[0] * m_OverViewScale);
  m_Shadow->Owner().SetLocalScale(m_Radius * shown_ * (m_Simple->ActiveSelf() ? m_OverViewScale : 1.2f));
  m_Model->SetLocalScale(scales_[0]);
  for (size_t part = 1; part < parts_.size(); ++part)
    for (const Ref<SceneObject>& bone : parts_[part]) bone->SetLocalScale(scales_[part]);
}

AnimalGameObject::Scales AnimalGameObject::TargetScales() const {
  const Proportions<float> grown{1, 1, 1, 1, 1, 1};
  const Scales stage = (growth_ == 0 ? m_Kid : growth_ == 1 ? m_Teenage : grown).All();
  Scales target;
  for (size_t part = 0; part < target.size(); ++part) target[part] = base_[part] * stage[part];
  return target;
}

void AnimalGameObject::Grow() {
  AudioHub::Play(IsAdult() ? "AnimalFullGrow" : "AnimalGrow", Owner().Position());
  const bool pops = IsAdult();
  if (!pops) ++growth_;
  StopRoutine("GrowUp");
  StartRoutine(GrowUp(pops), "GrowUp");
}

// An adult only swells for a moment.
Routine AnimalGameObject::GrowUp(bool pops) {
  constexpr float kSeconds = 1.48f;
  const Scales from = scales_, to = TargetScales();
  co_await Toolkit::OverTime(kSeconds, [&](float t) {
    for (size_t part = 0; part < scales_.size(); ++part)
      scales_[part] = pops ? from[part] + 0.1f * std::sin(t * kPi)
                           : LerpUnclamped(from[part], to[part], EaseOut(Easing::kElastic, t));
    ShowScales();
    if (pops) return;
    Vector2 beside = Random::InsideCircle() * (0.75f * Radius());
    Effects::Mark("AnimalGlow", Owner().Position() + Vector3(beside.x, Radius(), beside.y), 20);
  });
  scales_ = to;
  ShowScales();
}

// --- Voice

void AnimalGameObject::Play(const Sound& sound) const {
  if (sound) Toolkit::VezaraVeved::Instance()->PlayEffect(sound, Owner().Position());
}

void AnimalGameObject::Targeted() {
  if (behaviour_->IsSleeping() || Time::Now() - lastTimePlayedTargetSound < 1) return;
  lastTimePlayedTargetSound = Time::Now();
  Play(m_Audio.Appear);
}

void AnimalGameObject::UpdateAudio() {
  if ((ambienceSoundTimer -= Time::DeltaTime()) > 0) return;
  ambienceSoundTimer = behaviour_->IsSleeping() ? 5 : Random::Range(3.0f, 6.0f);
  if (behaviour_->IsSleeping())
    AudioHub::Play("AnimalSleeping", Owner().Position());
  else
    Play(m_Audio.AmbientSounds);
}

}  // namespace Wildmere
