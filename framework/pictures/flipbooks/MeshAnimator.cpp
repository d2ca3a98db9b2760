/*
 * Steps through the frames of a source's animation and shows each in the layers below. Play marks
 * the animator as playing and starts the routine RunSteps, which feeds time into Advance once per
 * rendered frame; that calls back Turn and thus Jump, which hands each layer its mesh and tells
 * the observers. Pull compares versions and, through Build, fits the child objects to a changed
 * animation before Jump fills them. IsPlaying survives disabling, while m_IsStepping says that a
 * routine is running.
 */
#include "framework/pictures/flipbooks/MeshAnimator.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Raycaster.h"
#include "engine/ui/RectTransform.h"

using namespace engine;

namespace MirelMesh {

void MeshAnimator::Fields(FieldVisitor& f) {
  f("m_AutoPlay", AutoPlay);
  f("m_CurrentIndex", m_CurrentIndex);
  f("m_Direction", Direction);
  f("m_Framerate", Framerate);
  f("m_IsLoop", IsLoop);
  f("m_Layers", m_Layers);
  f("m_Locked", Locked);
  // Kept along with the layers it was built for, so that Pull finds a restored animator up to date
  // and leaves it alone.
  f("m_Version", m_Version);
  f("m_RenderMode", RenderMode);
  f("m_EnableCanvasOptimization", m_EnableCanvasOptimization);
  f("m_RaycastTarget", m_RaycastTarget);
}

void MeshAnimator::OnCreate() {
  Pull(false);
  if (AutoPlay) Play();
}

void MeshAnimator::OnDisable() {
  StopAllRoutines();
  // The routine is cut off before it can clear this itself; left true, it would keep StartStepping
  // from starting another after enabling.
  m_IsStepping = false;
}

Ref<MeshAnimation> MeshAnimator::Animation() const {
  Ref<IMeshAnimatorSource> source = Get<IMeshAnimatorSource>();
  return source ? source->Animation() : Ref<MeshAnimation>();
}

void MeshAnimator::Tell(void (IMeshAnimatorObserver::*what)(MeshAnimator&)) {
  for (const Ref<IMeshAnimatorObserver>& observer : Owner().GetAll<IMeshAnimatorObserver>())
    if (observer) (*observer.*what)(*this);
}

// --- Frames

int MeshAnimator::Normalize(int index) const {
  Ref<MeshAnimation> animation = Animation();
  int count = animation ? animation->FrameCount() : 0;
  if (count == 0) return 0;
  if (!IsLoop) return std::clamp(index, 0, count - 1);
  // With 10 frames in a loop 12 becomes 2, and -1, whose rest is -1, becomes 9.
  int rest = index % count;
  return rest < 0 ? rest + count : rest;
}

int MeshAnimator::LastIndex() const {
  Ref<MeshAnimation> animation = Animation();
  return animation ? std::max(animation->FrameCount() - 1, 0) : 0;
}

float MeshAnimator::IndexToRatio(int index) const {
  Ref<MeshAnimation> animation = Animation();
  if (!animation || animation->FrameCount() == 0) return 0;
  return Clamp01(static_cast<float>(index) / static_cast<float>(animation->FrameCount()));
}

int MeshAnimator::RatioToIndex(float ratio) const {
  Ref<MeshAnimation> animation = Animation();
  if (!animation || animation->FrameCount() == 0) return 0;
  // 0.55 of 10 frames is frame 5; a ratio of 1 would give 10 and is held to 9.
  return std::clamp(static_cast<int>(std::floor(static_cast<float>(animation->FrameCount()) * ratio)), 0,
                    LastIndex());
}

float MeshAnimator::Duration() const {
  Ref<MeshAnimation> animation = Animation();
  return animation ? animation->Duration() : -1;
}

float MeshAnimator::Progress() const {
  float duration = Duration();
  if (!(duration > 0)) return 0;
  int last = LastIndex();
  // Index 5 of 11 frames is 0.5, as 0 and 10 are the ends; a single frame has no way to go and
  // turns from 0 to 1 on completion.
  float progress = last > 0     ? static_cast<float>(m_CurrentIndex) / static_cast<float>(last)
                   : IsComplete ? 1.0f
                                : 0.0f;
  return Clamp01(progress + (m_IsStepping ? ElapsedTime / duration : 0));
}

void MeshAnimator::Jump(int index) {
  int before = m_CurrentIndex;
  m_CurrentIndex = Normalize(index);
  Ref<MeshAnimation> animation = Animation();
  // Runs even when the index stays the same, as Jump() and Pull need the current meshes put in
  // again; without an animation each layer gets an empty one.
  for (size_t i = 0; i < m_Layers.size(); ++i)
    if (m_Layers[i])
      m_Layers[i]->ApplyMesh(MeshAnimation::GetMesh(animation.Get(), m_CurrentIndex, static_cast<int>(i)));
  if (m_CurrentIndex != before) Tell(&IMeshAnimatorObserver::OnMeshAnimatorJump);
}

// --- Playing

void MeshAnimator::Play() {
  if (!IsPlaying) {
    bool forward = Direction == MeshAnimatorDirection::Forward;
    if (forward && m_CurrentIndex == LastIndex())
      Jump(0);
    else if (!forward && m_CurrentIndex == 0)
      Jump(LastIndex());
    IsComplete = false;
    IsPlaying = true;
    Tell(&IMeshAnimatorObserver::OnMeshAnimatorPlay);
  }
  // Outside the condition, since an animator may be playing already while no routine runs; on an
  // inactive object OnEnable makes up for it.
  StartStepping();
}

void MeshAnimator::Stop() {
  if (!IsPlaying) return;
  // Cleared before the observers hear of it, so that one of them may call Play again at once.
  IsPlaying = false;
  Tell(&IMeshAnimatorObserver::OnMeshAnimatorStop);
}

void MeshAnimator::StartStepping() {
  // A second routine would double the speed. After Stop and Play within one frame the first is
  // still running and simply goes on.
  if (!m_IsStepping && Owner().IsActive()) StartRoutine(RunSteps());
}

// An animator whose animation was taken away stops.
bool MeshAnimator::CanGoOn() {
  if (IsPlaying && !Animation()) Stop();
  m_IsStepping = IsPlaying;
  return IsPlaying;
}

Routine MeshAnimator::RunSteps() {
  ElapsedTime = 0;
  m_IsStepping = true;
  while (CanGoOn()) {
    co_await NextFrame();
    // Asked again after the wait, during which the animator may have been stopped or lost its
    // animation, whose rate is read next.
    if (!CanGoOn()) break;
    Advance(FrameSeconds(), static_cast<float>(Animation()->FramesPerSecond()),
            Direction == MeshAnimatorDirection::Reverse ? -1 : 1);
  }
}

float MeshAnimator::FrameSeconds() const {
  if (Framerate == MeshAnimatorFramerate::Variable) return Time::DeltaTime();
  int target = Time::TargetFrameRate();
  // A target of 30 gives 1/30 s, a negative one counts as 60, and 0 lets no time pass.
  return target < 0 ? 1.0f / 60 : target > 0 ? 1 / static_cast<float>(target) : 0;
}

// --- Layers

static std::string VersionOf(const MeshAnimation* animation) {
  return animation ? animation->Version() : std::string();
}

bool MeshAnimator::Dirty() const { return VersionOf(Animation().Get()) != m_Version; }

void MeshAnimator::Pull(bool force) {
  if (!force && !Dirty()) return;
  // The index is fitted to the new animation before Jump, which therefore finds no change and
  // tells nobody.
  m_CurrentIndex = Normalize(m_CurrentIndex);
  ElapsedTime = 0;
  m_Version = VersionOf(Animation().Get());
  if (!Locked) Build(force);
  Jump(m_CurrentIndex);
}

void MeshAnimator::Build(bool force) {
  Ref<MeshAnimation> animation = Animation();
  std::vector<Ref<AbstractMeshAnimatorLayer>> layers(animation ? animation->Layers().size() : 0);
  std::vector<SceneObject*> children = Owner().Children();
  // Backwards, so that of two children with the same layer name the later one stays. The list is a
  // copy, which Destroy can't upset.
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    Ref<AbstractMeshAnimatorLayer> layer = (*child)->Get<AbstractMeshAnimatorLayer>();
    if (!layer) continue;
    int index = AbstractMeshAnimatorLayer::NameToIndex((*child)->Name());
    // With 2 layers "L0001" fits and "L0002" goes; force lets none fit, which makes them all anew,
    // also for another render mode.
    bool fits = index >= 0 && !force && index < static_cast<int>(layers.size()) &&
                !layers[static_cast<size_t>(index)];
    if (fits)
      layers[static_cast<size_t>(index)] = layer;
    else
      Destroy(*child);
  }
  bool onCanvas = RenderMode == MeshAnimatorRenderMode::Canvas ||
                  (RenderMode == MeshAnimatorRenderMode::Auto && RectTransform::Of(&Owner()));
  for (size_t i = 0; i < layers.size(); ++i) {
    if (!layers[i]) layers[i] = MakeLayer(static_cast<int>(i), onCanvas, *animation);
    layers[i]->ApplyTexture(animation->Layers()[i].m_Texture);
  }
  m_Layers = std::move(layers);
  onCanvas&& m_EnableCanvasOptimization ? BuildCanvasOptimization() : RemoveCanvasOptimization();
}

