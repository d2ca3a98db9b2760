/*
 * Keeps one piece's outline, mesh, cooking state and hanging pieces, and changes them as it is
 * cooked, spiced or sliced. The methods that act on the whole food walk its joined pieces with
 * ForEachPiece; hit tests work on one piece in that piece's own frame, so callers convert with
 * FromRoot first. Outlines go in through SetHull, which keeps area, centre and bounds in step with
 * the triangles. The mesh is shared with the blueprint until a splat or a cut gives the piece its
 * own.
 */
#include "modules/Simmerly/food/FoodInstance.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/guests/CharacterController.h"
#include "toolkit/food/CutFaces.h"
#include "toolkit/food/MeshCutter.h"
#include "toolkit/physics2d/B2D.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void CookedColors::Fields(FieldVisitor& f) {
  f("Boiled", Boiled), f("Fryed", Fryed), f("Baked", Baked), f("DeepFryed", DeepFryed);
}

void FoodBlueprint::Fields(FieldVisitor& f) {
  f("Type", Type), f("DisplayMesh", DisplayMesh), f("SliceColor", SliceColor), f("LiquidColor", LiquidColor),
      f("UseComplexSlice", UseComplexSlice), f("UseComplexLiquid", UseComplexLiquid),
      f("SliceCooked", SliceCooked), f("LiquidCooked", LiquidCooked), f("BoilColor", BoilColor),
      f("BoilColorless", BoilColorless), f("Squishiness", Squishiness),
      f("PhysicalSquishiness", PhysicalSquishiness), f("FridgeAngle", FridgeAngle),
      f("TrashBlueprints", TrashBlueprints), f("TrashOriginOffset", TrashOriginOffset),
      f("InnerTrash", InnerTrash);
}

const Triangles& FoodBlueprint::HullTriangles() {
  // Worked out once per blueprint and then handed out by reference to each new food.
  if (!hull_.empty()) return hull_;
  CutFaces faces;
  std::vector<Vector2> points;
  for (const std::vector<Vector2>& outline : DisplayMesh->Outlines()) {
    auto first = static_cast<int>(points.size()), count = static_cast<int>(outline.size());
    for (Vector2 at : outline) {
      // Both lists must grow together, because Fill answers with indexes that are looked up in
      // points.
      faces.AddPoint(at.x, at.y);
      points.push_back(at);
    }
    for (int i = 0; i < count; ++i) faces.AddLine(first + i, first + (i + 1) % count, 0);
  }
  for (const CutFaces::Triangle& triangle : faces.Fill())
    for (int point : triangle.points) hull_.push_back(points[static_cast<size_t>(point)]);
  return hull_;
}

// --- Cooking

// What is fried through isn't baked any more, and the reverse. Hot oil takes the water out again. Water warms
// slowly.
void FoodCooking::ApplyToolEffect(float amount, ToolEffect effect) {
  // Indexed by the value of the effect, so the order here must match that of ToolEffect.
  float* const levels[] = {&Fryed, &Boiled, &Baked, &DeepFryed};
  float& cooked = *levels[static_cast<size_t>(effect)];
  PrimaryEffect = effect;
  cooked = Clamp01(cooked + amount);
  if (effect == ToolEffect::FRYING && Fryed >= 1) Baked = 0;
  if (effect == ToolEffect::BAKEING && Baked >= 1) Fryed = 0;
  if (effect == ToolEffect::DEEP_FRYING) Boiled = Clamp01(Boiled - amount);
  // In water it takes about a second from cold to full heat; the other effects heat it at once.
  Heat = effect == ToolEffect::BOILING ? Clamp01(Heat + Time::DeltaTime()) : 1;
}

bool FoodCooking::AddSpiceTaste(SpiceTaste taste, float multiplier) {
  float& level = Tastes[static_cast<size_t>(taste)];
  // exchange stores the new level and returns the old one, so true comes only from the step that
  // reaches 1. At a multiplier of 1 that takes about 100 helpings of salt, or 20 of another taste.
  float before =
      std::exchange(level, Clamp01(level + multiplier * (taste == SpiceTaste::SALT ? 0.01f : 0.05f)));
  return before < 1 && level >= 1;
}

void FoodInstance::RootApplyToolEffect(float amount, ToolEffect effect) {
  ForEachPiece([&](FoodInstance& piece) { piece.ApplyToolEffect(amount, effect); });
}

void FoodInstance::RootAddSpiceTaste(SpiceTaste taste, float multiplier) {
  ForEachPiece([&](FoodInstance& piece) {
    Ref<CharacterController> guest = CharacterController::Instance();
    // The taste is added on the left of the &&, so it counts even when no guest is there to react.
    if (piece.AddSpiceTaste(taste, multiplier) && guest) guest->ReactToOverSpice(&piece);
  });
}

