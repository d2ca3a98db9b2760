/*
 * Draws a square frame with a round hole and moves the hole's radius over time. Run() drives it:
 * it finds the camera and renderer through Init(), then has Draw() reshape the mesh and refresh
 * the fill once a frame, and starts the sound when the delay is over. The scene callbacks switch
 * the scenes' content and the wipe's own object. All wipes share one mesh, whose triangles stay
 * fixed while UpdateMesh moves its points.
 */
#include "framework/play/navigation/CircleWipeTransition.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Easing.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace MirelNavigation {

static constexpr const char* kTemplate = "b93d7f19fc40044f4b753e86bc77755f";
static constexpr uint32_t kPoints = 90, kCorners = 4;

static void SetShown(SceneController* controller, bool shown) {
  if (controller) controller->Content().SetActive(shown);
}

void CircleWipeTransition::Fields(FieldVisitor& f) {
  SceneTransition::Fields(f);
  f("m_AudioClipIn", m_AudioClipIn), f("m_AudioClipOut", m_AudioClipOut);
  // Only the objects are listed here; Init() gets the camera and the renderer from them.
  f("m_CameraTransform", m_CameraTransform), f("m_FillTransform", m_FillTransform);
  f("m_ScalePitchWithDuration", m_ScalePitchWithDuration), f("m_Delay", m_Delay), f("m_Focus", m_Focus);
}

Ref<CircleWipeTransition> CircleWipeTransition::Create() {
  Ref<SceneObject> original = MirelCore::ResourceReferenceLoader::LoadGuid<SceneObject>(kTemplate);
  // Empty when the template can't be loaded, so a caller has to check.
  return original ? Instantiate(original)->Get<CircleWipeTransition>() : Ref<CircleWipeTransition>();
}

void CircleWipeTransition::SetAudioClips(Ref<AudioClip> in, Ref<AudioClip> out) {
  m_AudioClipIn = std::move(in);
  m_AudioClipOut = std::move(out);
}

// --- Showing and hiding the scenes

void CircleWipeTransition::OnSceneWillTransitionOut(SceneController* controller,
                                                    SceneTransition* transition) {
  WillTransitionOut(controller, transition);
}
void CircleWipeTransition::OnSceneDidTransitionOut(SceneController* controller, SceneTransition*) {
  // The opening wipe is turned on before the old scene's content goes off.
  if (Direction == Directions::In) Owner().SetActive(true);
  SetShown(controller, false);
}
void CircleWipeTransition::OnSceneWillTransitionIn(SceneController* controller, SceneTransition* transition) {
  // The closing wipe has done its work once the new scene is about to come in.
  if (Direction == Directions::Out) Owner().SetActive(false);
  SetShown(controller, true);
  WillTransitionIn(controller, transition);
}

// --- The frame with its hole

// Each corner of the frame is joined to a quarter of the circle's points.
static Ref<Mesh> MakeMesh() {
  Ref<Mesh> mesh = MakeAsset<Mesh>();
  mesh->positions.resize(kCorners + kPoints);
  std::vector<uint32_t>& triangles = mesh->triangles[0];
  // Positions 0 to 3 are the corners, 4 to 93 the circle. These four triangles fill the gaps where
  // the circle passes from one corner to the next: point 22, at position 26, lies between corners
  // 0 and 1.
  triangles = {92, 0, 3, 26, 1, 0, 48, 2, 1, 70, 3, 2};
  // Points 0 to 21 go to corner 0, 22 to 43 to corner 1 and so on; 88 and 89 come round to corner
  // 0 again. The last point joins up with the first.
  for (uint32_t i = 0; i < kPoints; ++i)
    for (uint32_t index : {kCorners + i, kCorners + (i + 1) % kPoints, i / 22 % kCorners})
      triangles.push_back(index);
  return mesh;
}

const Ref<Mesh>& CircleWipeTransition::SharedMesh() {
  static Ref<Mesh> mesh = MakeMesh();
  return mesh;
}

