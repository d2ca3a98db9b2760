/*
 * Follows one finger from frame to frame and hands it to the derived toy as down, held and up,
 * both in the world and on the screen. It also plays the toy's sounds by number and readies a mesh
 * for painting: EmptyMesh comes before the painting, Show after it. The camera must be set before
 * touches arrive, as they are turned into world coordinates first.
 */
#include "toolkit/pictures/PaintedToy.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"

using namespace engine;

namespace Pictures {

void PaintedToy::Fields(FieldVisitor& f) {
  f("m_Camera", m_Camera), f("m_Sounds", m_Sounds);
  f.Operation("NavigateToProject", this, &PaintedToy::NavigateToProject);
}

void PaintedToy::NavigateToProject() {
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance())
    navigator->TryNavigateToProject();
}

Camera& PaintedToy::ItsCamera() const { return *m_Camera; }
Vector2 PaintedToy::WorldAt(Vector2 screen) const {
  return m_Camera->ScreenToWorld({screen.x, screen.y, 10}).XY();
}

void PaintedToy::OnFrame() {
  Ref<EventSystem> canvases = EventSystem::Current();
  for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
    const Finger finger{WorldAt(touch.position), touch.position};
    // Taken while no other finger is held and the pointer is not over a control. The same touch
    // goes on to OnFingerHeld in this very frame.
    if (touch.phase == TouchPhase::kBegan && finger_ < 0 &&
        !(canvases && canvases->IsPointerOverObject(touch.finger))) {
      finger_ = touch.finger;
      OnFingerDown(finger);
    }
    if (touch.finger != finger_) continue;
    OnFingerHeld(finger);
    if (touch.phase != TouchPhase::kEnded && touch.phase != TouchPhase::kCancelled) continue;
    // Let go before the call: IsTouched() is already false in OnFingerUp, and a touch later in the
    // list can be taken in the same frame.
    finger_ = -1;
    OnFingerUp(finger, touch.phase == TouchPhase::kCancelled);
  }
}

void PaintedToy::PlaySound(size_t sound, float pitch) const {
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  if (!audio || sound >= m_Sounds.size()) return;
  if (Ref<MirelAudio::AudioPlayer> player = audio->Play(m_Sounds[sound])) player->Source().SetPitch(pitch);
}

Mesh& PaintedToy::EmptyMesh(MeshRenderer& renderer) {
  if (!renderer.SharedMesh()) renderer.SetSharedMesh(MakeAsset<Mesh>());
  Mesh& mesh = *renderer.SharedMesh();
  mesh.Clear();
  mesh.triangles.resize(1);
  return mesh;
}

void PaintedToy::Show(Mesh& mesh) {
  // Bounds left from an earlier painting could get the new one culled.
  mesh.RecalculateBounds();
  mesh.Changed();
}

}  // namespace Pictures
