/*
 * Gives an animal its own build and colour, shows it as a detailed or a simple model, and lets it
 * grow, sound and fade away. OnCreate draws the proportions, and Start, which does its work once,
 * prepares both models and picks the one for the current view. Colour, fade and glow are kept in
 * fields that ShowLook writes to the renderers, and sizes are passed on by ShowScales, so a change
 * to one of these fields shows only after the matching call. Growing sets a target first and then
 * lets a tween move the sizes towards it.
 */
#include "modules/Wildmere/animals/AnimalGameObject.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/AnimalFade.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/animals/Movement.h"
#include "modules/Wildmere/animals/TransformScaleRandomizer.h"
#include "modules/Wildmere/effects/Effects.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/motion/DovideTween.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

void AnimalAudioHub::Fields(FieldVisitor& f) {
  f("Eat", Eat), f("EatIntense", EatIntense), f("EatSniff", EatSniff), f("Appear", Appear),
      f("AmbientSounds", AmbientSounds), f("FlyOff", FlyOff);
}

void AnimalGameObject::Fields(FieldVisitor& f) {
  f("Category", Category), f("Radius", Radius), f("AnimalGO", AnimalGO), f("LODAnimalGO", LODAnimalGO),
      f("Shadow", Shadow);
  f("OverViewScale", OverViewScale), f("ZoomViewScale", ZoomViewScale), f("Incandescent", Incandescent),
      f("PolarIncandescent", PolarIncandescent), f("VariantIncandescent", VariantIncandescent);
  f("PolarBody", PolarBody), f("PolarCoat", PolarCoat), f("VariantBody", VariantBody),
      f("VariantCoat", VariantCoat), f("AnimalTintColor", AnimalTintColor);
  f("ScaleRange", ScaleRange), f("Teenage", Teenage), f("Kid", Kid), f("AnimalAudioHub", AnimalAudioHub);
  f("minAmbinenceSoundTime", minAmbinenceSoundTime), f("maxAmbinenceSoundTime", maxAmbinenceSoundTime);
}

// Both references are found in OnCreate, so these two may not be called before it.
AnimalBehaviour& AnimalGameObject::Behaviour() const { return *animalBehaviour_; }
Movement& AnimalGameObject::Mover() const { return *movement_; }

void AnimalGameObject::OnCreate() {
  animalBehaviour_ = Get<AnimalBehaviour>();
  movement_ = Get<Movement>();
  // Half of them arrive as teenagers, the other half as kids. Nobody arrives as an adult.
  Growth = Random::Value() >= 0.5f ? 1 : 0;
  // Radius is overwritten by ApplyBoneTarget, so the value from the content has to be kept before
  // that is called.
  orgR_ = Radius;
  const std::array ranges = ScaleRange.All();
  // These factors are drawn once and kept for life. Each age multiplies them, so an animal with
  // long ears keeps them long for its age.
  std::transform(ranges.begin(), ranges.end(), baseRandomd_.begin(), Draw);
  ApplyBoneTarget();
  // It begins at its target size, so nothing grows until Grow is called.
  boneScaling_ = boneTargetScaling_;
}

void AnimalGameObject::Start() {
  // Wear may call this before OnStart does. A second run would multiply the scales of the models
  // again and draw other colours.
  if (std::exchange(started_, true)) return;
  animalFade_ = Owner().GetOrAdd<AnimalFade>();
  Bones = AnimalGO->GetBelow<Wildmere::Bones>(Inactive::kInclude);
  AnimalGO->SetLocalScale(AnimalGO->LocalScale() * ZoomViewScale);
  LODAnimalGO->SetLocalScale(LODAnimalGO->LocalScale() * OverViewScale);
  finalColor_ = AnimalTintColor(Random::Value());
  // The dry colour taken 40 to 50 percent of the way to black, at half the opacity.
  underwaterColor_ = Lerp(finalColor_, Color(0, 0, 0), Random::Range(0.4f, 0.5f)).WithAlpha(0.5f);
  glow_ = Incandescent;
  ShowVersion(NatureController::Instance()->ViewMode == NatureViewMode::OverView);
  Play(AnimalAudioHub->Appear);
  animalFade_->FadeIn(1);
  ambienceSoundTimer_ = Random::Range(minAmbinenceSoundTime, maxAmbinenceSoundTime);
  tsrList_ = GetAllBelow<TransformScaleRandomizer>(Inactive::kInclude);
}

