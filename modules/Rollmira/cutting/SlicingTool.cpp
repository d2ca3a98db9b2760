/*
 * Turns touches into cuts through food. A stroke becomes a line in the world, a ray along it finds
 * the food, and SliceFood splits its mesh into two halves, each with its own body, attachments and
 * outline. After that the halves are shown, pushed apart and thrown away if too small. ShortenFood
 * uses the same cut but keeps only the upper half. Touch handlers only set targets and times for
 * the knife and the trail; Tick moves them.
 */
#include "modules/Rollmira/cutting/SlicingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/LineRenderer.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/ColliderOutline.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"

using namespace engine;

namespace Rollmira {

void SlicingTool::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("cuttingSpeedToStrengthCurve", cuttingSpeedToStrengthCurve), f("knife", knife);
  f("audioController", audioController), f("sliceActionParticles", sliceActionParticles);
}

void SlicingTool::Init() {
  Tool::Init();
  // Without particles burst_ stays null, and ShowCut stops before it would use it.
  if (sliceActionParticles) burst_ = Instantiate(sliceActionParticles, &Owner());
}

// --- The stroke

void SlicingTool::OnTouchStart(STTouch& touch) {
  audioController.KnifeSoundsStart();
  slicedFromTouch_ = false;
  sliceSpeed_ = 0;
  // One that has ended was a stroke over food: that went along until the finger was lifted.
  if (!touch.Slided() && !touch.Ended()) return;
  // Holds for this one call only. It makes the update measure from the start of the touch, and
  // lifts both the least speed and the pause between cuts.
  doCutFromFoodTouchDrag_ = true;
  OnTouchUpdate(touch);
  doCutFromFoodTouchDrag_ = false;
}

void SlicingTool::OnTouchUpdate(STTouch& touch) {
  constexpr float kSlow = 0.1f;
  // One that comes from food has been on its way for a while.
  Vector3 from = ScreenToWorldPos(doCutFromFoodTouchDrag_ ? touch.StartPosition : touch.PrevPosition);
  Vector3 to = ScreenToWorldPos(touch.Position);
  // The squared distance over the time: a move of 0.1 in 0.02 s gives 0.5, which passes kSlow and
  // reaches TryCut as 0.05. The lower bound on the time prevents a division by zero.
  sliceSpeed_ = (to - from).SqrLength() / std::max(Time::DeltaTime(), 0.001f);
  knifeTarget_ = to;
  // Each update renews this, so the knife goes home a quarter of a second after the last one.
  knifeTime_ = 0.25f;
  if (doCutFromFoodTouchDrag_ || sliceSpeed_ > kSlow) TryCut(from, to, sliceSpeed_ / 10, false);
  audioController.KnifeSoundsUpdate(touch);
}

// A quick flick cuts along its whole length.
void SlicingTool::OnTouchEnd(STTouch& touch) {
  // Only for a touch that has cut nothing yet; otherwise the same flick would cut twice. TryCut
  // still keeps its pause.
  if (slicedFromTouch_ || touch.Age() >= 5 * STTouch::timeForTap || !touch.Slided()) return;
  TryCut(ScreenToWorldPos(touch.StartPosition), ScreenToWorldPos(touch.Position), sliceSpeed_, true);
}

void SlicingTool::TryCut(const Vector3& start, const Vector3& end, float normalizedSpeed, bool animateTrail) {
  constexpr float kPause = 0.2f, kAhead = 0.3f;
  float now = static_cast<float>(Time::Now());
  // Counted from the last cut that succeeded; strokes that miss don't delay the next one. The
  // first is free, as lastCutTime_ starts at -1.
  if (!doCutFromFoodTouchDrag_ && now - lastCutTime_ < kPause) return;
  Vector3 way = Vector3((end - start).XY()).Normalized();
  // Looks at least 0.3 ahead, so that a slow finger, which moves little in a frame, still finds
  // the food before it.
  Ref<Food> food =
      TheGame().foodManager->Raycast(start.XY(), way.XY(), std::max(kAhead, Distance(start, end)));
  if (!food) return;
  Instance cut = food->foodInstance, piece = SliceFood(cut, start, way);
  if (piece) {
    lastCutTime_ = now;
    slicedFromTouch_ = true;
    Tracking::RegisterCut();
    ShowCut(*food, *piece->foodGameObject, start, way, animateTrail);
    PushApart(*food, *piece->foodGameObject, way, normalizedSpeed);
  } else {
    // A list of its own, because SliceTrashFood detaches parts from the food during the loop.
    // Parts can be hit even when the line misses the food's own mesh.
    FoodInstance::List all = cut->GetAttachedFoodInstances();
    for (const Instance& part : all)
      if (part->blueprint->TrashObject) SliceTrashFood(*cut, part, start, way);
  }
  Plane plane(Vector3(way.y, -way.x, 0), start);
  // Comes last, because either half may be thrown away here while the steps above need both
  // bodies. Without a cut the piece is null, which CheckMinArea accepts.
  CheckMinArea(cut, plane);
  CheckMinArea(piece, plane);
}

