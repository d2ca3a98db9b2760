#pragma once
// What a particle system is made of. All of it may be changed while it runs.
#include <vector>

#include "engine/particles/MinMax.h"
#include "engine/render/Mesh.h"
#include "engine/render/Sprite.h"

namespace engine {

class ParticleSystem;
class SceneObject;

enum class SimulationSpace : uint8_t { kLocal, kWorld };
enum class StopAction : uint8_t { kNone, kDisable, kDestroy };  // of the object, when the system is through

struct MainModule {
  float duration = 5;  // of one round, seconds
  bool looping = true;
  bool prewarm = false;  // a looping one begins as if it had run a round already
  MinMaxCurve startDelay;
  MinMaxCurve startLifetime = 5, startSpeed = 5, startSize = 1;
  MinMaxCurve startRotation;  // degrees
  MinMaxGradient startColor;
  MinMaxCurve gravityModifier;  // times the world's gravity
  SimulationSpace simulationSpace = SimulationSpace::kLocal;
  float simulationSpeed = 1;
  bool playOnAwake = true;
  int maxParticles = 1000;
  StopAction stopAction = StopAction::kNone;
  uint32_t seed = 0;  // 0: another one for each run
  void Fields(FieldVisitor& f);
};

struct ParticleBurst {
  float time = 0;
  MinMaxCurve count = 30;
  int cycles = 1;  // 0: again and again
  float interval = 0.01f;
  void Fields(FieldVisitor& f);
  void ReadText(std::string_view text);  // "0.2 10..20": when, how many
};

struct EmissionModule {
  bool enabled = true;
  MinMaxCurve rateOverTime = 10;  // a second, over the round (0..1)
  MinMaxCurve rateOverDistance;   // a unit that the object moves
  std::vector<ParticleBurst> bursts;
  void Fields(FieldVisitor& f);
};

enum class ParticleShape : uint8_t { kCone, kSphere, kHemisphere, kCircle, kBox, kEdge };

// Where particles start, and which way. They leave along +z of a cone, outwards from round shapes, along +z
// of a box and +y of an edge.
struct ShapeModule {
  bool enabled = true;
  ParticleShape shape = ParticleShape::kCone;
  float radius = 1;           // half the length of an edge
  float radiusThickness = 1;  // 0: from the surface only
  float angle = 25;           // of the cone, degrees
  float arc = 360;            // of cone and circle, degrees
  float randomDirection = 0;  // 1: any way
  Vector3 position, rotation, scale{1, 1, 1};
  void Fields(FieldVisitor& f);
};

// These go over each particle's life, 0..1.
struct VelocityModule {
  bool enabled = false;
  MinMaxCurve x, y, z;            // added to the particle's own
  MinMaxCurve speedModifier = 1;  // of both together
  SimulationSpace space = SimulationSpace::kLocal;
  void Fields(FieldVisitor& f);
};
struct ColorModule {
  bool enabled = false;
  MinMaxGradient color;
  void Fields(FieldVisitor& f);
};
struct SizeModule {
  bool enabled = false;
  MinMaxCurve size = 1;
  void Fields(FieldVisitor& f);
};
struct RotationModule {
  bool enabled = false;
  MinMaxCurve angularVelocity = 45;  // degrees a second
  void Fields(FieldVisitor& f);
};

// A picture of many, by rows from the top left, or single sprites.
struct TextureSheetModule {
  bool enabled = false;
  int tilesX = 1, tilesY = 1;
  std::vector<Ref<Sprite>> sprites;
  MinMaxCurve frameOverTime = Curve::Linear(0, 1);  // 0..1; "0..1" draws one frame for life
  float cycles = 1;
  void Fields(FieldVisitor& f);
};

enum class CollisionKind : uint8_t { kPlanes, kWorld3D, kWorld2D };

struct CollisionModule {
  bool enabled = false;
  CollisionKind kind = CollisionKind::kPlanes;
  std::vector<Ref<SceneObject>> planes;  // through the object, up along its +y
  uint32_t collidesWith = ~0u;           // layers
  float bounce = 1, dampen = 0;          // shares of the speed: kept along the normal, lost in all
  float lifetimeLoss = 0;                // a share of the whole life
  float radiusScale = 1;
  void Fields(FieldVisitor& f);
};

enum class TriggerAction : uint8_t { kIgnore, kKill, kCallback };

struct TriggerModule {
  bool enabled = false;
  std::vector<Ref<Component>> colliders;
  TriggerAction enter = TriggerAction::kCallback;
  float radiusScale = 1;
  void Fields(FieldVisitor& f);
};

enum class SubEmitterMoment : uint8_t { kBirth, kCollision, kDeath };

// A system that emits where particles of this one are: along their way (kBirth), else its bursts at once.
struct SubEmitter {
  Ref<ParticleSystem> system;
  SubEmitterMoment moment = SubEmitterMoment::kBirth;
  void Fields(FieldVisitor& f);
};
struct SubEmittersModule {
  bool enabled = false;
  std::vector<SubEmitter> emitters;
  void Fields(FieldVisitor& f);
};

// Drawn with the second material.
struct TrailModule {
  bool enabled = false;
  float ratio = 1;           // of the particles that have one
  MinMaxCurve lifetime = 1;  // a share of the particle's
  float minVertexDistance = 0.1f;
  MinMaxCurve widthOverTrail = 1;  // times the particle's size; from the particle backwards
  MinMaxGradient colorOverTrail;
  bool inheritParticleColor = true;
  bool dieWithParticles = true;
  void Fields(FieldVisitor& f);
};

enum class ParticleLook : uint8_t { kBillboard, kStretched, kMesh, kNone };

struct LookModule {
  ParticleLook look = ParticleLook::kBillboard;
  std::vector<Ref<Mesh>> meshes;          // each particle draws one
  bool tumble = false;                    // meshes turn about an axis of their own, not about z
  float lengthScale = 1, speedScale = 0;  // of stretched ones: in sizes, and in seconds of their way
  Vector2 pivot;                          // in sizes from the middle
  void Fields(FieldVisitor& f);
};

}  // namespace engine
