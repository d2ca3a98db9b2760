/*
 * Reports cameras to the current manager through trackers that sit beside them: creation adds the
 * camera, destruction removes it. Initialize has to run before the first tracker is created, or
 * that camera is known only to the manager being replaced.
 */
#include "framework/base/scenes/CameraManager.h"

#include "engine/render/Camera.h"
#include "engine/scene/World.h"

using namespace engine;

namespace MirelCore {

void SRPManagerLocator::Initialize() {
  // A null result leaves the manager in place, so CameraManager() always has one to return.
  if (std::shared_ptr<ICameraManager> made = CameraManagerCreateFunc()) s_CameraManager = std::move(made);
}

// The camera may be destroyed before its tracker.
void ScriptableRenderPipelineBaseCameraTracker::OnCreate() {
  m_Camera = Get<Camera>();
  SRPManagerLocator::CameraManager().AddBaseCamera(*m_Camera);
}
void ScriptableRenderPipelineBaseCameraTracker::OnDestroy() {
  if (m_Camera) SRPManagerLocator::CameraManager().RemoveBaseCamera(*m_Camera);
}

void ScriptableRenderPipelineOverlayCameraTracker::OnCreate() {
  m_Camera = Get<Camera>();
  SRPManagerLocator::CameraManager().AddOverlayCamera(*m_Camera);
}
void ScriptableRenderPipelineOverlayCameraTracker::OnDestroy() {
  if (m_Camera) SRPManagerLocator::CameraManager().RemoveOverlayCamera(*m_Camera);
}

void ScriptableRenderPipelineOverlayCameraTracker::ApplyTrackerToCameraIfNeeded(Camera& camera) {
  // The clear mode is read only at this call, so call again after changing it; repeating adds no
  // second tracker.
  if (camera.clearMode != ClearMode::kColor)
    camera.Owner().GetOrAdd<ScriptableRenderPipelineOverlayCameraTracker>();
  else
    Destroy(camera.Get<ScriptableRenderPipelineOverlayCameraTracker>());
}

}  // namespace MirelCore
