#include "modules/Rollmira/cutting/SlicingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/ColliderOutline.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/sounds/FoodAudioController.h"

using namespace engine;

namespace Rollmira {

void SlicingTool::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("cuttingSpeedToStrengthCurve", cuttingSpeedToStrengthCurve), f("knife", knife);
}

// --- The stroke

void SlicingTool::OnTouchStart(STTouch& touch) {
  slicedFromTouch_ = false;
  sliceSpeed_ = 0;
  startTime_ = Game::time;
  if (touch.Slided()) TryCut(ScreenToWorldPos(touch.StartPosition), ScreenToWorldPos(touch.Position), 1);
}

void SlicingTool::OnTouchUpdate(STTouch& touch) {
  constexpr float kSlow = 0.1f;
  Vector3 from = ScreenToWorldPos(touch.PrevPosition), to = ScreenToWorldPos(touch.Position);
  sliceSpeed_ = (to - from).SqrLength() / std::max(Time::DeltaTime(), 0.001f);
  knifeTarget_ = to;
  knifeTime_ = 0.25f;
  if (sliceSpeed_ > kSlow) TryCut(from, to, sliceSpeed_ / 10);
}

// A quick one cuts along its whole length.
void SlicingTool::OnTouchEnd(STTouch& touch) {
  constexpr float kFlick = 1;
  if (slicedFromTouch_ || Game::time - startTime_ > kFlick || touch.Way().Length() < 30) return;
  TryCut(ScreenToWorldPos(touch.StartPosition), ScreenToWorldPos(touch.Position), std::min(sliceSpeed_, 1.f));
}

bool SlicingTool::TryCut(const Vector3& start, const Vector3& end, float normalizedSpeed) {
  constexpr float kPause = 0.2f, kAhead = 0.3f;
  float now = static_cast<float>(Time::Now());
  if (now - lastCutTime_ < kPause) return false;
  Vector3 way = Vector3((end - start).XY()).Normalized();
  Ref<Food> food =
      TheGame().foodManager->Raycast(start.XY(), way.XY(), std::max(kAhead, Distance(start, end)));
  if (!food) return false;
  Instance cut = food->foodInstance, piece = SliceFood(cut, start, way);
  if (piece) {
    lastCutTime_ = now;
    slicedFromTouch_ = true;
    Vector3 hit = (food->Owner().Position() + piece->foodGameObject->Owner().Position()) * 0.5f;
    food->ReactToCollision(hit, 1);
    piece->foodGameObject->ReactToCollision(hit, 1);
    TheGame().foodAudioController->PlayCutEffects(*cut);
    PushApart(*food, *piece->foodGameObject, way, normalizedSpeed);
    ParticleEffectsManager::Emit(EffectType::SlicingToolFoodBits, hit - Vector3(0, 0, 0.1f), 8,
                                 cut->GetParticleColor());
    TheGame().foodManager->LimitFoodCuts(cut->cutPiecesGroupID);
  } else {
    CutTrash(*cut, start, way);
  }
  Plane plane(Vector3(way.y, -way.x, 0), start);
  if (cut->foodGameObject) CheckMinArea(cut, plane);
  if (piece && piece->foodGameObject) CheckMinArea(piece, plane);
  return static_cast<bool>(piece);
}

// Along the stroke, and away from each other.
void SlicingTool::PushApart(Food& food, Food& piece, const Vector3& way, float normalizedSpeed) const {
  float strength = cuttingSpeedToStrengthCurve(std::min(normalizedSpeed, 1.f));
  Vector2 apart = (food.Owner().Position() - piece.Owner().Position()).XY().Normalized();
  Vector2 before = food.foodRigidbody->Velocity() * 0.5f;
  float lift = (way.y > 0 ? 2 : -2) * strength + 5 * strength * way.y, aside = 5 * strength * way.x;
  float speed = (before * 2).Length();
  if (before.SqrLength() < 0.001f) {
    speed = Random::Range(0.5f, 1.f);
    lift = lift * 0.4f + strength * Random::Range(0.5f, 1.f);
    aside *= 0.5f;
  }
  Vector2 along = before + Vector2(aside, lift) * 0.12f;
  food.foodRigidbody->SetVelocity(along + apart * speed);
  piece.foodRigidbody->SetVelocity(along - apart * speed);
  float spin = 60 * (1 + 4 * std::min(strength, 1.f));
  food.foodRigidbody->SetAngularVelocity(-spin);
  piece.foodRigidbody->SetAngularVelocity(spin);
}

// --- The cut

