#pragma once
// A kind of food. Its body comes from the shared foods; here it gets its size, and lies as it lies on a
// table, whose upper side is at -z.
#include "modules/Rollmira/food/FoodTypes.h"
#include "toolkit/food/FoodMesh.h"
#include "toolkit/sound/SABase.h"

namespace Rollmira {

// How it behaves where it bumps into things.
struct FoodBehaviourSettings {
  FoodConsistency foodConsistency = FoodConsistency::Normal;
  float density = 0.5f, volume = 1, pitch = 1;
  engine::Ref<Toolkit::SAEffect> collisionEffect;
  void Fields(engine::FieldVisitor& f) {
    f("foodConsistency", foodConsistency), f("density", density), f("volume", volume), f("pitch", pitch);
    f("collisionEffect", collisionEffect);
  }
};

// Closed lines that its body has for others.
using HullPaths = std::vector<std::vector<engine::Vector2>>;

class FoodBlueprint : public engine::Asset {
 public:
  // A body of the shared foods, ready to lie on tables.
  struct Body {
    engine::Ref<engine::Mesh> mesh;
    engine::Bounds whole;  // its grain is stretched over it
    HullPaths hull;
  };
  void Fields(engine::FieldVisitor& f) override;
  std::string GetDisplayName() const;
  // Made when it is first asked for. Trash is as large as what it belongs to, and lies with it.
  const Body& GetBody() const { return GetBody(displaySize, displayTurn); }
  const Body& GetBody(float size, const engine::Vector3& turn) const;
  static Body MakeBody(const Toolkit::FoodMesh& look, float size, const engine::Vector3& turn);
  // Where what belongs to it lies in its body.
  engine::Matrix4 PlaceOf(const FoodBlueprint& trash) const;
  engine::Bounds GetDisplayMeshBounds() const;
  bool IsLayer() const {  // of a roll
    return type == FoodType::RICE || (type >= FoodType::NORI_SHEET && type <= FoodType::TOFU_SHEETS);
  }

  static constexpr float kScale = 0.25f;  // of all foods, which are about 2 long

  FoodType type = FoodType::None;
  engine::Ref<Toolkit::FoodMesh> DisplayMesh;
  float displaySize = 1;
  engine::Vector3 displayTurn;
  FoodFeel foodFeel = FoodFeel::Normal;
  float feelFactor = 1;
  float upSideSign = 1;
  bool isLayered = false;  // sounds so when it is cut
  std::vector<engine::Color> particleColors;
  std::vector<engine::Ref<engine::Mesh>> particleBits;  // that fly off it; none: pieces of its body
  // Leaves, stems, stones and bones belong to it until the knife meets them; inner ones stay at the first
  // cut.
  std::vector<engine::Ref<FoodBlueprint>> TrashBlueprints;
  bool TrashObject = false, InnerTrash = false, ColliderTrash = true;
  engine::Vector3 TrashOriginOffset, TrashOriginRotation;  // in its food, as that was written
  std::vector<FoodAffectance> foodAffectanceWhole, foodAffectancePiece;
  FoodBehaviourSettings foodBehaviourSettings;

 private:
  mutable Body body_;
};

}  // namespace Rollmira