Ref<AbstractMeshAnimatorLayer> MeshAnimator::MakeLayer(int index, bool onCanvas,
                                                       const MeshAnimation& animation) {
  std::string name = AbstractMeshAnimatorLayer::IndexToName(index);
  if (!onCanvas) {
    Ref<SceneObject> object = SceneObject::Create(name, &Owner());
    object->SetLayer(Owner().Layer());
    Ref<MeshAnimatorLayer> layer = object->Add<MeshAnimatorLayer>();
    layer->Renderer().SetSortingOrder(index);
    return layer;
  }
  Ref<SceneObject> object(&RectTransform::Create(name, &Owner())->Owner());
  object->SetLayer(Owner().Layer());
  Ref<MeshAnimatorCanvasLayer> layer = object->Add<MeshAnimatorCanvasLayer>();
  MirelUI::MeshGraphic& graphic = layer->Graphic();
  graphic.SetRaycastTarget(m_RaycastTarget);
  // As large as the artwork was drawn, in its own colours.
  graphic.SetPixelsPerUnit(animation.PixelsPerMeter());
  graphic.SetColorMode(MirelUI::MeshGraphicColorMode::VertexColor);
  return layer;
}

void MeshAnimator::BuildCanvasOptimization() {
  Ref<Canvas> canvas = Owner().GetOrAdd<Canvas>();
  canvas->SetOverridePixelPerfect(true);
  canvas->SetPixelPerfect(false);
  if (m_RaycastTarget)
    Owner().GetOrAdd<CanvasRaycaster>();
  else if (Ref<CanvasRaycaster> raycaster = Get<CanvasRaycaster>())
    Destroy(raycaster.Get());
}

