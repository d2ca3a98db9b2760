#pragma once
// A piece of food: what it is, what was done to it, and its shape. It lives on while nothing of it is seen.
#include <array>
#include <memory>

#include "toolkit/food/FoodMesh.h"

namespace Toolkit {
class STTouch;
}

namespace Simmerly {

class FoodGameObject;
using Triangles = std::vector<engine::Vector2>;  // three corners each

enum class FoodType {
  TRASH,
  BREAD,
  BROCCOLI,
  CARROT,
  FISH,
  MEAT,
  MONSTER_FRUIT,
  MUSHROOM,
  PEAR,
  POTATO,
  SALLAD,
  SAUSAGE,
  TOMATO,
  CORN,
  PINEAPPLE,
  CHICKEN,
  SHRIMP,
  WATERMELON,
  PEACH,
  ORANGE,
  STRAWBERRY,
  ONION,
  RICE,
  SPAGHETTI,
  SQUID
};

enum class ToolEffect { FRYING, BOILING, BAKEING, DEEP_FRYING };

enum class SpiceTaste { SALT, PEPPER, HOT_SAUCE, LEMON, SOY, KETCHUP, DRESSING };
using Spices = std::array<float, 7>;  // 0..1, by SpiceTaste

// One colour for each way a food can be done.
struct CookedColors {
  void Fields(engine::FieldVisitor& f);
  engine::Color Boiled{1, 1, 1}, Fryed{1, 0, 0}, Baked{1, 0.92f, 0.016f}, DeepFryed{1, 0, 1};
};

class FoodBlueprint : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const Triangles& HullTriangles();  // of the whole food

  FoodType Type = FoodType::TRASH;
  engine::Ref<Toolkit::FoodMesh> DisplayMesh;
  engine::Color SliceColor = engine::Color::White(), LiquidColor{0, 1, 1};
  bool UseComplexSlice = false, UseComplexLiquid = false;  // the colour follows how it was cooked
  CookedColors SliceCooked, LiquidCooked;
  engine::Color BoilColor = engine::Color::White();  // of the water that it is boiled in
  bool BoilColorless = false;
  float Squishiness = 0.5f;           // how it sounds when it lands or is cut
  float PhysicalSquishiness = 0.35f;  // how far it stretches when it is swung about
  float FridgeAngle = 0;              // degrees: it stands upright there
  // What hangs on it and isn't eaten: leaves, bones, stones.
  std::vector<engine::Ref<FoodBlueprint>> TrashBlueprints;
  engine::Vector3 TrashOriginOffset;  // of this one, from the middle of its food
  bool InnerTrash = false;            // is seen only when the food was cut
  bool IsTrash() const { return Type == FoodType::TRASH; }

 private:
  Triangles hull_;
};

// What was done to it. All amounts go from 0 to 1.
struct FoodCooking {
  void ApplyToolEffect(float amount, ToolEffect effect);
  bool AddSpiceTaste(SpiceTaste taste, float multiplier);  // true when it is full of it from now on
  void CoolDown(float amount) { Heat = engine::Clamp01(Heat - amount); }
  // `raw` while nothing was done to it; else by what was done most.
  engine::Color ColorOf(const engine::Color& raw, const CookedColors& cooked) const;
  bool IsRaw() const { return Fryed <= 0 && Boiled <= 0 && Baked <= 0 && DeepFryed <= 0; }

  float Fryed = 0, Boiled = 0, Baked = 0, DeepFryed = 0, Heat = 0;
  Spices Tastes{};
  bool Sliced = false;
  bool mixed = false;                             // part of a drink
  ToolEffect PrimaryEffect = ToolEffect::FRYING;  // the last one
};

class FoodInstance;

// Where a piece holds on to another one, which has a point of its own for that.
struct FoodAttachmentPoint {
  bool IsFree() const { return !connectedPoint; }
  engine::Vector3 position() const;  // in the world

  FoodInstance* ownerInstance = nullptr;
  engine::Vector3 localPosition, localNormal;  // in its owner's frame
  FoodAttachmentPoint* connectedPoint = nullptr;
  bool CombineRender = false;       // leaves and bones move with the skin of what they grew on
  engine::Ref<FoodInstance> below;  // the piece at the other end, when that is farther from the root
};
using FoodAttachments = std::vector<std::unique_ptr<FoodAttachmentPoint>>;

