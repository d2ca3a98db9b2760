#pragma once
// Drops that stay where they land: they ride on what they hit, slide down walls, wobble when something
// passes, and can be sucked up. They are drawn as one mesh, and their motion is worked out beside the frame.
#include <atomic>
#include <deque>
#include <functional>
#include <optional>

#include "engine/render/Renderer.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/threads/CustomThreadPool.h"

namespace Toolkit {

class StickyParticles : public MasterBehaviour {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void Unsetup() override;

  // What is asked for while the motion is worked out happens as soon as that is done.
  void Emit(const Vector3& position, const Vector3& collisionNormal, engine::SceneObject& collisionTransform,
            float scaleMultiplier = 1);
  void AttractParticles(Vector2 centerPosition, engine::SceneObject& targetTransform, float radius);
  void WobbleParticles(Vector2 centerPosition, float radius);
  void RemoveParticlesOnObject(const engine::SceneObject& objectTransform);
  bool IsDoneThread() const { return isDoneThread_; }
  int AliveCount() const { return particlesAlive_; }

 private:
  enum class State { None, Appearing, Idling, Dying };
  // A time that runs down.
  struct Timer {
    float whole = 1, left = 0;
    void Restart() { left = whole; }
    float Share() const { return engine::Clamp01((whole - left) / whole); }
  };
  struct Particle {
    State state = State::None;
    Timer appear, dying, slide;
    float maxScale = 0.1f, scaleMultiplier = 1, slideAmount = 0, timeAlive = 0, wobbleAmount = 0,
          wobbleTime = 0;
    bool slides = false, isSucked = false;
    Vector2 position, slideOffset, scale, attractionEndOffset;
    engine::Quaternion rotation;
    // What it sits on and what sucks it up, for the main thread, and where they were in this frame, for the
    // other.
    engine::Ref<engine::SceneObject> on, attractedTo;
    std::optional<SafeTransform> onNow, attractedToNow;
    Vector3 placeOnIt;
    engine::Quaternion itsFirstRotation;
  };
  struct Effector {
    bool enabled = false, used = false;
    Vector2 place;
    float radius = 0;
    engine::Ref<engine::SceneObject> target;
  };
  void Ask(std::function<void()> change);
  void Birth(Vector3 position, Vector3 normal, const engine::Ref<engine::SceneObject>& on,
             float scaleMultiplier);
  void TakeSnapshots();
  void UpdateMesh();
  void ParticleCalculationRoutine();
  void Clear();
  void Live(Particle& particle, size_t index);
  void Affect(Particle& particle);
  void Draw(const Particle& particle, size_t index);

  int particleCount = 100, deathBufferCount = 10;
  uint32_t dynamicLayer = 0, slidingSurfaceLayer = 0;
  Vector2 appearTime{0.3f, 0.5f}, deathTime{0.3f, 0.6f}, slideTime{1, 1.2f}, slideAmount{0.2f, 0.5f},
      particleScale{0.05f, 0.1f};
  VectorCurve2D appearScaleCurve, deathScaleCurve{engine::Curve::Linear(1, 0), engine::Curve::Linear(1, 0)},
      wobbleScaleCurve;
  engine::Curve slideTargetCurve = engine::Curve::Linear(0, -1);
  float normalOffset = -0.1f, dynamicNormalOffset = -0.2f;
  bool setRotationAlongNormal = true, dynamicRotation = true;
  int textureSheetX = 2, textureSheetY = 2;
  engine::Ref<engine::Material> material;

  std::vector<Particle> particles_;
  size_t birthIndex_ = 0, oldestIndex_ = 0;
  int particlesAlive_ = 0;
  std::deque<size_t> birthQueue_;
  Effector wobble_, attraction_;
  std::vector<Vector3> vertices_;
  engine::Ref<engine::MeshRenderer> renderer_;
  std::vector<std::function<void()>> asked_;
  std::atomic<bool> isDoneThread_ = true;
  float deltaTime_ = 0;
};

}  // namespace Toolkit
