#pragma once
// Scenes say which camera is the base of the picture and which ones draw over it. The app's own renderer goes
// by the cameras' depth and needs none of this; another one brings its manager.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
}

namespace MirelCore {

class ICameraManager {
 public:
  using Camera = engine::Camera;
  virtual ~ICameraManager() = default;
  virtual void AddOverlayCamera(Camera& camera) = 0;
  virtual void RemoveOverlayCamera(Camera& camera) = 0;
  virtual void AddBaseCamera(Camera& camera) = 0;
  virtual void RemoveBaseCamera(Camera& camera) = 0;
  virtual void CreateFallbackBaseCamera(engine::SceneObject& parent,
                                        engine::Delegate<void(Camera&)> onConfigureCamera) = 0;
};

class BuiltInCameraManager : public ICameraManager {
 public:
  void AddOverlayCamera(Camera&) override {}
  void RemoveOverlayCamera(Camera&) override {}
  void AddBaseCamera(Camera&) override {}
  void RemoveBaseCamera(Camera&) override {}
  void CreateFallbackBaseCamera(engine::SceneObject&, engine::Delegate<void(Camera&)>) override {}
};

class SRPManagerLocator {
 public:
  static ICameraManager& CameraManager() { return *s_CameraManager; }
  // Set before start-up to replace the built-in manager.
  static inline engine::Delegate<std::shared_ptr<ICameraManager>()> CameraManagerCreateFunc;
  static void Initialize();  // before there is a window

 private:
  static inline std::shared_ptr<ICameraManager> s_CameraManager = std::make_shared<BuiltInCameraManager>();
};

// Beside a camera: what it is.
class ScriptableRenderPipelineBaseCameraTracker : public engine::Component {
 public:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  engine::Ref<engine::Camera> m_Camera;
};

class ScriptableRenderPipelineOverlayCameraTracker : public engine::Component {
 public:
  void OnCreate() override;
  void OnDestroy() override;
  // A camera that keeps what is already there gets a tracker; another one loses it.
  static void ApplyTrackerToCameraIfNeeded(engine::Camera& camera);

 private:
  engine::Ref<engine::Camera> m_Camera;
};

class ScriptableRenderPipelineIgnoreCameraTracker : public engine::Component {};

}  // namespace MirelCore
