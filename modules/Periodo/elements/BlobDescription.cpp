/*
 * Answers questions about a single element: which fields it has, which rule it follows for a
 * condition, how big it is and what outline its body has. Find goes through the shared
 * ElementList, while the other methods read just the element's own fields and change nothing. The
 * outline is worked out anew on each call, from Edges, the sizes and the scales.
 */
#include "modules/Periodo/elements/BlobDescription.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "modules/Periodo/blob/BezierCurves.h"
#include "modules/Periodo/elements/ElementList.h"

using namespace engine;

namespace Periodo {

void BlobOutgrowthInstance::Fields(FieldVisitor& f) {
  f("outgrowth", outgrowth), f("position", position), f("rotation", rotation), f("color", color);
}

void BlobDescription::Fields(FieldVisitor& f) {
  f("ShapeType", ShapeType), f("Edges", Edges), f("Width", Width), f("Height", Height);
  f("AtomicNumber", AtomicNumber);
  f("ShapeMesh", ShapeMesh), f("MeshScale", MeshScale), f("SuperHeavyness", SuperHeavyness);
  f("RotationFriction", RotationFriction);
  f("GasColor", GasColor), f("GasParticleSystem", GasParticleSystem), f("GasTail", GasTail);
  f("GasTailCount", GasTailCount), f("GasTailSpeed", GasTailSpeed);
  f("GasTailMaxScale", GasTailMaxScale), f("GasTailMinScale", GasTailMinScale);
  f("GasShineColor", GasShineColor), f("GasShineSize", GasShineSize);
  f("GasShadowColor", GasShadowColor), f("GasShadowOffset", GasShadowOffset);
  f("GasShadowSize", GasShadowSize);
  f("Center", Center), f("TopScale", TopScale), f("SideScale", SideScale), f("BottomScale", BottomScale);
  f("StickyLifeTime", StickyLifeTime), f("StickyStrength", StickyStrength), f("Core", Core);
  f("FaceTemplate", FaceTemplate), f("FaceOffsetY", FaceOffsetY);
  f("BlobColor", BlobColor), f("SmokeColor", SmokeColor);
  f("Wet", Wet), f("Floats", Floats), f("Magnetic", Magnetic);
  f("IsRadioactive", IsRadioactive), f("isCorrosive", isCorrosive);
  f("AttachedObjects", AttachedObjects), f("Voice", Voice), f("VoicePitch", VoicePitch);
  f("NoNameSound", NoNameSound);
  f("Friction", Friction), f("Restitution", Restitution), f("MaxDensity", MaxDensity);
  f("BlobStrength", BlobStrength), f("BlobDamping", BlobDamping);
  f("Texture", Texture), f("OutgrowthInstances", OutgrowthInstances), f("evos", evos), f("Cell", Cell);
}

// The first search mixes the whole list, so it costs more than later ones. Without a list the
// result is an empty Ref, the same as for an unknown symbol.
Ref<BlobDescription> BlobDescription::Find(const std::string& symbol) {
  Ref<ElementList> all = ElementList::Instance();
  return all ? all->Find(symbol) : Ref<BlobDescription>();
}

// The pointer leads into evos, so it is good only until that vector changes or the element goes.
const BlobEvo* BlobDescription::Rule(BlobEvoCondition condition) const {
  auto found =
      std::find_if(evos.begin(), evos.end(), [&](const BlobEvo& evo) { return evo.Condition == condition; });
  return found == evos.end() ? nullptr : &*found;
}

// A MESH whose mesh isn't set falls back to Width and Height like the soft ones. Depth doesn't
// count.
float BlobDescription::Radius() const {
  if (ShapeType != BlobShapeType::MESH || !ShapeMesh) return std::max(Width, Height);
  const Vector3 size = ShapeMesh->GetBounds().Size();
  return std::max(size.x, size.y);
}

std::vector<Vector2> BlobDescription::CreatePath() const {
  std::vector<Vector2> path;
  const float count = static_cast<float>(Edges);
  if (ShapeType != BlobShapeType::BLOB) {
    for (int i = 0; i < Edges; ++i) {
      // The half step puts the middle of an edge at the top instead of a corner. With 4 edges the
      // angles are 45, 135, 225 and 315 degrees, which at sizes and scales of 1 gives a square
      // standing flat.
      const float angle = 2 * kPi / count * (static_cast<float>(i) + 0.5f);
      const float fullness = std::cos(angle) > 0 ? TopScale : BottomScale;
      path.push_back({std::sin(angle) * Width * fullness, std::cos(angle) * Height});
    }
    return path;
  }
  // Center runs from 0 at the bottom to 1 at the top: 0.5 puts the sides at y 0, and 0.75 with a
  // Height of 2 puts them at 1.
  const float sideY = Height * (2 * Center - 1);
  BezierCurves outline({{0, Height}, {Width, sideY}, {0, -Height}, {-Width, sideY}});
  // The indexes follow the points above: top, right, bottom, left. Both sides share SideScale,
  // which keeps the outline symmetrical.
  outline.ScaleTangents(0, TopScale);
  outline.ScaleTangents(1, SideScale);
  outline.ScaleTangents(2, BottomScale);
  outline.ScaleTangents(3, SideScale);
  const float length = outline.CalculateRelativeLength();
  for (int i = 0; i < Edges; ++i)
    path.push_back(outline.EvaluateRelative(static_cast<float>(i) * length / count));
  return path;
}

}  // namespace Periodo