// The root of a tree of pieces. What is done to a food (the operations that begin with Root) is done to all.
class FoodInstance : public engine::Asset, public FoodCooking {
 public:
  static engine::Ref<FoodInstance> Create(const engine::Ref<FoodBlueprint>& blueprint, int originInstanceID);
  ~FoodInstance() override;
  // This piece, and all that it is joined with.
  template <class F>
  void ForEachPiece(const F& f, const FoodAttachmentPoint* comingFrom = nullptr) {
    f(*this);
    for (const auto& point : AttachmentPoints)
      if (point.get() != comingFrom && !point->IsFree())
        point->connectedPoint->ownerInstance->ForEachPiece(f, point->connectedPoint);
  }
  template <class F>
  void ForEachPiece(const F& f) const {
    const_cast<FoodInstance*>(this)->ForEachPiece([&](const FoodInstance& piece) { f(piece); });
  }
  engine::Vector2 ToRoot(engine::Vector2 at) const { return objectTransform.Point(at).XY(); }
  engine::Vector2 FromRoot(engine::Vector2 at) const { return objectTransform.Inverse().Point(at).XY(); }

  // --- Joining
  void AttachTrash(const engine::Ref<FoodInstance>& trashInstance);
  // Where both lie now, at a place in the world. The other food becomes a part of this one.
  void AttachFood(FoodInstance& otherFi, const engine::Vector3& worldPos, float worldRad);
  // Tears a tree apart: the piece that is a food of its own now, held by the finger on its side. None when
  // nothing hangs there, or the food isn't in the kitchen.
  engine::Ref<FoodInstance> DettachAttachment(FoodAttachmentPoint* attachment,
                                              Toolkit::STTouch* firstTouch = nullptr,
                                              Toolkit::STTouch* secondTouch = nullptr);
  bool DetachAny();  // from the piece that it hangs on, or the first one that hangs on it
  void DetachAll();
  bool GotAttachments() const;
  bool IsRoot() const { return rootFoodInstance == this; }

  // Cuts it along a line, in its own frame: the other piece. None when the line misses it, or leaves a crumb.
  engine::Ref<FoodInstance> Slice(engine::Vector2 from, engine::Vector2 to);
  bool IsDividedBy(engine::Vector2 from, engine::Vector2 to) const;
  void RootApplyToolEffect(float amount, ToolEffect effect);
  void RootAddSpiceTaste(SpiceTaste taste, float multiplier);  // the guest may have something to say
  void RootCoolDown(float coolDownValue);  // a second; what hangs on it cools at a rate of its own
  // Colours it around a place, a little more each time.
  void RootAddSpiceSplat(const engine::Color& color, engine::Vector2 at);
  void MakeLiquid() {
    Heat = 0;
    mixed = true;
  }
  // How much smaller it must be for an area. One that is too high is turned; its size then goes along.
  static float ScaleFoodForSquareArea(float& foodHeight, float& foodWidth, float maxHeight, float maxWidth,
                                      float* degrees);
  void SetHull(const Triangles& triangles);
  // --- Questions about its outline, in its own frame
  bool Covers(engine::Vector2 at) const;
  float DistanceTo(engine::Vector2 at) const;  // 0 within
  // The share of the way after which it is met; above 1: never.
  float ShareUntilMet(engine::Vector2 from, engine::Vector2 to) const;
  engine::Vector2 Size() const { return {bounds_.width, bounds_.height}; }
  engine::Vector2 Center() const { return center_; }
  int RootCountInstances() const;  // trash doesn't count
  engine::Rect RootAABB() const;   // with all that hangs on it and is seen
  engine::Color GetSliceColor() const;
  engine::Color RootGetLiquidColor() const;

  engine::Ref<FoodBlueprint> OriginBlueprint;
  int OriginInstanceID = 0;               // pieces of one food share it
  engine::Ref<engine::Mesh> DisplayMesh;  // in the frame of the uncut food
  Triangles HullTriangles;
  float HullArea = 0;
  engine::Vector2 CutWay;  // out through its newest cut face; zero: none
  FoodAttachments AttachmentPoints;
  FoodInstance* rootFoodInstance = this;
  engine::Matrix4 objectTransform;     // in the root's frame
  engine::Ref<FoodGameObject> Object;  // the root's, while it is seen in the kitchen
  engine::Vector2 ObjectPosition;      // where it lay when the table was left
  float ObjectRotation = 0;            // degrees

 private:
  engine::Mesh& OwnMesh();
  FoodAttachmentPoint& AddPoint(const engine::Vector3& position, const engine::Vector3& normal);
  void Link(FoodAttachmentPoint& mine, FoodAttachmentPoint& others);  // whose owner comes below this one
  FoodAttachmentPoint* PointToParent() const;
  void TurnOver();  // what it hung on hangs on it
  void SetRoot(FoodInstance& root, const engine::Matrix4& intoItsFrame);
  engine::Rect bounds_;
  engine::Vector2 center_;
};

}  // namespace Simmerly
