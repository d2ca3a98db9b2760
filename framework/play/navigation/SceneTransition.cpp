/*
 * Hides the switch between two scenes, either by nothing but a change of visibility or by a veil
 * that fades over the screen. A navigation uses two transitions, one per direction, and both get
 * all its callbacks; Direction decides what each does in them. The incoming one takes over when
 * the old scene has gone out, and the outgoing one is switched off when the new scene is about to
 * come in. Both destroy themselves at the end.
 */
#include "framework/play/navigation/SceneTransition.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/play/navigation/SceneController.h"

using namespace engine;

namespace MirelNavigation {

static constexpr const char* kFadeTemplate = "e351f7bdd660e4972aca465aecbb0b37";

static void SetShown(SceneController* controller, bool shown) {
  if (controller) controller->Content().SetActive(shown);
}

// --- SceneTransition

void SceneTransition::Fields(FieldVisitor& f) {
  f("CameraDepth", CameraDepth);
  f("Duration", Duration);
  f("Layer", Layer);
}

void SceneTransition::OnReset() {
  CameraDepth = 100;
  Duration = 0.5f;
  Layer = 1;
}

Routine SceneTransition::Run() { co_await NextFrame(); }

void SceneTransition::OnSceneDidTransitionIn(SceneController*, SceneTransition*) { Destroy(&Owner()); }

Ref<SceneTransition> SceneTransition::Create(const std::string& resourcePath) {
  Ref<SceneObject> original = Resources::Load<SceneObject>(resourcePath);
  if (!original) return {};
  Ref<SceneObject> copy = Instantiate(original);
  copy->SetName(original->Name());
  copy->SetActive(false);
  return copy->Get<SceneTransition>();
}

void SceneTransition::StandApart(Camera& camera) {
  camera.overCanvases = true;
  Owner().SetPosition({0, 10000, 0});  // farther than any camera of a scene sees
}

// --- EmptyTransition: the old scene stays in sight until the new one is there

Ref<EmptyTransition> EmptyTransition::Create() {
  return SceneObject::Create("EmptyTransition")->Add<EmptyTransition>();
}

void EmptyTransition::OnSceneDidTransitionOut(SceneController* controller, SceneTransition*) {
  // The outgoing transition has nothing to do here. The incoming one notes the old controller,
  // which it hides when the new scene arrives.
  if (Direction != Directions::In) return;
  Owner().SetActive(true);
  PreviousSceneController = controller;
}

void EmptyTransition::OnSceneWillTransitionIn(SceneController* controller, SceneTransition*) {
  if (Direction == Directions::Out) return Owner().SetActive(false);
  SetShown(controller, true);
  // After a failed navigation the old controller itself comes back; it is then the same as the
  // noted one and must not be hidden again.
  if (!(PreviousSceneController == controller)) SetShown(PreviousSceneController.Get(), false);
}

// --- FadeTransition: the old scene goes once it is covered; the incoming veil covers the screen while the
// next loads

void FadeTransition::Fields(FieldVisitor& f) {
  SceneTransition::Fields(f);
  f("Material", Material);
}

Ref<FadeTransition> FadeTransition::Create() {
  Ref<SceneObject> original = MirelCore::ResourceReferenceLoader::LoadGuid<SceneObject>(kFadeTemplate);
  return original ? Instantiate(original)->Get<FadeTransition>() : Ref<FadeTransition>();
}

Routine FadeTransition::Run() {
  Owner().SetActive(true);
  Veil().Duration = Duration;  // the scene may have changed it
  co_await Veil().Run();
}

void FadeTransition::OnSceneDidTransitionOut(SceneController* controller, SceneTransition*) {
  // The incoming veil starts opaque, so it hides the screen from here through the loading until
  // its own Run fades it away.
  if (Direction == Directions::In) Owner().SetActive(true);
  SetShown(controller, false);
}

void FadeTransition::OnSceneWillTransitionIn(SceneController* controller, SceneTransition*) {
  // Switched off this late so that there is no gap: the incoming veil has been on since the old
  // scene went out.
  if (Direction == Directions::Out) Owner().SetActive(false);
  SetShown(controller, true);
}

engine::Camera& FadeTransition::Camera() {
  if (!m_Camera) {
    m_Camera = SceneObject::Create("Camera", &Owner())->Add<engine::Camera>();
    m_Camera->clearMode = ClearMode::kDepth;
    // One bit for one layer, so the camera sees just the veil's layer: layer 1 gives mask 2. The
    // remainder keeps the shift within the 32 bits.
    m_Camera->cullingMask = 1u << (Layer % 32);
    m_Camera->depth = static_cast<float>(CameraDepth);
    m_Camera->nearPlane = 1;
    m_Camera->farPlane = 2;
    m_Camera->orthographic = true;
    m_Camera->orthographicSize = 1;
    StandApart(*m_Camera);
  }
  return *m_Camera;
}

FadeTransitionVeil& FadeTransition::Veil() {
  if (!m_Veil) {
    engine::Camera& camera = Camera();
    Ref<SceneObject> object = SceneObject::Create("Fade", &Owner());
    object->SetLayer(Layer);
    object->SetPosition(camera.Owner().Position() + Vector3(0, 0, camera.nearPlane));
    // The scale is never below 2: an aspect of 1.78 gives 2, one of 2.3 gives 2.3. It is worked
    // out once, when the veil is made.
    object->SetLocalScale(std::max(camera.Aspect(), 2.0f) * camera.orthographicSize);
    m_Veil = object->Add<FadeTransitionVeil>();
    m_Veil->Duration = Duration;
    m_Veil->Renderer().SetSharedMaterial(Material);
    // The opacity of the set colour merely tells that there is one; SetFrom below replaces it with
    // the starting alpha, so it has to come after this.
    if (color_.a > 0) m_Veil->Renderer().OwnMaterial().SetMainColor(color_);
    // Outgoing fades from 0 to 1, incoming from 1 to 0. The two ends must add up to 1, as the
    // curve in Run relies on it.
    m_Veil->To = Direction == Directions::Out ? 1 : 0;
    m_Veil->SetFrom(1 - m_Veil->To);
  }
  return *m_Veil;
}

// --- FadeTransitionVeil

MeshRenderer& FadeTransitionVeil::Renderer() {
  if (!m_Renderer) {
    // One mesh serves all veils.
    static Ref<Mesh> quad = Mesh::Quad(2, 2);
    m_Renderer = Owner().GetOrAdd<MeshRenderer>();
    m_Renderer->SetSharedMesh(quad);
  }
  return *m_Renderer;
}

void FadeTransitionVeil::SetFrom(float alpha) {
  m_From = alpha;
  SetAlpha(alpha);
}

void FadeTransitionVeil::SetAlpha(float alpha) {
  Material& material = Renderer().OwnMaterial();
  material.SetMainColor(material.MainColor().WithAlpha(alpha));
}

// On unscaled time, since a module may have stopped the scaled one. A long frame doesn't make it jump to the
// end.
Routine FadeTransitionVeil::Run() {
  SetAlpha(m_From);
  for (float elapsed = 0;;) {
    // With a duration of 0.5, a frame of 2 seconds counts as 0.1 and moves the fade on by a fifth.
    // A duration of 0 goes straight to the end without dividing by it.
    elapsed += std::min(Time::UnscaledDeltaTime(), 0.1f);
    float progress = Duration > 0 ? std::min(elapsed / Duration, 1.0f) : 1;
    // Half a cosine wave, slow at both ends. From 1 to 0 it gives 1 at the start, 0.5 halfway and
    // 0 at the end; from 0 to 1 the sign turns and it rises.
    SetAlpha((1 + (m_From - To) * std::cos(kPi * progress)) / 2);
    co_await NextFrame();
    // Tested after the wait, so that the final alpha is in place for a frame before the routine
    // ends.
    if (elapsed >= Duration) co_return;
  }
}

}  // namespace MirelNavigation
