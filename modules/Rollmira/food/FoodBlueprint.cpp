/*
 * Holds the description of a kind of food and builds its body from it on demand. MakeBody turns
 * and scales the raw mesh, its whole shape and its outline alike, so that the three match. GetBody
 * keeps the first result, and GetDisplayMeshBounds reads from it. PlaceOf puts trash into the same
 * turned and scaled space.
 */
#include "modules/Rollmira/food/FoodBlueprint.h"

#include "modules/Rollmira/food/ColliderOutline.h"

using namespace engine;

namespace Rollmira {

void FoodBlueprint::Fields(FieldVisitor& f) {
  f("type", type), f("DisplayMesh", DisplayMesh), f("displaySize", displaySize),
      f("displayTurn", displayTurn);
  f("foodFeel", foodFeel), f("feelFactor", feelFactor), f("upSideSign", upSideSign),
      f("isLayered", isLayered);
  f("particleColors", particleColors), f("particleBits", particleBits), f("TrashBlueprints", TrashBlueprints),
      f("TrashObject", TrashObject);
  f("InnerTrash", InnerTrash), f("ColliderTrash", ColliderTrash), f("TrashOriginOffset", TrashOriginOffset);
  f("TrashOriginRotation", TrashOriginRotation), f("foodAffectanceWhole", foodAffectanceWhole);
  f("foodAffectancePiece", foodAffectancePiece), f("foodBehaviourSettings", foodBehaviourSettings);
}

std::string FoodBlueprint::GetDisplayName() const {
  static const std::string suffix = "_blueprint";
  std::string name = Name();
  // Removes each occurrence, wherever it stands: "rice_blueprint" becomes "rice".
  for (size_t at; (at = name.find(suffix)) != std::string::npos;) name.erase(at, suffix.size());
  return name;
}

FoodBlueprint::Body FoodBlueprint::MakeBody(const Toolkit::FoodMesh& look, float size, const Vector3& turn) {
  Body body;
  Quaternion lie = Quaternion::Euler(turn);
  body.mesh = MakeAsset<Mesh>();
  static_cast<MeshLists&>(*body.mesh) = look;
  for (Vector3& place : body.mesh->positions) place = lie * place * (size * kScale);
  // Normals are turned but not scaled: the size is the same on all axes, so it does not change
  // their direction, and they keep their length.
  for (Vector3& normal : body.mesh->normals) normal = lie * normal;
  body.mesh->RecalculateBounds();
  body.mesh->Changed();
  body.whole = look.Whole().Transformed(Matrix4::Compose({}, lie, Vector3(1, 1, 1) * (size * kScale)));
  // Taken from the finished mesh, so the outline is already turned and in scene size.
  body.hull = GenerateColliderHullPaths(*body.mesh);
  return body;
}

const FoodBlueprint::Body& FoodBlueprint::GetBody(float size, const Vector3& turn) const {
  // Built on the first call that finds a DisplayMesh. Size and turn count only then; later calls
  // get the kept body whatever they pass. Without a mesh the empty body is returned, so callers
  // have to check it.
  if (!body_.mesh && DisplayMesh) body_ = MakeBody(*DisplayMesh, size, turn);
  return body_;
}

Matrix4 FoodBlueprint::PlaceOf(const FoodBlueprint& trash) const {
  // The offset is given in the raw mesh's space and goes through the same turn and scale as the
  // vertices in MakeBody.
  Vector3 place = Quaternion::Euler(displayTurn) * trash.TrashOriginOffset * (displaySize * kScale);
  return Matrix4::Compose(place, Quaternion::Euler(trash.TrashOriginRotation), {1, 1, 1});
}

Bounds FoodBlueprint::GetDisplayMeshBounds() const {
  const Body& body = GetBody();
  // Empty bounds stand for a food without a mesh.
  return body.mesh ? body.mesh->GetBounds() : Bounds();
}

}  // namespace Rollmira