SlicingTool::Instance SlicingTool::SliceFood(const Instance& food, const Vector3& start, const Vector3& way) {
  const SceneObject& place = food->foodGameObject->Graphics();
  Vector3 point = place.InverseTransformPoint(start), along = place.InverseTransformVector(way);
  Vector3 normal = Vector3(-along.y, along.x, 0).Normalized();
  float reach = Dot(normal, point);
  MeshLists above, below;
  if (!cutter_.Cut(*food->displayMesh, normal, reach, Toolkit::CutLook::OfFood(food->whole, normal), above,
                   below))
    return nullptr;
  if (above.positions.empty() || below.positions.empty()) return nullptr;
  Ref<Mesh> rest = MakeAsset<Mesh>(), cutOff = MakeAsset<Mesh>();
  static_cast<MeshLists&>(*rest) = std::move(above);
  static_cast<MeshLists&>(*cutOff) = std::move(below);
  for (const Ref<Mesh>& half : {rest, cutOff}) {
    half->RecalculateBounds();
    half->Changed();
  }
  Instance piece = TheGame().foodManager->CreateFoodInstance(*food);
  SplitAttachments(*food, *piece, normal, reach);
  food->UpdateDisplayMesh(rest);
  piece->UpdateDisplayMesh(cutOff);
  food->UpdateHullPaths(GenerateColliderHullPaths(*rest));
  piece->UpdateHullPaths(GenerateColliderHullPaths(*cutOff));
  Ref<Food> body = TheGame().foodManager->CreateFood(piece);
  const SceneObject& from = food->foodGameObject->Owner();
  body->Owner().SetPosition(from.Position());
  body->Owner().SetRotation(from.Rotation());
  body->Owner().SetLocalScale(from.LocalScale());
  return piece;
}

// What belongs to it goes with the side on which it is.
void SlicingTool::SplitAttachments(FoodInstance& food, FoodInstance& piece, const Vector3& normal,
                                   float reach) const {
  FoodInstance::List all = food.GetAttachedFoodInstances();
  for (const Instance& part : all) {
    Vector3 middle = part->objectToRootLocalMatrix.Point(part->displayMesh->BoundsOfPositions().center);
    if (Dot(normal, middle) > reach) continue;
    food.DettachFood(*part);
    piece.AttachFood(*part);
  }
}

// Stems, leaves and bones fly off when the knife meets them.
void SlicingTool::CutTrash(FoodInstance& food, const Vector3& start, const Vector3& way) const {
  FoodInstance::List all = food.GetAttachedFoodInstances();
  for (const Instance& part : all) {
    if (!part->blueprint->TrashObject) continue;
    Matrix4 place = food.foodGameObject->Graphics().LocalToWorld() * part->objectToRootLocalMatrix;
    Bounds box = part->displayMesh->BoundsOfPositions().Transformed(place);
    float distance = 0;
    Vector3 flat(start.XY(), box.center.z);
    if (!box.Raycast({flat, way}, distance) || --part->cutsBeforeDisappear >= 0) continue;
    float side = Dot(Vector3(way.y, -way.x, 0), box.center - flat) >= 0 ? 1.f : -1.f;
    part->localToWorldMatrix = place;
    food.DettachFood(*part);
    TheGame().foodManager->ThrowAwayFood(part,
                                         {0.25f * side * way.y, std::abs(0.5f - side * way.x * 0.5f), 0});
  }
}

bool SlicingTool::CheckMinArea(const Instance& food, const Plane& plane) const {
  const StationLimitsHub& limits = *TheGame().limitsHub;
  Vector2 size = food->displayMesh->BoundsOfPositions().Size().XY();
  float scale = food->foodGameObject->Graphics().LossyScale().x;
  bool isTooSmall = food->foodGameObject->polygonArea * scale * scale < limits.minFoodArea ||
                    size.Length() < limits.minFoodMeshArea;
  if (!isTooSmall) return false;
  float side = plane.DistanceTo(food->foodGameObject->Owner().Position()) > 0 ? -1.f : 1.f;
  TheGame().foodManager->ThrowAwayFood(food,
                                       {side * Random::Range(0.02f, 0.04f), Random::Range(0.05f, 0.08f), 0});
  return true;
}

SlicingTool::Instance SlicingTool::ShortenFood(const Instance& food, const Vector3& start,
                                               const Vector3& end) {
  if (!food || !food->foodGameObject) return nullptr;
  Instance piece = SliceFood(food, start, end - start);
  if (!piece) {
    if (start.y <= food->foodGameObject->Owner().Position().y) return food;
    TheGame().foodManager->DestroyFoodInstance(food);
    return nullptr;
  }
  auto middle = [](const FoodInstance& one) { return one.foodGameObject->RendererBounds().center.y; };
  bool keepsPiece = middle(*piece) > middle(*food);
  TheGame().foodManager->DestroyFoodInstance(keepsPiece ? food : piece);
  return keepsPiece ? piece : food;
}

// --- The knife is seen to follow

void SlicingTool::Tick() {
  if (!knife) return;
  if (!knifeKnown_) {
    knifeHome_ = knife->Position();
    knifeRotation_ = knife->Rotation();
    knifeKnown_ = true;
  }
  float seconds = Time::DeltaTime();
  knifeTime_ -= seconds;
  bool cuts = knifeTime_ > 0;
  Vector3 target = cuts ? knifeTarget_ + Vector3(0, 0, -0.25f) : knifeHome_;
  knife->SetPosition(Lerp(knife->Position(), target, (cuts ? 40 : 10) * seconds));
}

}  // namespace Rollmira