void CircleWipeTransition::UpdateMesh(float from, float to, float t, const SceneObject& transform,
                                      const Camera& camera, Vector2 focus) {
  auto local = [&](float x, float y) {
    return transform.InverseTransformPoint(camera.ViewportToWorld({x, y, 0}));
  };
  Vector3 middle = local(focus.x, focus.y), low = local(0, 0), high = local(1, 1);
  // The longest way to an edge along one axis, times the root of 2, is never less than the way to
  // the farthest corner. A view of 16 by 10 with the focus in its middle gives 8 * 1.41 = 11.3,
  // and its corners are 9.4 away.
  float reach = std::max({std::abs(low.x - middle.x), std::abs(high.x - middle.x), std::abs(low.y - middle.y),
                          std::abs(high.y - middle.y)}) *
                std::sqrt(2.0f);
  Mesh& mesh = *SharedMesh();
  // In the order of the circle's quarters, anticlockwise from the upper right, as the triangles
  // expect.
  static constexpr float corners[kCorners][2] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};
  for (uint32_t i = 0; i < kCorners; ++i)
    mesh.positions[i] = {middle.x + corners[i][0] * reach, middle.y + corners[i][1] * reach, 0};
  // `from` and `to` are shares of the reach: at 0 the hole is closed.
  float radius = Lerp(reach * from, reach * to, Clamp01(t));
  for (uint32_t i = 0; i < kPoints; ++i) {
    float angle = 2 * kPi * static_cast<float>(i) / kPoints;
    mesh.positions[kCorners + i] = {middle.x + radius * std::cos(angle), middle.y + radius * std::sin(angle),
                                    0};
  }
  mesh.RecalculateBounds();
  mesh.Changed();
}

void CircleWipeTransition::Init() {
  // Both OnStart and Run call this, so either may come first.
  if (std::exchange(m_IsInitialized, true)) return;
  if (m_CameraTransform) m_Camera = m_CameraTransform->Get<Camera>();
  if (m_Camera) StandApart(*m_Camera);
  if (m_FillTransform) m_FillRenderer = m_FillTransform->Get<MeshRenderer>();
  if (m_FillRenderer) m_FillRenderer->SetSharedMesh(SharedMesh());
}

void CircleWipeTransition::OnStart() {
  Init();
  UpdateFill();
}

void CircleWipeTransition::UpdateFill() {
  if (!m_Camera || !m_FillRenderer) return;
  static const Color color{254 / 255.0f, 254 / 255.0f, 254 / 255.0f, 1};  // #fefefe
  static PropertyBlock block;
  for (const char* name : {"_Color", "_ColorMin", "_ColorMax"}) block.SetColor(name, color);
  // World points of the focus and of the view's lower left and upper right. They are worked out at
  // each draw, so a new focus or a moved camera counts from the next one.
  auto set = [&](const char* name, Vector2 viewport) {
    Vector3 world = m_Camera->ViewportToWorld({viewport.x, viewport.y, 0});
    block.SetVector(name, {world.x, world.y, world.z, 0});
  };
  set("_Position", m_Focus);
  set("_PositionMin", {0, 0});
  set("_PositionMax", {1, 1});
  m_FillRenderer->SetPropertyBlock(block);
}

void CircleWipeTransition::Draw(float from, float to, float t) {
  if (m_Camera) UpdateMesh(from, to, t, Owner(), *m_Camera, m_Focus);
  UpdateFill();
}

// --- Running

void CircleWipeTransition::PlaySound(const Ref<AudioClip>& clip) {
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  if (!audio || !clip) return;
  Ref<MirelAudio::AudioPlayer> player = audio->Play(clip, &Owner().Root());
  // A clip of 2 seconds on a wipe of 0.5 plays at pitch 4 and so ends with it.
  if (player && m_ScalePitchWithDuration && Duration > 0)
    player->Source().SetPitch(clip->Length() / Duration);
}

// A long frame doesn't make it jump to the end.
Routine CircleWipeTransition::Run() {
  Init();
  Owner().SetActive(true);
  if (m_FillTransform) m_FillTransform->SetLocalPosition({0, 0, 1});
  bool opens = Direction == Directions::In, sounded = false;
  float from = opens ? 0 : 1, to = 1 - from, elapsed = 0;
  // The starting shape gets a frame of its own before time begins to count.
  Draw(from, to, 0);
  co_await NextFrame();
  do {
    if (!sounded && elapsed >= m_Delay) {
      PlaySound(opens ? m_AudioClipOut : m_AudioClipIn);
      sounded = true;
    }
    elapsed += std::min(Time::DeltaTime(), 0.1f);
    // Stays 0 during the delay: with a delay of 0.2 and a duration of 1, 0.7 seconds give 0.5. A
    // duration of 0 goes to the end without a division.
    float progress = Duration > 0 ? Clamp01((elapsed - m_Delay) / Duration) : 1;
    // Opening mirrors closing: halfway through the time, the hole has an eighth of its full radius
    // either way.
    Draw(from, to, opens ? EaseIn(Easing::kCubic, progress) : EaseOut(Easing::kCubic, progress));
    co_await NextFrame();
  } while (elapsed - m_Delay < Duration);
}

}  // namespace MirelNavigation