void FoodInstance::RootCoolDown(float coolDownValue) {
  constexpr float kOthers = 0.2f;
  ForEachPiece([&](FoodInstance& piece) {
    // Only the piece this is called on cools at the given rate; what is joined to it cools at 0.2.
    // It uses the frame time, so it is meant to be called once a frame.
    piece.CoolDown((&piece == this ? coolDownValue : kOthers) * Time::DeltaTime());
  });
}

Color FoodCooking::ColorOf(const Color& raw, const CookedColors& cooked) const {
  // The highest level decides alone and without blending, however small it is. On a tie the checks
  // below rank deep-fried, boiled, fried, baked: 0.4 boiled and 0.4 fried looks boiled.
  float most = std::max({Boiled, Fryed, Baked, DeepFryed});
  if (most <= 0) return raw;
  if (most == DeepFryed) return cooked.DeepFryed;
  if (most == Boiled) return cooked.Boiled;
  return most == Fryed ? cooked.Fryed : cooked.Baked;
}

Color FoodInstance::GetSliceColor() const {
  const FoodBlueprint& kind = *OriginBlueprint;
  return kind.UseComplexSlice ? ColorOf(kind.SliceColor, kind.SliceCooked) : kind.LiquidColor;
}

// Mixed from all that is joined.
Color FoodInstance::RootGetLiquidColor() const {
  Color sum(0, 0, 0, 0);
  float count = 0;
  ForEachPiece([&](const FoodInstance& piece) {
    const FoodBlueprint& kind = *piece.OriginBlueprint;
    if (kind.IsTrash()) return;
    Color juice =
        kind.UseComplexLiquid ? piece.ColorOf(kind.LiquidColor, kind.LiquidCooked) : kind.LiquidColor;
    sum = {sum.r + juice.r, sum.g + juice.g, sum.b + juice.b, 1};
    ++count;
  });
  // When all of it is trash nothing was counted, and the piece's own colour avoids a division by
  // zero.
  return count > 0 ? Color(sum.r / count, sum.g / count, sum.b / count) : OriginBlueprint->LiquidColor;
}

// --- Spices on it

Mesh& FoodInstance::OwnMesh() {
  // Still the blueprint's mesh: painting on it would colour all food that shares it, so it is
  // copied before the first change. After a cut the piece has its own already.
  if (DisplayMesh.Get() == OriginBlueprint->DisplayMesh.Get()) {
    DisplayMesh = MakeAsset<Mesh>();
    static_cast<MeshLists&>(*DisplayMesh) = *OriginBlueprint->DisplayMesh;
    DisplayMesh->RecalculateBounds();
  }
  return *DisplayMesh;
}

void FoodInstance::RootAddSpiceSplat(const Color& color, Vector2 at) {
  constexpr float kStep = 20, kMix = 0.1f;
  Mesh& mesh = OwnMesh();
  Vector3 size = mesh.GetBounds().extents * 2;
  // On the side with the lowest z, at the middle of the spot.
  Vector3 place(at, mesh.GetBounds().center.z - size.z / 2);
  float reach = (size.y + size.z) / 8;
  Color32 splat(color);
  auto mixed = [&](uint8_t old, uint8_t wanted) {
    // The difference is taken as an int and may be negative: from 200 towards 100 gives 190.
    return static_cast<uint8_t>(static_cast<float>(old) + kMix * static_cast<float>(wanted - old));
  };
  for (size_t i = 0; i < mesh.positions.size(); ++i) {
    // A squared distance, compared with reach without a root. At a reach of 0.25 points within 0.5
    // gain alpha, and those up to about 0.61 only take colour.
    float far = Dot(mesh.positions[i] - place, mesh.positions[i] - place);
    if (far >= 1.5f * reach) continue;
    Color32& here = mesh.colors[i];
    // A point with alpha 0 takes the spice's colour outright; one that has some moves a tenth of
    // the way to it.
    here = here.a == 0
               ? Color32(splat.r, splat.g, splat.b, 0)
               : Color32(mixed(here.r, splat.r), mixed(here.g, splat.g), mixed(here.b, splat.b), here.a);
    // Capped so that it can't wrap round to 0: from 0, the thirteenth splat reaches 255.
    if (far < reach) here.a = static_cast<uint8_t>(std::min<int>(255, here.a + static_cast<int>(kStep)));
  }
  mesh.Changed();
}

// --- Shape