void MeshAnimator::RemoveCanvasOptimization() {
  if (Ref<CanvasRaycaster> raycaster = Get<CanvasRaycaster>()) Destroy(raycaster.Get());
  if (Ref<Canvas> canvas = Get<Canvas>()) Destroy(canvas.Get());
}

bool MeshAnimator::IsVisible() const {
  return std::any_of(m_Layers.begin(), m_Layers.end(),
                     [](const Ref<AbstractMeshAnimatorLayer>& layer) { return layer && layer->IsVisible(); });
}

engine::Bounds MeshAnimator::Bounds() const {
  Vector3 here = Owner().Position();
  constexpr float kFar = std::numeric_limits<float>::infinity();
  // Starts inside out, so that the first layer sets both corners; if it is still inside out
  // afterwards, there was no layer.
  Vector2 min(kFar, kFar), max(-kFar, -kFar);
  for (const Ref<AbstractMeshAnimatorLayer>& layer : m_Layers) {
    if (!layer) continue;
    engine::Bounds part = layer->Bounds();
    // A layer smaller than 0.00001 across counts as the point where its object is.
    if (part.extents.SqrLength() * 4 < 1e-10f) part = {layer->Owner().Position(), {}};
    min = {std::min(min.x, part.center.x - part.extents.x), std::min(min.y, part.center.y - part.extents.y)};
    max = {std::max(max.x, part.center.x + part.extents.x), std::max(max.y, part.center.y + part.extents.y)};
  }
  if (min.x > max.x) min = max = {here.x, here.y};
  // Layers from 0 to 2 and from 3 to 5 give centre 2.5 and extent 2.5; the depth is the animator's
  // own.
  return {{(min.x + max.x) / 2, (min.y + max.y) / 2, here.z}, {(max.x - min.x) / 2, (max.y - min.y) / 2, 0}};
}

}  // namespace MirelMesh