// --- How it looks

void AnimalGameObject::Wear(const Ref<Mesh>& body, const Ref<Material>& coat, float glow) {
  // A kind without such a body keeps its usual look.
  if (!body) return;
  // Start sets glow_ to the usual value, so it has to be over before the new glow is stored.
  Start();
  for (const Ref<MeshRenderer>& renderer : AnimalGO->GetAllBelow<MeshRenderer>(Inactive::kInclude))
    renderer->SetSharedMesh(body);
  for (const Ref<MeshRenderer>& renderer : LODAnimalGO->GetAllBelow<MeshRenderer>(Inactive::kInclude))
    renderer->SetSharedMaterial(coat);
  glow_ = glow;
  ShowLook();
}

void AnimalGameObject::ShowLook() {
  PropertyBlock look;
  look.SetColor("_Color", Lerp(finalColor_, underwaterColor_, SmoothStep(0, 1, colorBlend_)));
  look.SetFloat("_Fade", shown_);
  look.SetFloat("_Incandescent", glow_);
  // The hidden model gets the look too, so a change of view shows the same animal.
  for (const Object& model : {AnimalGO, LODAnimalGO})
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
  const NatureController& nc = *NatureController::Instance();
  AnimateFx = nc.ViewMode == NatureViewMode::ZoomView &&
              nc.CullingCamera->CullTestBounds(activeRenderer_->WorldBounds());
  // Half a second in the water aims at 0.5, and a second or more at 1.
  const float wet = Clamp01(animalBehaviour_->TimeSwiming);
  if (colorBlend_ == wet) return;
  // It darkens at 5 a second but dries at 0.5, so going from fully wet to dry takes two seconds.
  // MoveTowards ends exactly on its goal, so the comparison above then holds and saves writing the
  // look each frame.
  colorBlend_ = MoveTowards(colorBlend_, wet, Time::DeltaTime() * (wet == 0 ? 0.5f : 5));
  ShowLook();
}

void AnimalGameObject::ShowVersion(bool forOverView) {
  // A call that comes too early is not lost, because Start asks for the view mode itself.
  if (!started_) return;
  animalBehaviour_->SwitchAnimationComponent(forOverView);
  AnimalGO->SetActive(!forOverView);
  LODAnimalGO->SetActive(forOverView);
  activeRenderer_ = (forOverView ? LODAnimalGO : AnimalGO)->GetBelow<MeshRenderer>(Inactive::kInclude);
  // The bones belong to the detailed model, so there are none to use while the simple one is
  // shown.
  ActiveBones = forOverView ? nullptr : Bones;
  ShowLook();
  ShowScales();
}

// --- Life

void AnimalGameObject::RemoveMe() {
  // Later calls are ignored, so the fade and the delayed removal are started once.
  if (std::exchange(destroyed_, true)) return;
  animalFade_->FadeOut(0.5f);
  CallAfter(0.5f, [this] {
    // Checked only after the fade, since the instance may have gone in that half second.
    if (AnimalInstance) AnimalInstance->RemoveMe();
  });
}

void AnimalGameObject::ApplyBoneTarget() {
  const Proportions<float> adult{1, 1, 1, 1, 1, 1};
  const Scales stage = (Growth == 0 ? Kid : Growth == 1 ? Teenage : adult).All();
  // Both arrays follow the order of Proportions::All, with the whole body first. A kid with a
  // factor of 1.05 and a stage of 0.7 aims at 0.735.
  for (size_t part = 0; part < stage.size(); ++part)
    boneTargetScaling_[part] = baseRandomd_[part] * stage[part];
  // Taken from orgR_ so that repeated calls don't add up: 0.6 with a factor of 1.05 gives 0.63
  // every time. The age plays no part in it.
  Radius = baseRandomd_[0] * orgR_;
}