template <class F>
static void ForEachEdge(const Triangles& triangles, const F& f) {
  // Edges that two triangles share are visited too, and twice; callers that look for the least
  // value don't mind.
  for (size_t i = 0; i < triangles.size(); i += 3)
    for (size_t side = 0; side < 3; ++side) f(triangles[i + side], triangles[i + (side + 1) % 3]);
}

Ref<FoodInstance> FoodInstance::Create(const Ref<FoodBlueprint>& blueprint, int originInstanceID) {
  Ref<FoodInstance> food = MakeAsset<FoodInstance>();
  food->OriginBlueprint = blueprint;
  food->OriginInstanceID = originInstanceID;
  food->DisplayMesh = blueprint->DisplayMesh;
  food->SetHull(blueprint->HullTriangles());
  // Each trash piece is created with its own trash in turn, so blueprints must not contain each
  // other in a ring.
  for (const Ref<FoodBlueprint>& trash : blueprint->TrashBlueprints)
    food->AttachTrash(Create(trash, originInstanceID));
  return food;
}

float FoodInstance::ScaleFoodForSquareArea(float& foodHeight, float& foodWidth, float maxHeight,
                                           float maxWidth, float* degrees) {
  // Turning can save size: 4 high and 1 wide, with room for 2 by 5, fits lying down at full scale
  // but upright only at half. The caller's height and width are swapped, and degrees is left alone
  // when it isn't turned.
  if (foodHeight > maxHeight && foodHeight > foodWidth) {
    if (degrees) *degrees = -90;
    std::swap(foodHeight, foodWidth);
  }
  return std::min({1.f, maxWidth / foodWidth, maxHeight / foodHeight});
}

void FoodInstance::SetHull(const Triangles& triangles) {
  HullTriangles = triangles;
  HullArea = 0;
  center_ = {};
  Vector2 low(1e6f, 1e6f), high(-1e6f, -1e6f);
  for (size_t i = 0; i < triangles.size(); i += 3) {
    float area = std::abs(Cross(triangles[i + 1] - triangles[i], triangles[i + 2] - triangles[i])) / 2;
    // Each triangle's middle counts by its area: areas 1 and 3 with middles at x 0 and 4 give 3.
    // The area is taken without sign, so the winding doesn't matter.
    center_ += (triangles[i] + triangles[i + 1] + triangles[i + 2]) * (area / 3);
    HullArea += area;
  }
  for (Vector2 corner : triangles) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  // Without area the centre stays at the origin.
  if (HullArea > 0) center_ = center_ / HullArea;
  bounds_ = {low.x, low.y, high.x - low.x, high.y - low.y};
}

int FoodInstance::RootCountInstances() const {
  int count = 0;
  // The piece it is called on counts even if it is trash; other trash doesn't.
  ForEachPiece(
      [&](const FoodInstance& piece) { count += &piece == this || !piece.OriginBlueprint->IsTrash(); });
  return count;
}

