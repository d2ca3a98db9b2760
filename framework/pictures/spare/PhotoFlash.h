#pragma once
// A white flash over everything that a camera sees. It fades, calls back and is gone.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class Material;
}  // namespace engine

namespace MirelPhoto {

enum class PhotoFlashState { Unknown, Black, White, Fade, Complete };

class PhotoFlash : public engine::Component {
 public:
  // So far in front of the camera.
  static engine::Ref<PhotoFlash> Create(const engine::Ref<engine::Camera>& camera, float camZ,
                                        engine::Action completeCallback);
  void OnStart() override { StartRoutine(Flash()); }

  engine::Ref<engine::Camera> Camera() const;  // the main one unless another was set
  void SetCamera(engine::Ref<engine::Camera> camera) { m_Camera = std::move(camera); }
  engine::Action OnComplete;
  PhotoFlashState State() const { return m_State; }

 protected:
  virtual engine::Routine Flash();
  virtual engine::Ref<engine::Material> CreateMaterial();

 private:
  engine::Ref<engine::Material> AddSheet();
  engine::Ref<engine::Camera> m_Camera;
  PhotoFlashState m_State = PhotoFlashState::Unknown;
};

}  // namespace MirelPhoto
