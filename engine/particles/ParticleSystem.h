#pragma once
// Many small pictures or meshes with a short life: smoke, sparks, crumbs, confetti. Simulated on the CPU,
// also without a display, and drawn as one mesh. The same seed gives the same particles.
//
//   smoke->main.startColor = Color(1, 0, 0);
//   smoke->emission.rateOverTime = 20;
//   smoke->Play();
//   crumbs->Emit(5);
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Random.h"
#include "engine/particles/ParticleModules.h"
#include "engine/particles/ParticleObstacles.h"
#include "engine/render/Renderer.h"

namespace engine {

struct Particle {
  Vector3 position, velocity;  // in the system's simulation space
  float startSize = 1;
  Color startColor{1, 1, 1, 1};
  float rotation = 0, angularVelocity = 0;  // degrees
  float startLifetime = 1, remainingLifetime = 1;
  uint32_t randomSeed = 0;
  float Age() const { return startLifetime > 0 ? Clamp01(1 - remainingLifetime / startLifetime) : 1; }

  // Kept by the system.
  struct TrailPoint {
    Vector3 position;
    float age;  // seconds
  };
  std::vector<TrailPoint> trail;  // the oldest first
  bool inTrigger = false;
};

// What Emit shall not draw itself.
struct EmitParams {
  std::optional<Vector3> position, velocity;  // in the simulation space
  std::optional<float> startSize, startLifetime, rotation, angularVelocity;
  std::optional<Color> startColor;
  bool applyShapeToPosition = false;  // the shape lies around the position
};

class ParticleSystem : public Renderer {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

  MainModule main;
  EmissionModule emission;
  ShapeModule shape;
  VelocityModule velocityOverLifetime;
  ColorModule colorOverLifetime;
  SizeModule sizeOverLifetime;
  RotationModule rotationOverLifetime;
  TextureSheetModule textureSheet;
  CollisionModule collision;
  TriggerModule trigger;
  SubEmittersModule subEmitters;
  TrailModule trails;
  LookModule look;

  // With the active systems below, unless told otherwise. Playing one that plays changes nothing.
  void Play(bool withChildren = true);
  void Stop(bool withChildren = true);  // emits no more; what lives goes on
  void Clear(bool withChildren = true);
  void Simulate(float seconds, bool withChildren = true, bool restart = true);
  // At once, this system only.
  void Emit(int count);
  void Emit(const EmitParams& params, int count = 1);

  bool IsPlaying() const { return playing_; }  // until it was stopped or its last particle is gone
  bool IsEmitting() const { return emitting_; }
  bool IsAlive(bool withChildren = true) const;  // plays, or something still flies
  float Time() const { return time_; }           // of this round
  void SetTime(float seconds) { time_ = seconds; }

  // The living ones. They may be changed; one with no lifetime left is gone after the next step.
  std::vector<Particle>& Particles() { return particles_; }
  int ParticleCount() const { return static_cast<int>(particles_.size()); }
  float SizeOf(const Particle& particle) const;
  Color ColorOf(const Particle& particle) const;
  Vector3 WorldPositionOf(const Particle& particle) const;

  // Raised when all systems have moved.
  Event<const ParticleHit&> hit;
  Event<ParticleSystem*> entered;  // some particles entered a trigger's collider: see Entered()
  const std::vector<Particle>& Entered() const { return entered_; }

  Bounds WorldBounds() const override;
  void Submit(DrawList& list, const Camera& camera) override;

  static void RunAll();  // for the frame loop

 protected:
  Ref<Material> DefaultMaterial() const override;

 private:
  friend class ParticleMesh;
  // One step of the clock, and how to get from the simulation space to the world and back.
  struct Step {
    float seconds;
    bool local;
    Matrix4 toWorld, fromWorld;
    float scale;      // of sizes
    Vector3 gravity;  // in the simulation space
  };
  Step MakeStep(float seconds) const;
  template <class F>
  void ForAll(bool withChildren, const F& call);
  void PlayAll() { Play(); }
  void StopAll() { Stop(); }
  void Start();
  void Seed();
  void Advance(float seconds);

  // What comes (ParticleEmission.cpp)
  void EmitOverTime(const Step& step);
  int CountBursts(float from, float to) const;
  void EmitOnTheWay(int count, const Step& step);
  void EmitSubs(const Particle& particle, SubEmitterMoment moment, const Step& step, float distance = 0);
  void EmitAround(const Vector3& place, int count);
  Particle* Make(const EmitParams& params, const Step& step);
  void DrawStart(Vector3& position, Vector3& direction);
  int RoundByChance(float number);

  // What moves (ParticleMotion.cpp)
  void MoveAll(const Step& step);
  bool Move(Particle& particle, const Step& step);  // false: its life is over
  void Collide(Particle& particle, const Vector3& before, const Step& step);
  void Bounce(Particle& particle, ParticleHit& found, float radius, const Step& step);
  void Touch(Particle& particle, const Step& step);
  void Trail(Particle& particle, const Step& step) const;
  float Draw(const Particle& particle, int purpose) const;
  float Value(const MinMaxCurve& curve, const Particle& particle, int purpose) const;

  std::vector<Particle> particles_, entered_;
  std::vector<Particle> gone_;  // whose trails are still seen
  std::vector<ParticleHit> hits_;
  RandomSource random_;
  bool playing_ = false, emitting_ = false;
  bool unfinished_ = false;  // the stop action is still to come
  bool driven_ = false;      // emits only where another system's particles are
  float time_ = 0;
  float owed_ = 0;        // parts of a particle
  Vector3 lastPosition_;  // of the object
  mutable Bounds bounds_;
  mutable bool moved_ = true;  // since the bounds were taken
  Ref<Mesh> mesh_;
};

}  // namespace engine