Rect FoodInstance::RootAABB() const {
  Vector2 low(1e6f, 1e6f), high(-1e6f, -1e6f);
  ForEachPiece([&](const FoodInstance& piece) {
    if (piece.OriginBlueprint->InnerTrash && !Sliced) return;
    const Rect& box = piece.bounds_;
    for (Vector2 corner :
         {Vector2(box.x, box.y), {box.XMax(), box.y}, {box.x, box.YMax()}, {box.XMax(), box.YMax()}}) {
      // The corners of each piece's box are carried over, not its outline, so for turned pieces
      // the result can be larger than the food.
      corner = piece.ToRoot(corner);
      low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
      high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
  });
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool FoodInstance::Covers(Vector2 at) const {
  for (size_t i = 0; i < HullTriangles.size(); i += 3) {
    const Vector2* corner = &HullTriangles[i];
    float a = Cross(corner[1] - corner[0], at - corner[0]), b = Cross(corner[2] - corner[1], at - corner[1]),
          c = Cross(corner[0] - corner[2], at - corner[2]);
    // Equal signs on all three sides mean inside, whichever way the triangle winds. A point on an
    // edge counts as covered.
    if ((a >= 0 && b >= 0 && c >= 0) || (a <= 0 && b <= 0 && c <= 0)) return true;
  }
  return false;
}

float FoodInstance::DistanceTo(Vector2 at) const {
  if (Covers(at)) return 0;
  float least = 1e6f;
  ForEachEdge(HullTriangles, [&](Vector2 a, Vector2 b) {
    Vector2 way = b - a;
    // Clamped to the ends of the edge: from (0, 0) to (2, 0) the point (3, 0) gives 1.5, held at
    // 1, so the distance is 1. The small minimum avoids dividing by zero on an edge without
    // length.
    float share = Clamp01(Dot(at - a, way) / std::max(way.SqrLength(), 1e-9f));
    least = std::min(least, Distance(at, a + way * share));
  });
  return least;
}

float FoodInstance::ShareUntilMet(Vector2 from, Vector2 to) const {
  constexpr float kNever = 2;
  // Results are 0 when it starts inside, up to 1 on the way, and 2 when nothing is met; callers
  // rely on 2 being above 1.
  if (Covers(from)) return 0;
  float first = kNever;
  ForEachEdge(HullTriangles, [&](Vector2 a, Vector2 b) {
    float turn = Cross(to - from, b - a);
    // Edges parallel to the way have no single crossing and would divide by nearly zero. Otherwise
    // a way from (0, 0) to (4, 0) meets an upright edge at x 1 with share 0.25.
    if (std::abs(turn) < 1e-9f) return;
    float share = Cross(a - from, b - a) / turn, onEdge = Cross(a - from, to - from) / turn;
    if (share >= 0 && share <= 1 && onEdge >= 0 && onEdge <= 1) first = std::min(first, share);
  });
  return first;
}

static constexpr float kCrumb = 0.01f;  // area: what is smaller isn't cut off

// Leaves that a stroke grazes come off, however little of them lies beyond it.
bool FoodInstance::IsDividedBy(Vector2 from, Vector2 to) const {
  const B2DBodySlicerOutput cut = B2D::SliceBody(from, to, HullTriangles);
  // With parts of 0.005 and 1 a leaf counts as divided, other food doesn't.
  return cut.result >= 2 && (OriginBlueprint->IsTrash() || std::min(cut.areaA, cut.areaB) >= kCrumb);
}

// The new piece is the one to the right of the line. What hangs on another piece goes on hanging there.
Ref<FoodInstance> FoodInstance::Slice(Vector2 from, Vector2 to) {
  Vector2 way = (to - from).Normalized(), right(way.y, -way.x);
  float reach = Dot(right, from);
  // When the point that ties it to its parent lies on the right, the line is reversed, so that
  // this object remains the part that hangs and the new one is free.
  if (FoodAttachmentPoint* up = PointToParent(); up && Dot(right, up->localPosition.XY()) > reach) {
    std::swap(from, to);
    right *= -1;
    reach *= -1;
  }
  B2DBodySlicerOutput cut = B2D::SliceBody(from, to, HullTriangles);
  if (cut.result < 2 || std::min(cut.areaA, cut.areaB) < kCrumb) return nullptr;
  Ref<FoodInstance> other = MakeAsset<FoodInstance>();
  Ref<Mesh> mine = MakeAsset<Mesh>();
  other->DisplayMesh = MakeAsset<Mesh>();
  static MeshCutter cutter;
  CutLook look = CutLook::OfFood(OriginBlueprint->DisplayMesh->Whole(), right);
  // Both results go into new meshes, and nothing of this piece has changed yet, so a failed cut
  // leaves it whole.
  if (!cutter.Cut(*DisplayMesh, right, reach, look, *other->DisplayMesh, *mine)) return nullptr;
  DisplayMesh = mine;
  for (Mesh* mesh : {DisplayMesh.Get(), other->DisplayMesh.Get()}) {
    mesh->RecalculateBounds();
    mesh->Changed();
  }
  Sliced = true;
  // Copies only the cooking part, so both halves are equally done, warm and spiced.
  static_cast<FoodCooking&>(*other) = *this;
  other->OriginBlueprint = OriginBlueprint;
  other->OriginInstanceID = OriginInstanceID;
  CutWay = right;
  other->CutWay = right * -1.f;
  other->SetHull(cut.verticesA);
  SetHull(cut.verticesB);
  // The two outlines may come in either order. Their centres tell which lies farther right, and
  // they are swapped if needed so that outline and mesh belong to the same half.
  if (Dot(right, other->Center()) < Dot(right, Center())) {
    SetHull(cut.verticesA);
    other->SetHull(cut.verticesB);
  }
  // The old list is taken out first, since the loop adds to AttachmentPoints again. Each point
  // goes to the half on its side, one exactly on the line stays here, and ownerInstance must
  // change along with the list.
  for (std::unique_ptr<FoodAttachmentPoint>& point : std::exchange(AttachmentPoints, {})) {
    FoodInstance& owner = Dot(right, point->localPosition.XY()) > reach ? *other : *this;
    point->ownerInstance = &owner;
    owner.AttachmentPoints.push_back(std::move(point));
  }
  // The half becomes the root of what now hangs on it. The inverse of the old place takes those
  // pieces into its frame, after which its own transform is the identity.
  other->SetRoot(*other, objectTransform.Inverse());
  other->objectTransform = {};
  return other;
}

}  // namespace Simmerly
