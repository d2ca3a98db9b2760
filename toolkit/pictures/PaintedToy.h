#pragma once
// What toys share that paint themselves anew in each frame: one finger on their world, sounds, and the way
// home.
#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioClip;
class Camera;
class Mesh;
class MeshRenderer;
}  // namespace engine

namespace Pictures {

class PaintedToy : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void NavigateToProject();
  static engine::Mesh& EmptyMesh(engine::MeshRenderer& renderer);  // to be painted into; Show it afterwards
  static void Show(engine::Mesh& mesh);

 protected:
  // The first finger that comes down beside the buttons, in the world and on the screen. Others wait until it
  // lifts.
  struct Finger {
    engine::Vector2 at, screen;
  };
  virtual void OnFingerDown(const Finger&) {}
  virtual void OnFingerHeld(const Finger&) {}  // each frame, also while it rests
  virtual void OnFingerUp(const Finger&, bool /*cancelled*/) {}
  bool IsTouched() const { return finger_ >= 0; }

  engine::Camera& ItsCamera() const;
  engine::Vector2 WorldAt(engine::Vector2 screen) const;
  void PlaySound(size_t sound, float pitch = 1) const;

 private:
  engine::Ref<engine::Camera> m_Camera;
  std::vector<engine::Ref<engine::AudioClip>> m_Sounds;
  int finger_ = -1;
};

}  // namespace Pictures
