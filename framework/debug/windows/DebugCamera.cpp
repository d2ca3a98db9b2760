/*
 * Keeps a small extra camera on Target, shown in a corner of the screen. The caller runs Follow
 * each frame: it makes the camera the first time, turns it off while there is no Target, and
 * otherwise sets the corner and eases the position. The speed of that easing lives in
 * m_DebugCameraVelocity from one frame to the next.
 */
#include "framework/debug/windows/DebugCamera.h"

#include <limits>

#include "engine/core/Time.h"

using namespace engine;

namespace MirelDebug {

static constexpr float kSmoothTime = 0.25f, kSize = 0.25f;

// The corner that the overlay's window leaves free.
static Rect ViewportFor(WindowLocation dock) {
  switch (dock) {
    case WindowLocation::Top:
      return {0, 0, kSize, kSize};
    case WindowLocation::Bottom:
      return {1 - kSize, 1 - kSize, kSize, kSize};
    case WindowLocation::Left:
      return {1 - kSize, 0, kSize, kSize};
    case WindowLocation::Right:
      break;
  }
  return {0, 1 - kSize, kSize, kSize};
}

void DebugCamera::Create(SceneObject& parent) {
  m_DebugCamera = SceneObject::Create("DevUI Debug Camera", &parent)->Add<Camera>();
  m_DebugCamera->depth = 1000;  // over all others
  if (Target) m_DebugCamera->Owner().SetPosition(Target->Position() + Vector3(0, 0, -1));
}

void DebugCamera::Follow(SceneObject& parent, WindowLocation dock) {
  if (!m_DebugCamera) Create(parent);
  // Comes before the early return, so that the picture also goes away when Target is lost.
  m_DebugCamera->SetEnabled(static_cast<bool>(Target));
  if (!Target) return;
  m_DebugCamera->viewport = ViewportFor(dock);
  SceneObject& camera = m_DebugCamera->Owner();
  Vector3 at = camera.Position(), to = Target->Position() + Vector3(0, 0, -5);
  constexpr float kNoLimit = std::numeric_limits<float>::infinity();
  for (int i = 0; i < 3; ++i)
    at[i] = SmoothDamp(at[i], to[i], m_DebugCameraVelocity[i], kSmoothTime, kNoLimit, Time::DeltaTime());
  camera.SetPosition(at);
}

}  // namespace MirelDebug
