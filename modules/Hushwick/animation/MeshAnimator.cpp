/*
 * Adds speed, backward play and automatic sound to the framework's flip-book player. The play
 * methods set direction and speed and meet in StartPlay, which begins only when nothing is
 * running. From then on Step scales the time and hands it to the base, which asks ClampFrame and
 * IsAtEnd how frames wrap and where they end. Sound needs no setup, as StartPlay adds the listener
 * when the animation has audio.
 */
#include "modules/Hushwick/animation/MeshAnimator.h"

#include "engine/render/Renderer.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "modules/Hushwick/animation/MirelEvents.h"

using namespace engine;

namespace Hushwick {

void MeshAnimator::Fields(FieldVisitor& f) {
  MirelEngine::MeshAnimator::Fields(f);
  f("_reversed", Reversed);
  f("_speedMultiplier", SpeedMultiplier);
}

const Ref<Material>& MeshAnimator::DefaultMaterial() {
  // Made on first use and shared by the animators that need it. It is held through a pointer that
  // is never freed, so it isn't destroyed among the other statics at exit.
  static const Ref<Material>& material = *new Ref<Material>([] {
    auto made = MakeAsset<Material>("Vornalet/Content/Hushwick/Gaspo/RTLighting Normal as Color");
    made->SetName("Default");
    made->SetFloat("_ColorMultiplier", 2);
    return made;
  }());
  return material;
}

void MeshAnimator::OnCreate() {
  Ref<Material> material = Renderer().SharedMaterial();
  // A material that has lost its shader counts as missing. This comes before the base's OnCreate,
  // which then finds a usable material.
  if (!material || !material->GetShader()) Renderer().SetSharedMaterial(DefaultMaterial());
  MirelEngine::MeshAnimator::OnCreate();
}

int MeshAnimator::ClampFrame(int frame) const {
  if (!IsLoaded() || Loop() >= 0 || !Reversed) return MirelEngine::MeshAnimator::ClampFrame(frame);
  // The remainder keeps the sign of the frame. With 10 frames, 10 stays 10, the next step down to
  // 9 gives 19, and -1 gives 9. The result can lie above the last index.
  return Animation->FrameCount() + frame % Animation->FrameCount();
}

void MeshAnimator::Play(float speed) {
  // A single number is a speed, even a whole one: Play(3) runs at triple speed, and a starting
  // frame needs both arguments.
  Reversed = false;
  SpeedMultiplier = speed;
  StartPlay();
}

void MeshAnimator::Play(int frame, float speed) {
  Reversed = false;
  Jump(frame);
  Play(speed);
}

void MeshAnimator::PlayReversed(float speed) {
  Reversed = true;
  SpeedMultiplier = speed;
  StartPlay();
}

void MeshAnimator::PlayReversed(int frame, float speed) {
  // Set before the jump, because ClampFrame counts differently when reversed.
  Reversed = true;
  Jump(frame);
  PlayReversed(speed);
}

void MeshAnimator::StartPlay() {
  // The listener is added before Begin, so it is in place when playing starts. A delegate that is
  // already set is kept.
  if (Animation && Animation->Audio && !Get<MirelEvents>()) {
    Owner().Add<MirelEvents>();
    if (!Delegate) Delegate = Get<IMeshAnimatorDelegate>();
  }
  if (!IsPlaying) Begin(CurrentFrame());
}

void MeshAnimator::Step(float seconds) {
  // At speed 2 a step of 0.02 seconds counts as 0.04, which is one frame at 25 frames per second.
  // An animation of a single frame has nowhere to go.
  if (IsPlaying && IsLoaded() && LastIndex() > 0)
    Advance(SpeedMultiplier * seconds, Animation->FramesPerSecond(), Reversed ? -1 : 1);
  else
    ElapsedTime = 0;
}

bool MeshAnimator::IsAtEnd(int way) const {
  // Backwards the end is frame 0, and an endless animation has none.
  return way > 0 ? MirelEngine::MeshAnimator::IsAtEnd(way) : Loop() >= 0 && CurrentFrame() == 0;
}

MirelEngine::MeshLoader::Operation MeshAnimator::Load(int priority) {
  Ref<MirelCore::ResourceReference> reference =
      VornaletApp::ScopedAssetMap::GetResourceReference(AnimationAssetPath);
  // If the path isn't known, the guid stays as it was and the base loads by that.
  if (reference) AnimationAssetGuid = reference->Guid();
  return MirelEngine::MeshAnimator::Load(priority);
}

}  // namespace Hushwick