void AnimalGameObject::ShowScales() {
  for (const Ref<TransformScaleRandomizer>& part : tsrList_) part->UpdateScale();
  const float wide = LODAnimalGO->ActiveSelf() ? OverViewScale : 1.2f;
  // The shadow shrinks with the fade and with the size of the body. For a kid in the zoom view,
  // 0.6 * 1 * 1.2 * 0.7 gives 0.504. The lower limit keeps the scale above zero when nothing is
  // shown.
  if (Shadow) Shadow->SetLocalScale(std::max(0.001f, orgR_ * shown_ * wide * boneScaling_[0]));
}

void AnimalGameObject::DropShadow() const {
  if (!Shadow) return;
  const Vector2 at = OnMap(Owner().Position());
  const float water = NatureController::Instance()->WaterLevel;
  Vector3 normal;
  const float ground = WildmereLib::GetDepthAndNormal(at, normal);
  // The shadow lies on the ground or on the water, whichever is higher, and a little above it so
  // that the two surfaces don't coincide. Over water it stays level, over land it follows the
  // slope.
  Shadow->SetPosition(InWorld(at, std::max(ground, water) + 0.06f));
  Shadow->SetRotation(Quaternion::FromTo({0, 1, 0}, ground > water ? normal : Vector3(0, 1, 0)));
}

void AnimalGameObject::Grow() {
  const AnimalController& shared = *AnimalController::Instance();
  // Growing starts from the size it has now, even if an earlier tween has not finished.
  beginScaling_ = boneScaling_;
  if (IsAdult()) {
    AudioHub::Play("AnimalFullGrow", Owner().Position());
    return DovideTween::Start({this, &AnimalGameObject::PopUp}, shared.FullGrowDuration, shared.FullGrowCurve,
                              0.0f);
  }
  // Raised before ApplyBoneTarget, which reads it to choose the proportions of the new age.
  ++Growth;
  AudioHub::Play("AnimalGrow", Owner().Position());
  ApplyBoneTarget();
  DovideTween::Start({this, &AnimalGameObject::GrowUp}, shared.GrowDuration, shared.GrowCurve, 0.0f);
}

bool AnimalGameObject::GrowUp(float progress) {
  const Vector2 beside = Random::InsideCircle() * (0.75f * Radius);
  Effects::Fire("AnimalGlow", Owner().Position() + InWorld(beside));
  for (size_t part = 0; part < boneScaling_.size(); ++part)
    boneScaling_[part] = LerpUnclamped(beginScaling_[part], boneTargetScaling_[part], progress);
  ShowScales();
  return false;
}
// An adult only swells for a moment.
bool AnimalGameObject::PopUp(float progress) {
  for (size_t part = 0; part < boneScaling_.size(); ++part)
    boneScaling_[part] = progress == 1 ? boneTargetScaling_[part] : beginScaling_[part] + progress * 0.1f;
  ShowScales();
  return false;
}

// --- Voice

void AnimalGameObject::Play(const Wildmere::AnimalAudioHub::Effect& sound) const {
  if (sound) Toolkit::VezaraVeved::Instance()->PlayEffect(sound, Owner().Position());
}

void AnimalGameObject::Targeted() {
  // At most once a second, and not while it sleeps.
  if (animalBehaviour_->IsSleeping() || lastTimePlayedTargetSound_ + 1 >= Time::Now()) return;
  lastTimePlayedTargetSound_ = Time::Now();
  Play(AnimalAudioHub->Appear);
}

void AnimalGameObject::UpdateAudio() {
  // This only counts down while the controller calls it, so an animal that is not on the list of
  // near ones keeps the rest of its waiting time.
  if ((ambienceSoundTimer_ -= Time::DeltaTime()) > 0) return;
  if (animalBehaviour_->IsSleeping()) {
    AudioHub::Play("AnimalSleeping", Owner().Position());
    // Sleeping sounds come at an even pace, unlike the random pauses of one that is awake.
    ambienceSoundTimer_ = 5;
  } else {
    Play(AnimalAudioHub->AmbientSounds);
    ambienceSoundTimer_ = Random::Range(minAmbinenceSoundTime, maxAmbinenceSoundTime);
  }
}

}  // namespace Wildmere