void SlicingTool::ShowCut(Food& food, Food& piece, const Vector3& start, const Vector3& way,
                          bool animateTrail) {
  constexpr float kBeyond = 0.1f;
  food.ForceRender();
  piece.ForceRender();
  Vector3 from = food.RendererBounds().center, apart = piece.RendererBounds().center - from, hit = from;
  Plane plane(Vector3(way.y, -way.x, 0), start);
  float steep = Dot(plane.normal, apart);
  // Where the line between the two middles crosses the cut. With a level stroke at y = 0 and
  // middles at y = 1 and y = -1, distance and steep are -1 and 2, so hit lands at y = 0. If that
  // line runs along the cut, the food's middle is used.
  if (std::abs(steep) > 1e-5f) hit = from - apart * (plane.DistanceTo(from) / steep);
  food.ReactToCollision(hit, 1);
  piece.ReactToCollision(hit, 1);
  if (Trail()) {
    // A trail already in view goes on from where it is, without a jump.
    sliceTrailStartPos_ = Trail()->Enabled() ? Trail()->Owner().Position() : start;
    sliceTrailTarget_ = hit + (hit - sliceTrailStartPos_).Normalized() * kBeyond;
    // Zero starts the flight in FlyTrail; a negative time means that there is none.
    if (animateTrail) sliceTrailAnimationTime_ = 0;
  }
  TheGame().foodAudioController->PlayCutEffects(*food.foodInstance);
  // Both fly on along the stroke.
  Vector3 over = hit - Vector3(0, 0, 0.25f);
  Quaternion turn = Quaternion::LookRotation(way, {0, 0, 1});
  TheGame().foodManager->SpawnFoodParticlesAt(*food.foodInstance, EffectType::SlicingToolFoodBits, over, turn,
                                              8);
  if (!burst_) return;
  burst_->Owner().SetPosition(over);
  burst_->Owner().SetRotation(turn);
  burst_->Play();
}

// Along the stroke, and away from each other. What flew before goes on.
void SlicingTool::PushApart(Food& food, Food& piece, const Vector3& way, float normalizedSpeed) const {
  Rigidbody2D &old = *food.foodRigidbody, &cutOff = *piece.foodRigidbody;
  float strength = cuttingSpeedToStrengthCurve(normalizedSpeed);
  // The halves turn in opposite directions. The old spin grows with strength, 5.5 times at 0.5 and
  // at most 10 times; food that didn't turn still doesn't.
  float spin = old.AngularVelocity() * (strength < 0 ? 1 : 1 + 9 * std::min(strength, 1.f));
  cutOff.SetAngularVelocity(spin);
  old.SetAngularVelocity(-spin);
  Vector2 apart = (food.RendererBounds().center - piece.RendererBounds().center).XY().Normalized();
  Vector2 before = old.Velocity() * 0.5f;
  // At strength 1 a stroke straight up gives a lift of 7 and no aside; a level one to the right
  // gives a lift of -2 and an aside of 5.
  float lift = (way.y > 0 ? 2 : -2) * strength + 5 * strength * way.y, aside = 5 * strength * way.x;
  float speed = old.Velocity().Length();
  // Food that hardly moved, slower than about 0.06, has no speed to share out, so chance supplies
  // some.
  if (before.SqrLength() < 0.001f) {
    speed = Random::Range(0.5f, 1.f);
    lift = 2 * lift + strength * Random::Range(0.5f, 1.f);
    aside *= 0.5f;
  }
  Vector2 along = before + Vector2(aside, lift);
  // apart points from the piece to the food, hence plus for the one and minus for the other.
  old.SetVelocity(along + apart * speed);
  cutOff.SetVelocity(along - apart * speed);
}

