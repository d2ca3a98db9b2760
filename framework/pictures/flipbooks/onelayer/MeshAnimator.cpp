/*
 * Plays a one-layer flip-book by putting the mesh of the current frame on the renderer. Frames are
 * counted across all passes, and the count is reduced to a mesh index only for showing. Step
 * passes time to the stepper's Advance, while Turn moves the frame, shows it and tells the
 * delegate. An async animator gets its animation later, through Load and a waiting routine.
 */
#include "framework/pictures/flipbooks/onelayer/MeshAnimator.h"

#include <algorithm>
#include <limits>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace MirelEngine {

void MeshAnimator::Fields(FieldVisitor& f) {
  f("_animationAsset", AnimationAsset);
  f("_animationAssetPath", AnimationAssetPath);
  f("_animationAssetGuid", AnimationAssetGuid);
  f("_autoPlay", AutoPlay);
  f("_defaultFrame", DefaultFrame);
  f("_delegate", Delegate);
  f("_isAsync", IsAsync);
  f("_loop", m_Loop);
}

const Ref<Material>& MeshAnimator::DefaultMaterial() {
  // Shared by all animators and never destroyed, so it doesn't depend on the order of destruction
  // at exit.
  static const Ref<Material>& material = *new Ref<Material>(MakeAsset<Material>("Flat"));
  return material;
}

MeshRenderer& MeshAnimator::Renderer() {
  if (!m_MeshRenderer) m_MeshRenderer = Owner().GetOrAdd<MeshRenderer>();
  return *m_MeshRenderer;
}

void MeshAnimator::OnCreate() {
  if (!Renderer().SharedMaterial()) Renderer().SetSharedMaterial(DefaultMaterial());
  if (!Delegate) Delegate = Get<IMeshAnimatorDelegate>();
  // An animation that was set before creation is kept. The path is written into the asset itself,
  // so animators sharing it see the same one.
  if (!Animation && AnimationAsset) {
    Animation = AnimationAsset;
    Animation->Path = AnimationAssetPath;
  }
  Jump(DefaultFrame);
}

// --- Frames

int MeshAnimator::LastFrame() const {
  if (!IsLoaded()) return 0;
  // Ten frames with a loop of 2 make 30, the last being 29. Counted in 64 bits because many passes
  // could overflow an int. Endless looping gives the last frame of one pass.
  int64_t frames = (std::max<int64_t>(m_Loop, 0) + 1) * Animation->FrameCount();
  return static_cast<int>(std::min<int64_t>(frames, std::numeric_limits<int>::max())) - 1;
}

int MeshAnimator::ClampFrame(int frame) const {
  if (!IsLoaded()) return 0;
  if (m_Loop >= 0) return std::clamp(frame, 0, LastFrame());
  // Endless playing wraps round: of ten frames, 12 becomes 2, and -1 becomes 9, as % keeps the
  // sign.
  int rest = frame % Animation->FrameCount();
  return rest < 0 ? rest + Animation->FrameCount() : rest;
}

Ref<Mesh> MeshAnimator::SharedMesh() const {
  return IsLoaded() ? Animation->FrameMesh(CurrentIndex()) : Ref<Mesh>();
}

void MeshAnimator::Show() { Renderer().SetSharedMesh(SharedMesh()); }

// Without an animation the frame number stays and the renderer's mesh is cleared. The delegate
// isn't told.
void MeshAnimator::Jump(int frame) {
  if (Animation) {
    ElapsedTime = 0;
    m_CurrentFrame = ClampFrame(frame);
  }
  Show();
}

float MeshAnimator::Progress() const {
  // Also covers the -1 that Duration gives without an animation.
  if (!(Duration() > 0)) return 0;
  float frames = LastIndex() > 0 ? static_cast<float>(CurrentIndex()) / static_cast<float>(LastIndex()) : 0;
  return Clamp01(frames + ElapsedTime / Duration());
}

engine::Bounds MeshAnimator::Bounds() { return Renderer().WorldBounds(); }

engine::Bounds MeshAnimator::Crop() const {
  if (!Animation) return {};
  engine::Bounds crop = Animation->Crop().Transformed(Owner().LocalToWorld());
  crop.center.z = Owner().Position().z;
  crop.extents.z = 0;
  return crop;
}

// --- Playing

void MeshAnimator::Play() {
  if (!IsPlaying) Begin(m_CurrentFrame == LastFrame() ? 0 : m_CurrentFrame);
}

// State and mesh are set before the delegate hears of it. It is tested twice because the first
// call may remove it.
void MeshAnimator::Begin(int frame) {
  IsComplete = false;
  IsPlaying = true;
  Jump(frame);
  if (Delegate) Delegate->OnMeshAnimatorPlay(*this);
  if (Delegate) Delegate->OnMeshAnimatorFrame(*this);
}

void MeshAnimator::Stop() {
  if (!IsPlaying) return;
  ElapsedTime = 0;
  IsPlaying = false;
  if (Delegate) Delegate->OnMeshAnimatorStop(*this);
}

void MeshAnimator::OnFrame() { Step(Time::DeltaTime()); }

// One that is hidden waits where it is.
void MeshAnimator::Step(float seconds) {
  // With a single mesh there is nothing to turn to, so no time is gathered.
  if (IsPlaying && IsLoaded() && LastIndex() > 0 && Renderer().Enabled())
    Advance(seconds, Animation->FramesPerSecond());
  else
    ElapsedTime = 0;
}

void MeshAnimator::Turn(int way) {
  m_CurrentFrame = ClampFrame(m_CurrentFrame + way);
  Show();
  if (Delegate) Delegate->OnMeshAnimatorFrame(*this);
}

// --- Loading

MeshLoader::Operation MeshAnimator::Load(int priority) {
  if (!IsAsync || IsLoaded() || AnimationAssetGuid.empty()) return nullptr;
  Ref<MeshLoader> loader = MeshLoader::Instance();
  if (!loader) return nullptr;
  MeshLoader::Operation operation = loader->Load(AnimationAssetGuid, priority);
  if (!m_LoadOperation) m_LoadOperation = operation;
  if (!m_IsLoading) StartRoutine(WaitForAnimation());
  return m_LoadOperation;
}

Routine MeshAnimator::WaitForAnimation() {
  m_IsLoading = true;
  // The copy keeps the operation alive during the wait and shows afterwards whether it is still
  // the current one.
  MeshLoader::Operation operation = m_LoadOperation;
  co_await operation;
  // It may have been unloaded, and asked for again, in the meantime.
  if (operation != m_LoadOperation) co_return;
  // Null when the load was cancelled or found nothing; IsLoaded then stays false.
  Animation = operation->Asset;
  m_IsLoading = false;
}

void MeshAnimator::Unload() {
  if (!IsAsync) return;
  // Has to come before Show, which then clears the mesh. Letting go of the operation below allows
  // the loader to free the asset.
  Animation = nullptr;
  Show();
  m_LoadOperation = nullptr;
  m_IsLoading = false;
}

}  // namespace MirelEngine
