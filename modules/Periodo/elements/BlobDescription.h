#pragma once
// One element: its body, looks, face, voice, and what it turns into.
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "modules/Periodo/elements/BlobStatusData.h"

namespace engine {
class SceneObject;
}

namespace Periodo {

using engine::Color;
using engine::Ref;
using engine::Vector2;
using engine::Vector3;

enum class BlobShapeType : int32_t { BLOB, MESH, GAS };

// What grows out of a blob: a template, and where it sits.
struct BlobOutgrowthInstance {
  Ref<engine::SceneObject> outgrowth;
  Vector3 position;    // from the blob's middle
  float rotation = 0;  // degrees
  Color color{0, 1, 1, 1};
  void Fields(engine::FieldVisitor& f);
};

class BlobDescription : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  static Ref<BlobDescription> Find(const std::string& symbol);  // none when there is no such element

  // Of a soft one around its middle, from the top clockwise, evenly spaced.
  std::vector<Vector2> CreatePath() const;
  float Radius() const;
  const BlobEvo* Rule(BlobEvoCondition condition) const;  // the first one, or none

  BlobShapeType ShapeType = BlobShapeType::BLOB;
  int Edges = 8;  // bones of a soft one (24 at most), puffs of a gas
  float Width = 1, Height = 1;
  int AtomicNumber = -1;

  // --- Solid ones
  Ref<engine::Mesh> ShapeMesh;
  float MeshScale = 1, SuperHeavyness = 0, RotationFriction = 0;

  // --- Gases
  Color GasColor{0, 1, 0};
  Ref<engine::SceneObject> GasParticleSystem, GasTail;
  int GasTailCount = 0;
  float GasTailSpeed = 0.35f, GasTailMaxScale = 5, GasTailMinScale = 0.4f;
  Color GasShineColor{1, 1, 1}, GasShadowColor{0, 0, 0};
  float GasShineSize = 1.5f, GasShadowOffset = 1, GasShadowSize = 4;

  // --- Soft ones
  float Center = 0.5f;  // how high they are widest
  float TopScale = 1, SideScale = 1, BottomScale = 1;
  float StickyLifeTime = 0, StickyStrength = 0;
  float Core = 0.8f;

  // --- Looks, face and voice
  Ref<engine::SceneObject> FaceTemplate;
  float FaceOffsetY = 0;
  Color BlobColor{1, 0, 1}, SmokeColor{0, 0, 0, 0};
  bool Wet = false, Floats = true, Magnetic = false, IsRadioactive = false, isCorrosive = false;
  std::vector<Ref<engine::SceneObject>> AttachedObjects;
  Ref<engine::SceneObject> Voice;  // none: the usual one
  float VoicePitch = 1;
  bool NoNameSound = false;

  // --- Physics
  float Friction = 0.1f, Restitution = 0, MaxDensity = 0.2f, BlobStrength = 1.5f, BlobDamping = 1;

  Ref<engine::Texture> Texture;  // shades and marks, drawn in the blob's colour
  std::vector<BlobOutgrowthInstance> OutgrowthInstances;
  std::vector<BlobEvo> evos;

  Vector2 Cell;  // in the table; rows grow downwards
};

}  // namespace Periodo