// --- The cut

SlicingTool::Instance SlicingTool::SliceFood(const Instance& food, const Vector3& start, const Vector3& way,
                                             float bulge) {
  // As it lies, not as it leans.
  const SceneObject& place = food->foodGameObject->Owner();
  // The cutter works on the mesh, so the line must be in the food's own space.
  Vector3 point = place.InverseTransformPoint(start), along = place.InverseTransformVector(way);
  // Points to the left of the stroke, the side the food keeps; the piece gets the right. With z at
  // zero the cut stands upright. For along (1, 0) and a point at y = 0.3, the normal is (0, 1) and
  // reach is 0.3.
  Vector3 normal = Vector3(-along.y, along.x, 0).Normalized();
  float reach = Dot(normal, point);
  MeshLists above, below;
  Toolkit::CutLook look = Toolkit::CutLook::OfFood(food->whole, normal);
  look.bulge = bulge;
  // Both ways out come before the food is touched, so a miss leaves it as it was.
  if (!cutter_.Cut(*food->displayMesh, normal, reach, look, above, below)) return nullptr;
  if (above.positions.empty() || below.positions.empty()) return nullptr;
  Ref<Mesh> rest = MakeAsset<Mesh>(), cutOff = MakeAsset<Mesh>();
  static_cast<MeshLists&>(*rest) = std::move(above);
  static_cast<MeshLists&>(*cutOff) = std::move(below);
  Instance piece = TheGame().foodManager->CreateFoodInstance(*food);
  piece->cutPiecesGroupID = food->cutPiecesGroupID;
  piece->scaleFactor = food->scaleFactor;
  piece->destroyOnCut = food->destroyOnCut;
  food->lastInteractionTime = piece->lastInteractionTime = Game::time;
  ShowInside(*food, *piece, normal.XY());
  // Must precede TakeHalf, which shifts the parts attached to each half, and must run while the
  // food is still in its old place.
  SplitAttachments(*food, *piece, start, way);
  SceneObject& from = food->foodGameObject->Owner();
  Vector3 moved = TakeHalf(*food, rest), movedOff = TakeHalf(*piece, cutOff);
  Ref<Food> body = TheGame().foodManager->CreateFood(piece);
  // The mesh moved by -movedOff's opposite way round: a middle at (0.3, 0) shifts the mesh by
  // -0.3, so the body goes to the local point 0.3 and nothing seems to move.
  body->Owner().SetPosition(from.TransformPoint(-movedOff));
  body->Owner().SetRotation(from.Rotation());
  body->Owner().SetLocalScale(from.LocalScale());
  // Only now, since the piece was placed through the old transform of the food.
  from.SetPosition(from.TransformPoint(-moved));
  // So the piece doesn't stop in the air. After a stroke PushApart replaces the velocity of both.
  body->foodRigidbody->SetVelocity(food->foodGameObject->foodRigidbody->Velocity());
  body->TipLike(*food->foodGameObject);
  if (debugSlicing) DrawCut(*food, *piece, start, way);
  TheGame().foodManager->LimitFoodCuts(food->cutPiecesGroupID);
  return piece;
}

void SlicingTool::DrawCut(const FoodInstance& food, const FoodInstance& piece, const Vector3& start,
                          const Vector3& way) {
  constexpr float kLong = 1.5f, kSeconds = 1;
  // Parent of all the lines, so that destroying it once removes them together.
  Ref<SceneObject> lines = SceneObject::Create("Cut");
  auto draw = [&](std::vector<Vector3> points, const Color& color, bool isLoop) {
    for (Vector3& point : points)
      point = TheGame().particleEffectsManager->WorldPositionToParticlePlane(point);
    Ref<LineRenderer> line = SceneObject::Create("Line", &*lines)->Add<LineRenderer>();
    line->SetSharedMaterial(MakeAsset<Material>("Hidden/Internal-Colored"));
    line->SetPositions(std::move(points));
    line->SetLoop(isLoop);
    line->Style().width = 0.01f;
    line->Style().SetColors(color, color);
  };
  draw({start, start + way * kLong}, {1, 0, 0}, false);
  for (const FoodInstance* half : {&food, &piece})
    for (const Toolkit::ColliderOutline& path : half->hullPaths) {
      std::vector<Vector3> points;
      for (Vector2 point : path) points.push_back(half->foodGameObject->Owner().TransformPoint(point));
      // Green is the food that stays, yellow the new piece; the stroke itself is red.
      draw(std::move(points), half == &food ? Color(0, 1, 0) : Color(1, 1, 0), true);
    }
  CallAfter(kSeconds, [lines] { Destroy(lines); });
}

// Both halves open like a book; one that shows its inside already goes on to do so.
void SlicingTool::ShowInside(FoodInstance& food, FoodInstance& piece, const Vector2& normal) {
  // Read before food.cutWay is overwritten, since both halves choose by it.
  Vector2 before = food.cutWay;
  // normal points into the food's half, so its new face looks along -normal. If before already
  // leans that way it stays, and the piece gets normal; if it leans the other way, the piece
  // inherits it. A zero before gives -normal and normal.
  food.cutWay = Dot(before, normal) < 0 ? before : -normal;
  piece.cutWay = Dot(before, normal) > 0 ? before : normal;
}

// Its middle becomes that of its body: it turns about it, and lies there on plates. Says how far all moved.
SlicingTool::Vector3 SlicingTool::TakeHalf(FoodInstance& food, const Ref<Mesh>& half) {
  // Only x and y are centred; the depth stays.
  Vector3 offset(-half->BoundsOfPositions().center.XY());
  for (Vector3& place : half->positions) place += offset;
  half->RecalculateBounds();
  half->Changed();
  // Keeps the middle of the uncut food in step with the shifted mesh, because the next cut takes
  // its look from it.
  food.whole.center += offset;
  for (const Instance& part : food.GetAttachedFoodInstances())
    part->objectToRootLocalMatrix = Matrix4::Translate(offset) * part->objectToRootLocalMatrix;
  food.UpdateDisplayMesh(half);
  // Needs the shifted positions, or the outline would lie beside the mesh.
  food.UpdateHullPaths(GenerateColliderHullPaths(*half));
  return offset;
}

// What belongs to it goes with the side on which it is.
void SlicingTool::SplitAttachments(FoodInstance& food, FoodInstance& piece, const Vector3& start,
                                   const Vector3& way) const {
  // Parts are destroyed or change owner in the loop, so it runs over a list of its own.
  FoodInstance::List all = food.GetAttachedFoodInstances();
  Matrix4 place = food.foodGameObject->Owner().LocalToWorld();
  for (const Instance& part : all) {
    if (part->destroyOnCut) {
      TheGame().foodManager->DestroyFoodInstance(part);
      continue;
    }
    // What flew off is already detached and belongs to neither half.
    if (part->blueprint->TrashObject && SliceTrashFood(food, part, start, way)) continue;
    Vector3 middle =
        (place * part->objectToRootLocalMatrix).Point(part->displayMesh->BoundsOfPositions().center);
    // For a level stroke to the right at y = 0, a part at y = 0.1 stays with the food; one at y =
    // 0 goes with the piece.
    if (Dot(Vector3(-way.y, way.x, 0), middle - start) > 0) continue;
    // Kept across the change of owner, so the part stays where it was; TakeHalf shifts it
    // afterwards.
    Matrix4 where = part->objectToRootLocalMatrix;
    food.DettachFood(*part);
    piece.AttachFood(*part);
    part->objectToRootLocalMatrix = where;
  }
}

bool SlicingTool::SliceTrashFood(FoodInstance& food, const Instance& trash, const Vector3& start,
                                 const Vector3& way) const {
  Matrix4 place = food.foodGameObject->Owner().LocalToWorld() * trash->objectToRootLocalMatrix;
  Bounds box = trash->displayMesh->BoundsOfPositions().Transformed(place);
  float distance = 0;
  // The ray starts at the depth of the part, so that only x and y decide whether it is hit.
  Vector3 flat(start.XY(), box.center.z);
  // The count drops only when the box is hit. With cutsBeforeDisappear at 1 the first hit brings
  // it to 0 and the part stays; the second brings it to -1 and it flies.
  if (!box.Raycast({flat, way}, distance) || --trash->cutsBeforeDisappear >= 0) return false;
  Vector3 aside(way.y, -way.x, 0);
  // Turned to the side of the stroke on which the part lies.
  if (Dot(aside, box.center - flat) < 0) aside = -aside;
  // Taken before detaching, as the place was built from the food's transform.
  trash->localToWorldMatrix = place;
  food.DettachFood(*trash);
  // Never downwards: aside (0, 1) gives a height of 1.5, and (0, -1) gives 0.5.
  TheGame().foodManager->ThrowAwayFood(trash, {0.5f * aside.x, std::abs(aside.y + 0.5f), 0});
  return true;
}

bool SlicingTool::CheckMinArea(const Instance& food, const Plane& plane, bool checkColliderArea) const {
  // Callers may pass the result of a failed cut.
  if (!food || !food->foodGameObject) return false;
  const StationLimitsHub& limits = *TheGame().limitsHub;
  Vector2 size = food->displayMesh->BoundsOfPositions().Size().XY();
  float scale = food->foodGameObject->Owner().LossyScale().x;
  // The outline's area grows with the square of the scale: 4 at scale 0.5 counts as 1.
  // minFoodMeshArea is held against the diagonal of the mesh.
  bool isTooSmall = food->foodGameObject->polygonArea * scale * scale < limits.minFoodArea ||
                    size.Length() < limits.minFoodMeshArea;
  if (checkColliderArea && food->foodGameObject->Size().SqrLength() <= limits.minFoodColliderSqrArea)
    isTooSmall = true;
  if (!isTooSmall) return false;
  float side = plane.DistanceTo(food->foodGameObject->Owner().Position()) > 0 ? -1.f : 1.f;
  TheGame().foodManager->ThrowAwayFood(food,
                                       {side * Random::Range(0.2f, 0.3f), Random::Range(0.5f, 0.7f), 0});
  return true;
}

SlicingTool::Instance SlicingTool::ShortenFood(const Instance& food, const Vector3& start,
                                               const Vector3& end) {
  constexpr float kBulge = 0.05f;
  if (!food || !food->foodGameObject) return nullptr;
  Instance piece = SliceFood(food, start, end - start, kBulge);
  if (!piece) {
    // The line missed. Food whose position is at or above the start of the line stays whole; food
    // below it is destroyed.
    if (start.y <= food->foodGameObject->Owner().Position().y) return food;
    TheGame().foodManager->DestroyFoodInstance(food);
    return nullptr;
  }
  auto middle = [](const FoodInstance& one) { return one.foodGameObject->RendererBounds().center.y; };
  // Decided by height in the world, so the direction of the line doesn't matter. The result may be
  // the new piece, and the instance passed in may be gone: callers must go on with what is
  // returned.
  bool keepsPiece = middle(*piece) > middle(*food);
  TheGame().foodManager->DestroyFoodInstance(keepsPiece ? food : piece);
  const Instance& kept = keepsPiece ? piece : food;
  Vector3 way = (end - start).Normalized();
  return CheckMinArea(kept, Plane(Vector3(way.y, -way.x, 0), start), true) ? Instance() : kept;
}

// --- What follows the finger

void SlicingTool::Tick() {
  MoveKnife();
  FlyTrail();
}

// After a flick it shoots through the food.
void SlicingTool::FlyTrail() {
  if (sliceTrailAnimationTime_ < 0 || !Trail()) return;
  const Curve& reached = (*Curves().tools)["cutTrailReachTargetCurve"].x;
  sliceTrailAnimationTime_ += Game::unscaledDeltaTime;
  Trail()->SetEnabled(true);
  Trail()->Owner().SetPosition(
      Lerp(sliceTrailStartPos_, sliceTrailTarget_, reached(sliceTrailAnimationTime_)));
  // Back to the idle value once the curve has run out.
  if (sliceTrailAnimationTime_ > reached.Duration()) sliceTrailAnimationTime_ = -1;
}

void SlicingTool::MoveKnife() {
  if (!knife) return;
  // Recorded on the first tick, before the knife is moved for the first time.
  if (!knifeKnown_) {
    knifeHome_ = knife->Position();
    knifeRotation_ = knife->Rotation();
    knifeKnown_ = true;
  }
  float seconds = Time::DeltaTime();
  knifeTime_ -= seconds;
  bool cuts = knifeTime_ > 0;
  Vector3 target = cuts ? knifeTarget_ + Vector3(0, 0, -0.25f) : knifeHome_;
  // A share of the remaining way: at 0.02 s a frame that is 0.8 towards the stroke, but only 0.2
  // on the way home.
  knife->SetPosition(Lerp(knife->Position(), target, (cuts ? 40 : 10) * seconds));
}

}  // namespace Rollmira
